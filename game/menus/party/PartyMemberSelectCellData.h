#pragma once

#include "game/data/EventSpecialEffectData.h"
#include "game/ui/OwnedStyle.h"

namespace solvane {

// One of the player's styles, as somebody whom he can choose. `sortPower` is the power that his lists show.
struct PartyMemberSelectCellData : OwnedStyle {
    PartyMemberSelectCellData() = default;
    PartyMemberSelectCellData(const StyleParameter& style, MasterRow<StyleMasterData> master);

    // His place in the party on screen; -1 when he isn't there.
    int _memberIndex = -1;
    // The character behind all of his forms, who can't be in a party twice; 0 when there is none.
    int characterId = 0;
    std::vector<EventSpecialEffectData> eventSpecialEffectDatas;
};

}
