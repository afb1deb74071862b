#pragma once

#include "engine/ui/Label.h"

namespace solvane {

class ItemIcon;
struct EquipParameter;
struct ItemCondMasterData;

// Shows an item that a limit break needs, and how many of this item the player has.
class EquipUpgradeLimitBreakMaterialItem final : public Behaviour {
public:
    Ref<ItemIcon> _icon;
    Ref<Label> _nameLabel, _countLabel;
    Color _normalColor = Color(1), _lackingColor = Color(1);

    void SetData(const ItemCondMasterData& need);
};

class EquipUpgradeLimitBreakMaterial final : public Behaviour {
public:
    Ref<SceneObject> _limitBreakMaterialView;
    // Shown when the level limit has reached its maximum.
    Ref<SceneObject> _limitBreakMaxLabel;
    std::vector<Ref<EquipUpgradeLimitBreakMaterialItem>> _materialItems;

    // Shows what the piece's next limit break needs. Returns whether the player has all of it.
    bool UpdateMaterial(const EquipParameter& piece);
};

}
