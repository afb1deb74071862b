/*
 * Checks the game's real tables for characters, styles and costumes, so a failure here usually
 * points at the content and not at code. The first test follows the lookups a player depends on,
 * from level experience through potential releases and awakenings to the mastery bonus. The second
 * counts the costumes that each style can wear. The last compares id columns between tables and
 * then looks for a sort text for each style.
 */
#include "game/data/master/CharacterTables.h"
#include "game/data/master/CharacterRows.h"
#include "game/platform/PlayerCollection.h"
#include "tests/support/GameState.h"

using namespace solvane;

TEST_CASE("all characters and character styles in the game's tables can reach the highest level") {
    UseMasterContent({"CharacterMaster", "AnotherCharacterMaster", "StyleMaster", "CharacterLevelMaster",
                      "StyleLevelMaster", "StyleAwakeningMaster", "PotentialReleaseMaster",
                      "PotentialReleaseItemMaster", "MasteryBonusMaster", "PlayerRankMaster"});
    CharacterTables tables;
    // Starts at 2 because each level is compared with the one below it. An equal value fails too,
    // so the experience has to rise at each step from level 1 to level 100.
    for (int level = 2; level <= 100; ++level)
        CHECK(tables.GetCharacterNextLevelExp(level) > tables.GetCharacterNextLevelExp(level - 1));
    for (auto& character : tables.GetCharacterMaster())
        for (int step = 1; step <= 5; ++step) {
            // The row is used without a null check, so each character needs a potential release
            // row for all five steps before its item list can be looked up.
            auto release = tables.GetPotentialReleaseMaster(character.character_id, step);
            CHECK(!tables.GetPotentialReleaseItemMaster(release->potential_release_id).empty());
        }
    for (auto style : tables.GetStyleMasterDataList()) {
        CAPTURE(style->style_id);
        CHECK(tables.GetCharacterMaster(style));
        // The comparison with count - 1 also reads the row for 0 awakenings, so each rarity needs
        // five rows, 0 to 4, with a strictly rising level cap.
        for (int count = 1; count <= 4; ++count)
            CHECK(tables.GetStyleAwakeningMaster(style->rarity, count)->levelCap >
                  tables.GetStyleAwakeningMaster(style->rarity, count - 1)->levelCap);
        int cap = tables.GetStyleAwakeningMaster(style->rarity, 4)->levelCap;
        // Goes from the level cap to experience and back again. If the two lookups disagreed by
        // one level at the cap, a fully awakened style would stop short of it or pass it.
        CHECK(tables.GetStyleGetLevel(tables.GetStyleNextLevelExp(cap, style->rarity), style->rarity) == cap);
        CHECK(tables.GetMasteryBonusMaster(style->style_type, 1));
    }
    CHECK(tables.GetRankMasterFromExp(0)->rank == 1);
}

TEST_CASE("every character style has at least two costumes") {
    const GameState game;
    UseMasterContent(
        {"AnotherCharacterMaster", "StyleMaster", "CharacterCostumeMaster", "ConCharacterGroupMaster"});
    const auto master = MasterDataAccessor::instance();
    const auto costumes = MasterColumn("CharacterCostumeMaster.costumeId");
    for (const std::string& style : MasterColumn("StyleMaster.styleId")) {
        CAPTURE(style);
        // A style doesn't hold its character form directly. The id from its row leads to the
        // AnotherCharacterMaster row, and that row decides which costumes fit.
        const auto form = master->GetAnotherCharacterMaster(
            master->GetStyleMaster(std::stoi(style))->another_character_id());
        // A costume counts if it has the type Style and also fits this form. Costumes of other
        // types don't help a style to reach two.
        CHECK(std::ranges::count_if(costumes, [&](const std::string& id) {
                  const auto costume = master->GetCostumeMasterData(std::stoi(id));
                  return costume->costumeType == CostumeType::Style &&
                         SystemUtility::IsEquipableCostume(costume, form);
              }) >= 2);
    }
}

TEST_CASE("the tables for characters and costumes refer only to existing rows and texts") {
    // In each pair, the values of the first column have to occur in the second. The column names
    // can mislead: StyleMaster.characterId holds ids from AnotherCharacterMaster, and the
    // characterId there leads on to CharacterMaster. The pair from StyleMaster.styleId to
    // PartyStyleActionMaster works as a demand that each style has an action row.
    CheckMasterReferences({
        {"CharacterMaster.name", "texts/CharacterName"},
        {"AnotherCharacterMaster.characterId", "CharacterMaster.characterId"},
        {"StyleMaster.name", "texts/StyleName"},
        {"StyleMaster.textId", "texts/StyleExplanation"},
        {"StyleMaster.characterId", "AnotherCharacterMaster.anotherCharacterId"},
        {"StyleMaster.costumeId", "CharacterCostumeMaster.costumeId"},
        {"StyleMaster.skillSetId", "SkillSetMaster.skillSetId"},
        {"StyleMaster.rarity", "StyleRarityMaster.rarity"},
        {"StyleMaster.styleId", "PartyStyleActionMaster.styleId"},
        {"StyleMaster.styleId", "texts/GachaCutin"},
        {"CharacterCostumeMaster.conCharacterGroupId", "ConCharacterGroupMaster.conCharacterGroupId"},
        {"CharacterCostumeMaster.head", "CostumeModelMaster.modelId"},
        {"CharacterCostumeMaster.face", "CostumeModelMaster.modelId"},
        {"CharacterCostumeMaster.top", "CostumeModelMaster.modelId"},
        {"CharacterCostumeMaster.bottom", "CostumeModelMaster.modelId"},
        {"CharacterCostumeMaster.glasses", "CostumeModelMaster.modelId"},
        {"ConCharacterGroupMaster.characterId", "AnotherCharacterMaster.anotherCharacterId"},
        {"ARCharacterMaster.characterId", "AnotherCharacterMaster.anotherCharacterId"},
        {"ARCharacterMaster.styleId", "StyleMaster.styleId"},
        {"PotentialReleaseMaster.characterId", "CharacterMaster.characterId"},
        {"PotentialReleaseItemMaster.potentialReleaseId", "PotentialReleaseMaster.potentialReleaseId"},
        {"PotentialReleaseItemMaster.itemId", "ItemMaster.itemId"},
    });
    // This check stands apart from the list above because the text keys carry a prefix: style 12
    // would need the key StyleName_Sort_12, while the styleId column holds just the number.
    const auto readings = MasterColumn("texts/StyleName_Sort");
    for (const std::string& style : MasterColumn("StyleMaster.styleId"))
        CHECK_MESSAGE(std::ranges::count(readings, "StyleName_Sort_" + style), "texts/StyleName_Sort lacks ",
                      style);
}
