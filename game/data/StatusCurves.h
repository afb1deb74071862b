#pragma once

#include "game/data/BattleStatus.h"

namespace solvane {

struct CharacterMasterData;
struct EquipMasterData;
struct StyleMasterData;

// What levels make of master rows. The game and its server count alike.
namespace StatusCurves {

// Of a value that has no fraction; endless ones are the smallest number.
int WholeNumber(double value);
// Runs straight from the lower to the upper value, and never leaves them.
int AtRatio(int ratio, int max_ratio, int min_value, int max_value);
int AtLevel(int level, int max_level, int min_value, int max_value);

BattleStatus Of(const CharacterMasterData& row, int level);
BattleStatus Of(const EquipMasterData& row, int level, int max_level);
// The style's corrections of all that was added up before, and what it brings itself. The main stats rise by
// these percentages too.
void Correct(const StyleMasterData& row, int level, int max_level, int hp, int atk, int def,
             BattleStatus& status);

// What a status adds to the one number that tells how strong somebody is, and what each level of a skill.
int64_t Power(const BattleStatus& status);
constexpr int powerOfLevel = 50;

}

}
