/*
 * Keeps an ordered selection of pieces and writes it into a list's cells, which show the number of
 * each pick and block the pieces that can't be chosen.
 */
#include "game/menus/equipment/upgrade/EquipPicks.h"

#include "game/data/GameDataAccessor.h"
#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"
#include "game/ui/SmallIcons.h"

namespace solvane {

void EquipUpgradeListCellView::Show(const EquipUpgradeCellData& piece) {
    _info->SetData(piece);
    _equippedStyleIcon->SetIcon(piece.isEquip, false);
    _selectNumberIcon->SetActive(piece.selectNumber > 0);
    _selectNumberLabel->text = std::to_string(piece.selectNumber);
    _mask->object().SetActive(piece.isMasked);
    _button->interactable = !piece.isMasked;
}

void EquipPicks::Toggle(int64_t instance_id) {
    // Erasing comes first, so a picked piece can be removed even when the limit is reached. A new
    // one is ignored then.
    if (std::erase(ids_, instance_id) == 0 && !IsFull()) ids_.push_back(instance_id);
}

void EquipPicks::Keep(FunctionRef<bool(const EquipParameter&)> is_such) {
    std::erase_if(ids_, [&](int64_t id) {
        const EquipParameter* piece = GameDataAccessor::instance()->GetEquipParameter(id);
        return !piece || !is_such(*piece);
    });
}

void EquipPicks::ShowIn(EquipUpgradeList& list,
                        FunctionRef<bool(const EquipUpgradeCellData&)> is_free) const {
    list.Change([&](EquipUpgradeCellData& piece) {
        const auto picked = std::ranges::find(ids_, piece.instance_id);
        // Numbers follow the present positions: if the first of three picks is removed, the others
        // become 1 and 2.
        piece.selectNumber = picked == ids_.end() ? 0 : int(picked - ids_.begin()) + 1;
        // A picked piece stays unmasked, or the player couldn't deselect it.
        piece.isMasked = piece.selectNumber == 0 && (IsFull() || !is_free(piece));
    });
}

}
