#include "game/field/main/MainMultiplayableState.h"

#include "engine/core/CatchAndLog.h"
#include "game/core/UIManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/SystemUI.h"

namespace solvane {

Task<> MainMultiplayableState::Begin() {
    is_enter_proc = true;
    const bool takes_part = co_await TryToPrepare();
    if (IsDestroyed()) co_return;
    const auto hud = PlayerUI::instance();
    hud->SetController();
    hud->SetHomeButtonActive(false);
    hud->SetMenuButtonActive(false);
    hud->SetMiniMapButtonActive(false);
    hud->SetMainStoryButtonActive(false);
    hud->buttons->SetMenusActive(false);
    hud->buttons->PopAttackButtonSprite();
    hud->visibility->is_dont_fade_ui = false;
    context().input_lock = nullptr;

    const auto ui = UIManager::instance();
    // The back key must not lead out of the field, as the other players need this player.
    SystemUtility::SetAndroidBackKeyEvent({ui.Get(), &UIManager::ShowInoperableMessage});
    ui->FadeIn();
    ui->SystemUI()->DisplayLoadScreen(false);
    is_enter_proc = false;
    // `takes_part` is false if preparing the field has failed. This pop-up then takes the player out of the
    // session, so that the other players don't wait.
    if (!takes_part)
        NetworkUtility::OpenErrorPopup(true, "System", "PHOTON_TIMEOUT_TITLE", "System",
                                       "PHOTON_TIMEOUT_ERROR_MESSAGE");
}

Task<bool> MainMultiplayableState::TryToPrepare() {
    try {
        co_await Prepare();
        co_return true;
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception&) {
        if (!IsDestroyed()) LogCurrentException(ClassName(*this));
        co_return false;
    }
}

}
