#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

struct GachaMasterData {
    enum class GachaType { Normal = 1, StepUp, Box, Tutorial, Pickup, Ticket };
    enum class LotteryType { One = 1, Ten, Both };
    // Which draws must be paid with bought gems: no draws (`FreeOnly`), single draws (`OnePaid`), ten draws
    // at once (`TenPaid`) or all draws (`PaidOnly`). The daily discounted draw always needs bought gems.
    enum class StoneType { FreeOnly, OnePaid, TenPaid, PaidOnly };
    enum class FixRarityType { None, SR = 2, UR = 3 };
    enum DisplayHideFlag { None = 0, NameHide = 1, PeriodHide = 2, TimesLimitHide = 4 };

    int flag = 0, gacha_id = 0, gacha_group_id = 0;
    std::string name_id, description_id, logo_id, banner_id, background_id;
    int gacha_type = 0, step_number = 0;
    int lottery_num_type = 0;
    int limit_num = 0;
    int stoneType = 0;
    int needStoneNum = 0, need_item_id = 0, need_item_num = 0, discountStoneNum = 0;
    int fix_rarity = 0, startdash_day = 0;
    DateTime open_date, close_date;
    int display_order = 0, display_hide_flag = 0;

    bool IsDisplayHideExactMat(int inCheckFlag) const { return display_hide_flag == inCheckFlag; }
    bool IsDisplayHideFullMat(int inCheckFlag) const {
        return display_hide_flag != 0 && (display_hide_flag & inCheckFlag) == inCheckFlag;
    }
    bool IsDisplayHidePartialMat(int inCheckFlag) const { return (display_hide_flag & inCheckFlag) != 0; }
    FIELDS(GachaMasterData, flag, gacha_id, gacha_group_id, name_id, description_id, logo_id, banner_id,
           background_id, gacha_type, step_number, lottery_num_type, limit_num, stoneType, needStoneNum,
           need_item_id, need_item_num, discountStoneNum, fix_rarity, startdash_day, open_date, close_date,
           display_order, display_hide_flag)
};

// A style that a gacha can give.
struct GachaLineupMasterData {
    int gacha_lineup_id = 0, gacha_id = 0, style_id = 0, lottery_rate = 0;
    int special_lottery_rate = 0;
    int is_pickup = 0;
    int bonus_item_id = 0;
    FIELDS(GachaLineupMasterData, gacha_lineup_id, gacha_id, style_id, lottery_rate, special_lottery_rate,
           is_pickup, bonus_item_id)
};

// A page that the gacha menu shows for a gacha.
struct GachaTopMasterData {
    int gacha_top_id = 0, gacha_id = 0, style_id = 0, display_order = 0;
    MEMBER_ENUM(BackgroundType, Video = 1, Image)
    BackgroundType background_type{};
    std::string background_id;
    bool is_movie_auto_play = false;
    FIELDS(GachaTopMasterData, gacha_top_id, gacha_id, style_id, display_order, background_type,
           background_id, is_movie_auto_play)
};

// A label that is drawn over a page of the gacha menu.
struct GachaAppealMasterData {
    int gachaTopId = 0, index = 0;
    enum class AppealType { None, Image, Text };
    int appealType = 0;
    std::string nameKey;
    int offsetX = 0, offsetY = 0, display = 0;
    DateTime openDate, closeDate;

    // `inNowDateTime` is the time in Japan. If one of the dates is unset, the label has no time limit.
    bool IsDisplay(int inGachaTopId, DateTime inNowDateTime) const {
        if (display != 1 || gachaTopId != inGachaTopId || nameKey.empty() || appealType < 1 || appealType > 2)
            return false;
        if (openDate == DateTime() || closeDate == DateTime()) return true;
        return openDate <= inNowDateTime && inNowDateTime < closeDate;
    }
    FIELDS(GachaAppealMasterData, gachaTopId, index, appealType, nameKey, offsetX, offsetY, display, openDate,
           closeDate)
};

// The face that a style shows in the gacha's animation.
struct GachaStyleActionMasterData {
    int styleId = 0, faceId = 0;
    FIELDS(GachaStyleActionMasterData, styleId, faceId)
};

// A style that the player can buy with a gacha's exchange points.
struct PointChangeLineupMasterData {
    int point_change_lineup_id = 0, gacha_id = 0, need_point = 0, change_limit_num = 0;
    int style_id = 0, bonus_item_id = 0;
    FIELDS(PointChangeLineupMasterData, point_change_lineup_id, gacha_id, need_point, change_limit_num,
           style_id, bonus_item_id)
};

// A tab of the exchange shop, with goods of its own.
struct ShopTypeMasterData {
    int shopTypeID = 0, shopType = 0;
    std::string imageID;
    DateTime openDate, closeDate;
    FIELDS(ShopTypeMasterData, shopTypeID, shopType, imageID, openDate, closeDate)
};

