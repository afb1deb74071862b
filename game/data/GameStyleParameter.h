#pragma once

#include "game/data/GameAbilityParmeter.h"
#include "game/data/GameEquipParameter.h"
#include "game/net/api/PlayerRecords.h"

namespace solvane {

// A list that all copies of a record share: a change in one copy changes all of them.
template <class T> using SharedList = std::shared_ptr<std::vector<T>>;

// A character style for a battle, with its character, equipment, skills and costumes. A copy has its own
// equipment, but shares the lists of skills and costumes with the original.
struct GameStyleParameter {
    int style_id = 0;
    int style_level = 0;
    int exp = 0;
    int character_id = 0;
    int character_level = 0;
    int another_character_id = 0;
    uint8_t awakening = 0;
    std::vector<GameEquipParameter> equipments;
    SharedList<GameSkillParameter> skills = std::make_shared<std::vector<GameSkillParameter>>();
    SharedList<GameAbilityParmeter> ability_skills = std::make_shared<std::vector<GameAbilityParmeter>>();
    SharedList<ClientAPI::UserInfo::CostumeData> costume_datas =
        std::make_shared<std::vector<ClientAPI::UserInfo::CostumeData>>();

    void ClearAllSkill() {
        skills->clear();
        ability_skills->clear();
    }
};

}
