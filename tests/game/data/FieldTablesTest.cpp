/*
 * Tests how FieldTables picks rows by quest step, field and event type, and how it turns angles
 * and coordinates from the tables into rotations and positions. A separate test fixes the game
 * clock to check the daily login bonus. The tests at the end read the game's own content: one
 * follows each spawn slot through its group to an enemy, and the other compares id columns between
 * the tables for fields and maps.
 */
#include "game/data/master/FieldTables.h"
#include "game/data/GameClock.h"
#include "game/data/master/FieldRows.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("maps that a quest step unlocks for fast travel stay unlocked in later steps") {
    SetMasterRows("MapJumpMaster", "mapjumpid,questid,step\n1,7,1\n2,7,5\n3,7,6\n4,8,1\n");
    SetMasterRows("MinimapRestrictionMaster", "questid,startstep,endstep\n7,3,5\n");
    FieldTables tables;
    // At step 5 of quest 7, the rows for steps 1 and 5 apply and the one for step 6 doesn't yet. A
    // row applies from its own step onwards, so a player who is further on keeps the earlier maps.
    auto jumps = tables.GetMapJumpMasters(7, 5);
    REQUIRE(jumps.size() == 2);
    CHECK(jumps[1]->mapJumpId == 2);
    std::string closed;
    // Draws one character per step, with x where the minimap is restricted. Both ends of the range
    // 3 to 5 are included.
    for (int step = 1; step <= 7; ++step)
        closed += tables.GetMinimapRestrictionMasterData(7, step).empty() ? '.' : 'x';
    CHECK(closed == "..xxx..");
}

TEST_CASE("FieldTables returns the spawn slots of all enemies in the given fields") {
    // Slot 11 belongs to a quest, slot 12 to a step, and slot 13 has another event type. Slots 14
    // and 15 belong to no quest or step and have event type 1.
    SetMasterRows("FieldGenerateIdMaster", "fieldid,questid,stepid,generateid,eventtype\n"
                                           "1,9,0,11,1\n1,0,2,12,1\n2,0,0,13,2\n2,0,0,14,1\n3,0,0,15,1\n");
    FieldTables tables;
    // The argument is the event type and not a field. Slot 14 is the first row with that type and
    // with neither quest nor step.
    CHECK(tables.GetFieldGenerateIdWithFreeMode(1)->GenerateId == 14);
    // Field 2 is asked for first, yet its slot 14 comes last, because the result follows the table
    // and not the request. Slots 11, 12 and 14 are found, so quest and step play no part here,
    // while slot 13 is dropped for its event type.
    auto enemies = tables.GetFieldGenerateIdMasterCurrentFieldEnemy({2, 1});
    REQUIRE(enemies.size() == 3);
    CHECK(enemies[2]->GenerateId == 14);
    CHECK(tables.GetFieldGenerateIdMasterCurrentFieldEnemy({}).empty());
}

TEST_CASE("the rotation of a spawn point is applied about z first, then about x, then about y") {
    SetMasterRows("GenerateDynamicPointMaster", "groupid,rotationx,rotationy,rotationz\n"
                                                "1,0,90,0\n1,90,90,0\n1,90,0,90\n");
    SetMasterRows("OccurrencesPointMaster",
                  "occurrencespointid,xcoordinate,ycoordinate,zcoordinate\n4,3,-2,10\n");
    FieldTables tables;
    auto points = tables.GetGenerateDynamicPointMaster(1);
    REQUIRE(points.size() == 3);
    auto turned = [&](int point, glm::vec3 direction) {
        // The rounding removes the tiny errors that the sine and cosine of 90 degrees leave, so
        // the vectors can be compared exactly.
        return glm::round(points[point]->GetCreateCreateRotation() * direction);
    };
    CHECK(turned(0, {0, 0, 1}) == glm::vec3(1, 0, 0));
    // This direction tells the order of x and y apart. Turned about x first, z becomes -y, and the
    // turn about y leaves it there. In the other order the result would be +x.
    CHECK(turned(1, {0, 0, 1}) == glm::vec3(0, -1, 0));
    // Here z has to come before x: the turn about z takes x to y, and the turn about x takes y to
    // z. In the other order the result would be y.
    CHECK(turned(2, {1, 0, 0}) == glm::vec3(0, 0, 1));
    CHECK(tables.GetOccurrencesPoint(4) == glm::vec3(3, -2, 10));
    // An unknown point gives the origin and no error, so callers can't tell it from a real point
    // at zero.
    CHECK(tables.GetOccurrencesPoint(5) == glm::vec3(0));
}

