#include "game/adventure/player/AdventureAutoNext.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/player/AdventureSceneProcessController.h"

namespace solvane {

void AdventureAutoNext::PlayableUpdate(float in_delta_time) {
    const auto manager = AdventureManager::instance();
    const BlockRef block = manager->CurrentBlockData();
    const auto player = manager->adventureSceneController;
    if (!block || !block->autoNextBlock.enable || !player->IsAtRest()) return;
    waited += in_delta_time;
    if (waited >= block->autoNextBlock.waitTime) player->NextScript();
}

Task<> AdventureAutoNext::GoOn(std::shared_ptr<const ScriptAutoNextDataList> next) {
    // Nobody else may lead the story on meanwhile.
    AdventureManager::instance()->SetIngoreTap(true);
    co_await Delay(next->waitTime);
    if (IsDestroyed()) co_return;
    co_await AdventureManager::instance()->StartScriptTask(next->nextAdventureScriptMasterID, {}, true);
}

}
