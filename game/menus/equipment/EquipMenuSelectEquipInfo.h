#pragma once

#include "engine/ui/Label.h"

namespace solvane {

class EquipMenuSelectEquipBaseInfo;
struct EquipCellData;

// The piece that the player looks at in a list, with all that it can do.
class EquipMenuSelectEquipInfo final : public Behaviour {
public:
    // One of them shows, by the kind of equipment.
    Ref<EquipMenuSelectEquipBaseInfo> _normalEquipBaseInfo, _memoryEquipBaseInfo;
    std::vector<Ref<Label>> _extraAbilityDescLabels;
    Ref<SceneObject> _mainCanvas, _emptyLabel;

    // Null for an empty list.
    void SetData(const EquipCellData* piece);
};

}
