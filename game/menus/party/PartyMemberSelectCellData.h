#pragma once

#include "game/data/EventSpecialEffectData.h"
#include "game/ui/OwnedStyle.h"

namespace solvane {

// One of the player's styles, in the list of possible members. `sortPower` is the power that the list shows.
struct PartyMemberSelectCellData : OwnedStyle {
    PartyMemberSelectCellData() = default;
    PartyMemberSelectCellData(const StyleParameter& style, MasterRow<StyleMasterData> master);

    // Index in the party on the screen, or -1 if the style isn't in it.
    int _memberIndex = -1;
    // The id of the style's character, who can be in a party only once. 0 if the character is unknown.
    int characterId = 0;
    std::vector<EventSpecialEffectData> eventSpecialEffectDatas;
};

}
