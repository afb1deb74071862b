#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct BackgroundNpcCharacterMasterData;
struct BackgroundNpcGroupMasterData;
struct BackgroundNpcMasterData;
struct FreeModeStartingMasterData;
struct FreeNpcGroupMasterData;
struct FreeNpcMasterData;
struct FreeNpcSeamlessGroupMasterData;
struct FreeNpcSeamlessMessageMasterData;
struct FreeNpcSpecifiedStyleMasterData;
struct FreeTalkMasterData;
struct FreeTalkMessageMasterData;
struct FreeTalkTableMasterData;
struct FreemodeItemEffectMasterData;

// Queries on the NPCs, talks, starting points and item effects of free mode; a part of MasterDataAccessor.
class NpcTables {
public:
    MasterRow<BackgroundNpcGroupMasterData> GetBackgroundNpcGroupMaster(int in_background_npc_id) const;
    MasterRows<BackgroundNpcMasterData> GetBackgroundNpcMaster(int in_group_id) const;
    MasterRows<FreeNpcGroupMasterData> GetFreeNpcGroupMaster(int in_group_id) const;
    MasterRows<FreeNpcSeamlessMessageMasterData>
    GetFreeNpcSeamlessMessageMasterMaster(const std::string& in_group_id) const;
    MasterRow<FreeNpcSpecifiedStyleMasterData> GetFreeNpcSpecifiedStyleMaster(int in_message_id,
                                                                              int in_style_id) const;
    MasterRows<FreeTalkTableMasterData> GetFreeTalkTableMaster(int in_group_id) const;
    MasterRow<FreeTalkMasterData> GetFreeTalkMasters(int in_talk_id) const;
    MasterRows<FreeTalkMasterData> GetFreeTalkMasters() const;
    TableRows<FreeModeStartingMasterData> GetFreemodeStartingMaster() const;
    // The row of a pedestrian's model. A model without a row gets the default row for women, for men or for
    // other models.
    MasterRow<BackgroundNpcCharacterMasterData>
    GetBackgroundNpcCharacterMaster(const std::string& in_addressable) const;
    // These functions leave out rows that aren't valid at the current time.
    MasterRows<FreeNpcMasterData> GetFreeNpcMaster(int in_character_id, int in_main_quest_id) const;
    MasterRow<FreeNpcSeamlessGroupMasterData> GetFreeNpcSeamlessGroupMasterData(int in_message_id) const;
    MasterRows<FreeNpcSeamlessGroupMasterData>
    GetFreeNpcSeamlessGroupMasterData(int in_character_id, int in_costume_id, int in_main_quest_id) const;
    // Returns the visual effect for items that lie in this field: the row with the highest priority among
    // those whose period includes the current time. Rows with the `field_id` 0 apply to all fields.
    MasterRow<FreemodeItemEffectMasterData> GetFreemodeItemEffectMaster(int in_field_id) const;
    // Returns the place where free mode starts: the row with the highest priority among those that are valid
    // at the current time.
    MasterRow<FreeModeStartingMasterData> GetOpenFreemodeStartingMaster() const;
    MasterRows<FreeNpcSeamlessGroupMasterData>
    GetFreeNpcSeamlessGroupMasterDataWithCharaIdSortCostume(int in_character_id) const;
    std::vector<std::string> GetFreeTalkMessageGroupMaster(int in_talk_id) const;
    // Returns the lines of the given groups, in the order of `in_group_ids`.
    MasterRows<FreeTalkMessageMasterData>
    GetFreeTalkMessageMasterDatas(const std::vector<std::string>& in_group_ids) const;
};

}
