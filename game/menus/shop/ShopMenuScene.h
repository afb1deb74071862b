#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/net/api/ShopAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class CommonTabBar;
class ItemIcon;
class MoneyAndGemInfo;
struct ShopGoods;

// The exchange shop, where whatever the player has earned buys something else.
class ShopMenuScene final : public MenuSceneBase {
public:
    // The line-ups; those of the fields are sold there.
    enum class ShopType { Daily, Point, Amulet, Medal, Coupon, Event, Field, Dia };
    // In the order of the tabs.
    static constexpr ShopType tabs[] = {ShopType::Daily,  ShopType::Point, ShopType::Amulet, ShopType::Medal,
                                        ShopType::Coupon, ShopType::Event, ShopType::Dia};
    // What the player has of an item that buys something here.
    struct Holding {
        Ref<ItemIcon> icon;
        Ref<Label> name, count;
    };

    Ref<CommonTabBar> _tab_bar;
    Ref<MoneyAndGemInfo> _money_and_gem_info;
    std::vector<Holding> _holdings;
    // What this line-up is, and until when there is it.
    Ref<Label> _period_label;
    Ref<ItemList<ShopGoods>> _list;

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override;

private:
    Task<> Load();
    void ShowTab();
    // Where the mark on the way here comes from.
    void ShowMarks();
    void ShowHoldings();
    Task<> Choose(ShopGoods goods);
    template <class Api> Task<> Buy(int id, int count);
    Task<> VisitGemShop();

    std::vector<ShopGoods> goods_;
    // Until when there are those line-ups.
    std::map<ShopType, std::string> periods_;
};

// Opens on a line-up, and shows what an item buys there; 0 for no item.
struct ShopMenuSceneInitParameter final : MenuSceneInitParameter {
    explicit ShopMenuSceneInitParameter(ShopMenuScene::ShopType type = {}, int item = 0)
        : shopType(type), itemId(item) {}
    ShopMenuScene::ShopType shopType;
    int itemId;
};

// Something on sale, as it is for the player now.
struct ShopGoods {
    ShopMenuScene::ShopType shop{};
    // What is left of it; those of the day have an id of their own kind.
    ShopData data;
    ItemData item, price;
    // When the count begins anew: each day, week or month; 0 for never.
    int resetType = 0;
    // In percent, already taken off the price.
    int discount = 0;
    // The story hasn't come so far yet.
    bool isLocked = false;

    bool CanBeBought() const { return !isLocked && data.remainCount != 0; }
    bool IsAffordable() const;
};

class ShopItemCell final : public ItemCell<ShopGoods> {
public:
    Ref<ItemIcon> _icon, _price_icon;
    Ref<Label> _name, _limit, _price;
    // Paler for what can't be bought.
    Ref<CanvasGroup> _look;

    void Show(const ShopGoods& goods) override;
};

}
