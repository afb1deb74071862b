/*
 * Builds list cells from the player's equipment and leads from a cell back to the owned piece. A
 * cell stores the id of its piece and not a pointer, so it can outlive changes to the equipment
 * list. `EquipUpgradeCellData::Owned` builds on the plain cells and adds whether each is in use.
 */
#include "game/data/EquipCellData.h"

#include "engine/core/Ranges.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/TempParameters.h"

namespace solvane {

EquipParameter* EquipCellData::parameter() const {
    if (instance_id < 1) return nullptr;
    auto& owned = GameDataAccessor::instance()->system->equipments;
    // `place_` is only a hint, so the id at that index is checked first. If a piece before it was
    // removed, the piece at index 5 is now at 4, and the search finds it and corrects the hint.
    // The pointer returned leads into the player's list, so don't keep it while that list changes.
    if (place_ >= owned.size() || owned[place_].instance_id != instance_id) {
        auto found = std::ranges::find(owned, instance_id, &EquipParameter::instance_id);
        if (found == owned.end()) return nullptr;
        place_ = size_t(found - owned.begin());
    }
    return &owned[place_];
}

std::vector<EquipCellData> EquipCellData::Owned() {
    const auto master = MasterDataAccessor::instance();
    const auto& owned = GameDataAccessor::instance()->system->equipments;
    std::vector<EquipCellData> cells;
    cells.reserve(owned.size());
    for (size_t place = 0; place < owned.size(); ++place) {
        EquipCellData cell;
        cell.equipMasterData = master->GetEquipMaster(owned[place].equip_id);
        if (!cell.equipMasterData) continue;
        const EquipMasterData& kind = *cell.equipMasterData;
        cell.instance_id = owned[place].instance_id;
        // Sets the hint at once, so that the first call of `parameter` needs no search.
        cell.place_ = place;
        cell.sortName = LocalizeManager::instance()->GetLocalizedString(
            "EquipNameSort", fmt::format("EQUIP_NAME_SORT_{}", kind.equipId));
        for (int id : {kind.extraAbilityId1, kind.extraAbilityId2, kind.extraAbilityId3})
            if (auto ability = master->GetExtraAbilityMaster(id))
                cell.extraAbilityMasterDatas.push_back(ability);
        cells.push_back(std::move(cell));
    }
    return cells;
}

std::vector<EquipUpgradeCellData> EquipUpgradeCellData::Owned() {
    std::vector<EquipUpgradeCellData> cells;
    // Equipment that the player has selected for co-op battles, but not confirmed yet.
    const auto& given = GameDataAccessor::instance()->temp->multicoop_change_equip.styleEquipList;
    for (EquipCellData& piece : EquipCellData::Owned()) {
        // `parameter` can't return null here, because the cell was just made from the owned list.
        // The piece must be read before it is moved into the new cell below.
        const bool is_worn = !piece.parameter()->partyUseStatus.empty() ||
                             Contains(given, piece.instance_id, &ClientAPI::StyleEquipData::equipInsId);
        cells.push_back({std::move(piece), is_worn});
    }
    return cells;
}

}
