#pragma once

#include "game/data/BattleStatus.h"

namespace solvane {

struct CharacterMasterData;
struct EquipMasterData;
struct StyleMasterData;

// Computes stats from master rows and levels, for the game and for its local server.
namespace StatusCurves {

// Converts a value without a fraction. Infinite values become the smallest int, and NaN becomes 0.
int WholeNumber(double value);
// Interpolate between `min_value` and `max_value`, and never return a value outside them.
int AtRatio(int ratio, int max_ratio, int min_value, int max_value);
int AtLevel(int level, int max_level, int min_value, int max_value);

BattleStatus Of(const CharacterMasterData& row, int level);
BattleStatus Of(const EquipMasterData& row, int level, int max_level);
// Applies a style's corrections to `status`, and adds the stats of the style itself. The percentages `hp`,
// `atk` and `def` raise the main stats further.
void Correct(const StyleMasterData& row, int level, int max_level, int hp, int atk, int def,
             BattleStatus& status);

// Power is one number for the strength of a character. These are the shares of its status, and of each level
// of a skill.
int64_t Power(const BattleStatus& status);
constexpr int powerOfLevel = 50;

}

}
