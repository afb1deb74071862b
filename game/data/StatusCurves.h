#pragma once

#include "game/data/BattleStatus.h"

namespace solvane {

struct CharacterMasterData;
struct EquipMasterData;
struct StyleMasterData;

// Computes stats from master rows and levels, for the game and for its local server.
namespace StatusCurves {

// Converts to int, and drops the fraction. Infinite values become the smallest int, and NaN becomes 0.
int WholeNumber(double value);
// Interpolate between `min_value` and `max_value`. The result is never outside this range.
int AtRatio(int ratio, int max_ratio, int min_value, int max_value);
int AtLevel(int level, int max_level, int min_value, int max_value);

BattleStatus Of(const CharacterMasterData& row, int level);
BattleStatus Of(const EquipMasterData& row, int level, int max_level);
// Applies a style to `status`: raises some stats by percentages, and adds fixed values to others. Call this
// last, as the percentages also apply to the stats from equipment and bonuses. `hp`, `atk` and `def` are
// additional percentages for these three stats.
void ApplyStyle(const StyleMasterData& row, int level, int max_level, int hp, int atk, int def,
                BattleStatus& status);

// Returns the part of a character's power that comes from the stats.
int64_t Power(const BattleStatus& status);
// What each level of a skill adds to the character's power.
constexpr int powerOfLevel = 50;

}

}
