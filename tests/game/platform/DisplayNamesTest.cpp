/*
 * Checks the texts and icon names that SystemUtility builds for the player, from item names to the
 * descriptions of skills and challenges. The tests load string tables and master tables, then pass
 * in ids or rows made by hand and compare the finished string. Handmade rows serve where a test
 * has to control single values, such as a range or an effect without a placeholder. Unknown ids,
 * missing rows and unsuitable types mostly have to give an empty string.
 */
#include "game/platform/DisplayNames.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/StatusEffectData.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/SkillTexts.h"
#include "tests/support/GameState.h"

using namespace solvane;

TEST_CASE("items of every type have names and descriptions, and unknown items have empty ones") {
    GameState state{"ItemName",
                    "ItemExplanation",
                    "PieceName",
                    "PieceText",
                    "HonourName",
                    "HonourText",
                    "StyleName",
                    "StyleExplanation",
                    "CharacterName",
                    "Equip_Name",
                    "EquipExplanation",
                    "Menu",
                    "UnionStruggleThemeSystem"};
    UseMasterContent({"ItemMaster", "PieceMaster", "HonourMaster", "StyleMaster", "AnotherCharacterMaster",
                      "CharacterMaster", "EquipMaster"});
    // The expected texts are looked up by key, so the cases test which table and key belong to
    // each type of item, and not the wording.
    auto text = [](const char* table, const char* key) {
        return LocalizeManager::instance()->GetLocalizedString(table, key);
    };
    // A style's name is followed directly by the name of its character, so the expected text joins
    // two tables.
    struct {
        int id;
        ItemType type;
        std::string name, text;
    } cases[] = {
        {12000001, ItemType::Currency, text("ItemName", "ITEM_NAME_12000001"),
         text("ItemExplanation", "ITEM_TEXT_12000001")},
        {1001, ItemType::Piece, text("PieceName", "PIECE_NAME_1001"), text("PieceText", "PIECE_TEXT_1001")},
        {17000001, ItemType::Title, text("HonourName", "HONOUR_NAME_17000001"),
         text("HonourText", "HONOUR_TEXT_17000001")},
        {1001, ItemType::Style,
         text("StyleName", "STYLE_NAME_1001") + text("CharacterName", "CHARACTERNAME_1"),
         text("StyleExplanation", "STYLE_TEXT_1001")},
        {102001, ItemType::Equip, text("Equip_Name", "EQUIP_NAME_102001"),
         text("EquipExplanation", "EQUIP_TEXT_102001")},
        {9111, ItemType::Costume, "ハルの青い帽子", ""},
        {1, ItemType::None, "", ""},
        {99, ItemType::Piece, "", ""},
    };
    for (auto& c : cases) {
        CAPTURE(c.id);
        CAPTURE(int(c.type));
        CHECK(SystemUtility::GetItemName(c.id, c.type) == c.name);
        CHECK(SystemUtility::GetItemText(c.id, c.type) == c.text);
        // If a key were missing, both sides could be empty and still match. This line rules that
        // out for the ids from 100 up, while 1 and 99 are meant to have no name.
        CHECK((c.id < 100 || !c.name.empty()));
    }
    // Costume 1 has no name, so the key itself is returned instead of an empty string.
    CHECK(SystemUtility::GetItemNameOrKey(1, ItemType::Costume) == "COSTUME_NAME_1");
    CHECK(SystemUtility::GetItemNameSceneShop(1, ItemType::Stone) == "ダイヤ");
    // Parties are numbered from 0 in the code, but from 1 in the text.
    CHECK(SystemUtility::GetDefaultPartyName(0) == "パーティー1");
    CHECK(SystemUtility::GetStyleTypeName(StyleType::Max) == "");
    CHECK(SystemUtility::GetUnionDayOfWeek(DateTime(2026, 12, 23)) == "水");
}

