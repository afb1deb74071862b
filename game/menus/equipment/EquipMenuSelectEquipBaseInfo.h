#pragma once

#include "engine/ui/Label.h"

namespace solvane {

class EquipReleaseNum;
class EventBonusBadge;
class ExtraAbilityLevelIcon;
class ItemIcon;
class MemorySoulIcon;
struct EquipCellData;

// Shows a piece of equipment in slots, lists and details. Any of the references below may be null.
class EquipMenuSelectEquipBaseInfo final : public Behaviour {
public:
    Ref<ItemIcon> _icon;
    Ref<MemorySoulIcon> _memorySoulIcon;
    Ref<Image> _rarity;
    Ref<Label> _equipName, _equipLevel;
    Ref<EquipReleaseNum> _equipReleaseNum;
    Ref<ExtraAbilityLevelIcon> _equipExtraAbilityLevelIcon;
    std::vector<Ref<EventBonusBadge>> _eventBonusBadges;
    // Whether event bonuses end with "%UP" instead of "%".
    bool _upText = true;

    void SetData(const EquipCellData& piece);
};

}
