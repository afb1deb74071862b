/*
 * Looks up gachas, exchange shop goods and real-money products in tables that live in this file.
 * For paid products the common key is `billing_shop_item_id`, which ties a product to its bonus
 * items, store ids, daily pack contents, time sale and passport. Only the gacha list by date and
 * the gacha labels are filtered by time; the other methods return rows whether or not their sale
 * period is open.
 */
#include "game/data/master/ShopTables.h"

#include "game/data/GameClock.h"
#include "game/data/master/ShopRows.h"

namespace solvane {
namespace {

MasterTable<GachaMasterData> gacha("GachaMaster");
MasterTable<GachaLineupMasterData> gacha_lineup("GachaLineupMaster");
MasterTable<GachaTopMasterData> gacha_top("GachaTopMaster");
MasterTable<GachaAppealMasterData> gacha_appeal_master("GachaAppealMaster");
MasterTable<GachaStyleActionMasterData> gacha_style_action("GachaStyleActionMaster");
MasterTable<PointChangeLineupMasterData> point_change_lineup("PointChangeLineupMaster");
MasterTable<ShopTypeMasterData> shop_type_master("ShopTypeMaster");
MasterTable<ShopItemMasterData> shop_item_master("ShopItemMaster");
MasterTable<DailyShopItemMasterData> daily_shop_item_master("DailyShopItemMaster");
MasterTable<BillingShopItemMasterData> billing_shop_item_master("BillingShopItemMaster");
MasterTable<BillingShopBonusItemMasterData> billing_shop_bonus_item_master("BillingShopBonusItemMaster");
MasterTable<PlatformBillingMasterData> platform_billing_master("PlatformBillingMaster");
MasterTable<PriceMasterData> price_master("PriceMaster");
MasterTable<DailyPackItemMasterData> daily_pack_item_master("DailyPackItemMaster");
MasterTable<TimeSaleMasterData> time_sale_master("TimeSaleMaster");
MasterTable<PassportItemMasterData> passport_item_master("PassportItemMaster");
MasterTable<PassportEffectMasterData> passport_effect_master("PassportEffectMaster");

}

MasterRow<GachaMasterData> ShopTables::GetGachaMaster(int in_gacha_id) const {
    return gacha.First<&GachaMasterData::gacha_id>(in_gacha_id);
}

MasterRows<GachaLineupMasterData> ShopTables::GetGachaLineupMasters(int in_gacha_id) const {
    return gacha_lineup.All<&GachaLineupMasterData::gacha_id>(in_gacha_id);
}

// Returns just one row of the gacha's lineup; GetGachaLineupMasters gives the whole lineup.
MasterRow<GachaLineupMasterData> ShopTables::GetGachaLineupMsater(int gachaId) const {
    return gacha_lineup.First<&GachaLineupMasterData::gacha_id>(gachaId);
}

// Doesn't sort by `display_order`; that column is left to the caller.
MasterRows<GachaTopMasterData> ShopTables::GetGachaTopMaster(int in_gacha_id) const {
    return gacha_top.All<&GachaTopMasterData::gacha_id>(in_gacha_id);
}

MasterRow<GachaStyleActionMasterData> ShopTables::GetGachaStyleActionMasterData(int in_style_id) const {
    return gacha_style_action.First<&GachaStyleActionMasterData::styleId>(in_style_id);
}

MasterRows<PointChangeLineupMasterData> ShopTables::GetPointChangeLineupMasters(int in_gacha_id) const {
    return point_change_lineup.All<&PointChangeLineupMasterData::gacha_id>(in_gacha_id);
}

// Mixes the goods of all shop types, so a caller that fills one tab must compare `shopTypeID`.
MasterRows<ShopItemMasterData> ShopTables::GetShopItemMasterDataList() const {
    return shop_item_master.AllRows();
}

MasterRow<ShopItemMasterData> ShopTables::GetShopItemMaster(int in_shop_item_id) const {
    return shop_item_master.First<&ShopItemMasterData::shopItemID>(in_shop_item_id);
}

MasterRows<DailyShopItemMasterData> ShopTables::GetDailyShopItemMasterDataList() const {
    return daily_shop_item_master.AllRows();
}

MasterRow<DailyShopItemMasterData> ShopTables::GetDailyShopItemMasterData(int in_daily_shop_item_id) const {
    return daily_shop_item_master.First<&DailyShopItemMasterData::dailyShopItemId>(in_daily_shop_item_id);
}

MasterRow<ShopTypeMasterData> ShopTables::GetShopTypeMaster(int in_shop_type_id) const {
    return shop_type_master.First<&ShopTypeMasterData::shopTypeID>(in_shop_type_id);
}

MasterRow<BillingShopItemMasterData> ShopTables::GetBillingShopItemMasterData(int in_item_id) const {
    return billing_shop_item_master.First<&BillingShopItemMasterData::billing_shop_item_id>(in_item_id);
}

// `in_item_id` is the paid product, not the `bonus_item_id` of the extra item.
MasterRows<BillingShopBonusItemMasterData>
ShopTables::GetBillingShopBonusItemMasterData(int in_item_id) const {
    return billing_shop_bonus_item_master.All<&BillingShopBonusItemMasterData::billing_shop_item_id>(
        in_item_id);
}

// One product can have a different `product_id` on each platform, so the item alone doesn't pick a
// row.
MasterRow<PlatformBillingMasterData> ShopTables::GetPlatformBillingMasterData(int in_item_id,
                                                                              int in_platform_type) const {
    return platform_billing_master
        .First<&PlatformBillingMasterData::billing_shop_item_id, &PlatformBillingMasterData::platform_type>(
            in_item_id, in_platform_type);
}

// The reverse of the overload above: leads from a store's `product_id` back to the
// `billing_shop_item_id`.
MasterRow<PlatformBillingMasterData>
ShopTables::GetPlatformBillingMasterData(const std::string& in_product_id, int in_platform_type) const {
    return platform_billing_master
        .First<&PlatformBillingMasterData::product_id, &PlatformBillingMasterData::platform_type>(
            in_product_id, in_platform_type);
}

MasterRows<PlatformBillingMasterData> ShopTables::GetPlatformBillingMasterDatas(int in_platform_type) const {
    return platform_billing_master.All<&PlatformBillingMasterData::platform_type>(in_platform_type);
}

// The key is a tier, not a product: a product's row holds `price_tier` instead of a price to
// display.
MasterRow<PriceMasterData> ShopTables::GetPriceMasterData(int in_tier_num) const {
    return price_master.First<&PriceMasterData::tier_num>(in_tier_num);
}

MasterRows<DailyPackItemMasterData> ShopTables::GetDailyPackItemMasterData(int in_item_id) const {
    return daily_pack_item_master.All<&DailyPackItemMasterData::billing_shop_item_id>(in_item_id);
}

// Searches by product, not by `time_sale_id`.
MasterRow<TimeSaleMasterData> ShopTables::GetTimeSaleMasterData(int in_item_id) const {
    return time_sale_master.First<&TimeSaleMasterData::billing_shop_item_id>(in_item_id);
}

MasterRow<PassportItemMasterData> ShopTables::GetPassportItemMasterData(int in_item_id) const {
    return passport_item_master.First<&PassportItemMasterData::billing_shop_item_id>(in_item_id);
}

// Here `in_item_id` is a `passport_item_id`, unlike in GetPassportItemMasterData, which takes the
// id of the paid product. From product 30, first get its passport row, then pass that row's
// `passport_item_id`, say 2, to this method. It returns a single effect row.
MasterRow<PassportEffectMasterData> ShopTables::GetPassportEffectMasterData(int in_item_id) const {
    return passport_effect_master.First<&PassportEffectMasterData::passport_item_id>(in_item_id);
}

MasterRows<GachaMasterData> ShopTables::GetGachaMasterDataByDate() const {
    // The clock is read once, so all rows are judged at the same moment.
    DateTime now = JapanNow();
    return gacha.AllWhere(
        [&](const GachaMasterData& row) { return IsWithin(row.open_date, row.close_date, now); });
}

MasterRow<GachaMasterData> ShopTables::GetTutorialGachaMasterData() const {
    // Tutorial is 4, counted on from Normal = 1, and is matched against the plain int in
    // `gacha_type`; reordering the enum would select another kind of gacha. The dates aren't
    // checked.
    return gacha.First<&GachaMasterData::gacha_type>(GachaMasterData::GachaType::Tutorial);
}

MasterRows<GachaAppealMasterData> ShopTables::GetGachaAppealMasters(int in_gacha_top_id,
                                                                    int64_t in_current_time) const {
    auto rows = gacha_appeal_master.All<&GachaAppealMasterData::gachaTopId>(in_gacha_top_id);
    // The id already matches here, so IsDisplay decides by the `display` switch, the name, the
    // type and the dates. The closing time is excluded: a label open from 10:00 to 12:00 is kept
    // at 11:59:59 and dropped at 12:00. The time stamp is converted because the dates are in
    // Japanese time.
    rows.EraseIf([&](auto& row) { return !row.IsDisplay(in_gacha_top_id, JapanTime(in_current_time)); });
    return rows;
}

}