TEST_CASE("every item that players can receive has a name") {
    GameState state;
    // The second string is the start of two column names, such as `itemType` and `itemId`. In the
    // last table they are `bonusItemType` and `bonusItemId`.
    const std::pair<const char*, const char*> tables[] = {{"QuestFirstRewardMaster", "item"},
                                                          {"QuestRewardTableMaster", "item"},
                                                          {"ChallengeRewardMaster", "item"},
                                                          {"ShopItemMaster", "item"},
                                                          {"DailyShopItemMaster", "item"},
                                                          {"SerialCodeRewardMaster", "item"},
                                                          {"BillingShopBonusItemMaster", "bonusItem"}};
    UseMasterContent({"ItemMaster", "PieceMaster", "HonourMaster", "StyleMaster", "AnotherCharacterMaster",
                      "CharacterMaster", "EquipMaster"});
    for (const auto& [table, item] : tables) {
        // The same index in both columns belongs to the same row. The type is needed because ids
        // repeat between types: 1001 is both a piece and a style.
        const auto types = MasterColumn(fmt::format("{}.{}Type", table, item)),
                   ids = MasterColumn(fmt::format("{}.{}Id", table, item));
        for (size_t row = 0; row < ids.size(); ++row) {
            const auto type = ItemType(std::stoi(types[row]));
            CAPTURE(table);
            CAPTURE(ids[row]);
            CHECK((type == ItemType::TutorialFlag ||
                   !SystemUtility::GetItemName(std::stoi(ids[row]), type).empty()));
        }
    }
    for (const std::string& costume : MasterColumn("CharacterCostumeMaster.costumeId"))
        // Costumes with ids of fewer than four digits belong to enemies. Players never get them, so they have
        // no names.
        CHECK((costume.size() < 4 ||
               !SystemUtility::GetItemName(std::stoi(costume), ItemType::Costume).empty()));
}

TEST_CASE("skill descriptions contain the values of the given level") {
    GameState state{"SkillText", "AbilitySkillText"};
    UseMasterContent({"SkillMaster", "AbilityMaster", "SkillEffectGroupMaster", "AbilityEffectGroupMaster"});
    auto master = MasterDataAccessor::instance();
    auto skill = master->GetSkillMaster(10012);
    // The list of effects is empty here, so the values come from the master tables. They grow with
    // the level, from 10 seconds and 10 % at level 1 to 15 seconds and 20 % at level 5. The last
    // argument is 1 for skills and 2 for abilities.
    CHECK(SystemUtility::GetSkillText(skill, {}, 1, 1) ==
          "一気に間合いをつめて打ち抜き、10秒間、敵の防御力を10%下げる。");
    CHECK(SystemUtility::GetSkillText(skill, {}, 5, 1) ==
          "一気に間合いをつめて打ち抜き、15秒間、敵の防御力を20%下げる。");
    CHECK(SystemUtility::GetSkillText(master->GetAbilityMaster(10029), {}, 3, 2) ==
          "戦闘中、体力が50%以上のとき、自分の与えるダメージが17%アップする。");

    SkillEffectMasterData first, second;
    second.probability = 1250;
    second.condition_value = 50;
    second.numTypeValue = 3;
    // The second effect gets values that would stand out in the text, while the first keeps its
    // zeros. As minimum and maximum are equal, the level has no influence.
    second.minEffectValue = second.maxEffectValue = 25000;
    MasterRows<SkillEffectMasterData> effects;
    for (auto& effect : {first, second})
        effects.push_back(MasterRow(effect));
    SkillMasterBase row;
    // This text has no placeholder for the second effect, so it shows only the first effect's value, 0.
    row.text = "ABILITY_TEXT_10018";
    CHECK(SystemUtility::GetSkillText(MasterRow(row), effects, 1, 2) ==
          "戦闘中、自分の攻撃力が0%アップする。");
    CHECK(SystemUtility::GetSkillText(nullptr, effects, 1, 1) == "");
    // Times are in tenths of a second, for abilities too.
    auto& texts = const_cast<StringTable&>(*Localisation::GetTableNow("AbilitySkillText")).entries;
    // This replaces the text in the loaded table, so it has to come after the check that needs the
    // original wording.
    texts[row.text] = "{occurTime}秒間";
    first.minOccurTime = first.maxOccurTime = 150;
    // The rows in the list were made from copies of `first`, before its times were set. So the
    // list is built again, and 150 tenths give 15 seconds.
    effects = {};
    effects.push_back(MasterRow(first));
    CHECK(SystemUtility::GetSkillText(MasterRow(row), effects, 1, 2) == "15秒間");
}