TEST_CASE("a login bonus can be received once a day, by the date in Japan") {
    SetFixedGameTime(FromJapanTime({2026, 5, 3, 23, 59, 59}));
    FieldBuffItemMasterData row;
    // True means that the bonus has already been received today. In UTC, 08:00 in Japan falls on 2
    // May and the fixed time on 3 May, so comparing UTC dates would give the wrong answer here.
    CHECK(row.IsReceiveLoginBonus("2026-05-03 08:00:00"));
    CHECK(!row.IsReceiveLoginBonus("2026-05-02 23:00:00"));
    // Text that is not a date throws and is not treated as a bonus that was never received.
    CHECK_THROWS(row.IsReceiveLoginBonus("soon"));
}

TEST_CASE("every enemy spawn slot in the game's tables refers to an enemy") {
    UseMasterContent({"FieldGenerateIdMaster", "DinamicEnemyGroupMaster", "DinamicEnemyMaster"});
    FieldTables tables;
    for (int field : {1, 2, 3}) {
        CAPTURE(field);
        auto slots = tables.GetFieldGenerateIdMasterCurrentFieldEnemy({field});
        CHECK(!slots.empty());
        for (auto slot : slots) {
            // The lookup by id has to lead back to the same row, which fails if an earlier row
            // uses the same GenerateId.
            CHECK(tables.GetFieldGenerateIdMasterWithGenerateId(slot->GenerateId) == slot);
            auto group = tables.GetDinamicEnemyGroupMasterData(slot->DinamicGroupId);
            // An enemy hangs on a slot by two steps: the slot names a group, and the group's
            // DinamicId names the row that holds the EnemyId.
            CHECK(tables.GetDinamicEnemyMasterData(group->DinamicId)->EnemyId > 0);
        }
    }
}

TEST_CASE("the tables for fields and maps refer only to existing rows and texts") {
    // Some pairs ask for at least one dependent row: each map needs a jump point, and each
    // occurrence point needs an enemy entry. The effectType1 of a buff item holds the id of a
    // status effect.
    CheckMasterReferences({
        {"FieldMaster.name", "texts/FieldName"},
        {"FieldMessageMaster.messageKey", "texts/FieldMessage"},
        {"SeamlessFieldMessageGroupMaster.fieldMessageId", "FieldMessageMaster.id"},
        {"SeamlessFieldMessageGroupMaster.seamlessFieldMessageGroup1Id",
         "SeamlessFieldMessageMaster.seamlessFieldMessageGroupId"},
        {"SeamlessFieldMessageGroupMaster.seamlessFieldMessageGroup2Id",
         "SeamlessFieldMessageMaster.seamlessFieldMessageGroupId"},
        {"SeamlessFieldMessageMaster.messageKey", "texts/SeamlessFieldMessage"},
        // The map menu uses the id of a map as the id of the map's field.
        {"Map2DMaster.map2dId", "Map2DMaster.fieldId"},
        {"Map2DMaster.fieldId", "FieldMaster.id"},
        {"Map2DMaster.largeMap2dId", "LargeMap2DMaster.largeMap2dId"},
        {"Map2DMaster.map2dId", "MapJumpPointMaster.map2dId"},
        {"LargeMap2DMaster.nameId", "texts/LargeMap2DName"},
        {"MapJumpMaster.questId", "MainStoryQuestMaster.mainStoryQuestId"},
        {"MapJumpMaster.map2dId", "Map2DMaster.map2dId"},
        {"MapJumpPointMaster.map2dId", "Map2DMaster.map2dId"},
        {"MapJumpPointMaster.nameId", "texts/MapJumpPointName"},
        {"MapShopMaster.fieldId", "FieldMaster.id"},
        {"MinimapRestrictionMaster.fieldId", "FieldMaster.id"},
        {"DinamicEnemyGroupMaster.fieldRewardTableId", "QuestRewardTableMaster.rewardId"},
        {"DinamicEnemyMaster.enemyId", "EnemyDataMaster.enemyId"},
        {"DinamicFieldObjectMaster.itemId", "ItemMaster.itemId"},
        {"OccurrencesPointMaster.occurrencesPointId", "OccurrencesEnemyPointMaster.occurrencesPointId"},
        {"OccurrencesPointMaster.fieldId", "FieldMaster.id"},
        {"FieldBuffItemMaster.itemId", "ItemMaster.itemId"},
        {"FieldBuffItemMaster.effectType1", "StatusEffectMaster.statusEffectId"},
    });
}
