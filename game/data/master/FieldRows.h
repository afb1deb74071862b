#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

// One row per field.
struct FieldMasterData {
    int id = 0;
    std::string name, field_addressable_name, field_event_addressable_name;
    std::string object_addressable_name;
    // 0: a saved game can be continued in this field.
    int eventFlag = 0;
    FIELDS(FieldMasterData, id, name, field_addressable_name, field_event_addressable_name,
           object_addressable_name, eventFlag)
};

// Texts shown in the field message box.
struct FieldMessageMasterData {
    int id = 0;
    std::string table_name, message_key;
    FIELDS(FieldMessageMasterData, id, table_name, message_key)
};

// The settings of one seamless message object placed in a field.
struct SeamlessFieldMessageGroupMasterData {
    int seamless_field_message_id = 0;
    // Whether the message groups are said once (0) or over and over (1).
    int message_type = 0;
    int field_message_id = 0, seamless_field_message_group1_id = 0;
    int seamless_field_message_group2_id = 0, seamless_field_message_group3_id = 0;
    FIELDS(SeamlessFieldMessageGroupMasterData, seamless_field_message_id, message_type, field_message_id,
           seamless_field_message_group1_id, seamless_field_message_group2_id,
           seamless_field_message_group3_id)
};

// The lines of a seamless message group, in order.
struct SeamlessFieldMessageMasterData {
    int seamless_field_message_group_id = 0, seamless_field_massage_index = 0;
    std::string addressable_name, cue_name, table_name, message_key;
    FIELDS(SeamlessFieldMessageMasterData, seamless_field_message_group_id, seamless_field_massage_index,
           addressable_name, cue_name, table_name, message_key)
};

// One 2D map per field shown in the map menu.
struct Map2DMasterData {
    int map2dId = 0, fieldId = 0;
    std::string mapImage;
    int scale = 0, largeMap2dId = 0;
    // The part of the picture that the map menu shows: its middle and its height, in map units from the
    // picture's middle. Without a height, the menu shows the middle of the picture.
    int viewX = 0, viewY = 0, viewHeight = 0;
    FIELDS(Map2DMasterData, map2dId, fieldId, mapImage, scale, largeMap2dId, viewX, viewY, viewHeight)
};

// The areas that group 2D maps.
struct LargeMap2DMasterData {
    int largeMap2dId = 0;
    std::string nameId;
    FIELDS(LargeMap2DMasterData, largeMap2dId, nameId)
};

// The quest step from which the player can jump to a 2D map.
struct MapJumpMasterData {
    int mapJumpId = 0, questId = 0, step = 0, map2dId = 0;
    FIELDS(MapJumpMasterData, mapJumpId, questId, step, map2dId)
};

// Arrival points of map jumps.
struct MapJumpPointMasterData {
    int id = 0, map2dId = 0;
    std::string nameId;
    int charaPosX = 0, charaPosY = 0, charaPosZ = 0, charaDirection = 0;
    FIELDS(MapJumpPointMasterData, id, map2dId, nameId, charaPosX, charaPosY, charaPosZ, charaDirection)
};

// Shops drawn on a field's 2D map.
struct MapShopMasterData {
    int map_shop_id = 0, field_id = 0;
    std::string shop_name;
    int position_x = 0, position_y = 0;
    FIELDS(MapShopMasterData, map_shop_id, field_id, shop_name, position_x, position_y)
};

// Fields that are not offered as jump targets during a range of quest steps.
struct MinimapRestrictionMasterData {
    int questId = 0, startStep = 0, endStep = 0, index = 0, fieldId = 0;
    FIELDS(MinimapRestrictionMasterData, questId, startStep, endStep, index, fieldId)
};

