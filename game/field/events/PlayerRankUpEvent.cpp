#include "game/field/events/PlayerRankUpEvent.h"

#include "game/battle/ui/PlayerRankUp.h"
#include "game/core/UIManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

Task<> PlayerRankUpEvent::Create(ExpGain in_exp) {
    // `hud` is null if the player left the field before the server's answer came.
    const auto hud = PlayerUI::instance();
    const Task<> shown = PlayerRankUp::Celebrate(in_exp, hud ? hud->resultParent : nullptr);
    if (shown.IsDone()) return shown;
    // A quest step may have left the screen dark.
    if (const auto ui = UIManager::instance(); ui->GetFadeState() != Fade::State::Idle) ui->FadeIn();
    const auto events = EventManager::instance();
    events->CreateEvent<PlayerRankUpEvent>(EventData("PlayerRankUpEvent"))->show_task = shown;
    return shown;
}

MainStateEvent PlayerRankUpEvent::Proc() {
    // After the player has entered a new field, the screen is still dark. While this event pauses the field,
    // nothing else fades in the screen.
    if (const auto ui = UIManager::instance(); ui->GetFadeState() == Fade::State::Fade) ui->FadeIn();
    // Load the HUD here, because the main scene doesn't load it while an event pauses the field.
    PlayerUI::instance()->Load();
    if (show_task.IsDone()) EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::None;
}

}
