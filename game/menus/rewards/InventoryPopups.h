#pragma once

#include "game/data/SystemParameters.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

class CountChangeButtons;
class ItemIcon;
struct InventoryItem;

// Asks how many of an item to sell, and shows the price.
class InventoryItemSalePopup final : public CommonWindow {
public:
    static constexpr const char* address = "InventoryMenu/SalePopup";

    Ref<ItemIcon> _item_icon;
    Ref<Label> _item_name_text, _sale_price_text, _sale_count_text, _total_sale_price_text;
    Ref<CountChangeButtons> _count_buttons;
    HoldingLabels _money;

    using CommonWindow::Initialize;
    void Initialize(const InventoryItem& item);
    // Returns 0 if the player cancels.
    Task<int> AskCount();

protected:
    void SetupController(ControllerData& data) override;

private:
    void ShowCount(int count, int price);
};

// Shows how a sale has changed the player's items and money.
class InventoryItemSaleResultPopup final : public CommonWindow {
public:
    static constexpr const char* address = "InventoryMenu/SaleResultPopup";
    struct InitData {
        // The item, with the amount that the player had before the sale.
        PossessionItem item;
        int sold = 0, money_before = 0;
    };

    Ref<ItemIcon> _item_icon;
    Ref<Label> _item_name_label, _body_label;
    HoldingLabels _item_count, _money_count;

    using CommonWindow::Initialize;
    void Initialize(const InitData& data);
};

}
