#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

struct FieldMasterData {
    int id = 0;
    std::string name, field_addressable_name, field_event_addressable_name;
    std::string object_addressable_name;
    // 1 if the field belongs to an event. The player can't continue a saved game in such a field.
    int eventFlag = 0;
    FIELDS(FieldMasterData, id, name, field_addressable_name, field_event_addressable_name,
           object_addressable_name, eventFlag)
};

// A text shown in a speech balloon over a character in the field.
struct FieldMessageMasterData {
    int id = 0;
    std::string table_name, message_key;
    FIELDS(FieldMessageMasterData, id, table_name, message_key)
};

// The messages that a character in a field shows in speech balloons while a player is near ("seamless"
// messages).
struct SeamlessFieldMessageGroupMasterData {
    int seamless_field_message_id = 0;
    // What the character says after the messages of the last group: the same messages again (0), or those of
    // the first group (1).
    int message_type = 0;
    int field_message_id = 0, seamless_field_message_group1_id = 0;
    int seamless_field_message_group2_id = 0, seamless_field_message_group3_id = 0;
    FIELDS(SeamlessFieldMessageGroupMasterData, seamless_field_message_id, message_type, field_message_id,
           seamless_field_message_group1_id, seamless_field_message_group2_id,
           seamless_field_message_group3_id)
};

// A line that a character in a field says in a speech balloon ("seamless" message). The lines of a group are
// shown in the order of the table's rows; `seamless_field_massage_index` is unused.
struct SeamlessFieldMessageMasterData {
    int seamless_field_message_group_id = 0, seamless_field_massage_index = 0;
    std::string addressable_name, cue_name, table_name, message_key;
    FIELDS(SeamlessFieldMessageMasterData, seamless_field_message_group_id, seamless_field_massage_index,
           addressable_name, cue_name, table_name, message_key)
};

// A 2D map of a field, which the map menu shows.
struct Map2DMasterData {
    int map2dId = 0, fieldId = 0;
    std::string mapImage;
    int scale = 0, largeMap2dId = 0;
    // The centre and the height of the section of `mapImage` that the map menu shows, in map units. (0, 0) is
    // the image's centre. A `viewHeight` of 0 stands for the default height.
    int viewX = 0, viewY = 0, viewHeight = 0;
    FIELDS(Map2DMasterData, map2dId, fieldId, mapImage, scale, largeMap2dId, viewX, viewY, viewHeight)
};

// An area to which 2D maps belong.
struct LargeMap2DMasterData {
    int largeMap2dId = 0;
    std::string nameId;
    FIELDS(LargeMap2DMasterData, largeMap2dId, nameId)
};

// From step `step` of the quest onwards, the player can travel to the places on the map `map2dId`.
struct MapJumpMasterData {
    int mapJumpId = 0, questId = 0, step = 0, map2dId = 0;
    FIELDS(MapJumpMasterData, mapJumpId, questId, step, map2dId)
};

// A place to which the player can travel with the map menu.
struct MapJumpPointMasterData {
    int id = 0, map2dId = 0;
    std::string nameId;
    int charaPosX = 0, charaPosY = 0, charaPosZ = 0, charaDirection = 0;
    FIELDS(MapJumpPointMasterData, id, map2dId, nameId, charaPosX, charaPosY, charaPosZ, charaDirection)
};

// A shop drawn on a field's 2D map.
struct MapShopMasterData {
    int map_shop_id = 0, field_id = 0;
    std::string shop_name;
    int position_x = 0, position_y = 0;
    FIELDS(MapShopMasterData, map_shop_id, field_id, shop_name, position_x, position_y)
};

// A field that the player can't choose on the map during some steps of a quest.
struct MinimapRestrictionMasterData {
    int questId = 0, startStep = 0, endStep = 0, index = 0, fieldId = 0;
    FIELDS(MinimapRestrictionMasterData, questId, startStep, endStep, index, fieldId)
};

// A group of enemies or an object that appears in a field. `GenerateId` identifies the group or object.
struct FieldGenerateIdMasterData {
    int FieldId = 0, QuestId = 0, StepId = 0, GenerateId = 0;
    // 1 for a group of enemies, other values for an object.
    int EventType = 0;
    int DinamicGroupId = 0;
    bool onceDaily = false, isUnique = false, isDisplay = false;
    FIELDS(FieldGenerateIdMasterData, FieldId, QuestId, StepId, GenerateId, EventType, DinamicGroupId,
           onceDaily, isUnique, isDisplay)
};

