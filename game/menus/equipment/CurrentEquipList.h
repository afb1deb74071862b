#pragma once

#include "game/data/EquipCellData.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class EquipMenuSelectEquipBaseInfo;

// Shows an equipment slot and the piece in it.
class CurrentEquipCell final : public Behaviour {
public:
    Ref<CustomButton> _button;
    Ref<SceneObject> _emptyImage;
    Ref<EquipMenuSelectEquipBaseInfo> _main;
    // Leads to the piece's details; may be missing.
    Ref<CustomButton> _infoButton;

    void SetData(const EquipCellData& piece);
};

EquipCellData PieceInSlot(int64_t instance_id, int slot);

// The seven equipment slots of a character: five normal ones, then those for memory souls.
class CurrentEquipList final : public Behaviour {
public:
    std::vector<Ref<CurrentEquipCell>> _cells;

    // `clicked` gets the slot that the player chooses, `asked` the slot whose piece the player wants to know
    // more about.
    void Initialize(const Callback<int>& clicked, const Callback<int>& asked = {});
    // Shows a piece in its slot, `slotIndex`.
    void SetData(const EquipCellData& piece);
};

}
