#include "game/field/events/TutorialBaseEvent.h"

#include "game/core/UIManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/SystemAPI.h"

namespace solvane {

Task<> TutorialBaseEvent::StartEvent() {
    tutorial_mask =
        co_await UIManager::instance()->CreateTutorialMask(PlayerUI::instance()->player_ui_canvas);
}

bool TutorialBaseEvent::UpdateEvent() {
    if (!tutorial_task) tutorial_task = Run();
    return tutorial_task.IsDone();
}

// Runs the tutorial, and tells the server that it is finished. The quest step is reported later. If the game
// is closed in between, the tutorial isn't repeated: QuestCompletion::ReportKnownTutorials reports the step
// when the next field is built.
Task<> TutorialBaseEvent::Run() {
    co_await RunTutorial();
    ReleaseMask();
    auto finish = std::make_shared<ClientAPI::TutorialAPI>();
    finish->SetRequestParam({int(id)});
    co_await ClientAPI::ClientAPIManager::instance()->SendRequired(this, finish);
}

void TutorialBaseEvent::ReleaseMask() {
    if (const auto ui = UIManager::instance()) ui->ReleaseTutorialMask(std::exchange(tutorial_mask, nullptr));
}

void TutorialBaseEvent::Exit() {
    QuestBaseEvent::Exit();
    ReleaseMask();
}

}
