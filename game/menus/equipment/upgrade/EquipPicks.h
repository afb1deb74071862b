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

// The pieces that the player has picked from a list, in his order.
class EquipPicks {
public:
    // 0 for as many as he likes.
    size_t limit = 0;

    const std::vector<int64_t>& Ids() const { return ids_; }
    bool IsFull() const { return limit > 0 && ids_.size() >= limit; }
    // Takes a piece, or puts it back.
    void Toggle(int64_t instance_id);
    void Clear() { ids_.clear(); }
    // Puts back those that are gone, or aren't such any more.
    void Keep(FunctionRef<bool(const EquipParameter&)> is_such);
    // Numbers them there. Others that aren't free, or that are one too many, can't be picked.
    void ShowIn(EquipUpgradeList& list, FunctionRef<bool(const EquipUpgradeCellData&)> is_free) const;

private:
    std::vector<int64_t> ids_;
};

}
