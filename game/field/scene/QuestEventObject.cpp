/*
 * Turns one quest step into a running event. SetData copies the step's master row over the
 * template's values. Later a derived class calls StartQuestEvent, which sends the first step of a
 * sub quest through StartSubQuest and its questions, and goes straight to CreateQuestEvent
 * otherwise. CreateQuestEvent picks the event by `type` and fills it from StepData. Tutorials take
 * a detour: a callback waits in UpdateTutorial until OnFrame finds the HUD free.
 */
#include "game/field/scene/QuestEventObject.h"

#include "engine/core/Ranges.h"
#include "game/battle/flow/BattleContextComponent.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/BattleEvent.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/AdvQuestEvent.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/FieldTutorials.h"
#include "game/field/events/GachaTutorialEvent.h"
#include "game/field/events/SeamlessQuestEvent.h"
#include "game/field/events/TimeLineQuestEvent.h"
#include "game/field/events/TutorialEndEvent.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/core/BattleSession.h"
#include "game/quest/QuestTexts.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/TipsType.h"

namespace solvane {

void QuestEventObject::SetData(int in_quest_id, int in_step) {
    if (!is_on_master) return;
    row = MasterDataAccessor::instance()->GetQuestEventMaster(in_quest_id, in_step);
    // With `row` null, the template's values stay in force, and param() tells derived classes to
    // keep theirs too.
    if (!row)
        return log::Error("QuestEventObjectMasterにquest_id:{}  step:{}の設定がありません。\nプレハブの設定を"
                          "使用します。",
                          in_quest_id, in_step);
    quest_id = row->questId;
    quest_step = row->step;
    next_field_id = row->nextFieldId;
    next_start_index = row->nextStartIndex;
    type = EventType(row->eventType);
    tutorial = TutorialEventType(row->tutorialType);
    event_id = row->eventId;
    timeline_addresable_name = row->timelineAddressableName;
    // Only the value 1 turns a fade on; any other number leaves it off.
    start_fade_out = row->startFadeOut == 1;
    start_fade_in = row->startFadeIn == 1;
}

QuestEventObject::Progress QuestEventObject::FindProgress(bool of_play) const {
    const auto data = GameDataAccessor::instance();
    const bool is_played = (of_play && data->game->quest_id == quest_id) ||
                           Contains(data->system->current_quest, quest_id, &CurrentQuestParameter::questId);
    // A place with `quest_step` 2 reports OtherStep while the quest is at step 3, and Here only at
    // step 2.
    if (is_played)
        return QuestUtility::GetStep(quest_id) == quest_step ? Progress::Here : Progress::OtherStep;
    if (MasterDataAccessor::instance()->GetSubQuestMaster(quest_id)) return Progress::NotAccepted;
    log::Error("開始出来ないクエストです: {}", quest_id);
    return Progress::NotPlayed;
}

// Sub quests

static Task<bool> AskFor(std::string text, TextArguments arguments = {}) {
    CommonWindowInitData data;
    data._titleTableName = "Menu";
    // `text` is a prefix: SUB_MISSION_CONFIRMATION gives the keys SUB_MISSION_CONFIRMATION_TITLE
    // and SUB_MISSION_CONFIRMATION_BODY. The title is passed on as a key, but the body is resolved
    // here because it takes arguments.
    data._titleKey = text + "_TITLE";
    data._bodyText =
        LocalizeManager::instance()->GetLocalizedString("Menu", text + "_BODY", std::move(arguments));
    data._button1Parameter._key = "NO";
    data._button2Parameter._key = "YES";
    // Any result other than Ok counts as a no.
    co_return co_await UIManager::instance()->Ask(std::move(data)) == Choice::Ok;
}

// Works from the ID alone and touches no QuestEventObject, so it can finish even if the object
// that asked is destroyed meanwhile.
static Task<bool> AcceptsSubQuest(int quest_id) {
    const auto texts = LocalizeManager::instance();
    const std::string task = co_await texts->AsyncWaitGetLocalizedString(
        "SubQuestExplanation", QuestUtility::GetQuestExplanation(quest_id));
    const std::string name =
        co_await texts->AsyncWaitGetLocalizedString("SubQuestName", QuestUtility::GetQuestNameId(quest_id));
    const bool accepts =
        co_await AskFor("SUB_MISSION_CONFIRMATION", {name, task, QuestTexts::Rewards(quest_id, 3)});
    if (!accepts) co_return false;
    // Only one sub quest can be played at a time.
    const auto is_other = [quest_id](const CurrentQuestParameter& quest) {
        return quest.questType == int(QuestTypes::Sub) && quest.questId != quest_id;
    };
    // Looked up after the first answer, so the check uses the list as it is then, not as it was
    // before the wait.
    const bool has_other = std::ranges::any_of(GameDataAccessor::instance()->system->current_quest, is_other);
    // Without another sub quest the first yes is enough; otherwise the second answer decides.
    co_return !has_other || co_await AskFor("SUB_MISSION_ALREADY_CONFIRMATION");
}

Task<> QuestEventObject::StartSubQuest(Callback<> in_cancel) {
    // Held until this coroutine ends, so field battles stay blocked across both questions and the
    // creation of the event.
    const auto hold = BattleManager::instance()->BlockFieldBattles();
    const bool accepts = co_await AcceptsSubQuest(quest_id);
    // The object can disappear while the player is deciding. Its members are then invalid, so
    // neither the event nor `in_cancel` runs.
    if (IsDestroyed()) co_return;
    if (accepts)
        CreateQuestEvent();
    else
        in_cancel();
}

void QuestEventObject::StartQuestEvent(Callback<> in_cancel) {
    // From step 2 on, a sub quest has already been accepted. On this direct path `in_cancel` is
    // dropped, so a trigger volume that Begin turned off stays off.
    if (quest_step == 1 && QuestUtility::GetQuestType(quest_id) == QuestTypes::Sub)
        StartSubQuest(std::move(in_cancel)).Forget();
    else
        CreateQuestEvent();
}

// Creating the events

EventData QuestEventObject::StepData() const {
    const QuestTypes quest_type = QuestUtility::GetQuestType(quest_id);
    EventData data("quest", quest_id, int(quest_type), quest_step);
    data.field_id = next_field_id;
    data.start_index = next_start_index;
    return data;
}

template <class Event> Event& QuestEventObject::Create() {
    // Callers add the values specific to their event type on the returned reference.
    Event& event = *EventManager::instance()->CreateEvent<Event>(StepData());
    event.start_fade_out = start_fade_out;
    event.start_fade_in = start_fade_in;
    event.is_failure = is_failure;
    return event;
}

void QuestEventObject::CreateQuestEvent() {
    switch (type) {
    case EventType::Script:
        return CreateStory();
    case EventType::Timeline:
        return Create<TimeLineQuestEvent>().SetAddresableName(timeline_addresable_name);
    case EventType::Battle:
        return CreateBattle();
    case EventType::Tutorial:
        // Once the end of the tutorial is known, the step plays its story script instead.
        if (GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd)) return CreateStory();
        // Bypasses Create, so the fade settings and `is_failure` aren't applied to this event.
        return void(EventManager::instance()->CreateEvent<TutorialEndEvent>(StepData()));
    case EventType::GachaTutorial:
    case EventType::TutorialStart:
        // IsKnown returns false for None, so a step without a specific tutorial is still
        // scheduled.
        if (!IsKnown(tutorial)) UpdateTutorial = {this, &QuestEventObject::CreateTutorial};
        return;
    case EventType::Seamless:
        return CreateHere<SeamlessQuestEvent>().SetFieldObject(fieldObject);
    }
}

