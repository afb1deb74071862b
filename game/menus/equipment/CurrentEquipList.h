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
    // Opens the piece's details; may be null.
    Ref<CustomButton> _infoButton;

    void SetData(const EquipCellData& piece);
};

EquipCellData PieceInSlot(int64_t instance_id, int slot);

// The seven equipment slots of a character: five normal ones, then those for memory souls.
class CurrentEquipList final : public Behaviour {
public:
    std::vector<Ref<CurrentEquipCell>> _cells;

    // `clicked` is called with the slot that the player chooses, `asked` with the slot whose info button the
    // player presses.
    void Initialize(const Callback<int>& clicked, const Callback<int>& asked = {});
    // Shows a piece in the slot `piece.slotIndex`.
    void SetData(const EquipCellData& piece);
};

}
