#include "game/menus/equipment/CurrentEquipList.h"

#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"

namespace solvane {

void CurrentEquipCell::SetData(const EquipCellData& piece) {
    const bool is_there = piece.parameter() != nullptr;
    _emptyImage->SetActive(!is_there);
    _main->object().SetActive(is_there);
    if (is_there) _main->SetData(piece);
}

void CurrentEquipList::Initialize(const Callback<int>& clicked) {
    for (int slot = 0; slot < int(_cells.size()); ++slot)
        _cells[size_t(slot)]->_button->AddClickEvent({this, [clicked, slot] { clicked(slot); }});
}

void CurrentEquipList::SetData(const EquipCellData& piece) {
    _cells.at(size_t(piece.slotIndex))->SetData(piece);
}

}