// An item for sale in the exchange shop or in a field shop.
struct ShopItemMasterData {
    int shopItemID = 0, shopTypeID = 0, itemType = 0, itemID = 0, itemNum = 0, needItemType = 0;
    int needItemID = 0, needItemNum = 0;
    DateTime openDate, closeDate;
    int limitNum = 0, resetType = 0, displayOrder = 0, openConditionID = 0, bonus_item_id = 0;
    FIELDS(ShopItemMasterData, shopItemID, shopTypeID, itemType, itemID, itemNum, needItemType, needItemID,
           needItemNum, openDate, closeDate, limitNum, resetType, displayOrder, openConditionID,
           bonus_item_id)
};

struct DailyShopItemMasterData {
    int dailyShopItemId = 0, registerNum = 0, discountRate = 0, itemType = 0, itemID = 0;
    int itemNum = 0;
    std::string nameID;
    int needItemType = 0, needItemID = 0, needItemNum = 0;
    DateTime openDate, closeDate;
    int limitNum = 0, openConditionID = 0, lotteryRate = 0, bonus_item_id = 0;
    FIELDS(DailyShopItemMasterData, dailyShopItemId, registerNum, discountRate, itemType, itemID, itemNum,
           nameID, needItemType, needItemID, needItemNum, openDate, closeDate, limitNum, openConditionID,
           lotteryRate, bonus_item_id)
};

// A product that costs real money.
struct BillingShopItemMasterData {
    int billing_shop_item_id = 0;
    std::string name_id, banner_id;
    // The kind of product: 1 = gem pack, 2 = daily pack, 3 = time sale, 4 = passport.
    uint8_t billing_shop_type = 1;
    int paid_stone_num = 0, free_stone_num = 0;
    DateTime open_date, close_date;
    int16_t limit_num = 0;
    uint8_t reset_type = 0;
    int startdash_day = 0;
    int display_order = 1;
    int price_tier = 0;
    FIELDS(BillingShopItemMasterData, billing_shop_item_id, name_id, banner_id, billing_shop_type,
           paid_stone_num, free_stone_num, open_date, close_date, limit_num, reset_type, startdash_day,
           display_order, price_tier)
};

// An extra item that comes with a paid product, shown as an icon beside the product.
struct BillingShopBonusItemMasterData {
    int billing_shop_bonus_item_id = 0, billing_shop_item_id = 0, bonus_item_type = 0;
    int bonus_item_id = 0, bonus_item_num = 0;
    FIELDS(BillingShopBonusItemMasterData, billing_shop_bonus_item_id, billing_shop_item_id, bonus_item_type,
           bonus_item_id, bonus_item_num)
};

// Maps an item of the billing shop to the item's `product_id` in the store of a platform.
struct PlatformBillingMasterData {
    int platform_billing_id = 0, billing_shop_item_id = 0;
    uint8_t platform_type = 0;
    std::string product_id;
    FIELDS(PlatformBillingMasterData, platform_billing_id, billing_shop_item_id, platform_type, product_id)
};

struct PriceMasterData {
    int tier_num = 0;
    int display_price = 0;
    FIELDS(PriceMasterData, tier_num, display_price)
};

struct DailyPackItemMasterData {
    int daily_pack_item_id = 0, billing_shop_item_id = 0, item_id = 0, item_num = 0;
    int effect_day = 0;
    FIELDS(DailyPackItemMasterData, daily_pack_item_id, billing_shop_item_id, item_id, item_num, effect_day)
};

// The condition on which the player gets the offer of a time sale, and how many seconds the offer lasts.
struct TimeSaleMasterData {
    int time_sale_id = 0, billing_shop_item_id = 0, release_time_second = 0;
    int release_condition_id = 0, release_condition_param = 0;
    FIELDS(TimeSaleMasterData, time_sale_id, billing_shop_item_id, release_time_second, release_condition_id,
           release_condition_param)
};

// A passport, which is a subscription with effects in the game.
struct PassportItemMasterData {
    int passport_item_id = 0, billing_shop_item_id = 0, effect_days = 0;
    int dmm_store_monthly_service_id = 0, dmm_player_monthly_service_id = 0;
    FIELDS(PassportItemMasterData, passport_item_id, billing_shop_item_id, effect_days,
           dmm_store_monthly_service_id, dmm_player_monthly_service_id)
};

struct PassportEffectMasterData {
    int passport_effect_id = 0, passport_item_id = 0, effect_timing_type = 0, effect_type = 0;
    int effect_param1 = 0, effect_param2 = 0, effect_param3 = 0;
    FIELDS(PassportEffectMasterData, passport_effect_id, passport_item_id, effect_timing_type, effect_type,
           effect_param1, effect_param2, effect_param3)
};

}
