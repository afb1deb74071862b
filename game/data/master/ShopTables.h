/*
 * Declares read-only lookups of the rows that describe gachas, shop items, prices, time sales and
 * passports. A method that returns MasterRow gives a single row, while one that returns MasterRows
 * can give several. The class has no fields of its own, so there is nothing to set up on an object
 * before a call.
 */
#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

// The names alone are enough for the declarations below, which use these types only in return
// types. A source file that reads a column of a row also needs the definition of its struct.
struct BillingShopBonusItemMasterData;
struct BillingShopItemMasterData;
struct DailyPackItemMasterData;
struct DailyShopItemMasterData;
struct GachaAppealMasterData;
struct GachaLineupMasterData;
struct GachaMasterData;
struct GachaStyleActionMasterData;
struct GachaTopMasterData;
struct PassportEffectMasterData;
struct PassportItemMasterData;
struct PlatformBillingMasterData;
struct PointChangeLineupMasterData;
struct PriceMasterData;
struct ShopItemMasterData;
struct ShopTypeMasterData;
struct TimeSaleMasterData;

// Queries on gachas, shops and paid goods; a part of MasterDataAccessor.
class ShopTables {
public:
    MasterRow<GachaMasterData> GetGachaMaster(int in_gacha_id) const;
    MasterRows<GachaLineupMasterData> GetGachaLineupMasters(int in_gacha_id) const;
    MasterRow<GachaLineupMasterData> GetGachaLineupMsater(int gachaId) const;
    MasterRows<GachaTopMasterData> GetGachaTopMaster(int in_gacha_id) const;
    MasterRow<GachaStyleActionMasterData> GetGachaStyleActionMasterData(int in_style_id) const;
    MasterRows<PointChangeLineupMasterData> GetPointChangeLineupMasters(int in_gacha_id) const;
    MasterRows<ShopItemMasterData> GetShopItemMasterDataList() const;
    MasterRow<ShopItemMasterData> GetShopItemMaster(int in_shop_item_id) const;
    MasterRows<DailyShopItemMasterData> GetDailyShopItemMasterDataList() const;
    MasterRow<DailyShopItemMasterData> GetDailyShopItemMasterData(int in_daily_shop_item_id) const;
    MasterRow<ShopTypeMasterData> GetShopTypeMaster(int in_shop_type_id) const;
    MasterRow<BillingShopItemMasterData> GetBillingShopItemMasterData(int in_item_id) const;
    // Returns a list, unlike the query above for the billing item itself, so callers must be ready
    // for several bonus rows.
    MasterRows<BillingShopBonusItemMasterData> GetBillingShopBonusItemMasterData(int in_item_id) const;
    MasterRow<PlatformBillingMasterData> GetPlatformBillingMasterData(int in_item_id,
                                                                      int in_platform_type) const;
    // The type of the first argument selects the overload: a number is an item ID, a string is a
    // product ID.
    MasterRow<PlatformBillingMasterData> GetPlatformBillingMasterData(const std::string& in_product_id,
                                                                      int in_platform_type) const;
    MasterRows<PlatformBillingMasterData> GetPlatformBillingMasterDatas(int in_platform_type) const;
    MasterRow<PriceMasterData> GetPriceMasterData(int in_tier_num) const;
    MasterRows<DailyPackItemMasterData> GetDailyPackItemMasterData(int in_item_id) const;
    MasterRow<TimeSaleMasterData> GetTimeSaleMasterData(int in_item_id) const;
    MasterRow<PassportItemMasterData> GetPassportItemMasterData(int in_item_id) const;
    MasterRow<PassportEffectMasterData> GetPassportEffectMasterData(int in_item_id) const;
    // The gachas that are open now.
    MasterRows<GachaMasterData> GetGachaMasterDataByDate() const;
    MasterRow<GachaMasterData> GetTutorialGachaMasterData() const;
    // The caller passes the time here, whereas GetGachaMasterDataByDate takes no time. Several
    // calls can thus be made for the same moment.
    MasterRows<GachaAppealMasterData> GetGachaAppealMasters(int in_gacha_top_id,
                                                            int64_t in_current_time) const;
};

}
