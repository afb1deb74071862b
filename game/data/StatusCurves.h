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
// Raises `status` by the style's percentages, and adds the stats of the style itself. The percentages `hp`,
// `atk` and `def` raise the main stats further.
void Correct(const StyleMasterData& row, int level, int max_level, int hp, int atk, int def,
             BattleStatus& status);

// Returns the part of a character's power that comes from the stats. Each level of a skill adds
// `powerOfLevel` to the character's power.
int64_t Power(const BattleStatus& status);
constexpr int powerOfLevel = 50;

}

}
