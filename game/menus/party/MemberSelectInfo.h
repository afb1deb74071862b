#pragma once

#include "game/menus/party/PartyMemberSelectCellData.h"

namespace solvane {

class EventBonusBadge;

// Tells who one of the player's styles is, and how strong.
class MemberSelectInfo : public Behaviour {
public:
    Ref<Label> _nameLabel, _styleNameLabel, _levelLabel, _powerNumLabel;
    Ref<Image> _rarity, _typeIcon;
    std::vector<Ref<EventBonusBadge>> _eventBonusBadges;

    virtual void SetData(const PartyMemberSelectCellData& style);
};

}
