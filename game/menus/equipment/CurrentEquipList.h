#pragma once

#include "game/data/EquipCellData.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class EquipMenuSelectEquipBaseInfo;

// A slot, and the piece in it.
class CurrentEquipCell final : public Behaviour {
public:
    Ref<CustomButton> _button;
    Ref<SceneObject> _emptyImage;
    Ref<EquipMenuSelectEquipBaseInfo> _main;
    // Tells what the piece can do; may be missing.
    Ref<CustomButton> _infoButton;

    void SetData(const EquipCellData& piece);
};

EquipCellData PieceInSlot(int64_t instance_id, int slot);

// The seven slots of whoever is dressed: five normal ones, then those for memory souls.
class CurrentEquipList final : public Behaviour {
public:
    std::vector<Ref<CurrentEquipCell>> _cells;

    // The handlers get the slot that the player chooses, or wants to know more about.
    void Initialize(const Callback<int>& clicked, const Callback<int>& asked = {});
    // Each into its own slot.
    void SetData(const EquipCellData& piece);
};

}
