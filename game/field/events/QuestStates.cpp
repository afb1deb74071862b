#include "game/field/events/QuestStates.h"

#include "game/battle/flow/BattleManager.h"
#include "game/core/UIManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/QuestCompletion.h"
#include "game/field/main/ControlledCharacter.h"
#include "game/field/main/MainUtility.h"

namespace solvane {

// Whether quest steps must wait for the end of a battle, or for the server to confirm that end. In co-op,
// quest steps never wait, because the battle is itself a quest step.
static bool MustWaitForBattle() {
    const auto events = EventManager::instance();
    return !MainUtility::IsMulti() && (BattleManager::IsAnyBattle() || events->SearchEvent("field_battle") ||
                                       events->SearchEvent("BattleEndAPIEvent"));
}

// Waits until the quest has come to this step, and all battles, other quest steps and character changes have
// ended. A character change would freeze while this step pauses the field.
void QuestBaseEvent::WaitState::Update() {
    if (MustWaitForBattle() || IsAnyPlayed() || ControlledCharacter::IsChanging() || !context().CheckEvent())
        return;
    stateMachine().SendEvent(int(QuestStateEvent::Init));
}

Task<> QuestBaseEvent::InitState::Run() {
    const Task<> begun = context().StartEvent();
    if (context().start_fade_out) co_await UIManager::instance()->Cover();
    co_await begun;
    stateMachine().SendEvent(int(QuestStateEvent::Main));
}

void QuestBaseEvent::MainState::Enter() {
    // If the screen is still dark because the field was just built, fade in. Don't do this if the event
    // itself has made the screen dark (`start_fade_out`).
    const auto ui = UIManager::instance();
    const bool is_unseen = !context().start_fade_out && ui->GetFadeState() == Fade::State::Fade;
    if (context().start_fade_in || is_unseen) ui->FadeIn();
}

void QuestBaseEvent::MainState::Update() {
    if (context().UpdateEvent()) stateMachine().SendEvent(int(QuestStateEvent::Exit));
}

Task<> QuestBaseEvent::ExitState::Run() {
    const Task<> cleaned = context().EndEvent();
    const auto completion = Make<QuestCompletion>(context());
    if (!context().is_failure) {
        auto battle = std::exchange(context().response_battle_end_data, nullptr);
        context().cleared_story = co_await completion->ConnectQuestUpdate(std::move(battle));
    }
    // `co_await cleaned` would throw the errors of EndEvent, and the quest couldn't continue.
    co_await Until([cleaned] { return cleaned.IsDone(); });
    ChooseExit();
}

void QuestBaseEvent::ExitState::ChooseExit() {
    QuestBaseEvent& step = context();
    const EventData& data = step.GetEventData();
    const auto type = QuestTypes(data.quest_type);
    const bool is_story = type == QuestTypes::Main || type == QuestTypes::Sub;
    const auto go = [this](QuestStateEvent exit) { stateMachine().SendEvent(int(exit)); };
    if (step.cleared_story)
        go(QuestStateEvent::ClearMainQuest);
    else if (step.is_failure)
        go(QuestStateEvent::Eventjump);
    else if (step.is_redirected || (!is_story && (data.quest_id != 0 || data.field_id == 0)))
        // This event doesn't choose the next field. Usually the event that shows the quest's result does.
        step.Leave(MainStateEvent::None);
    else if (step.isSeamless())
        go(QuestStateEvent::Notjump);
    else
        go(data.field_id != 0 ? QuestStateEvent::Mapjump : QuestStateEvent::Eventjump);
}

}
