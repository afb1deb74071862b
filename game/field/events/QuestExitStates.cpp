#include "game/field/events/QuestExitStates.h"

#include "game/battle/ui/MainBattleResultEvent.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/FieldMove.h"
#include "game/field/events/ISeamlessQuestEventObject.h"
#include "game/field/events/MainStoryResultEvent.h"
#include "game/field/events/NoticeEvents.h"
#include "game/field/events/QuestCompletion.h"
#include "game/field/events/QuestEndEvent.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/StoryProgressUI.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

Task<> QuestBaseEvent::MapjumpState::Run() {
    co_await UIManager::instance()->Cover();
    const auto quests = co_await FieldMove(&context());
    if (!GameDataAccessor::instance()->game->debug_quest_check_flag)
        QuestUtility::UpdateCurrentQuests(quests);
    context().Leave(MainStateEvent::Next);
}

Task<> QuestBaseEvent::EventjumpState::Run() {
    co_await UIManager::instance()->Cover();
    // Don't save after a failure, so that the player begins again where the game was saved last.
    if (!context().is_failure) PlayerUI::instance()->TemporarySave();
    context().Leave(MainStateEvent::Next);
}

Task<> QuestBaseEvent::NotJumpState::Run() {
    const int quest_id = context().GetEventData().quest_id;
    // ClearQuestEvents detaches this event from the quest. Otherwise the end of this event would also remove
    // the events of the next step, which UpdateQuest creates.
    context().ClearQuestEvents();
    // Remove the objects of this step from the field.
    EventManager::instance()->UnLoadEvent(dynamic_cast<ISeamlessQuestEventObject&>(context()).QuestObject());
    const auto hud = PlayerUI::instance();
    hud->field_navigation->ClearNavigationInfo();
    const Task<> loaded = UpdateQuest(quest_id);
    co_await Until([loaded] { return loaded.IsDone(); });
    if (loaded.HasFailed()) {
        stateMachine().SendEvent(int(QuestStateEvent::Eventjump));
        co_return;
    }
    if (context().GetEventData().quest_type == int(QuestTypes::Main)) hud->minimap->OutMapQuestIcon(false);
    hud->field_navigation->CreateValidNavigationList();
    if (hud->owner && hud->owner->story_progress_ui) hud->owner->story_progress_ui->Initialize();
    QuestNoticeEvent::TellGoal();
    context().Leave(MainStateEvent::None);
}

Task<> QuestBaseEvent::NotJumpState::UpdateQuest(int quest_id) {
    for (const CurrentQuestParameter& quest : GameDataAccessor::instance()->system->current_quest) {
        const auto row = MasterDataAccessor::instance()->GetQuestStepMaster(quest.questId, quest.step);
        if (quest.questId == quest_id && row && row->fieldId == PlayerUI::instance()->GetFieldID())
            co_return co_await EventManager::instance()->LoadEvent(row->addressableName, false, quest_id,
                                                                   quest.step);
    }
}

void QuestBaseEvent::MainQuestCleartState::Enter() {
    const int quest_id = context().GetEventData().quest_id;
    const auto result = context().cleared_story;
    // ClearQuestEvents detaches this event from the quest. Otherwise the end of this event would also remove
    // the events that are created below for the same quest.
    context().ClearQuestEvents();
    context().Leave(MainStateEvent::None);
    const EventData end("quest end", quest_id);
    const auto events = EventManager::instance();
    const auto quest = MasterDataAccessor::instance()->GetMainQuestMaster(quest_id);
    // The quest's battle may have been in an earlier step, so take the challenges of all steps
    // (`EarnedRewards`). If the server has sent none, take the status that the game has stored for the
    // quest's challenges.
    auto challenges = QuestCompletion::EarnedRewards().battleChallengeList;
    const auto* status = GameDataAccessor::instance()->GetQuestStatusParameter(quest_id);
    if (challenges.empty() && status) challenges = status->battleChallengeStatusList;
    if (!quest)
        events->CreateEvent<QuestEndEvent>(end);
    else if (MasterDataAccessor::instance()
                 ->GetBattleChallengeGroupMasterDatas(quest->battleChallengeGropupId)
                 .empty())
        events->CreateEvent<MainStoryResultEvent>(end)->StartResult(result->firstReward, result->playerExp);
    else {
        const auto& all = QuestCompletion::EarnedRewards();
        events->CreateEvent<MainBattleResultEvent>(end)->Start({quest_id, all.firstReward, all.questReward,
                                                                all.battleChallengeRewardList, challenges,
                                                                result->playerExp});
    }
}

}
