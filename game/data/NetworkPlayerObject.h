#pragma once

namespace solvane {

// Another player as the session hands him on.
class NetworkPlayerObject {
public:
    // A skill or an ability.
    struct NetworkSkillParameter {
        int skill_id = 0, level = 0;
    };
    struct NetworkEquipParameter {
        int equip_id = 0;
        uint8_t level = 0;
        int64_t exp = 0;
        uint8_t extra_ability_release_num = 0, level_release_num = 0;
    };
    struct NetworkCostumeParameter {
        int costume = 0;
        bool dress = false;
    };
    struct NetworkStyleLevelBonusParameter {
        uint8_t style_type = 0;
        int level = 0;
        int hp = 0, atk = 0, def = 0;
    };
    struct NetworkCharacterParameter {
        std::string user_name, user_id;
        int user_exp = 0;
        int player_rank = 0;
        int style_id = 0;
        NetworkStyleLevelBonusParameter style_level_bonus;
        int style_level = 0;
        int64_t style_exp = 0;
        int character_id = 0, character_level = 0, character_exp = 0;
        uint8_t chracter_migrate = 0;
        uint8_t awakening = 0;
        std::vector<NetworkSkillParameter> skills, abilities;
        std::vector<NetworkEquipParameter> equip;
        std::vector<NetworkCostumeParameter> costume;
    };
};

}
