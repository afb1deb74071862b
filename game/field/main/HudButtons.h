#pragma once

#include "engine/core/Object.h"

namespace solvane {

class BattleParameter;
enum class DamageNumberType;
enum class SkillType : int;

// What the display's buttons show of the party and of the skills.
struct HudButtons {
    struct PartyButton {
        int max_hp = 0;
        // With how many effects share each.
        std::map<std::string, int> status_icons;
        // What an effect last did to the member, and how it shows.
        std::string effect;
        DamageNumberType number{};
        int value = 0;
    };

    // Whose waiting time the button for grabs shows.
    SkillType grapple_button_cool_time_type{};
    // By the kinds of skills that the character has: the keys of their icons.
    std::map<SkillType, std::string> skill_icons;
    // Of the members, by their place in the party.
    std::map<const BattleParameter*, PartyButton> party;
};

}
