/*
 * Checks the gacha and shop lookups of ShopTables: which gachas and appeal labels apply at a given
 * moment, and how store products are found by platform. These tests set a few rows of their own
 * and read them back through ShopTables. The later ones use the game's content and check rules
 * that tie several tables together, such as rates with a fixed sum and billing types that need
 * matching rows elsewhere.
 */
#include "game/data/master/ShopTables.h"
#include "game/data/GameClock.h"
#include "game/data/master/ShopRows.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("a gacha is available from its start date until just before its end date, in Japan time") {
    ShopTables tables;
    // Gacha 1 closes at the second in which gacha 2 opens, which shows that the start belongs to
    // the period and the end doesn't. Gacha 3 has no dates and isn't listed at any of the checked
    // times.
    SetMasterRows("GachaMaster", "gachaid,gachatype,opendate,closedate\n"
                                 "1,1,2026-05-01 15:00:00,2026-06-01 15:00:00\n"
                                 "2,4,2026-06-01 15:00:00,2026-07-01 15:00:00\n"
                                 "3,4,,\n");
    auto openAt = [&](DateTime time) {
        // GetGachaMasterDataByDate takes no time as an argument, so the game clock has to be fixed
        // before the call. It is reset afterwards because other code shares it.
        SetFixedGameTime(FromJapanTime(time));
        std::vector<int> ids;
        for (auto row : tables.GetGachaMasterDataByDate())
            ids.push_back(row->gacha_id);
        SetFixedGameTime({});
        return ids;
    };
    CHECK(openAt({2026, 5, 1, 14, 59, 59}).empty());
    CHECK(openAt({2026, 5, 1, 15}) == std::vector{1});
    CHECK(openAt({2026, 6, 1, 15}) == std::vector{2});
    // Gachas 2 and 3 both have type 4, and the first of them is returned.
    CHECK(tables.GetTutorialGachaMasterData()->gacha_id == 2);
}

TEST_CASE(
    "a gacha shows only appeal labels that are enabled, have a text and are valid at the current time") {
    const int64_t now = FromJapanTime({2026, 5, 1, 12});
    struct Case {
        const char* row;
        bool shown;
    };
    for (auto [row, shown] : {
             // The first entry names its type so that the element type of the list can be deduced.
             // Its dates show that a start equal to now is valid; the next entry shows that an end
             // equal to now isn't.
             Case{"7,2,KEY,1,2026-05-01 12:00:00,2026-05-01 12:00:01", true},
             {"7,1,KEY,1,2026-05-01 11:00:00,2026-05-01 12:00:00", false},
             {"7,1,KEY,1,2026-05-01 12:00:01,2026-06-01 00:00:00", false},
             // If one of the two dates is missing, the other one isn't checked either.
             {"7,2,KEY,1,,2026-04-01 00:00:00", true},
             {"7,2,KEY,1,2026-06-01 00:00:00,", true},
             {"7,2,KEY,2,,", false},
             {"7,2,,1,,", false},
             {"7,0,KEY,1,,", false},
             {"7,3,KEY,1,,", false},
             {"8,2,KEY,1,,", false},
         }) {
        CAPTURE(row);
        SetMasterRows("GachaAppealMaster",
                      fmt::format("gachatopid,appealtype,namekey,display,opendate,closedate\n{}\n", row));
        CHECK(ShopTables().GetGachaAppealMasters(7, now).size() == size_t(shown));
    }
}

TEST_CASE("an app store's product id finds the product only on that store's platform") {
    ShopTables tables;
    SetMasterRows("PlatformBillingMaster", "billingshopitemid,platformtype,productid\n"
                                           "1,1,gems\n2,2,Gems\n3,2,gems\n");
    // Upper and lower case matter: "gems" on platform 2 finds item 3 and not item 2, whose product
    // id is "Gems". Item 1 has the same product id, but on platform 1.
    CHECK(tables.GetPlatformBillingMasterData("gems", 2)->billing_shop_item_id == 3);
    CHECK(tables.GetPlatformBillingMasterData(2, 2)->product_id == "Gems");
    // With a number as the first argument the lookup goes by item id. Item 1 has no row for
    // platform 2, so nothing is found.
    CHECK_FALSE(tables.GetPlatformBillingMasterData(1, 2));
    CHECK(tables.GetPlatformBillingMasterDatas(2).size() == 2);

    // The row gives just the id, so the type and the display order take their defaults of 1.
    SetMasterRows("BillingShopItemMaster", "billingshopitemid\n1\n");
    CHECK(tables.GetBillingShopItemMasterData(1)->billing_shop_type == 1);
    CHECK(tables.GetBillingShopItemMasterData(1)->display_order == 1);
}

