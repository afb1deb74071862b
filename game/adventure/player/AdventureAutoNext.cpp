#include "game/adventure/player/AdventureAutoNext.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureMessageTextController.h"
#include "game/adventure/engine/AdventureSkipController.h"
#include "game/adventure/player/AdventureFades.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/adventure/player/AdventureTimeline.h"

namespace solvane {

std::optional<float> AdventureAutoNext::WaitTime(const AdventureScriptBlock& block) const {
    const AutoNextBlock& own = block.autoNextBlock;
    if (AdventureSkipController::instance()->IsSpeedSkip() && block.select.empty())
        return AdventureSkipController::NEXTWAIT / 1000;
    if (own.enable || (autoNextText && own.waitTime > 0)) return own.waitTime;
    if (!autoNextText || !block.select.empty()) return std::nullopt;
    // Show the block for as long as its sequence takes. `PlayableUpdate` also waits for the voice.
    const auto sequence = object().GetRequired<AdventureTimeline>().timelinePlayer;
    return sequence ? sequence->Duration() : 0;
}

void AdventureAutoNext::PlayableUpdate(float in_delta_time) {
    const auto manager = AdventureManager::instance();
    const BlockPtr block = manager->CurrentBlockData();
    const auto player = manager->adventureSceneController;
    if (!block || player->IsStepping() || player->IsBlockRunning()) return;
    const auto wait = WaitTime(*block);
    if (!wait) return;
    // A block's own wait time (`enable`) begins when the voice has ended (`is_at_rest`). The wait time of
    // auto mode also runs during the voice, because the player reads meanwhile.
    const bool is_at_rest = player->IsAtRest();
    if (is_at_rest || !block->autoNextBlock.enable) waited_seconds += in_delta_time;
    if (!is_at_rest || waited_seconds < *wait) return;
    // Auto mode doesn't continue during a fade, just as taps do nothing then. A block with its own wait time
    // (`enable`) continues even during a fade.
    if (!block->autoNextBlock.enable && AdventureFades::IsFading()) return;
    waited_seconds = 0;
    player->NextScript();
}

void AdventureAutoNext::Execute(std::shared_ptr<const ScriptAutoNextDataList> next) {
    // `IsUpdate` is false while another script is loading. Don't start the next script then.
    if (AdventureManager::instance()->IsUpdate()) StartNextScript(next).Forget();
}

Task<> AdventureAutoNext::StartNextScript(std::shared_ptr<const ScriptAutoNextDataList> next) {
    // Ignore taps, so that nothing else continues the story during the delay.
    AdventureManager::instance()->SetIngoreTap(true);
    const bool is_hurried = AdventureSkipController::instance()->IsHurried();
    co_await Delay(is_hurried ? AdventureSkipController::NEXTWAIT / 1000 : next->waitTime);
    if (IsDestroyed()) co_return;
    co_await AdventureManager::instance()->StartScriptTask(next->nextAdventureScriptMasterID, {}, true);
}

}
