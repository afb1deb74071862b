/*
 * Looks up fields, their messages, maps and travel points, and the enemies and objects that appear
 * in them. Most methods are one search on one table and leave it to the caller to follow an id
 * from one row into the next table. GetOpenMap2DMasterDatas is the exception: it combines the maps
 * that a quest step opens with the fields that the step blocks. The row methods that convert
 * rotations and check the login bonus are defined here too.
 */
#include "game/data/master/FieldTables.h"

#include "engine/core/Ranges.h"
#include "game/data/GameClock.h"
#include "game/data/master/FieldRows.h"

namespace solvane {
namespace {

MasterTable<FieldMasterData> field("FieldMaster");
MasterTable<FieldMessageMasterData> field_message("FieldMessageMaster");
MasterTable<SeamlessFieldMessageGroupMasterData>
    seamless_field_message_group_master("SeamlessFieldMessageGroupMaster");
MasterTable<SeamlessFieldMessageMasterData> seamless_field_message_master("SeamlessFieldMessageMaster");
MasterTable<Map2DMasterData> map2d("Map2DMaster");
MasterTable<LargeMap2DMasterData> large_map2d("LargeMap2DMaster");
MasterTable<MapJumpMasterData> map_jump("MapJumpMaster");
MasterTable<MapJumpPointMasterData> map_jump_point("MapJumpPointMaster");
MasterTable<MapShopMasterData> map_shop("MapShopMaster");
MasterTable<MinimapRestrictionMasterData> minimap_restriction("MinimapRestrictionMaster");
MasterTable<FieldGenerateIdMasterData> field_generate_id_master("FieldGenerateIdMaster");
MasterTable<DinamicEnemyGroupMasterData> dinamic_enemy_group_master("DinamicEnemyGroupMaster");
MasterTable<DinamicEnemyMasterData> dinamic_enemy_master("DinamicEnemyMaster");
MasterTable<DinamicFieldObjectMasterData> dinamic_field_object_master("DinamicFieldObjectMaster");
MasterTable<GenerateDynamicPointMasterData> generate_dynamic_point("GenerateDynamicPointMaster");
MasterTable<OccurrencesPointMasterData> occurrences_point_master("OccurrencesPointMaster");
MasterTable<OccurrencesEnemyPointMasterData> occurrences_enemy_point_master("OccurrencesEnemyPointMaster");
MasterTable<OccurrencesSettingMasterData> occurrences_setting_master("OccurrencesSettingMaster");
MasterTable<FieldBuffItemMasterData> field_buff_item_master("FieldBuffItemMaster");
}

MasterRow<FieldMasterData> FieldTables::GetFieldMaster(int in_field_id) const {
    return field.First<&FieldMasterData::id>(in_field_id);
}

// Without an argument, the whole table is returned with no search or filter.
TableRows<FieldMasterData> FieldTables::GetFieldMaster() const { return field.data(); }

MasterRow<FieldMessageMasterData> FieldTables::GetFieldMessageMaster(int in_id) const {
    return field_message.First<&FieldMessageMasterData::id>(in_id);
}

MasterRow<SeamlessFieldMessageGroupMasterData>
FieldTables::GetSeamlessFieldMessageGroupMaster(int in_id) const {
    return seamless_field_message_group_master
        .First<&SeamlessFieldMessageGroupMasterData::seamless_field_message_id>(in_id);
}

// The lines aren't sorted here, because they are spoken in the order of the table's rows. Sorting
// by the index column could change what the player sees.
MasterRows<SeamlessFieldMessageMasterData> FieldTables::GetSeamlessFieldMessageMaster(int in_group_id) const {
    return seamless_field_message_master
        .All<&SeamlessFieldMessageMasterData::seamless_field_message_group_id>(in_group_id);
}

TableRows<Map2DMasterData> FieldTables::GetMap2DMasterDatas() const { return map2d.data(); }

MasterRow<Map2DMasterData> FieldTables::GetMap2DMasterData(int in_map2d_id) const {
    return map2d.First<&Map2DMasterData::map2dId>(in_map2d_id);
}

// A field can have several maps; this gives only the first one in the table.
MasterRow<Map2DMasterData> FieldTables::GetMap2DMasterDataByFieldId(int in_field_id) const {
    return map2d.First<&Map2DMasterData::fieldId>(in_field_id);
}

// The group is the large map, that is, the area. Only the first map of the area is returned.
MasterRow<Map2DMasterData> FieldTables::GetMap2DMasterDataByGroupId(int in_group_id) const {
    return map2d.First<&Map2DMasterData::largeMap2dId>(in_group_id);
}

MasterRow<LargeMap2DMasterData> FieldTables::GetLargeMap2DMasterData(int in_large_map2d_id) const {
    return large_map2d.First<&LargeMap2DMasterData::largeMap2dId>(in_large_map2d_id);
}

TableRows<LargeMap2DMasterData> FieldTables::GetLargeMap2DMasterDatas() const { return large_map2d.data(); }

MasterRow<MapJumpPointMasterData> FieldTables::GetMapJumpPointMasterData(int in_id) const {
    return map_jump_point.First<&MapJumpPointMasterData::id>(in_id);
}

TableRows<MapJumpPointMasterData> FieldTables::GetMapJumpPointMasterData() const {
    return map_jump_point.data();
}

// Gives one travel point of the map, the first in the table. GetMapJumpPointMasterDataByGroupId
// searches the same column and gives all of them.
MasterRow<MapJumpPointMasterData> FieldTables::GetMapJumpPointMasterDataByMap2DId(int in_map2d_id) const {
    return map_jump_point.First<&MapJumpPointMasterData::map2dId>(in_map2d_id);
}

// Here the group is a single 2D map, so `in_group_id` has to be a `map2dId`. In
// GetMap2DMasterDataByGroupId, it is the id of a large map instead.
MasterRows<MapJumpPointMasterData> FieldTables::GetMapJumpPointMasterDataByGroupId(int in_group_id) const {
    return map_jump_point.All<&MapJumpPointMasterData::map2dId>(in_group_id);
}

MasterRow<MapShopMasterData> FieldTables::GetMapShopMasterData(int in_map_shop_id) const {
    return map_shop.First<&MapShopMasterData::map_shop_id>(in_map_shop_id);
}

MasterRows<MapShopMasterData> FieldTables::GetMapShopMasterDatasByFieldId(int in_field_id) const {
    return map_shop.All<&MapShopMasterData::field_id>(in_field_id);
}

// With one argument, the key is a field; the overload with two arguments searches by quest and
// step. The rows for all quests and steps in the field are returned together.
MasterRows<FieldGenerateIdMasterData> FieldTables::GetFieldGenerateIdMaster(int in_field_id) const {
    return field_generate_id_master.All<&FieldGenerateIdMasterData::FieldId>(in_field_id);
}

MasterRow<FieldGenerateIdMasterData> FieldTables::GetFieldGenerateIdMaster(int in_quest_id,
                                                                           int in_step) const {
    return field_generate_id_master
        .First<&FieldGenerateIdMasterData::QuestId, &FieldGenerateIdMasterData::StepId>(in_quest_id, in_step);
}

MasterRow<FieldGenerateIdMasterData>
FieldTables::GetFieldGenerateIdMasterWithGenerateId(int in_generate_id) const {
    return field_generate_id_master.First<&FieldGenerateIdMasterData::GenerateId>(in_generate_id);
}

// Rows with quest 0 and step 0 are those tied to no quest. The values have to be in the same order
// as the columns in the template arguments. The field isn't compared, so the row can belong to any
// field.
MasterRow<FieldGenerateIdMasterData> FieldTables::GetFieldGenerateIdWithFreeMode(int in_event_type) const {
    return field_generate_id_master
        .First<&FieldGenerateIdMasterData::QuestId, &FieldGenerateIdMasterData::StepId,
               &FieldGenerateIdMasterData::EventType>(0, 0, in_event_type);
}

TableRows<DinamicEnemyGroupMasterData> FieldTables::GetDinamicEnemyGroupMaster() const {
    return dinamic_enemy_group_master.data();
}

// Returns the first set of the group without regard to its probability; no random choice is made
// here.
MasterRow<DinamicEnemyGroupMasterData> FieldTables::GetDinamicEnemyGroupMasterData(int in_group_id) const {
    return dinamic_enemy_group_master.First<&DinamicEnemyGroupMasterData::DinamicGroupId>(in_group_id);
}

MasterRows<DinamicEnemyMasterData> FieldTables::GetDinamicEnemyMaster(int in_id) const {
    return dinamic_enemy_master.All<&DinamicEnemyMasterData::DinamicId>(in_id);
}

// Only the first enemy of the set. GetDinamicEnemyMaster returns the whole set for the same id.
MasterRow<DinamicEnemyMasterData> FieldTables::GetDinamicEnemyMasterData(int in_id) const {
    return dinamic_enemy_master.First<&DinamicEnemyMasterData::DinamicId>(in_id);
}

MasterRows<DinamicFieldObjectMasterData> FieldTables::GetDinamicFieldObjectMaster(int in_id) const {
    return dinamic_field_object_master.All<&DinamicFieldObjectMasterData::DinamicId>(in_id);
}

MasterRows<GenerateDynamicPointMasterData> FieldTables::GetGenerateDynamicPointMaster(int in_group_id) const {
    return generate_dynamic_point.All<&GenerateDynamicPointMasterData::group_id>(in_group_id);
}

TableRows<GenerateDynamicPointMasterData> FieldTables::GetGetGenerateDynamicPointMaster() const {
    return generate_dynamic_point.data();
}

MasterRow<OccurrencesPointMasterData> FieldTables::GetOccurrencesPointMasterData(int in_point_id) const {
    return occurrences_point_master.First<&OccurrencesPointMasterData::occurrencesPointId>(in_point_id);
}

// Takes the same id as GetOccurrencesPointMasterData. These rows hold offsets, so a caller has to
// combine them with that point to get positions in the field.
MasterRows<OccurrencesEnemyPointMasterData>
FieldTables::GetOccurrencesEnemyPointMasterData(int in_point_id) const {
    return occurrences_enemy_point_master.All<&OccurrencesEnemyPointMasterData::occurrencesPointId>(
        in_point_id);
}

TableRows<FieldBuffItemMasterData> FieldTables::GetFieldBuffItemMaster() const {
    return field_buff_item_master.data();
}

MasterRow<FieldBuffItemMasterData> FieldTables::GetFieldBuffItemMasterData(int in_item_id) const {
    return field_buff_item_master.First<&FieldBuffItemMasterData::itemId>(in_item_id);
}

// The table stores the rotation as three angles in degrees. OccurrencesEnemyPointMasterData
// converts its angles in the same way, so both kinds of rows can be filled in by the same rules.
glm::quat GenerateDynamicPointMasterData::GetCreateCreateRotation() const {
    return FromDegrees({rotation_x, rotation_y, rotation_z});
}
glm::quat OccurrencesEnemyPointMasterData::GetCreateCreateRotation() const {
    return FromDegrees({rotation_x, rotation_y, rotation_z});
}

// Uses none of the row's own fields, so the answer is the same for every item.
bool FieldBuffItemMasterData::IsReceiveLoginBonus(const std::string& recive_date) const {
    auto date = ReadDate(recive_date);
    // A date that can't be read is an error rather than a "no", which would make the bonus look as
    // if it were still to come.
    if (!date) throw Error("the login bonus has the invalid date '{}'", recive_date);
    // Only the days are compared, not the times. A bonus from 23:50 on the 5th no longer counts at
    // 00:10 on the 6th. A date after today counts as received too.
    return date->Date() >= JapanNow().Date();
}

// Openings add up during a quest: with rows for the steps 2, 5 and 9, step 5 gives the first two.
// Only this quest's rows are read, so maps opened by an earlier quest have to be listed again for
// this one.
MasterRows<MapJumpMasterData> FieldTables::GetMapJumpMasters(int in_quest_id, int in_step) const {
    auto rows = map_jump.All<&MapJumpMasterData::questId>(in_quest_id);
    rows.EraseIf([&](auto& row) { return row.step > in_step; });
    return rows;
}

MasterRows<MinimapRestrictionMasterData> FieldTables::GetMinimapRestrictionMasterData(int in_quest_id,
                                                                                      int in_step) const {
    auto rows = minimap_restriction.All<&MinimapRestrictionMasterData::questId>(in_quest_id);
    // Both ends belong to the restriction: with the steps 3 to 5, the field is blocked at 3, 4 and
    // 5 and free again at 6. Unlike a map opening, a restriction can therefore end within the
    // quest.
    rows.EraseIf([&](auto& row) { return in_step < row.startStep || in_step > row.endStep; });
    return rows;
}

// Keeps the enemy groups and drops the objects. Quest and step aren't checked, so the caller has
// to pick the rows that fit the player's progress. An empty list of fields gives an empty result.
MasterRows<FieldGenerateIdMasterData>
FieldTables::GetFieldGenerateIdMasterCurrentFieldEnemy(const std::vector<int>& in_field_ids) const {
    return field_generate_id_master.AllWhere([&](const FieldGenerateIdMasterData& row) {
        return row.EventType == 1 && std::ranges::find(in_field_ids, row.FieldId) != in_field_ids.end();
    });
}

// A map is open if the quest has opened it and its field isn't blocked; a block outweighs an
// opening. A quest with no openings up to this step gives an empty list.
MasterRows<Map2DMasterData> FieldTables::GetOpenMap2DMasterDatas(int in_quest_id, int in_step) const {
    const auto open = GetMapJumpMasters(in_quest_id, in_step);
    const auto closed = GetMinimapRestrictionMasterData(in_quest_id, in_step);
    // The scan runs over the maps rather than the openings, so a map opened by several rows is
    // still listed once. Openings name a map but restrictions name a field: if maps 10 and 11 both
    // show field 3, one restriction on field 3 removes both.
    return map2d.AllWhere([&](const Map2DMasterData& map) {
        return Contains(open, map.map2dId, [](const auto& row) { return row->map2dId; }) &&
               !Contains(closed, map.fieldId, [](const auto& row) { return row->fieldId; });
    });
}

// An unknown id gives the origin, which looks the same as a real point at (0, 0, 0). Callers that
// have to tell them apart need GetOccurrencesPointMasterData and its null result.
glm::vec3 FieldTables::GetOccurrencesPoint(int in_point_id) const {
    auto row = GetOccurrencesPointMasterData(in_point_id);
    return row ? row->GetCreatePoint() : glm::vec3(0);
}

}
