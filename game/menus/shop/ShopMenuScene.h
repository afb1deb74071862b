#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/net/api/ShopAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class CommonTabBar;
class ItemIcon;
class MoneyAndGemInfo;
struct ShopGoods;

// The exchange shop, where the player pays with items that were earned in the game.
class ShopMenuScene final : public MenuSceneBase {
public:
    // The line-ups of goods. `Field` has no tab here, as its goods are sold in the fields.
    enum class ShopType { Daily, Point, Amulet, Medal, Coupon, Event, Field, Dia };
    // The line-up of each tab.
    static constexpr ShopType tabs[] = {ShopType::Daily,  ShopType::Point, ShopType::Amulet, ShopType::Medal,
                                        ShopType::Coupon, ShopType::Event, ShopType::Dia};
    // An item with which the player can pay in the visible line-up, and how many of this item the player has.
    struct Holding {
        Ref<ItemIcon> icon;
        Ref<Label> name, count;
    };

    Ref<CommonTabBar> _tab_bar;
    Ref<MoneyAndGemInfo> _money_and_gem_info;
    std::vector<Holding> _holdings;
    // Tells until when the visible line-up is available, or describes it if it is always available.
    Ref<Label> _period_label;
    Ref<ItemList<ShopGoods>> _list;

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override;

private:
    Task<> Load();
    void ShowTab();
    // Marks the tabs for coupons and events if the player can buy something there. The shop button on the
    // home screen has a badge then, too.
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

// Goods in the exchange shop, as they are available to the player now.
struct ShopGoods {
    ShopMenuScene::ShopType shop{};
    // `data.remainCount` tells how many the player can still buy. For daily goods, `data.shopItemId` is a
    // `dailyItemSpecialId`.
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
