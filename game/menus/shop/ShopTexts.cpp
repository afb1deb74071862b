/*
 * Builds the texts that the shop's list and pop-ups have in common, with `ShopText` looking up the
 * shop's table for the other two functions.
 */
#include "game/menus/shop/ShopTexts.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/TimeLimitInfo.h"

namespace solvane {

std::string ShopText(const std::string& key, TextArguments arguments) {
    return LocalizeManager::instance()->GetLocalizedString("ShopMenu", key, std::move(arguments));
}

std::string HeldText(int itemId, ItemType type) {
    if (type == ItemType::Style) return ShopText(SystemUtility::HasStyle(itemId) ? "OWNED" : "NOT_OWNED");
    const auto& equipments = GameDataAccessor::instance()->system->equipments;
    // Each piece of equipment is an entry of its own, so the entries with this id are counted.
    const int64_t held = type == ItemType::Equip
                             ? std::ranges::count(equipments, itemId, &EquipParameter::equip_id)
                             : SystemUtility::GetItemNumSceneShop(itemId, int(type));
    return ShopText("HELD", {LocalizeManager::instance()->ToStringInteger(held)});
}

std::string PeriodText(int64_t closeDate) {
    const DateTime end = SystemUtility::ConvertUnixTimeToLocalTime(closeDate);
    // A date of 0 and years from `InvalidYear` on both mean that there is no end. Callers test for
    // the empty text to show something else or nothing.
    if (closeDate == 0 || end.Year() >= TimeLimitInfo::InvalidYear) return "";
    return ShopText("UNTIL", {end.Format("M/d HH:mm")});
}

}
