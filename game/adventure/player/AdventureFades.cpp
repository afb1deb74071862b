#include "game/adventure/player/AdventureFades.h"

#include "game/adventure/engine/AdventureSkipController.h"
#include "game/adventure/player/AdventureMessageWindow.h"
#include "game/core/UIManager.h"

namespace solvane {

bool AdventureFades::IsFading() {
    const Fade::State fade = UIManager::instance()->GetFadeState();
    return fade == Fade::State::FadeIn || fade == Fade::State::FadeOut;
}

void AdventureFades::Execute(std::shared_ptr<const ScriptFadeInfo> fade) {
    // If at least two more blocks follow, characters may speak while the screen is still dark. Show the
    // message window above the fade.
    if (!AdventureScriptBlockController::instance()->IsLastBlockData())
        object().GetInParents<AdventureMessageWindow>()->RaiseOverFades();
    const auto ui = UIManager::instance();
    Color color = fade->color;
    color.a = 1;
    const bool is_quick = AdventureSkipController::instance()->IsSpeedSkip();
    if (fade->executeType == ScriptFadeInfo::FADE_TYPE::IN)
        ui->FadeIn(color, is_quick ? 0 : fade->executeTime);
    // In fast-forward the screen only turns dark for a moment.
    else if (fade->executeType == ScriptFadeInfo::FADE_TYPE::OUT && is_quick)
        ui->FadeOut(color, AdventureSkipController::SKIPFADE, [] { UIManager::instance()->FadeIn(0); });
    else if (fade->executeType == ScriptFadeInfo::FADE_TYPE::OUT)
        ui->FadeOut(color, fade->executeTime);
}

void AdventureFades::End() { UIManager::instance()->SetFadeColor({0, 0, 0, 1}); }

}
