/*
 * Runs the inventory: it lists the player's items, describes the selected one, and lets the player
 * sell it or go where it can be used. ShowItems rebuilds the list from the player's holdings and
 * ends in ShowChosen, which brings the details, buttons and balances in line with the selection.
 * Selling and using work on their own copy of the item, because the list may be rebuilt while they
 * wait. Whether an item has a use comes from FindItemUse, whose answer can change while the menu
 * is open.
 */
#include "game/menus/rewards/InventoryMenuScene.h"

#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/rewards/InventoryPopups.h"
#include "game/menus/rewards/ItemUse.h"
#include "game/net/api/PresentAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

// Returns an id for the list, made of the type and the id of an item: items of different types may have the
// same id.
static int64_t KeyOf(int type, int id) { return int64_t(type) << 32 | id; }

void InventoryItemIconCell::Show(const InventoryItem& item) { _item_icon->SetData(&item.possession, false); }

// A null item means that nothing is selected. The content is then hidden, the label for that case
// appears, and the other fields aren't touched.
void InventoryItemInfoWindow::Show(const InventoryItem* item) {
    _content->SetActive(item);
    _none_item_label->object().SetActive(!item);
    if (!item) return;
    _item_icon->SetData(&item->possession, false);
    _item_name_label->text = SystemUtility::GetItemName(item->possession.item_id, item->Type());
    _explanation_text->text = SystemUtility::GetItemText(item->possession.item_id, item->Type());
    _obtain_label->text = SystemUtility::GetItemMainObtain(item->possession.item_id, item->Type());
}

Task<> InventoryMenuScene::Begin() {
    co_await Prepare(KeyGuideType::Inventory,
                     {"Menu", "ItemName", "ItemExplanation", "ItemMainObtain", "PieceName", "PieceText",
                      "PieceMainObtain"},
                     "ITEM_MENU_TITLE");
    _list->id = [](const InventoryItem& item) {
        return KeyOf(item.possession.item_type, item.possession.item_id);
    };
    _list->chosen = {this, [this](const InventoryItem&) { ShowChosen(); }};
    // Wraps Sell or Use as a click handler. The item is looked up at the click, not when the
    // handler is made, and a click without a selection does nothing. `work` takes the item by
    // value, so it stays valid when ShowItems replaces the list.
    const auto with_chosen = [this](Task<> (InventoryMenuScene::*work)(InventoryItem)) {
        return Callback<>(this, [this, work] {
            if (const auto* item = _list->Current()) RunExclusive([&] { return (this->*work)(*item); });
        });
    };
    _sale_button->AddClickEvent(with_chosen(&InventoryMenuScene::Sell));
    _use_button->AddClickEvent(with_chosen(&InventoryMenuScene::Use));
    _money_and_gem_info->Initialize({this, &InventoryMenuScene::VisitGemShop});
    ShowItems();
    // The list must be filled before it can move to the wanted item. ShowChosen runs again below,
    // because ShowItems has described the selection from before the move.
    if (const auto wanted = MenuManager::instance()->GetSceneInitParameter<InventoryMenuSceneInitParameter>())
        _list->MoveTo(KeyOf(wanted->_itemData.itemType, wanted->_itemData.itemId));
    ShowChosen();
    Open();
}

void InventoryMenuScene::SetupController(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::West, _sale_button);
}

void InventoryMenuScene::ShowItems() {
    const auto master = MasterDataAccessor::instance();
    std::vector<InventoryItem> items;
    for (const PossessionItem& held : GameDataAccessor::instance()->system->item) {
        // Holdings may contain entries whose count has dropped to 0; they aren't listed.
        if (held.count <= 0) continue;
        // Pieces are listed even if they have no use at the moment, for example when the player
        // lacks the style, so they can still be sold. Other items need both a master row and a
        // current use, so an event's item disappears once its shop has closed.
        if (ItemType(held.item_type) == ItemType::Piece) {
            if (const auto piece = master->GetPieceMaster(held.item_id))
                items.push_back({held, piece->sale_price});
        } else if (const auto row = master->GetItemMaster(held.item_id);
                   row && FindItemUse(ItemType(held.item_type), held.item_id)) {
            items.push_back({held, row->sale_price});
        }
    }
    // Items of different types may share an id. The stable sort keeps those in the order of the
    // holdings.
    std::ranges::stable_sort(items, {}, [](const InventoryItem& item) { return item.possession.item_id; });
    _list->Set(std::move(items));
    ShowChosen();
}

