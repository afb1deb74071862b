#include "game/adventure/player/AdventureSceneProcessController.h"

#include "engine/core/CatchAndLog.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureMessageTextController.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/engine/AdventureSkipController.h"
#include "game/adventure/player/AdventureCameraController.h"
#include "game/adventure/player/AdventureTimeline.h"

namespace solvane {

// If a part fails, the error is logged, and the other parts are still called.
template <class Use> void AdventureSceneProcessController::ForEachPart(Use use) const {
    for (const auto& part : Parts())
        if (part) CatchAndLog(*part, [&] { use(*part); });
}

// Scripts

Task<> AdventureSceneProcessController::EndScript() {
    co_await Until([this] { return !IsStepping(); });
    // Some records (commands) of the current block may still be delayed. Carry them out before the script
    // ends.
    FinishRecords();
    object().GetRequired<AdventureTimeline>().FinishSequence();
    ForEachPart([](StoryPart& part) { part.EndScript(); });
    AdventureManager::instance()->SetCurrentBlockData(nullptr);
}

void AdventureSceneProcessController::EndStory() {
    const auto skip = AdventureSkipController::instance();
    skip->IsSkip = skip->speedSkip = false;
    AdventureScriptBlockController::instance()->Clear();
    ForEachPart([](StoryPart& part) { part.End(); });
    const auto manager = AdventureManager::instance();
    manager->SetCurrentBlockData(nullptr);
    manager->PresetDestroy();
    manager->StateFinalize();
}

// Blocks

bool AdventureSceneProcessController::IsBlockRunning() const {
    return AdventureMessageTextController::instance()->IsUpdateingMassage() ||
           AdventureScriptBlockController::instance()->IsExecute();
}

bool AdventureSceneProcessController::IsAtRest() const {
    return !IsStepping() && !IsBlockRunning() &&
           std::ranges::none_of(Parts(), [](const auto& part) { return part->IsBusy(); });
}

Task<> AdventureSceneProcessController::NextScriptAsync(bool autoNextScript) {
    while (IsStepping()) {
        if (!autoNextScript) co_return;
        co_await NextFrame();
    }
    if (!AdventureManager::instance()->IsUpdate()) co_return;
    step = Step(autoNextScript);
    co_await step;
}

void AdventureSceneProcessController::Skip() {
    if (!AdventureManager::instance()->CurrentBlockData()) return;
    AdventureSkipController::instance()->IsSkip = true;
    NextScript(true);
}

// Whether the block leads to another script, either through a choice of the player or automatically.
static bool LeadsOn(const AdventureScriptBlock& block) {
    return !block.select.empty() || !block.autoNextDataList.empty();
}

Task<> AdventureSceneProcessController::Step(bool is_forced) {
    const auto manager = AdventureManager::instance();
    const auto blocks = AdventureScriptBlockController::instance();
    const auto skip = AdventureSkipController::instance();
    const bool is_running = IsBlockRunning();
    FinishBlock();
    // If the player cuts the block short, show the last view of its camera clip. Otherwise a long clip would
    // continue to play.
    if (is_running || skip->IsSkip) object().GetRequired<AdventureCameraController>().CameraSkip();
    if (is_running && !is_forced) co_return;
    if (const BlockPtr last = manager->CurrentBlockData(); last && LeadsOn(*last)) {
        skip->IsSkip = skip->IsSkip && !last->autoNextDataList.empty();
        co_return;
    }
    if (blocks->IsScriptEmpty()) {
        EndStory();
        co_return;
    }
    if (skip->IsSkip) co_await PassOver(blocks->BlockList());
    const BlockPtr block = skip->IsSkip ? blocks->GetLastScriptBlock() : blocks->GetScriptBlock();
    // Skipping jumps to the script's last block. Stop skipping there, so that the player sees that block,
    // unless another script follows automatically.
    skip->IsSkip = skip->IsSkip && !block->autoNextDataList.empty();
    manager->SetCurrentBlockData(block);
    if (block->objectAllHide) manager->HideField();
    co_await Prepare(block);
    blocks->CheckSetup(block, !isNoVoice);
    ForEachPart([&](StoryPart& part) { part.Begin(*block); });
}

Task<> AdventureSceneProcessController::Prepare(BlockPtr block) {
    for (const auto& part : Parts()) {
        try {
            if (const Task<> ready = part->Prepare(block)) co_await ready;
        } catch (const Cancelled&) {
            throw;
        } catch (const std::exception&) {
            LogCurrentException(part->DebugName());
        }
    }
    // Start the default music only now, just before the block begins. If the block starts its own
    // music, the default music is replaced before the player can hear it.
    AdventureManager::instance()->PlayMusic();
}

Task<> AdventureSceneProcessController::PassOver(std::deque<BlockPtr> passed) {
    const auto blocks = AdventureScriptBlockController::instance();
    passed.pop_back();
    for (const BlockPtr& block : passed) {
        if (block->objectAllHide) AdventureManager::instance()->HideField();
        co_await Prepare(block);
        blocks->SetupLasting(block);
        object().GetRequired<AdventureTimeline>().Begin(*block);
        FinishRecords();
    }
    object().GetRequired<AdventureCameraController>().CameraSkip();
}

void AdventureSceneProcessController::FinishRecords() {
    AdventureScriptBlockController::instance()->ExecuteAll(object());
    ForEachPart([](StoryPart& part) { part.Finish(); });
}

void AdventureSceneProcessController::FinishBlock() {
    FinishRecords();
    AdventureMessageTextController::instance()->OnTapMessageWindow();
}

void AdventureSceneProcessController::UpdateExecute() {
    const auto manager = AdventureManager::instance();
    const auto skip = AdventureSkipController::instance();
    if (manager->IsIgnoreUpdate || skip->IsSkipPopup) return;
    const auto blocks = AdventureScriptBlockController::instance();
    const float seconds = Time::UnscaledDelta();
    blocks->PlayableUpdate(object(), seconds);
    if (skip->IsSpeedSkip()) FinishRecords();
    ForEachPart([&](StoryPart& part) { part.PlayableUpdate(seconds); });
    const BlockPtr block = manager->CurrentBlockData();
    if (!block || IsStepping() || blocks->IsExecute() || manager->IsIgnoreTap()) return;
    if (AdventureMessageTextController::instance()->Text().IsClose()) EndStory();
}

}
