/*
 * Holds the photograph in `photograph_` while the page is open, because both buttons work on it
 * after Show has started to wait. Saving runs from the check of the permission through the
 * gallery's callback to the mission report, and the message about success follows only if
 * SendRequest returns true.
 */
#include "game/modes/ar/ARTemporaryState.h"

#include "game/modes/ar/ARQuestion.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/MissionAPI.h"
#include "game/platform/GallerySaveUtility.h"
#include "game/platform/PermissionUtility.h"
#include "game/platform/SNSShareUtility.h"
#include "game/ui/CustomButton.h"

namespace solvane {

void ARTemporaryState::OnCreate() {
    _save_button->AddClickEvent({this, [this] { RunExclusive([this] { return Save(); }); }});
    _share_button->AddClickEvent({this, &ARTemporaryState::Share});
}

Task<> ARTemporaryState::Show(Pixels photograph) {
    photograph_ = std::move(photograph);
    _save_image->sprite = {std::make_shared<Picture>(photograph_)};
    co_await Prepare(KeyGuideType::Profile, {"ARMenu"}, "PHOTO_TITLE");
    co_await ShowModal();
    // Reached only when ShowModal has returned. Both are emptied so that the image isn't held
    // until the next photograph.
    _save_image->sprite = {};
    photograph_ = {};
}

Task<> ARTemporaryState::Save() {
    constexpr ARQuestion permit = {"CONFIRMATION", "SAVE_PERMIT", "BUTTON_CLOSE", "BUTTON_YES"};
    constexpr ARQuestion failed = {"CONFIRMATION", "SAVE_FAILED", "BUTTON_CLOSE"};
    const auto permission = PermissionUtility::CheckPermission(PermissionType::GarallyWrite);
    if (permission == PermissionStatus::ShouldAsk) {
        // Ends without saving, whatever the player answers. After the permission has been
        // requested, a new press of the button starts the saving.
        if (co_await permit.Ask(CommonWindow::WindowType::Small))
            PermissionUtility::RequestPermission(PermissionType::GarallyWrite);
        co_return;
    }
    // Stays false if the permission is neither granted nor to be asked for, which leads to the
    // same message as a failed write.
    bool is_saved = false;
    if (permission == PermissionStatus::Granted) {
        TaskSource<bool> saved;
        // Turns the callback into something to await: the lambda keeps its own copy of `saved`,
        // and SetResult resumes this coroutine.
        GallerySaveUtility::Save(photograph_.ToPng(), "album", "file",
                                 [saved](bool success) { saved.SetResult(success); });
        is_saved = co_await saved.task();
    }
    if (is_saved)
        co_await MissionReportConnectStart();
    else
        co_await failed.Ask(CommonWindow::WindowType::Small);
}

// Tells the server that the player has saved a photograph, because this is the goal of some missions.
Task<> ARTemporaryState::MissionReportConnectStart() {
    constexpr ARQuestion success = {"CONFIRMATION", "SAVE_SUCCESS", "BUTTON_CLOSE"};
    const auto report = std::make_shared<ClientAPI::MissionReportAPI>();
    report->SetRequestParamAR(true);
    if (co_await ClientAPI::ClientAPIManager::instance()->SendRequest(report))
        co_await success.Ask(CommonWindow::WindowType::Small);
}

void ARTemporaryState::Share() { SNSShareUtility::Share(photograph_, "image.png", " ", "#Morrowgate", ""); }

}
