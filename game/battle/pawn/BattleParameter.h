#pragma once

#include "game/data/BattleStatus.h"
#include "game/data/GameAbilityParmeter.h"

namespace solvane {

struct AnotherCharacterMasterData;
struct CharacterMasterData;
struct SkillMasterData;
struct StyleMasterData;

// The battle state of one character.
class BattleParameter {
public:
    explicit BattleParameter(const BattleStatus& in_status)
        : current_hp(in_status.hp), default_status(in_status), status(in_status) {}

    // Of the player whose character it is.
    std::string user_id;
    int current_hp = 0;
    // Gauges left, with the current one; bosses have several.
    int current_hp_gauge = 1;
    BattleStatus default_status, status;
    MasterRow<StyleMasterData> style_master_data;
    MasterRow<CharacterMasterData> character_master_data;
    MasterRow<AnotherCharacterMasterData> another_character_master_data;
    MasterRows<SkillMasterData> skills;
    std::vector<GameAbilityParmeter> ability_skills;
    float hate_factor_value = 0;

    int GetHp() const { return status.hp; }
    bool IsDead() const { return current_hp_gauge <= 1 && current_hp < 1; }
};

}