template <class Event> Event& QuestEventObject::CreateHere() {
    // Climbs to the topmost ancestor, because the event has to replace everything that was created
    // together with this object. Passing the object itself would cover only its own branch.
    SceneObject* root = &object();
    while (root->Parent())
        root = root->Parent();
    Event& event = Create<Event>();
    event.SetQuestObject(root);
    return event;
}

bool QuestEventObject::IsKnown(TutorialEventType in_tutorial) {
    const auto knows = [](TipsType tips) { return GameDataAccessor::instance()->IsEndTutorial(tips); };
    switch (in_tutorial) {
    case TutorialEventType::MoveTutorial:
        return knows(TipsType::TutorialMove);
    case TutorialEventType::QuestNoticeTutorial:
        return knows(TipsType::TutorialQuestNotice);
    case TutorialEventType::HomeTutorial:
        return knows(TipsType::TutorialHome);
    case TutorialEventType::None:
        break;
    }
    return false;
}

void QuestEventObject::CreateTutorial() {
    // `type` is tested first, so a gacha tutorial starts whatever `tutorial` contains.
    if (type == EventType::GachaTutorial)
        CreateHere<GachaTutorialEvent>();
    else if (tutorial == TutorialEventType::MoveTutorial)
        CreateHere<MoveTutorialEvent>();
    else if (tutorial == TutorialEventType::QuestNoticeTutorial)
        CreateHere<QuestNoticeTutorialEvent>();
    else if (tutorial == TutorialEventType::HomeTutorial)
        CreateHere<HomeTutorialEvent>();
}

