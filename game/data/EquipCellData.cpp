#include "game/data/EquipCellData.h"

#include "game/data/GameDataAccessor.h"

namespace solvane {

EquipParameter* EquipCellData::parameter() const {
    return GameDataAccessor::instance()->GetEquipParameter(instance_id);
}

}