void InventoryMenuScene::ShowChosen() {
    const auto* item = _list->Current();
    _item_info_window->Show(item);
    // With an empty selection both buttons are disabled. A price of 0 blocks selling, and a piece
    // without a use can be sold but not used.
    _sale_button->interactable = item && item->sale_price > 0;
    _use_button->interactable = item && FindItemUse(item->Type(), item->possession.item_id);
    const SystemParameters& system = *GameDataAccessor::instance()->system;
    _money_and_gem_info->SetMoneyCount(system.currency);
    _money_and_gem_info->SetGemCount(SystemUtility::GetGemNumPaidAndFree());
}

Task<> InventoryMenuScene::Sell(InventoryItem item) {
    const auto popup =
        co_await CreatePopup<InventoryItemSalePopup>(InventoryItemSalePopup::address, _popups, item);
    // 0 means that the player has cancelled, so no request is sent.
    const int count = co_await popup->AskCount();
    if (count == 0) co_return;
    // The money must be read before the request, because the result popup works out the earnings
    // from the difference to the balance after it.
    const int id = item.possession.item_id, money = SystemUtility::GetItemNum(GameDefine::ITEM_MONEY);
    const std::vector<ClientAPI::InsItemData> sold = {
        {.itemType = item.possession.item_type, .itemId = id, .itemNum = count}};
    const auto reply = co_await Change<ClientAPI::ItemSaleAPI>(sold);
    // Comes before the check of the reply, so the list and balances are also refreshed when the
    // sale has failed.
    ShowItems();
    if (!reply) co_return;
    const auto result = co_await CreatePopup<InventoryItemSaleResultPopup>(
        InventoryItemSaleResultPopup::address, _popups,
        InventoryItemSaleResultPopup::InitData{
            .item = item.possession, .sold = count, .money_before = money});
    co_await result->Ask();
}

Task<> InventoryMenuScene::Use(InventoryItem item) {
    // The item's event may have ended in the meantime.
    const auto use = FindItemUse(item.Type(), item.possession.item_id);
    // The button was enabled when the item was selected, so the use is looked up again here. If it
    // is gone, the player is told and the list is rebuilt, which drops the item unless it is a
    // piece.
    if (!use) {
        CommonWindowInitData news("Menu", "EVENT", "EVENT_HAS_ENDED");
        news._button1Parameter._key = "CLOSE";
        news._button2Parameter._enable = false;
        co_await UIManager::instance()->Ask(std::move(news), CommonWindow::WindowType::Small);
        co_return ShowItems();
    }
    // Tests whether a gacha is set, not its id: a ticket with gacha id 0 still goes on to the
    // gacha below.
    if (!use->gacha) co_return co_await VisitMenu(use->menu, use->parameter);
    // At home, the inventory opens again when the player comes back from the gacha. In the field it stays
    // closed.
    if (SceneManager::instance()->IsIn(SceneManager::Scene::Home)) {
        TempParameters& temp = *GameDataAccessor::instance()->temp;
        temp.jump_inventry = true;
        temp.jump_inventry_item = {item.possession.item_type, item.possession.item_id};
    }
    SystemUtility::ToGacha(*use->gacha);
}

void InventoryMenuScene::VisitGemShop() {
    // Open the gem shop, or go back to the gem shop if it is already open below this menu.
    if (!MenuManager::instance()->IsEnableMenuScene(MenuScene::GemShop))
        RunExclusive([this] { return VisitMenu(MenuScene::GemShop); });
    else if (!IsBusy())
        GoBack();
}

Task<> InventoryMenuScene::VisitMenu(MenuScene menu, MenuSceneInitParameterPtr parameter) {
    // Passes ShowItems along so that the list can catch up with items spent or gained in the other
    // menu.
    return ShowMenuOver(this, menu, std::move(parameter), {this, &InventoryMenuScene::ShowItems});
}

}
