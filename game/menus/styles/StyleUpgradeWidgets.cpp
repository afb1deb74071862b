/*
 * Shows what an upgrade costs and whether the player can pay for it, for money and for items. The
 * setters fill the labels and return the verdict at once. The text about where to find missing
 * items needs string tables, so a coroutine fills it in later.
 */
#include "game/menus/styles/StyleUpgradeWidgets.h"

#include "engine/core/Numbers.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/CommonRecords.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

// Must give the same price as the server's calculation.
int StyleUpgradeMoneyChangeList::MoneyForStyleExp(int64_t experience) {
    // The experience goes through `float`, which can't hold each whole number above 16,777,216:
    // 16,777,217 becomes 16,777,216. A wider type could therefore give another price. A price too
    // large for `int` is limited to its range.
    return SaturatingCast<int>(
        int64_t(Round(float(experience) * GameDefine::STYLE_LEVELUP_MONEY_MAGNIFICATION)));
}

// With 500 held and a price of 800, the label shows -300 in the colour for too little money. A
// price of 0 gets the default colour, but still returns false because there is nothing to buy.
bool StyleUpgradeMoneyChangeList::SetSkillUpgradeData(int money) {
    const int held = SystemUtility::GetItemNum(GameDefine::ITEM_MONEY);
    const auto localize = LocalizeManager::instance();
    _currentMoneyLabel->text = localize->ToStringInteger(held);
    _consumeMoneyLabel->text = localize->ToStringInteger(held - money);
    _consumeMoneyLabel->color = money == 0      ? _defaultNeedCoinColor
                                : held >= money ? _remainCoinClor
                                                : _notEnoughtNeedCoinColor;
    return money > 0 && held >= money;
}

void StyleUpgradeItemIcon::SetItemData(const ItemData& needed, int held) {
    _itemIcon->SetData(needed.itemId, ItemType(needed.itemType), 0, false);
    _itemIcon->DisableCount();
    _currentItemCountLabel->text = LocalizeManager::instance()->ToStringInteger(held);
    _currentItemCountLabel->color = held < needed.itemNum ? _notEnoughColor : _defaultColor;
    _needItemCountLabel->text = LocalizeManager::instance()->ToStringInteger(needed.itemNum);
}

bool StyleUpgradeItemIcons::SetNeeded(const std::vector<ItemData>& items) {
    // Icons are added but not removed. After a call with three items, a call with one item reuses
    // the first icon and hides the other two.
    while (_itemIconList.size() < items.size())
        _itemIconList.emplace_back(&_itemIconTemplate.Instantiate(object()));
    std::vector<ItemData> missing;
    for (size_t i = 0; i < _itemIconList.size(); ++i) {
        _itemIconList[i]->object().SetActive(i < items.size());
        // Goes on instead of stopping, so that all surplus icons are hidden.
        if (i >= items.size()) continue;
        const int held = SystemUtility::GetItemNum(items[i].itemId);
        _itemIconList[i]->SetItemData(items[i], held);
        if (held < items[i].itemNum) missing.push_back(items[i]);
    }
    const bool is_enough = missing.empty();
    // Also runs if nothing is missing, because the empty text then clears the sources of an
    // earlier call. `missing` is moved away here, so the result is taken before.
    ShowSources(std::move(missing)).Forget();
    return is_enough;
}

// Owns its list of items, because it is still needed after the tables have loaded. The names can
// be looked up only then.
static Task<std::string> SourcesOf(std::vector<ItemData> items) {
    const auto texts = LocalizeManager::instance();
    for (const char* table : {"Menu", "ItemName", "ItemMainObtain", "PieceName", "PieceMainObtain"})
        co_await texts->LoadStringTableAsync(table);
    // Group the items by source, because the label names each source only once.
    std::map<std::string, std::vector<std::string>> names;
    for (const ItemData& item : items) {
        const auto type = ItemType(item.itemType);
        // Two missing items with the same source end up in one line that names both items and then
        // the source. Items with an empty source are left out below.
        names[SystemUtility::GetItemMainObtain(item.itemId, type)].push_back(
            SystemUtility::GetItemName(item.itemId, type));
    }
    std::vector<std::string> lines;
    for (const auto& [source, found] : names)
        if (!source.empty())
            lines.push_back(texts->GetLocalizedString("Menu", "ITEM_SOURCES",
                                                      {fmt::format("{}", fmt::join(found, "、")), source}));
    co_return fmt::format("{}", fmt::join(lines, "　"));
}

Task<> StyleUpgradeItemIcons::ShowSources(std::vector<ItemData> missing) {
    // If the request gives no result, the label keeps its text.
    if (const auto text = co_await sourcesRequest_.Await(SourcesOf(std::move(missing))))
        _sourcesLabel->text = *text;
}

void StyleUpgradeCapUnlockCell::SetStarImage(int awakening) {
    // An awakening count of 2 lights the first two stars. A count above the number of stars lights
    // them all.
    for (size_t i = 0; i < _stars.size(); ++i)
        _stars[i]->color = int(i) < awakening ? _onColor : _offColor;
}

}