void QuestEventObject::OnFrame() {
    // Begin the tutorial only when the player can move: while the player is being asked something, the
    // tutorial would cover the question.
    const auto hud = PlayerUI::instance();
    // The pending callback is tested first, so `hud` isn't used in frames without a waiting
    // tutorial.
    if (!UpdateTutorial || !hud->visibility->IsWaiting() || !hud->IsPlayerMove ||
        UIManager::instance()->GetFadeState() != Fade::State::Idle)
        return;
    // Clears the member before the call, so the tutorial can't begin a second time if this object
    // becomes active again.
    std::exchange(UpdateTutorial, nullptr)();
    object().SetActive(false);
}

void QuestEventObject::CreateStory() {
    auto& event = Create<AdvQuestEvent>();
    event.SetScrpitID(event_id);
    // The speaker and the turn setting must be in place before StartQuestEvent.
    // OfferingQuestEventObject::Reaction sets them just before Begin if it has a generator.
    event.SetFieldObject(fieldObject);
    event.SetTurnInfo(IgnoreTurnObject);
}

void QuestEventObject::CreateBattle() {
    const auto battle = object().Get<BattleContextComponent>();
    if (!battle)
        return log::Error(
            "バトルが設定されているのにbattle context componentがありません。何か付けてください。");
    const QuestTypes quest_type = QuestUtility::GetQuestType(quest_id);
    const bool is_story = quest_type == QuestTypes::Main, is_sub = quest_type == QuestTypes::Sub,
               is_daily = quest_type == QuestTypes::Daily;
    // The callback captures only the quest type, not this object, so it stays valid if the object
    // is removed during the battle.
    if (is_story || is_sub || is_daily)
        battle->check_achievement_event = [quest_type](int64_t damage, const auto& skills) {
            QuestUtility::AddBattleReport(quest_type, damage, skills);
        };
    // Only main quests have a time limit. A limit of 90 adds a 90-second timer that ends in game
    // over; 0 adds none.
    const int seconds = is_story ? QuestUtility::GetQuestBattleTimeLimit(quest_id) : 0;
    if (seconds >= 1)
        battle->AddBattleTimer(Make<BattleTimer>(float(seconds), BattleTimer::TimerType::GameOver));
    // Returns before the flags below, which apply only to BattleEvent. In a session, the session
    // chooses which battle starts; without one, this object's own battle is used.
    if (quest_type == QuestTypes::Multi) {
        const auto session = BattleSession::Current();
        return Create<MultiplayBattleEvent>().SetBattleContextComponent(
            session ? session->ChooseStarter(*battle) : *battle);
    }
    auto& event = Create<BattleEvent>();
    // A sub quest gets only the first flag, a daily or arena battle only the second, and a main
    // quest both.
    event.create_battle_end_api_event = is_story || is_sub;
    event.is_battle_end_keep_bgm = is_story || is_daily || quest_type == QuestTypes::Arena;
    event.SetBattleContextComponent(*battle);
}

}
