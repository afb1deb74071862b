/*
 * Checks how the tables for free mode choose pedestrians, characters, dialogues, the starting
 * field and item effects. Many of these choices depend on the present time, which the lookups take
 * from the game clock and not from an argument. The cases therefore fix the clock at a moment in
 * Japan time, look a row up, then move the clock to just where a period begins or ends. Rows with
 * equal claims are part of the tables, to settle which one wins.
 */
#include "game/data/master/NpcTables.h"
#include "game/data/GameClock.h"
#include "game/data/master/NpcRows.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

// The dates in the tables are Japan time, so the tests give the clock in the same terms and
// convert it here. The clock stays fixed until the next call.
static void SetJapanClock(DateTime time) { SetFixedGameTime(FromJapanTime(time)); }

TEST_CASE("a pedestrian model without a table row of its own uses the row for men or for women") {
    // The row Default has an empty walkspeed, so a model that ends up there gets the field's own
    // default, 100.
    SetMasterRows("BackgroundNpcCharacterMaster",
                  "npcaddressable,walkspeed\nDefault,\nDefault_men,2\nDefault_women,3\nNpc/woman_9,4\n");
    NpcTables tables;
    struct Case {
        const char* address;
        int speed;
    };
    // "woman" contains "man" and "women" contains "men", so the women's row has to be considered
    // first, or Npc/woman_1 would get speed 2. The match depends on case: Npc/Man counts as
    // neither and gets the general row.
    for (auto [address, speed] : {Case{"Npc/woman_9", 4},
                                  {"Npc/woman_1", 3},
                                  {"Npc/women", 3},
                                  {"Npc/man", 2},
                                  {"Npc/men_3", 2},
                                  {"Npc/Man", 100},
                                  {"Npc/cat", 100}}) {
        CAPTURE(address);
        CHECK(tables.GetBackgroundNpcCharacterMaster(address)->walk_speed == speed);
    }
}

TEST_CASE("the costumes and dialogues of characters in free mode depend on quest progress and Japan time") {
    // Costume 11 is open to anyone for one day, costume 12 needs quest 5, and costume 13 has no
    // dates and is never offered.
    SetMasterRows("FreeNpcMaster", "characterid,costumeid,openmissionid,opendate,closedate\n"
                                   "1,11,0,2026-05-03 10:00:00,2026-05-04 10:00:00\n"
                                   "1,12,5,2026-01-01 00:00:00,2027-01-01 00:00:00\n1,13,0,,\n");
    // A dialogue with a dedicated costume belongs to that costume alone, while 0 fits any.
    // Dialogue 4 ends at the same moment as costume 11.
    SetMasterRows("FreeNpcSeamlessGroupMaster",
                  "characterid,freenpcmessageid,dedicatedcostumeid,opendate,closedate\n"
                  "1,1,13,2026-01-01,2027-01-01\n1,2,12,2026-01-01,2027-01-01\n"
                  "1,3,0,2026-01-01,2027-01-01\n1,4,0,2026-01-01,2026-05-04 10:00:00\n");
    NpcTables tables;
    auto met = [&](int quest) {
        std::vector<int> costumes;
        for (auto row : tables.GetFreeNpcMaster(1, quest))
            costumes.push_back(row->costume_Id);
        return costumes;
    };
    SetJapanClock({2026, 5, 3, 9, 59, 59});
    // One second before the start, costume 11 isn't there yet, and costume 12 is held back by the
    // quest.
    CHECK(met(0).empty());
    SetJapanClock({2026, 5, 3, 10});
    CHECK(met(0) == std::vector{11});
    CHECK(met(5) == std::vector{11, 12});
    // Costume 12 gets its own dialogue 2 and the general ones, 3 and 4. Dialogue 1 is for costume
    // 13.
    CHECK(tables.GetFreeNpcSeamlessGroupMasterData(1, 12, 0).size() == 3);
    SetJapanClock({2026, 5, 4, 10});
    // The end time itself no longer belongs to the period, so costume 11 and dialogue 4 are both
    // gone at 10:00 sharp.
    CHECK(met(0).empty());
    auto talks = tables.GetFreeNpcSeamlessGroupMasterData(1, 12, 0);
    REQUIRE(talks.size() == 2);
    CHECK(talks[0]->free_npc_message_id == 2);
    CHECK(!tables.GetFreeNpcSeamlessGroupMasterData(4));
}

