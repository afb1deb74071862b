/*
 * Shows received items as icons in rows of five, in a window that grows with them. SetData builds
 * the rows inside the scroll area, and both buttons close the window.
 */
#include "game/ui/ItemSendWindow.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Layout.h"
#include "game/data/master/ItemRows.h"
#include "game/input/ControllerData.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

void ItemSendWindow::OnCreate() {
    for (auto& button : {_window_button, _back_ground_button})
        button->AddClickEvent({this, &ItemSendWindow::ClickToClose});
}

void ItemSendWindow::SetData(const std::vector<ClientAPI::ItemDataAPI>& rewards) {
    constexpr int in_a_row = 5, most_rows = 3;
    Ref<LayoutGroup> row;
    int count = 0;
    for (const ClientAPI::ItemDataAPI& reward : rewards) {
        // Counts 0, 5, 10 and so on begin a new row.
        if (count++ % in_a_row == 0) row = &_rowTemplate.Instantiate(_content->content->object());
        _iconTemplate.Instantiate(row->object())
            .SetData(reward.itemId, ItemType(reward.itemType), reward.itemNum, false);
    }
    // The window's own height already covers the first row. 12 items add (12 - 1) / 5 = 2 rows; 20
    // items would add 3, but are held to 2. No items add none.
    const int more_rows = std::clamp((count - 1) / in_a_row, 0, most_rows - 1);
    Rect::Of(*_windowObject)->size.y += float(more_rows) * Rect::Of(_rowTemplate->object())->size.y;
}

void ItemSendWindow::FinishOpen() {
    PopupTransition::FinishOpen();
    IgnoreHastyPresses();
}

void ItemSendWindow::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::None, "ItemSendWindow");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _window_button,
                                       &_window_button->object());
    _controllerData->SetScrollArea(_content);
    _controllerData->SetFinished();
}

}
