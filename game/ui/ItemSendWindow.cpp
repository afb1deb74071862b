#include "game/ui/ItemSendWindow.h"

#include "game/data/master/ItemRows.h"
#include "game/input/ControllerData.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

void ItemSendWindow::OnCreate() {
    for (auto& button : {_window_button, _back_ground_button})
        button->AddClickEvent({this, &ItemSendWindow::ClickToClose});
}

void ItemSendWindow::SetData(const std::vector<ClientAPI::ItemDataAPI>& rewards) {
    for (const ClientAPI::ItemDataAPI& reward : rewards)
        _iconTemplate.Instantiate(*_content).SetData(reward.itemId, ItemType(reward.itemType), reward.itemNum,
                                                     false);
}

void ItemSendWindow::FinishOpen() {
    PopupTransition::FinishOpen();
    LetRead();
}

void ItemSendWindow::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::None, "ItemSendWindow");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _window_button,
                                       &_window_button->object());
    _controllerData->SetFinished();
}

}
