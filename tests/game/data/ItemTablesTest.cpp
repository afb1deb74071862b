/*
 * Checks the lookups of ItemTables in two ways. The first cases feed it a few rows of CSV text
 * through SetMasterRows, so that each expected value can be worked out by hand. The last two read
 * the game's own content and check rules that the rows must keep together, such as a level row for
 * each level cap. A lookup that finds no row gives a result that tests as false, so a case can
 * check for absence before or instead of reading a field.
 */
#include "game/data/master/ItemTables.h"
#include "game/data/master/ItemRows.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("the level of equipment is calculated from its experience, kind and rarity") {
    ItemTables tables;
    // The row of level 3 stands before that of level 2, so the result can't depend on the rows
    // being sorted. For kind 1 and rarity 1, the levels begin at 10, 100 and 300 experience.
    SetMasterRows("EquipLevelMaster",
                  "equiptype,rarity,level,exp\n1,1,1,10\n1,1,3,300\n1,1,2,100\n2,1,1,0\n1,2,1,0\n");
    // 9 is below the 10 that level 1 needs here, so there is no row to return.
    CHECK_FALSE(tables.GetEquipLevelMasterDataByExp(9, 1, 1));
    CHECK(tables.GetEquipLevelMasterDataByExp(10, 1, 1)->level == 1);
    // 299 has passed the 100 of level 2 but is one short of the 300 of level 3.
    CHECK(tables.GetEquipLevelMasterDataByExp(299, 1, 1)->level == 2);
    // Experience is a 64-bit number. The lower 32 bits of this value are all zero, so if it were
    // narrowed to an int on the way, the lookup would see 0 and find no row. Anything above the
    // last threshold stays at the highest level.
    CHECK(tables.GetEquipLevelMasterDataByExp(int64_t(1) << 40, 1, 1)->level == 3);
    // The arguments are experience, rarity and kind. Kind 2 has a single level that begins at 0,
    // so the same 299 that gave level 2 above gives level 1 here.
    CHECK(tables.GetEquipLevelMasterDataByExp(299, 1, 2)->level == 1);
}

TEST_CASE("a missing setting is read as 0 or as an empty text") {
    ItemTables tables;
    // The rows cover the awkward cases: spaces around a number, a word, an empty value, a number
    // one above the largest int, and an id that differs from another only in its case.
    SetMasterRows("SettingMaster",
                  "id,value\nLimit,5\nSpaced, -7 \nWord,many\nlimit,6\nEmpty,\nHuge,2147483648\n");
    // The later row "limit" with 6 must not replace this one.
    CHECK(tables.GetSettingMasterInt("Limit") == 5);
    CHECK(tables.GetSettingMasterInt("Spaced") == -7);
    // 2147483648 doesn't fit into an int. The result is 0, not a number wrapped round to a
    // negative one.
    CHECK(tables.GetSettingMasterInt("Huge") == 0);
    CHECK(tables.GetSettingMasterStr("Word") == "many");
    CHECK(tables.GetSettingMasterStr("Empty") == "");
    CHECK(tables.GetSettingMasterStr("Missing") == "");

    std::vector<std::string> warnings;
    // The listener writes into `warnings` by reference, so it has to be removed before that vector
    // goes out of scope.
    int listener = log::AddListener([&](LogLevel, std::string_view text) { warnings.emplace_back(text); });
    // An id without a row is an ordinary case and gives 0 silently. A row whose text is no number
    // also gives 0, but logs an error, since then the content itself is wrong.
    CHECK(tables.GetSettingMasterInt("Missing") == 0);
    CHECK(warnings.empty());
    CHECK(tables.GetSettingMasterInt("Word") == 0);
    log::RemoveListener(listener);
    CHECK(warnings == std::vector<std::string>{"[Error] Failed to parse 'many' to an integer."});
}

TEST_CASE("for a duplicate character style, the player receives amulets according to the style's rarity") {
    ItemTables tables;
    SetMasterRows("StyleMaster", "styleid,rarity\n10,3\n");
    SetMasterRows("DuplicationConvertMaster", "stylerarity,convertamuletnum\n1,1\n3,20\n");
    // The lookup takes two steps: style 10 has rarity 3, and the row for rarity 3 gives 20
    // amulets. The first step finds nothing for style 11, and the result is then empty.
    CHECK(tables.GetDuplicationConvertMasterByStyleId(10)->convert_amulet_num == 20);
    CHECK_FALSE(tables.GetDuplicationConvertMasterByStyleId(11));
}