// Spawn slots of field enemies and objects.
struct FieldGenerateIdMasterData {
    int FieldId = 0, QuestId = 0, StepId = 0, GenerateId = 0;
    // Kind of slot; 1 marks an enemy slot.
    int EventType = 0;
    int DinamicGroupId = 0;
    bool onceDaily = false, isUnique = false, isDisplay = false;
    FIELDS(FieldGenerateIdMasterData, FieldId, QuestId, StepId, GenerateId, EventType, DinamicGroupId,
           onceDaily, isUnique, isDisplay)
};

// The entries of a dynamic enemy group.
struct DinamicEnemyGroupMasterData {
    int DinamicGroupId = 0, Index = 0, Probability = 0, DinamicId = 0, FieldRewardTableId = 0;
    FIELDS(DinamicEnemyGroupMasterData, DinamicGroupId, Index, Probability, DinamicId, FieldRewardTableId)
};

// The enemies of a dynamic enemy set.
struct DinamicEnemyMasterData {
    int DinamicId = 0, Index = 0, EnemyId = 0, Loop = 0, MaxCount = 0;
    FIELDS(DinamicEnemyMasterData, DinamicId, Index, EnemyId, Loop, MaxCount)
};

// The items of a dynamic field object set.
struct DinamicFieldObjectMasterData {
    int DinamicId = 0, Index = 0, ItemType = 0, ItemId = 0, ItemNum = 0;
    FIELDS(DinamicFieldObjectMasterData, DinamicId, Index, ItemType, ItemId, ItemNum)
};

// Spawn points of a point group.
struct GenerateDynamicPointMasterData {
    int group_id = 0;
    float position_x = 0, position_y = 0, position_z = 0, rotation_x = 0, rotation_y = 0;
    float rotation_z = 0;

    glm::vec3 GetCreatePoint() const { return {position_x, position_y, position_z}; }
    glm::quat GetCreateCreateRotation() const;
    FIELDS(GenerateDynamicPointMasterData, group_id, position_x, position_y, position_z, rotation_x,
           rotation_y, rotation_z)
};

// The point at which a co-op battle wave spawns.
struct OccurrencesPointMasterData {
    int occurrencesPointId = 0, fieldId = 0, xCoordinate = 0, yCoordinate = 0, zCoordinate = 0;

    glm::vec3 GetCreatePoint() const { return {xCoordinate, yCoordinate, zCoordinate}; }
    FIELDS(OccurrencesPointMasterData, occurrencesPointId, fieldId, xCoordinate, yCoordinate, zCoordinate)
};

// The spawn points of the enemies of an `OccurrencesPointMasterData`, several rows each.
struct OccurrencesEnemyPointMasterData {
    int occurrencesPointId = 0;
    float position_x = 0, position_y = 0, position_z = 0, rotation_x = 0, rotation_y = 0;
    float rotation_z = 0;

    glm::vec3 GetCreatePoint() const { return {position_x, position_y, position_z}; }
    glm::quat GetCreateCreateRotation() const;
    FIELDS(OccurrencesEnemyPointMasterData, occurrencesPointId, position_x, position_y, position_z,
           rotation_x, rotation_y, rotation_z)
};

// How often enemies appear in a wave of a co-op quest.
struct OccurrencesSettingMasterData {
    int occurrencesSettingId = 0, multiCoopQuestId = 0, waveNum = 0, occurrencesNum = 0;
    FIELDS(OccurrencesSettingMasterData, occurrencesSettingId, multiCoopQuestId, waveNum, occurrencesNum)
};

// The effects of field buff items (bought in the field shop and active in the field).
struct FieldBuffItemMasterData {
    int itemId = 0, effectType1 = 0, effectValue1 = 0, effectType2 = 0, effectValue2 = 0;
    int effectType3 = 0, effectValue3 = 0;
    // How long the effects last, in seconds from the purchase.
    int effectLimit = 0;

    // Whether `recive_date` is today or later, by the date in Japan.
    bool IsReceiveLoginBonus(const std::string& recive_date) const;
    FIELDS(FieldBuffItemMasterData, itemId, effectType1, effectValue1, effectType2, effectValue2, effectType3,
           effectValue3, effectLimit)
};

}
