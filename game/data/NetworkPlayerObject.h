#pragma once

#include "engine/network/FixedValues.h"
#include "game/net/api/PlayerRecords.h"

namespace solvane {

namespace ClientAPI {
struct MultiCoopNetworkCharacterData;
}

// The data that a session sends about a player to the other players.
struct NetworkPlayerObject {
    // A skill or an ability.
    struct NetworkSkillParameter {
        int skill_id = 0, level = 0;
        FIELDS(NetworkSkillParameter, skill_id, level)
    };
    struct NetworkEquipParameter {
        int equip_id = 0;
        uint8_t level = 0;
        int64_t exp = 0;
        uint8_t extra_ability_release_num = 0, level_release_num = 0;
        FIELDS(NetworkEquipParameter, equip_id, level, exp, extra_ability_release_num, level_release_num)
    };
    struct NetworkCostumeParameter {
        int costume = 0;
        bool dress = false;
        FIELDS(NetworkCostumeParameter, costume, dress)
    };
    struct NetworkStyleLevelBonusParameter {
        uint8_t style_type = 0;
        int level = 0;
        int hp = 0, atk = 0, def = 0;
        FIELDS(NetworkStyleLevelBonusParameter, style_type, level, hp, atk, def)
    };
    struct NetworkCharacterParameter {
        FixedText<8> user_name;
        FixedText<64> user_id;
        int user_exp = 0;
        int player_rank = 0;
        int style_id = 0;
        NetworkStyleLevelBonusParameter style_level_bonus;
        int style_level = 0;
        int64_t style_exp = 0;
        int character_id = 0, character_level = 0, character_exp = 0;
        uint8_t chracter_migrate = 0;
        uint8_t awakening = 0;
        FixedList<NetworkSkillParameter, 20> skills;
        FixedList<NetworkSkillParameter, 10> abilities;
        // In the order of the slots. Empty slots are left out.
        FixedList<NetworkEquipParameter, 7> equip;
        FixedList<NetworkCostumeParameter, 8> costume;
        FIELDS(NetworkCharacterParameter, user_name, user_id, user_exp, player_rank, style_id,
               style_level_bonus, style_level, style_exp, character_id, character_level, character_exp,
               chracter_migrate, awakening, skills, abilities, equip, costume)

        // Converts the game server's data about a member of a co-op party. The levels are computed from the
        // experience.
        static NetworkCharacterParameter Create(const ClientAPI::MultiCoopNetworkCharacterData& in_data);
        // Returns the player's own style `in_style`, with the equipment, abilities and costumes chosen for
        // co-op quests. Returns nothing if the player doesn't own the style.
        static std::optional<NetworkCharacterParameter>
        Create(const ClientAPI::ResponseCoopQuestList::StyleDetailData& in_style);
    };
    struct NetworkPlayerParameter {
        NetworkCharacterParameter characterParameter;
        FIELDS(NetworkPlayerParameter, characterParameter)
    };
};

}
