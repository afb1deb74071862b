#pragma once

#include "game/data/EquipCellData.h"
#include "game/ui/ItemList.h"

namespace solvane {

class EquipMenuSelectEquipBaseInfo;
class EquippedStyleIcon;

using EquipUpgradeList = ItemList<EquipUpgradeCellData>;

class EquipUpgradeListCellView final : public ItemCell<EquipUpgradeCellData> {
public:
    Ref<EquipMenuSelectEquipBaseInfo> _info;
    Ref<EquippedStyleIcon> _equippedStyleIcon;
    Ref<SceneObject> _selectNumberIcon;
    Ref<Label> _selectNumberLabel;
    Ref<Image> _mask;

    void Show(const EquipUpgradeCellData& piece) override;
};

// The pieces that the player has picked from a list, in the order of picking.
class EquipPicks {
public:
    // The maximum number of pieces; 0 for no limit.
    size_t limit = 0;

    const std::vector<int64_t>& Ids() const { return ids_; }
    bool IsFull() const { return limit > 0 && ids_.size() >= limit; }
    // Picks a piece, or removes it from the picked ones if it was picked already.
    void Toggle(int64_t instance_id);
    void Clear() { ids_.clear(); }
    // Keeps only the picked pieces that the player still owns and for which `is_such` returns true.
    void Keep(FunctionRef<bool(const EquipParameter&)> is_such);
    // Numbers the picked pieces in the list, and disables all pieces that can't be picked: because `is_free`
    // returns false, or because the limit is reached.
    void ShowIn(EquipUpgradeList& list, FunctionRef<bool(const EquipUpgradeCellData&)> is_free) const;

private:
    std::vector<int64_t> ids_;
};

}