TEST_CASE("an extra ability's text shows fixed bonuses as numbers and other bonuses as percentages") {
    GameState state{"Menu", "Status_Effect"};
    SetMasterRows("StatusEffectMaster", "statusEffectId,fixedEffect\n1,1\n2,0\n");
    ExtraAbilityMasterData row;
    // Level 0 gives the minimum and level 5 the maximum. Percentages are stored in hundredths and
    // cut down to whole numbers, so 1550 is shown as 15 % and 550 as 5 %.
    row.minValue = 550;
    row.maxValue = 1550;
    row.effectType = 2;
    CHECK(SystemUtility::GetExtraAbilityText(row, 5, StyleType::Attack) ==
          "<sprite name=\"MainIcon_Element_01\"><space=0.3em>アタック 攻撃力 +15%");
    // The first colour is for the number and the second for the icon. A share of 0.5 becomes 80 in
    // hexadecimal, as 127.5 is rounded up to 128.
    CHECK(SystemUtility::GetExtraAbilityText(row, 0, StyleType::None, Color(1, 0.5f, 0, 1),
                                             Color(0, 0, 1, 1)) ==
          "<sprite name=\"MainIcon_Element_00\" color=#0000FFFF><space=0.3em>共通 攻撃力 "
          "+<color=#FF8000FF>5%</color>");
    // The table above marks effect 1 as fixed, so 1550 is shown as it is.
    row.effectType = 1;
    CHECK(SystemUtility::GetExtraAbilityText(row, 5, StyleType::Attack).ends_with("最大体力 +1550"));
}

TEST_CASE("a battle challenge's text describes the condition that the player must fulfil") {
    GameState state{"BattleChallenge", "CharacterName"};
    UseMasterContent({"CharacterMaster"});
    BattleChallengeGroupMasterData row;
    // What `value` means depends on the type. For type 2 it is the number of characters who may be
    // defeated, for type 7 it is the id of the character who must strike the last blow, and the
    // text for type 3 doesn't show it.
    auto text = [&](int type, int value) {
        row.conditionType = type;
        row.conditionValue = value;
        return SystemUtility::GetBattleChallengeText(MasterRow(row));
    };
    CHECK(text(2, 1) == "戦闘不能1人以内でクリア");
    CHECK(text(3, 5) == "クエストをクリア");
    CHECK(text(7, 1).ends_with("でとどめをさす"));
    CHECK(text(7, 1).starts_with(SystemUtility::GetCharacterName("CHARACTERNAME_1")));
}

TEST_CASE("an event's point bonus shows the event item's icon, and an attack bonus shows the attack icon") {
    GameState state;
    UseMasterContent({"MultiCoopQuestGroupMaster", "BattleEventQuestMaster", "BattleEventMaster"});
    StatusEffectData looks;
    looks.data.resize(2);
    looks.data[0].type = StatusEffectType::AttackGain;
    looks.data[0].field_icon_addressable_name = "Attack";
    // This entry gets no icon name, because the icon for event points depends on the quest's event
    // item.
    looks.data[1].type = StatusEffectType::EventPointGain;
    auto path = [&](StatusEffectType type, int quest, QuestTypes questType) {
        return SystemUtility::GetEventBounusIconPath(&looks, type, quest, questType);
    };
    CHECK(path(StatusEffectType::AttackGain, 601, QuestTypes::Multi) == "Attack");
    CHECK(path(StatusEffectType::EventPointGain, 601, QuestTypes::Multi) == "Icon_EventPt_4000002");
    CHECK(path(StatusEffectType::EventPointGain, 40001, QuestTypes::Event) == "Icon_EventPt_4000001");
    // The same quest id gives an icon as an event quest but none as a main quest. In the next
    // check the path is empty because `looks` has no entry for DefenseGain.
    CHECK(path(StatusEffectType::EventPointGain, 40001, QuestTypes::Main) == "");
    CHECK(path(StatusEffectType::DefenseGain, 601, QuestTypes::Multi) == "");
}
