/*
 * Reports the end of the tutorial to the server unless the game data already marks it as finished,
 * then returns the download state, so a repeated run sends nothing.
 */
#include "game/field/events/TutorialEndEvent.h"

#include "game/data/GameDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/SystemAPI.h"
#include "game/ui/TipsType.h"

namespace solvane {

Task<MainStateEvent> TutorialEndEvent::Run() {
    if (!GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd)) {
        auto finish = std::make_shared<ClientAPI::TutorialAPI>();
        finish->SetRequestParam({int(TipsType::TutorialEnd)});
        co_await ClientAPI::ClientAPIManager::instance()->SendRequired(this, finish);
    }
    co_return MainStateEvent::Download;
}

}
