/*
 * Fills a pop-up with received items or with expired rewards, and closes it by button or key.
 * Initialize sets the fixed texts and hides the "use" button, so SetUse has to come after it. Each
 * SetDatas turns its records into rows and passes them to Show, which leaves just one of the two
 * scroll views active. MoveRow later relies on that state to find the list that it should scroll.
 */
#include "game/ui/ItemReceiptPopup.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/ItemRows.h"
#include "game/input/ControllerData.h"
#include "game/ui/CommonItemListCell_Small.h"
#include "game/ui/PopupScrollView.h"

namespace solvane {

static std::string ReceiptText(const char* key, const char* table = "Menu") {
    return LocalizeManager::instance()->GetLocalizedString(table, key);
}

void ItemReceiptPopup::OnCreate() {
    for (auto& button : {_button, _backgroundButton})
        if (button) button->AddClickEvent({this, &ItemReceiptPopup::Close});
    _useButton->AddClickEvent({this, [this] {
                                   // Empty `_use` before running it, so that the callback runs
                                   // only once and may set a new one.
                                   std::exchange(_use, {})();
                                   Close();
                               }});
}

void ItemReceiptPopup::SetUse(Callback<> use) {
    _use = std::move(use);
    _useButton->object().SetActive(true);
}

void ItemReceiptPopup::Initialize(const WindowInitDataBase&) {
    InitializeButton(_button, {._tableName = "Menu", ._key = "OK"});
    InitializeButton(_useButton, {._tableName = "Menu", ._key = "USE"});
    _useButton->object().SetActive(false);
    _titleLabel->text = ReceiptText("ITEM_RECEIVED_TITLE");
    _bodyLabel->text = ReceiptText("ITEM_RECEIVED");
    _warningLabel1->text = ReceiptText("ITEM_RECEIVED_WARNING_TEXT_0");
    _warningLabel2->text = ReceiptText("ITEM_RECEIVED_WARNING_TEXT_1");
    _scrollView->InitScrollView();
    _expired_scrollView->InitScrollView();
    object().SetActive(false);
}

void ItemReceiptPopup::SetDatas(const std::vector<ClientAPI::InsItemData>& rewards,
                                const std::vector<ItemData>& presents) {
    std::vector<ItemData> all;
    // Adds up items of the same type and id, also across the two lists: 3 in `rewards` and 2 in
    // `presents` become one row with 5. Rows keep the order in which their items first appear.
    auto add = [&all](const auto& item) {
        auto same = std::ranges::find_if(all, [&](const ItemData& known) {
            return known.itemType == item.itemType && known.itemId == item.itemId;
        });
        if (same == all.end())
            all.push_back({item.itemType, item.itemId, item.itemNum});
        else
            same->itemNum += item.itemNum;
    };
    std::ranges::for_each(rewards, add);
    std::ranges::for_each(presents, add);
    CustomScrollView::Items rows;
    for (const ItemData& item : all)
        rows.push_back(std::make_shared<CommonItemListScrollItemData>(
            item, false, ItemType(item.itemType) != ItemType::Title));
    // Set the text on every call, since the other SetDatas puts a different one in the same label.
    _bodyLabel->text = ReceiptText("ITEM_RECEIVED");
    Show(*_scrollView, std::move(rows), !presents.empty());
}

void ItemReceiptPopup::SetDatas(const std::vector<ClientAPI::ExpiredItem>& expired) {
    CustomScrollView::Items rows;
    // Equal items are not added up here, because each row also carries the `challengeId` of its
    // entry.
    for (auto& entry : expired)
        for (const ItemData& item : entry.items.presentList)
            rows.push_back(std::make_shared<ExpiredListScrollItemData>(item, entry.challengeId));
    _bodyLabel->text = ReceiptText("EXPIRED_ITEM_RECEIVED", "MissionMenu");
    Show(*_expired_scrollView, std::move(rows), false);
}

void ItemReceiptPopup::Show(PopupScrollView& list, CustomScrollView::Items items, bool warnings) {
    _scrollFrame->size.y = warnings ? _presentScrollHeight : _scrollHeight;
    for (auto& part : {_warningSpace, _warningObj1, _warningObj2})
        part->SetActive(warnings);
    for (auto& each : {_scrollView, _expired_scrollView})
        each->object().SetActive(each == &list);
    list.UpdateScrollView(std::move(items));
}

void ItemReceiptPopup::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::PopupScroll, CONTROLLER_NAME);
    _controllerData->SetUICommonButton(Type::Cancel, _button);
    _controllerData->SetUICommonButton(Type::Decide, _button, &_button->object());
    // The key is registered only if the button is active at this moment, so SetUse must be called
    // before.
    if (_useButton->IsActive())
        _controllerData->SetUICommonButton(Type::West, _useButton, &_useButton->object());
    for (const auto& [type, step] : {std::pair(Type::MoveUp, -1), {Type::MoveDown, 1}})
        _controllerData->SetUICommonAction(type, {this, [this, step] { MoveRow(step); }});
    _controllerData->SetFinished();
}

void ItemReceiptPopup::MoveRow(int step) {
    auto& list = *(_scrollView->object().ActiveSelf() ? _scrollView : _expired_scrollView);
    const RecyclingList& rows = *list.scroller;
    // Up: scroll to the start of the row that the view's top edge cuts off, or to the previous row if no row
    // is cut off. Down: scroll to the row after the top row. The 0.5 keeps the position off the border
    // between two rows.
    const int top = rows.GetCellIndexAt(rows.ScrollPosition() + 0.5f * float(step));
    // With rows 100 high and the position at 250, Up looks at 249.5, finds row 2 and scrolls to
    // its start at 200. The next Up looks at 199.5 and goes to row 1. Down from 200 or 250 finds
    // row 2 and goes to row 3.
    list.DetailJumpScrollView(step > 0 ? top + 1 : top, {});
}

// Ignores hasty presses, so that a second tap doesn't close the pop-up before the player has read it.
void ItemReceiptPopup::FinishOpen() {
    PopupTransition::FinishOpen();
    IgnoreHastyPresses();
}

void ItemReceiptPopup::FinishClose() {
    PopupTransition::FinishClose();
    // Take the callback out before the call, so that it can set a new one for the next opening
    // without losing it.
    Callback<> closed = std::exchange(_callback, {});
    closed();
}

}