TEST_CASE("all equipment in the game's tables can be upgraded to the highest level") {
    UseMasterContent({"EquipMaster", "EquipLevelMaster", "EquipLevelCapMaster", "EquipBaseExpMaster",
                      "ExtraAbilityUpgradeMaster", "ItemCondMaster"});
    ItemTables tables;
    for (const std::string& id : MasterColumn("EquipMaster.equipId")) {
        CAPTURE(id);
        auto equip = tables.GetEquipMaster(std::stoi(id));
        uint8_t rarity = equip->rarity, kind = equip->equipType;
        // The game's lists hide equipment without an extra ability.
        CHECK(equip->extraAbilityId1 > 0);
        // Starting from 0 makes the check below also demand a cap of at least 1 before the first
        // upgrade.
        int cap = 0;
        for (uint8_t count = 0; count <= 4; ++count) {
            // The count is the number of cap upgrades already made, from 0 for new equipment to 4.
            // Each step must raise the cap, or the player would pay materials for nothing.
            auto step = tables.GetEquipLevelCapUnlockMasterData(count, rarity, kind);
            CHECK(step->levelCap > cap);
            cap = step->levelCap;
            // The cap must itself be a level with a row, or the equipment could never reach it by
            // experience.
            CHECK(tables.GetEquipLevelMasterData(cap, rarity, kind));
            // The upgrade screen can't show more than three materials.
            size_t materials = tables.GetEquipLevelCapUnlockItemMasterDatas(step->condId).size();
            CHECK(materials <= 3);
            // Count 0 is the starting state and costs nothing, while each later step must ask for
            // at least one material.
            CHECK((materials > 0) == (count > 0));
        }
        // The rows for ability upgrades are counted from 1 to 5, not from 0 to 4 as the caps are.
        for (uint8_t count = 1; count <= 5; ++count)
            CHECK(tables.GetExtraAbilityUpgradeMasterData(count, rarity, kind));
        // Equipment without any experience must already have level 1. A table that began at 10,
        // like the one in the first case, would give no row here.
        CHECK(tables.GetEquipLevelMasterDataByExp(0, rarity, kind)->level == 1);
        CHECK(tables.GetEquipBaseExpMasterData(rarity, kind));
    }
}

TEST_CASE("the tables for items and equipment refer only to existing rows and texts") {
    // In each pair, the values of the first column must occur in the second. Styles and pieces are
    // listed in both directions, so neither table may have an id that the other lacks. The last
    // pair makes sure that the amulets for a duplicate can be found for the rarity of any style.
    CheckMasterReferences({
        {"EquipMaster.nameId", "texts/Equip_Name"},
        {"EquipMaster.textId", "texts/EquipExplanation"},
        {"EquipMaster.extraAbilityId1", "ExtraAbilityMaster.extraAbilityId"},
        {"EquipMaster.extraAbilityId2", "ExtraAbilityMaster.extraAbilityId"},
        {"EquipMaster.extraAbilityId3", "ExtraAbilityMaster.extraAbilityId"},
        {"ExtraAbilityMaster.effectType", "StatusEffectMaster.statusEffectId"},
        {"ItemCondMaster.itemId", "ItemMaster.itemId"},
        {"ItemMaster.nameId", "texts/ItemName"},
        {"ItemMaster.mainObtainId", "texts/ItemMainObtain"},
        {"ItemMaster.textId", "texts/ItemExplanation"},
        {"ExpItemMaster.itemId", "ItemMaster.itemId"},
        {"StyleMaster.styleId", "PieceMaster.pieceId"},
        {"PieceMaster.pieceId", "StyleMaster.styleId"},
        {"PieceMaster.nameId", "texts/PieceName"},
        {"PieceMaster.mainObtainId", "texts/PieceMainObtain"},
        {"PieceMaster.textId", "texts/PieceText"},
        {"HonourMaster.nameId", "texts/HonourName"},
        {"HonourMaster.textId", "texts/HonourText"},
        {"DifficultyTypeMaster.name", "texts/Difficulty"},
        {"SystemVoiceMaster.characterId", "AnotherCharacterMaster.anotherCharacterId"},
        {"StyleMaster.rarity", "DuplicationConvertMaster.styleRarity"},
    });
}
