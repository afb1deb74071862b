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

    void SetData(const EquipCellData& piece);
};

// The seven slots of whoever is dressed: five normal ones, then those for memory souls.
class CurrentEquipList final : public Behaviour {
public:
    std::vector<Ref<CurrentEquipCell>> _cells;

    // The handler gets the slot that the player chooses.
    void Initialize(const Callback<int>& clicked);
    // Each into its own slot.
    void SetData(const EquipCellData& piece);
};

}
