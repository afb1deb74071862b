#pragma once

#include "game/menus/party/PartyMemberSelectCellData.h"

namespace solvane {

class EventBonusBadge;

// Shows the name, rarity, type, level and power of one of the player's styles.
class MemberSelectInfo : public Behaviour {
public:
    Ref<Label> _nameLabel, _styleNameLabel, _levelLabel, _powerNumLabel;
    Ref<Image> _rarity, _typeIcon;
    std::vector<Ref<EventBonusBadge>> _eventBonusBadges;

    virtual void SetData(const PartyMemberSelectCellData& style);
};

}
