#pragma once

#include "engine/ui/Label.h"

namespace solvane {

class EquipMenuSelectEquipBaseInfo;
struct EquipCellData;

// Shows the details of the piece that is selected in a list.
class EquipMenuSelectEquipInfo final : public Behaviour {
public:
    // Only one of the two is visible, depending on the kind of equipment.
    Ref<EquipMenuSelectEquipBaseInfo> _normalEquipBaseInfo, _memoryEquipBaseInfo;
    std::vector<Ref<Label>> _extraAbilityDescLabels;
    Ref<SceneObject> _mainCanvas, _emptyLabel;

    // `piece` is null if the list is empty.
    void SetData(const EquipCellData* piece);
};

}
