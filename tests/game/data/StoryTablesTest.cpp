/*
 * Checks the lookups of StoryTables and the content behind them. The first test sets small
 * handwritten tables and asks for rows whose answers are known. The others load the game's own
 * content and hold it against rules: enough talks, motions and birthday events, and no reference
 * to a missing row or text. The content tests take their characters from StyleMaster, so a new
 * style there widens what is checked.
 */
#include "game/data/master/StoryTables.h"
#include "game/data/BirthdayData.h"
#include "game/data/master/StoryRows.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("a character's motion on the home screen depends on the character's place on the screen") {
    // The object exists before any rows are set. Rows that SetMasterRows supplies later must still
    // be found through it.
    StoryTables tables;
    SetMasterRows("HomeActionMaster", "characterid,positionid,motionid\n101,0,a\n102,1,b\n101,1,c\n");
    // Character 101 has two rows, so the position has to decide: 1 gives "c", while a search by
    // character alone would stop at "a".
    CHECK(tables.GetHomeActionMasterData(101, 1)->motion_id == "c");
    // Character 102 has a row for position 1 only. A missing position gives null, not the
    // character's other row.
    CHECK(!tables.GetHomeActionMasterData(102, 0));

    // The first row has no character id. It is found under -1 and not under 0. Body sizes may be
    // written as a name or as a number: "1" is read as M.
    SetMasterRows("CharacterGalleryMaster",
                  "charactergalleryid,characterid,bodysize\n1,,L\n2,101,1\n3,102,G\n");
    CHECK(tables.GetCharacterGalleryMaster(-1)->bodySize == BodySize::L);
    CHECK(tables.GetCharacterGalleryMaster(101)->bodySize == BodySize::M);
    CHECK(!tables.GetCharacterGalleryMaster(0));

    // The colours and the scale are left out on purpose, and the title colour has no column at
    // all. The checks below expect the defaults for them.
    SetMasterRows(
        "CharacterRelationshipChartMaster",
        "openconditionquestid,displaytype,textalignment,groupframecolorcode,imagescalex\n5,Group,2,,\n");
    auto cells = tables.GetCharacterRelationshipChartMaster(5);
    REQUIRE(cells.size() == 1);
    CHECK(cells[0]->display_type == RelationshipChartDisplayType::Group);
    CHECK(cells[0]->text_alignment == RelationshipChartAlignment::Right);
    CHECK(cells[0]->group_frame_color_code == "#C8C8C8");
    CHECK(cells[0]->group_title_color_code == "#3E3E3E");
    CHECK(cells[0]->image_scale_x == 1);
}

TEST_CASE(
    "on the home screen, every character has a greeting for each time of day and a line for each costume") {
    UseMasterContent({"HomeTalkMaster", "HomeActionMaster"});
    StoryTables tables;
    auto characters = MasterColumn("StyleMaster.characterId"),
         costumes = MasterColumn("StyleMaster.costumeId");
    // Both columns come from the same table, so one index gives the character and the costume of
    // the same style.
    for (size_t style = 0; style < characters.size(); ++style) {
        int character = std::stoi(characters[style]), costume = std::stoi(costumes[style]);
        CAPTURE(character);
        CAPTURE(costume);
        auto talks = tables.GetHomeTalkMasterDataArray(character);
        auto knows = [&](auto condition) { return std::ranges::any_of(talks, condition); };
        CHECK(knows([&](const auto& talk) { return talk->costume_id == costume; }));
        // The leading underscore matters: without it, a text for MIDNIGHT would also pass as one
        // for NIGHT.
        for (const char* zone : {"_MORNING", "_NOON", "_NIGHT", "_MIDNIGHT"})
            CHECK(knows([&](const auto& talk) { return talk->text_id.ends_with(zone); }));
        for (int position : {0, 1, 2})
            CHECK(tables.GetHomeActionMasterData(character, position));
    }
}

TEST_CASE("every character's birthday is celebrated with an event in the game world") {
    std::vector<std::string> birthdays;
    auto data = FromJson<BirthdayData>(ReadFile(ContentFolder() / "field/BirthdayData.json"));
    for (auto& event : data.birthday_event_data) {
        birthdays.push_back(std::to_string(event.birthday_id));
        CHECK(event.fieldId > 0);
    }
    // Whole lists are compared, so a missing, repeated or reordered birthday fails too.
    CHECK(birthdays == MasterColumn("BirthdayAdvMaster.birthdayAdvId"));
}

TEST_CASE("the tables for stories, home, gallery and tips refer only to existing rows and texts") {
    // In each pair, values of the left column must occur in the right one. Names with "texts/"
    // stand for tables of texts.
    CheckMasterReferences({
        {"BirthdayAdvMaster.birthdayAdvRewardId", "BirthdayAdvRewardMaster.birthdayAdvRewardId"},
        {"BirthdayAdvMaster.playAdvId", "AdventureScriptMaster.id"},
        {"BirthdayAdvMaster.birthdayText", "texts/Birthday"},
        {"BirthdayAdvRewardMaster.itemId", "ItemMaster.itemId"},
        {"HomeTalkMaster.systemVoiceId", "SystemVoiceMaster.systemVoiceId"},
        {"HomeTalkMaster.textId", "texts/HomeTalk"},
        {"StyleMaster.characterId", "CharacterGalleryMaster.characterId"},
        {"StyleMaster.characterId", "CharacterProfileMaster.characterId"},
        {"CharacterGalleryMaster.profileTextId", "texts/CharacterProfile"},
        {"CharacterGalleryMaster.costumeId", "CharacterCostumeMaster.costumeId"},
        {"GalleryMovieAndSceneMaster.openConditionQuestId", "MainStoryQuestMaster.mainStoryQuestId"},
        {"CharacterRelationshipChartMaster.openConditionQuestId", "MainStoryQuestMaster.mainStoryQuestId"},
        {"CharacterRelationshipChartMaster.textId", "texts/CharacterRelationshipChart"},
        {"CharacterProfileMaster.characterVoice", "texts/CharacterVoice"},
        {"TipsMaster.textId", "texts/TipsText"},
    });
}

TEST_CASE("every character has something to say when the player receives the login bonus") {
    const auto texts = MasterColumn("texts/LoginBonusTalk");
    for (const std::string& character : MasterColumn("StyleMaster.characterId"))
        for (const char* when : {"BEFORE", "AFTER"}) {
            CAPTURE(character);
            CAPTURE(when);
            // The complete id must match, for example LOGINBONUS_BEFORE_101 for character 101.
            CHECK(std::ranges::find(texts, fmt::format("LOGINBONUS_{}_{}", when, character)) != texts.end());
        }
}
