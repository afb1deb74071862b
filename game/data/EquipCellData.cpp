#include "game/data/EquipCellData.h"

#include "game/data/GameDataAccessor.h"

namespace solvane {

EquipParameter* EquipCellData::parameter() const {
    if (instance_id < 1) return nullptr;
    auto& owned = GameDataAccessor::instance()->system->equipments;
    if (place_ >= owned.size() || owned[place_].instance_id != instance_id) {
        auto found = std::ranges::find(owned, instance_id, &EquipParameter::instance_id);
        if (found == owned.end()) return nullptr;
        place_ = size_t(found - owned.begin());
    }
    return &owned[place_];
}

}
