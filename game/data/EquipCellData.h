#pragma once

#include "game/data/EventSpecialEffectData.h"
#include "game/data/MasterTable.h"

namespace solvane {

struct EquipMasterData;
struct EquipParameter;
struct ExtraAbilityMasterData;

// A piece of equipment in a slot or a list.
struct EquipCellData {
    int slotIndex = 0;
    MasterRow<EquipMasterData> equipMasterData;
    // The owned piece, 0 for an empty slot.
    int64_t instance_id = 0;
    // The reading that sorts it.
    std::string sortName;
    std::vector<EventSpecialEffectData> eventSpecialEffectDatas;
    MasterRows<ExtraAbilityMasterData> extraAbilityMasterDatas;

    // As the player owns it now; null for an empty slot and once the piece is gone.
    EquipParameter* parameter() const;

    // All that the player owns and the game knows, in the order in which he got it. The readings are in the
    // table "EquipNameSort".
    static std::vector<EquipCellData> Owned();

private:
    // Where the piece was found last: lists are long, and sorting them reads it often.
    mutable size_t place_ = 0;
};

struct EquipListCellData : EquipCellData {
    // Who of the party wears it; 0 for nobody.
    int equipStyleId = 0;
    bool selfEquip = false;
};

struct EquipUpgradeCellData : EquipCellData {
    // Worn in any party.
    bool isEquip = false;
    // Its place among those that the player has chosen, from 1 on; 0 for none.
    int selectNumber = 0;
    // He can't choose it now.
    bool isMasked = false;

    static std::vector<EquipUpgradeCellData> Owned();
};

}
