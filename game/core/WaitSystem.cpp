/*
 * Runs three steps each frame: follow the catalogue update, read the buttons, then try to open the
 * title. `isDrawDialog` links them, since an error sets it and the title can't open while it is
 * set. `isUpdate` turns false once the next scene has been requested, which ends the attempts.
 */
#include "game/core/WaitSystem.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "game/core/MenuManager.h"
#include "game/core/SceneRootBase.h"
#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"

namespace solvane {

void WaitSystem::OnStart() {
    dialogButton->AddClickEvent({this, [this] { DrawDialog(false); }});
}

void WaitSystem::DrawDialog(bool drawn) {
    isDrawDialog = drawn;
    dialog->SetActive(drawn);
}

// Read keyboard and gamepad directly, as the game's own input handling isn't loaded yet.
void WaitSystem::HearButtons() {
    if (isDrawDialog && (Input::WasPressed("<Keyboard>/enter") || Input::WasPressed("<Gamepad>/buttonSouth")))
        dialogButton->ClickEventController();
}

void WaitSystem::FollowCatalog() {
    auto state = DownloadManager::_updateCatalogState();
    // Stores the new state and goes on only if it differs from the last one. Without this, a
    // dialog that the player has closed would open again on the next frame while the state is
    // still `Error`.
    if (std::exchange(updateCatalogState, state) == state) return;
    if (state == DownloadManager::UpdateCatalogState::Error) DrawDialog(true);
    // Close the error dialog when a later update of the catalogue has succeeded.
    if (state == DownloadManager::UpdateCatalogState::Finish) DrawDialog(false);
}

void WaitSystem::OpenTitleWhenReady() {
    auto ui = UIManager::instance();
    // The flag limits this call to one time and records that the matching call with `false` is due
    // when the title opens.
    if (!isUIManagerDips && ui && ui->SystemUI()) {
        ui->SystemUI()->ConnectUIDisp(true);
        isUIManagerDips = true;
    }
    bool managers = SceneManager::instance() && MenuManager::instance() && MenuLightController::instance();
    if (!SceneRootBase::systemroot_info().is_initialize || !managers || isDrawDialog) return;
    log::Info("moveScene");
    SceneManager::instance()->SetNextScene(SceneManager::Scene::TITLE2);
    isUpdate = false;
    if (isUIManagerDips) ui->SystemUI()->ConnectUIDisp(false);
}

void WaitSystem::OnFrame() {
    FollowCatalog();
    HearButtons();
    timer -= Time::Delta();
    if (isUpdate) OpenTitleWhenReady();
    if (timer > 0) return;
    // Adds a second instead of setting the timer to 1, so that the overshoot isn't lost: a timer
    // of -0.02 becomes 0.98.
    timer += 1;
    log::Info("isUpdate:{0},isMoveing:{1},SceneManager.instance:{2}, "
              "MenuManager.instance:{3},MenuLightController.instance:{4},isDrawDialog:{5}",
              isUpdate, SceneRootBase::systemroot_info().is_initialize, bool(SceneManager::instance()),
              bool(MenuManager::instance()), bool(MenuLightController::instance()), isDrawDialog);
}

}
