/*
 * Declares the lookups that turn the ids of fields, maps, quests and points into rows of master
 * data, through const methods. The return type tells what to expect: a MasterRow is a single row
 * that can be null, a MasterRows holds the rows that match a key, and a TableRows comes from the
 * methods that take no key. The keys are plain ints, so the compiler can't notice a field id
 * passed where a map or group id is meant.
 */
#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

// These declarations are enough for the return types below. Code that reads the members of a row
// must also include the header that defines its struct.
struct DinamicEnemyGroupMasterData;
struct DinamicEnemyMasterData;
struct DinamicFieldObjectMasterData;
struct FieldBuffItemMasterData;
struct FieldGenerateIdMasterData;
struct FieldMasterData;
struct FieldMessageMasterData;
struct GenerateDynamicPointMasterData;
struct LargeMap2DMasterData;
struct Map2DMasterData;
struct MapJumpMasterData;
struct MapJumpPointMasterData;
struct MapShopMasterData;
struct MinimapRestrictionMasterData;
struct OccurrencesEnemyPointMasterData;
struct OccurrencesPointMasterData;
struct SeamlessFieldMessageGroupMasterData;
struct SeamlessFieldMessageMasterData;

// Queries on fields, maps and what appears in them; a part of MasterDataAccessor.
class FieldTables {
public:
    MasterRow<FieldMasterData> GetFieldMaster(int in_field_id) const;
    TableRows<FieldMasterData> GetFieldMaster() const;
    MasterRow<FieldMessageMasterData> GetFieldMessageMaster(int in_id) const;
    MasterRow<SeamlessFieldMessageGroupMasterData> GetSeamlessFieldMessageGroupMaster(int in_id) const;
    MasterRows<SeamlessFieldMessageMasterData> GetSeamlessFieldMessageMaster(int in_group_id) const;
    TableRows<Map2DMasterData> GetMap2DMasterDatas() const;
    MasterRow<Map2DMasterData> GetMap2DMasterData(int in_map2d_id) const;
    // Returns a single row, as does the lookup by group id. If several maps could share a field or
    // group, a caller would still see just one of them here.
    MasterRow<Map2DMasterData> GetMap2DMasterDataByFieldId(int in_field_id) const;
    MasterRow<Map2DMasterData> GetMap2DMasterDataByGroupId(int in_group_id) const;
    MasterRow<LargeMap2DMasterData> GetLargeMap2DMasterData(int in_large_map2d_id) const;
    TableRows<LargeMap2DMasterData> GetLargeMap2DMasterDatas() const;
    MasterRow<MapJumpPointMasterData> GetMapJumpPointMasterData(int in_id) const;
    TableRows<MapJumpPointMasterData> GetMapJumpPointMasterData() const;
    MasterRow<MapJumpPointMasterData> GetMapJumpPointMasterDataByMap2DId(int in_map2d_id) const;
    MasterRows<MapJumpPointMasterData> GetMapJumpPointMasterDataByGroupId(int in_group_id) const;
    MasterRow<MapShopMasterData> GetMapShopMasterData(int in_map_shop_id) const;
    MasterRows<MapShopMasterData> GetMapShopMasterDatasByFieldId(int in_field_id) const;
    MasterRows<FieldGenerateIdMasterData> GetFieldGenerateIdMaster(int in_field_id) const;
    // The number of arguments selects the query. If the step is left out, the overload above is
    // chosen and the quest id is taken for a field id.
    MasterRow<FieldGenerateIdMasterData> GetFieldGenerateIdMaster(int in_quest_id, int in_step) const;
    MasterRow<FieldGenerateIdMasterData> GetFieldGenerateIdMasterWithGenerateId(int in_generate_id) const;
    MasterRow<FieldGenerateIdMasterData> GetFieldGenerateIdWithFreeMode(int in_event_type) const;
    TableRows<DinamicEnemyGroupMasterData> GetDinamicEnemyGroupMaster() const;
    MasterRow<DinamicEnemyGroupMasterData> GetDinamicEnemyGroupMasterData(int in_group_id) const;
    MasterRows<DinamicEnemyMasterData> GetDinamicEnemyMaster(int in_id) const;
    // Returns one row, while GetDinamicEnemyMaster takes an id of the same type and returns a
    // list.
    MasterRow<DinamicEnemyMasterData> GetDinamicEnemyMasterData(int in_id) const;
    MasterRows<DinamicFieldObjectMasterData> GetDinamicFieldObjectMaster(int in_id) const;
    MasterRows<GenerateDynamicPointMasterData> GetGenerateDynamicPointMaster(int in_group_id) const;
    TableRows<GenerateDynamicPointMasterData> GetGetGenerateDynamicPointMaster() const;
    // Test this row for null to tell a missing point from one that lies at the origin, since
    // GetOccurrencesPoint gives the same vector for both.
    MasterRow<OccurrencesPointMasterData> GetOccurrencesPointMasterData(int in_point_id) const;
    MasterRows<OccurrencesEnemyPointMasterData> GetOccurrencesEnemyPointMasterData(int in_point_id) const;
    TableRows<FieldBuffItemMasterData> GetFieldBuffItemMaster() const;
    MasterRow<FieldBuffItemMasterData> GetFieldBuffItemMasterData(int in_item_id) const;
    // Returns the maps that the quest has unlocked for travel when it reaches the step `in_step`.
    MasterRows<MapJumpMasterData> GetMapJumpMasters(int in_quest_id, int in_step) const;
    // Returns the maps to which the player can travel at `in_step`: the unlocked maps, except those of the
    // fields in GetMinimapRestrictionMasterData.
    MasterRows<Map2DMasterData> GetOpenMap2DMasterDatas(int in_quest_id, int in_step) const;
    // These rows take maps away from GetOpenMap2DMasterDatas, so a change to what is returned here
    // also changes where the player can travel.
    MasterRows<MinimapRestrictionMasterData> GetMinimapRestrictionMasterData(int in_quest_id,
                                                                             int in_step) const;
    // Returns the groups of enemies that appear in these fields.
    MasterRows<FieldGenerateIdMasterData>
    GetFieldGenerateIdMasterCurrentFieldEnemy(const std::vector<int>& in_field_ids) const;
    // Returns the origin if there is no such point.
    glm::vec3 GetOccurrencesPoint(int in_point_id) const;
};

}
