#pragma once

#include "engine/async/ExclusiveTask.h"
#include "game/net/api/ShopAPI.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

class CountChangeButtons;
class ItemIcon;
struct PurchasedChange;
struct ShopGoods;

// Describes an item. Load the tables with the items' texts before opening this pop-up.
class ShopItemDetailPopup : public CommonWindow {
public:
    static constexpr const char* address = "ShopMenu/ShopItemDetailPopup";
    struct InitData {
        ShopData shop_data;
        // ItemType of the item `shop_data.itemId`.
        int item_type = 0;
    };

    Ref<ItemIcon> _icon;
    Ref<Label> _name, _held, _expiry, _explanation;
    // Opens the details of a style or a piece of equipment. Hidden for other items.
    Ref<CustomButton> _status_button;

    using CommonWindow::Initialize;
    void Initialize(const InitData& data);

protected:
    void ShowItem(const InitData& data);
    void SetupController(ControllerData& data) override;

private:
    ExclusiveTask detailsTask_;
};

// Like ShopItemDetailPopup, but for goods that the player can buy: also shows the price, and asks how many
// the player wants.
class ShopExchangePopup final : public ShopItemDetailPopup {
public:
    static constexpr const char* address = "ShopMenu/ShopExchangePopup";

    Ref<CountChangeButtons> _count_buttons;
    Ref<Label> _count;
    HoldingLabels _price;

    using ShopItemDetailPopup::Initialize;
    void Initialize(const ShopGoods& goods);
    // Returns 0 if the player cancels.
    Task<int> AskCount();

protected:
    void SetupController(ControllerData& data) override;

private:
    void ShowCount(int count, ItemData price);

    std::shared_ptr<PurchasedChange> change_;
};

}
