#include "game/adventure/engine/AdventureSkipController.h"

#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"

namespace solvane {

Task<bool> AdventureSkipController::AskToSkip() {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    CommonWindowInitData data;
    data._titleText = "スキップ";
    data._bodyText = "このストーリーをスキップしますか？";
    // The story may cover everything else, so the question must be above it.
    data._override_sorting_order = true;
    co_return co_await UIManager::instance()->Ask(std::move(data), CommonWindow::WindowType::Small) ==
        Choice::Ok;
}

}