TEST_CASE("free mode starts in the available field that has the highest priority") {
    // Field 4 has the highest priority and is within its dates, but its condition of 2 keeps it
    // from being chosen. Fields 2 and 3 are equal, so the earlier row wins. Field 1 has no dates
    // and is always open, unlike the costume without dates above.
    SetMasterRows("FreeModeStartingMaster",
                  "fieldid,priority,condition,opendate,closedate\n1,1,0,,\n2,9,1,2026-05-03,2026-05-04\n"
                  "3,9,1,2026-05-03,2026-05-04\n4,99,2,2026-01-01,2027-01-01\n");
    SetMasterRows("FreemodeItemEffectMaster",
                  "fieldid,effectaddressable,priority,opendate,closedate\n7,over,9,2025-01-01,2026-01-01\n"
                  "0,every,5,2026-01-01,2027-01-01\n7,own,5,2026-01-01,2027-01-01\n"
                  "8,other,8,2026-01-01,2027-01-01\n");
    NpcTables tables;
    SetJapanClock({2026, 5, 3});
    CHECK(tables.GetOpenFreemodeStartingMaster()->field_id == 2);
    // A row with field 0 applies to any field. The effect "over" has the highest priority but has
    // expired, and of the two that are left with priority 5, "every" comes first in the table.
    CHECK(tables.GetFreemodeItemEffectMaster(7)->effect_addressable == "every");
    // Here the field's own effect wins, as its priority of 8 is above the 5 of "every".
    CHECK(tables.GetFreemodeItemEffectMaster(8)->effect_addressable == "other");
    // Fields 2 and 3 close as this day begins, which leaves field 1.
    SetJapanClock({2026, 5, 4});
    CHECK(tables.GetOpenFreemodeStartingMaster()->field_id == 1);
    // By now even the general effect has ended, so there is no row to return.
    SetJapanClock({2028, 1, 1});
    CHECK(!tables.GetFreemodeItemEffectMaster(7));
}

TEST_CASE("groups of dialogue lines are returned in the requested order") {
    SetMasterRows("FreeTalkMessageMaster", "talkmessagegroupid,talkmessageindex\na,1\nb,2\na,3\n");
    std::string order;
    for (auto line : NpcTables().GetFreeTalkMessageMasterDatas({"b", "a", "b"}))
        order += std::to_string(line->talk_message_index);
    // Group b gives 2, group a gives 1 and 3 in table order, and b, asked for twice, gives 2
    // again.
    CHECK(order == "2132");
}

TEST_CASE("the tables for free mode refer only to existing rows and texts") {
    // FreeNpcGroupMaster.characterId has two entries because a character needs rows in both
    // tables. Two targets in one entry would accept either of them. The entries for FreeTalk
    // follow a conversation from its table through its message groups to the lines, and from a
    // line's choice back to a group, so that no talk can lead to a missing one.
    CheckMasterReferences({
        {"BackgroundNpcGroupMaster.backgroundNpcGroupId", "BackgroundNpcMaster.backgroundNpcGroupId"},
        {"FreeNpcGroupMaster.characterId", "FreeNpcMaster.characterId"},
        {"FreeNpcGroupMaster.characterId", "FreeNpcSeamlessGroupMaster.characterId"},
        {"FreeNpcMaster.costumeId", "CharacterCostumeMaster.costumeId"},
        {"FreeNpcSeamlessGroupMaster.seamlessFieldMessageGroup1Id",
         "FreeNpcSeamlessMessageMaster.seamlessFieldMessageGroupId"},
        {"FreeNpcSeamlessGroupMaster.seamlessFieldMessageGroup2Id",
         "FreeNpcSeamlessMessageMaster.seamlessFieldMessageGroupId"},
        {"FreeNpcSpecifiedStyleMaster.freeNpcMessageId", "FreeNpcSeamlessGroupMaster.freeNpcMessageId"},
        {"FreeNpcSpecifiedStyleMaster.styleId", "StyleMaster.styleId"},
        {"FreeNpcSpecifiedStyleMaster.seamlessFieldMessageGroup1Id",
         "FreeNpcSeamlessMessageMaster.seamlessFieldMessageGroupId"},
        {"FreeTalkTableMaster.talkId", "FreeTalkMaster.talkMessageId"},
        {"FreeTalkMaster.talkMessageId", "FreeTalkMessageGroupMaster.talkMessageId"},
        {"FreeTalkMaster.idleTextKey1", "texts/FreeIdle"},
        {"FreeTalkMaster.idleTextKey2", "texts/FreeIdle"},
        {"FreeTalkMessageGroupMaster.talkMessageGroupId", "FreeTalkMessageMaster.talkMessageGroupId"},
        {"FreeTalkMessageMaster.talkerText", "texts/FreeTalker"},
        {"FreeTalkMessageMaster.choicesText1", "texts/FreeChoices"},
        {"FreeTalkMessageMaster.choicesMessageGroupId1", "FreeTalkMessageGroupMaster.talkMessageGroupId"},
        {"FreeModeStartingMaster.fieldId", "FieldMaster.id"},
    });
}
