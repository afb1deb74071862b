#include "game/net/api/PresentAPI.h"

#include "game/core/UIManager.h"

namespace solvane::ClientAPI {

void PresentListAPI::SetRequestParam(int start, int end) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.startIndex = start;
    request.endIndex = end;
}

void PresentLogAPI::SetRequestParam(int start, int end) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.startIndex = start;
    request.endIndex = end;
}

void PresentGetAPI::Failure() {
    auto ui = UIManager::instance();
    if (!ui) return;
    CommonWindowInitData data;
    data._titleTableName = data._bodyTableName = "PresentMenu";
    data._titleKey = "RESULT";
    data._bodyKey = "GET_FAILED";
    data._button1Parameter._enable = false;
    data._button2Parameter._cueName = "se_sys_menu_choose_02";
    data._selectButtonEvent = _failed_callback_action;
    ui->OpenPopup(std::move(data), CommonWindow::WindowType::Middle);
}

}