// One of the sets of enemies that can appear at the same place, with the set's probability in percent. The
// server chooses among the sets with the same `DinamicGroupId`. `DinamicId` identifies the set.
struct DinamicEnemyGroupMasterData {
    int DinamicGroupId = 0, Index = 0, Probability = 0, DinamicId = 0, FieldRewardTableId = 0;
    FIELDS(DinamicEnemyGroupMasterData, DinamicGroupId, Index, Probability, DinamicId, FieldRewardTableId)
};

// One enemy of a set that can appear in a field. `DinamicId` identifies the set.
struct DinamicEnemyMasterData {
    int DinamicId = 0, Index = 0, EnemyId = 0, Loop = 0, MaxCount = 0;
    FIELDS(DinamicEnemyMasterData, DinamicId, Index, EnemyId, Loop, MaxCount)
};

// An item that the player gets from an object in a field. `DinamicId` is the `DinamicGroupId` of the object's
// row in FieldGenerateIdMasterData.
struct DinamicFieldObjectMasterData {
    int DinamicId = 0, Index = 0, ItemType = 0, ItemId = 0, ItemNum = 0;
    FIELDS(DinamicFieldObjectMasterData, DinamicId, Index, ItemType, ItemId, ItemNum)
};

// The position of one object in a group that is created together, relative to the object that creates the
// group.
struct GenerateDynamicPointMasterData {
    int group_id = 0;
    float position_x = 0, position_y = 0, position_z = 0, rotation_x = 0, rotation_y = 0;
    float rotation_z = 0;

    glm::vec3 GetCreatePoint() const { return {position_x, position_y, position_z}; }
    glm::quat GetCreateCreateRotation() const;
    FIELDS(GenerateDynamicPointMasterData, group_id, position_x, position_y, position_z, rotation_x,
           rotation_y, rotation_z)
};

// A point at which the waves of co-op battles appear.
struct OccurrencesPointMasterData {
    int occurrencesPointId = 0, fieldId = 0, xCoordinate = 0, yCoordinate = 0, zCoordinate = 0;

    glm::vec3 GetCreatePoint() const { return {xCoordinate, yCoordinate, zCoordinate}; }
    FIELDS(OccurrencesPointMasterData, occurrencesPointId, fieldId, xCoordinate, yCoordinate, zCoordinate)
};

// The position of one enemy, relative to the OccurrencesPointMasterData with the same id.
struct OccurrencesEnemyPointMasterData {
    int occurrencesPointId = 0;
    float position_x = 0, position_y = 0, position_z = 0, rotation_x = 0, rotation_y = 0;
    float rotation_z = 0;

    glm::vec3 GetCreatePoint() const { return {position_x, position_y, position_z}; }
    glm::quat GetCreateCreateRotation() const;
    FIELDS(OccurrencesEnemyPointMasterData, occurrencesPointId, position_x, position_y, position_z,
           rotation_x, rotation_y, rotation_z)
};

// How often enemies appear in a wave of a co-op quest. Unused: they appear once.
struct OccurrencesSettingMasterData {
    int occurrencesSettingId = 0, multiCoopQuestId = 0, waveNum = 0, occurrencesNum = 0;
    FIELDS(OccurrencesSettingMasterData, occurrencesSettingId, multiCoopQuestId, waveNum, occurrencesNum)
};

// The effects of a field buff item, which is bought in the field shop and active in the field.
struct FieldBuffItemMasterData {
    int itemId = 0, effectType1 = 0, effectValue1 = 0, effectType2 = 0, effectValue2 = 0;
    int effectType3 = 0, effectValue3 = 0;
    // How long the effects last, in seconds from the purchase.
    int effectLimit = 0;

    // Whether the player has already received today's login bonus, by the date in Japan. `recive_date` is the
    // date of the player's latest login bonus.
    bool IsReceiveLoginBonus(const std::string& recive_date) const;
    FIELDS(FieldBuffItemMasterData, itemId, effectType1, effectValue1, effectType2, effectValue2, effectType3,
           effectValue3, effectLimit)
};

}
