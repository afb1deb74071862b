#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/data/SystemParameters.h"
#include "game/ui/ItemList.h"

namespace solvane {

class ItemIcon;
class MoneyAndGemInfo;
enum class ItemType : int;

struct InventoryItem {
    PossessionItem possession;
    // The price of one item; 0 if it can't be sold.
    int sale_price = 0;

    ItemType Type() const { return ItemType(possession.item_type); }
};

class InventoryItemIconCell final : public ItemCell<InventoryItem> {
public:
    Ref<ItemIcon> _item_icon;

    void Show(const InventoryItem& item) override;
};

// Describes an item: what it is for, and where to get it.
class InventoryItemInfoWindow final : public Behaviour {
public:
    Ref<SceneObject> _content;
    Ref<Label> _none_item_label;
    Ref<ItemIcon> _item_icon;
    Ref<Label> _item_name_label, _obtain_label, _explanation_text;

    void Show(const InventoryItem* item);
};

// The inventory, with items that the player can sell here or use in other menus.
class InventoryMenuScene final : public MenuSceneBase {
public:
    Ref<MoneyAndGemInfo> _money_and_gem_info;
    Ref<ItemList<InventoryItem>> _list;
    Ref<InventoryItemInfoWindow> _item_info_window;
    Ref<CustomButton> _sale_button, _use_button;

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override;

private:
    void ShowItems();
    void ShowChosen();
    Task<> Sell(InventoryItem item);
    Task<> Use(InventoryItem item);
    void VisitGemShop();
    Task<> VisitMenu(MenuScene menu, MenuSceneInitParameterPtr parameter = nullptr);
};

struct InventoryMenuSceneInitParameter final : MenuSceneInitParameter {
    explicit InventoryMenuSceneInitParameter(const ItemData& item = {}) : _itemData(item) {}
    // The item that is selected when the menu opens; its count is ignored.
    ItemData _itemData;
};

}