TEST_CASE("every gacha has a page, and rates that add up to 100 %") {
    UseMasterContent({"GachaMaster", "GachaLineupMaster", "GachaTopMaster", "GachaAppealMaster"});
    ShopTables tables;
    for (const std::string& id : MasterColumn("GachaMaster.gachaId")) {
        CAPTURE(id);
        CHECK(!tables.GetGachaTopMaster(std::stoi(id)).empty());
        int rates = 0, pickups = 0;
        for (auto row : tables.GetGachaLineupMasters(std::stoi(id))) {
            rates += row->lottery_rate;
            pickups += row->is_pickup;
        }
        // Rates are whole numbers with 100,000 for 100 %, so one unit is 0.001 %, and the sum can
        // be compared exactly.
        CHECK(rates == 100'000);
        bool isPickup =
            tables.GetGachaMaster(std::stoi(id))->gacha_type == int(GachaMasterData::GachaType::Pickup);
        // A gacha of the pickup type must have exactly one pickup row, and another gacha none.
        CHECK(pickups == int(isPickup));
    }
    CHECK(tables.GetTutorialGachaMasterData());
}

TEST_CASE("everything sold for real money has a price and is listed in every app store") {
    UseMasterContent({"BillingShopItemMaster", "PlatformBillingMaster", "PriceMaster", "PassportItemMaster",
                      "DailyPackItemMaster", "TimeSaleMaster", "PassportEffectMaster"});
    ShopTables tables;
    for (const std::string& id : MasterColumn("BillingShopItemMaster.billingShopItemId")) {
        CAPTURE(id);
        int item = std::stoi(id);
        auto goods = tables.GetBillingShopItemMasterData(item);
        CHECK(tables.GetPriceMasterData(goods->price_tier)->display_price > 0);
        for (int platform = 1; platform <= 3; ++platform)
            CHECK(tables.GetPlatformBillingMasterData(item, platform));
        // These comparisons work both ways. Type 2 must have daily pack rows, type 3 a time sale
        // and type 4 a passport, and an item of another type must have no such row.
        CHECK(tables.GetDailyPackItemMasterData(item).empty() == (goods->billing_shop_type != 2));
        CHECK(bool(tables.GetTimeSaleMasterData(item)) == (goods->billing_shop_type == 3));
        CHECK(bool(tables.GetPassportItemMasterData(item)) == (goods->billing_shop_type == 4));
    }
}

TEST_CASE("the tables for gachas and shops refer only to existing rows and texts") {
    // The item ids of FieldBuffItemMaster are looked up in the texts and not in ItemMaster. The
    // normal shop may sell equipment, while the daily shop is limited to items and pieces.
    CheckMasterReferences({
        {"GachaMaster.nameId", "texts/GachaName"},
        {"GachaMaster.descriptionId", "texts/GachaText"},
        {"GachaMaster.needItemId", "ItemMaster.itemId"},
        {"GachaLineupMaster.styleId", "StyleMaster.styleId"},
        {"GachaLineupMaster.bonusItemId", "PieceMaster.pieceId"},
        {"GachaTopMaster.styleId", "StyleMaster.styleId"},
        {"GachaAppealMaster.gachaTopId", "GachaTopMaster.gachaTopId"},
        {"GachaAppealMaster.nameKey", "texts/GachaAppeal"},
        {"GachaStyleActionMaster.styleId", "StyleMaster.styleId"},
        {"PointChangeLineupMaster.gachaId", "GachaMaster.gachaId"},
        {"PointChangeLineupMaster.styleId", "StyleMaster.styleId"},
        {"ShopItemMaster.shopTypeId", "ShopTypeMaster.shopTypeId"},
        {"ShopItemMaster.itemId", "ItemMaster.itemId", "PieceMaster.pieceId", "EquipMaster.equipId"},
        {"ShopItemMaster.needItemId", "ItemMaster.itemId"},
        {"ShopItemMaster.openConditionId", "MainStoryQuestMaster.mainStoryQuestId"},
        {"DailyShopItemMaster.itemId", "ItemMaster.itemId", "PieceMaster.pieceId"},
        {"DailyShopItemMaster.needItemId", "ItemMaster.itemId"},
        {"DailyShopItemMaster.openConditionId", "MainStoryQuestMaster.mainStoryQuestId"},
        {"BillingShopItemMaster.nameId", "texts/GemShopMenuText"},
        {"BillingShopBonusItemMaster.billingShopItemId", "BillingShopItemMaster.billingShopItemId"},
        {"BillingShopBonusItemMaster.bonusItemId", "ItemMaster.itemId"},
        {"DailyPackItemMaster.itemId", "ItemMaster.itemId"},
        {"PassportItemMaster.passportItemId", "ItemMaster.itemId"},
        {"PassportEffectMaster.passportItemId", "PassportItemMaster.passportItemId"},
        {"FieldBuffItemMaster.itemId", "texts/FieldShopItemName"},
        {"FieldBuffItemMaster.itemId", "texts/FieldShopItemInfoText"},
    });
}
