#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/net/api/ShopAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class CommonTabBar;
class ItemIcon;
class MoneyAndGemInfo;
struct ShopGoods;

// The exchange shop, where the player pays with the game's money, gems and other items.
class ShopMenuScene final : public MenuSceneBase {
public:
    // Each type of shop sells different goods. `Field` has no tab in this menu, because its goods are sold in
    // the fields.
    enum class ShopType { Daily, Point, Amulet, Medal, Coupon, Event, Field, Dia };
    // The types of shop that have a tab, in the order of the tabs.
    static constexpr ShopType tabs[] = {ShopType::Daily,  ShopType::Point, ShopType::Amulet, ShopType::Medal,
                                        ShopType::Coupon, ShopType::Event, ShopType::Dia};
    // An item with which the player can pay on the visible tab, and how many of this item the player has.
    struct Holding {
        Ref<ItemIcon> icon;
        Ref<Label> name, count;
    };

    Ref<CommonTabBar> _tab_bar;
    Ref<MoneyAndGemInfo> _money_and_gem_info;
    std::vector<Holding> _holdings;
    // Tells until when the visible tab's goods are available. If there is no end, shows a hint about the tab,
    // such as how to get the items to pay with.
    Ref<Label> _period_label;
    Ref<ItemList<ShopGoods>> _list;

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override;

private:
    Task<> Load();
    void ShowTab();
    // Shows a badge on the tabs for coupons and events if the player can buy something there.
    void ShowMarks();
    void ShowHoldings();
    Task<> Choose(ShopGoods goods);
    template <class Api> Task<> Buy(int id, int count);
    Task<> VisitGemShop();

    std::vector<ShopGoods> goods_;
    // For each tab, a text that says until when the tab's goods are available.
    std::map<ShopType, std::string> periods_;
};

// Selects a tab when the shop opens. If `itemId` isn't 0, also selects the first goods on this tab that are
// paid for with this item.
struct ShopMenuSceneInitParameter final : MenuSceneInitParameter {
    explicit ShopMenuSceneInitParameter(ShopMenuScene::ShopType type = {}, int item = 0)
        : shopType(type), itemId(item) {}
    ShopMenuScene::ShopType shopType;
    int itemId;
};

// An item that the exchange shop sells, and whether the player can buy it now.
struct ShopGoods {
    ShopMenuScene::ShopType shop{};
    // `data.remainCount` tells how many the player can still buy; -1 for no limit. For daily goods,
    // `data.shopItemId` is a `dailyItemSpecialId`.
    ShopData data;
    ItemData item, price;
    // When the limit on purchases is reset: 1 for daily, 2 for weekly, 3 for monthly, 0 for never.
    int resetType = 0;
    // In percent. `price` already includes the discount.
    int discount = 0;
    // Whether the goods become available only later in the story.
    bool isLocked = false;

    bool CanBeBought() const { return !isLocked && data.remainCount != 0; }
    bool IsAffordable() const;
};

class ShopItemCell final : public ItemCell<ShopGoods> {
public:
    Ref<ItemIcon> _icon, _price_icon;
    Ref<Label> _name, _limit, _price;
    // Fades goods that can't be bought.
    Ref<CanvasGroup> _look;

    void Show(const ShopGoods& goods) override;
};

}
