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
    // 0 for an empty slot.
    int64_t instance_id = 0;
    // The name's pronunciation. Decides the order when a list is sorted by name.
    std::string sortName;
    std::vector<EventSpecialEffectData> eventSpecialEffectDatas;
    MasterRows<ExtraAbilityMasterData> extraAbilityMasterDatas;

    // The piece as the player owns it now; null for an empty slot, and once the piece is gone.
    EquipParameter* parameter() const;

    // All pieces that the player owns, in the order in which they were obtained. Pieces without master data
    // are left out.
    static std::vector<EquipCellData> Owned();

private:
    // The index of the piece among the player's equipment when `parameter` was last called. It speeds up the
    // next call, as sorting a long list calls `parameter` often.
    mutable size_t place_ = 0;
};

struct EquipListCellData : EquipCellData {
    // The id of the party's style that wears the piece; 0 if none of its styles does.
    int equipStyleId = 0;
    bool selfEquip = false;
};

struct EquipUpgradeCellData : EquipCellData {
    // Whether the piece is worn in any party, or selected for co-op battles.
    bool isEquip = false;
    // The position of the piece in the player's selection, from 1 on; 0 if it isn't selected.
    int selectNumber = 0;
    // Whether the piece can't be selected now.
    bool isMasked = false;

    static std::vector<EquipUpgradeCellData> Owned();
};

}
