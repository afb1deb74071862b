/*
 * Connects a character's equipment slots with the cells that show them. `PieceInSlot` makes cell
 * data from an instance id and a slot, and `CurrentEquipList` passes the data to the cell with
 * that index. A cell shows either its piece or its empty image, so data without an owned piece
 * clears it.
 */
#include "game/menus/equipment/CurrentEquipList.h"

#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"

namespace solvane {

EquipCellData PieceInSlot(int64_t instance_id, int slot) {
    EquipCellData piece;
    piece.slotIndex = slot;
    piece.instance_id = instance_id;
    // If no owned piece is found, `equipMasterData` stays unset, but the slot is known, so the
    // right cell can still be shown as empty.
    if (const EquipParameter* owned = piece.parameter())
        piece.equipMasterData = MasterDataAccessor::instance()->GetEquipMaster(owned->equip_id);
    return piece;
}

void CurrentEquipCell::SetData(const EquipCellData& piece) {
    const bool is_there = piece.parameter() != nullptr;
    _emptyImage->SetActive(!is_there);
    _main->object().SetActive(is_there);
    if (_infoButton) _infoButton->object().SetActive(is_there);
    if (is_there) _main->SetData(piece);
}

void CurrentEquipList::Initialize(const Callback<int>& clicked, const Callback<int>& asked) {
    for (int slot = 0; slot < int(_cells.size()); ++slot) {
        const CurrentEquipCell& cell = *_cells[size_t(slot)];
        // The callbacks run long after the loop, so they capture copies of `slot` and of the
        // caller's callback.
        cell._button->AddClickEvent({this, [clicked, slot] { clicked(slot); }});
        if (cell._infoButton) cell._infoButton->AddClickEvent({this, [asked, slot] { asked(slot); }});
    }
}

void CurrentEquipList::SetData(const EquipCellData& piece) {
    // `at` throws if there is no cell for the slot.
    _cells.at(size_t(piece.slotIndex))->SetData(piece);
}

}
