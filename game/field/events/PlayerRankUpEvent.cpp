#include "game/field/events/PlayerRankUpEvent.h"

#include "game/battle/ui/PlayerRankUp.h"
#include "game/core/UIManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

Task<> PlayerRankUpEvent::Create(ExpGain in_exp) {
    // The player may have left the field before the server's answer came.
    const auto hud = PlayerUI::instance();
    const Task<> shown = PlayerRankUp::Celebrate(in_exp, hud ? hud->resultParent : nullptr);
    if (shown.IsDone()) return shown;
    // A step of a quest may have left it dark.
    if (const auto ui = UIManager::instance(); ui->GetFadeState() != Fade::State::Idle) ui->FadeIn();
    EventManager::instance()->CreateEvent<PlayerRankUpEvent>(EventData("PlayerRankUpEvent"))->shown = shown;
    return shown;
}

MainStateEvent PlayerRankUpEvent::Proc() {
    // He may have come into another field with it, which waits for him in the dark.
    if (const auto ui = UIManager::instance(); ui->GetFadeState() == Fade::State::Fade) ui->FadeIn();
    // Or out of a menu, after which the display that shows it is a new one.
    PlayerUI::instance()->Load();
    if (shown.IsDone()) EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::None;
}

}
