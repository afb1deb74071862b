#include "game/field/main/MainMultiplayableState.h"

#include "engine/core/Guarded.h"
#include "game/core/UIManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/SystemUI.h"

namespace solvane {

Task<> MainMultiplayableState::Begin() {
    is_enter_proc = true;
    co_await TryToPrepare();
    if (IsDestroyed()) co_return;
    const auto hud = PlayerUI::instance();
    hud->SetController();
    hud->SetHomeButtonActive(false);
    hud->SetMenuButtonActive(false);
    hud->buttons->SetMenusActive(false);
    hud->buttons->PopAttackButtonSprite();
    hud->visibility->is_dont_fade_ui = false;

    const auto ui = UIManager::instance();
    ui->SetButtonEnabled(true);
    // The others need him.
    SystemUtility::SetAndroidBackKeyEvent({ui.Get(), &UIManager::ShowInoperableMessage});
    ui->FadeIn();
    ui->SystemUI()->DisplayLoadScreen(false);
    is_enter_proc = false;
}

// Whoever can't take part still sees how the others fare, and goes back with them.
Task<> MainMultiplayableState::TryToPrepare() {
    try {
        co_await Prepare();
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception&) {
        if (!IsDestroyed()) LogThrown(ClassName(*this));
    }
}

}
