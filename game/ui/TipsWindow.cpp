#include "game/ui/TipsWindow.h"

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"

namespace solvane {

void TipsWindow::OnCreate() { closeButton->AddClickEvent({this, &TipsWindow::Close}); }

void TipsWindow::Initialize(const TipsWindowInitData& data) {
    data_ = data;
    title->text = LocalizeManager::instance()->GetLocalizedString(
        "Tips", fmt::format("TIPS_{}_TITLE", data.tips_group_id));
    body->text = LocalizeManager::instance()->GetLocalizedString(
        "Tips", fmt::format("TIPS_{}_BODY", data.tips_group_id));
    Open();
}

void TipsWindow::Open() {
    AndroidBackKeyManager::instance()->SetEnabled(false);
    WindowBase::Open();
}

void TipsWindow::FinishClose() {
    WindowBase::FinishClose();
    SceneObject::Remove(&object());
    data_.set_close_button_event();
}

// However it ends, the back key works again.
void TipsWindow::OnRemove() {
    if (auto backKey = AndroidBackKeyManager::instance()) backKey->SetEnabled(true);
    WindowBase::OnRemove();
}

}
