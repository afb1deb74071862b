/*
 * Chooses where play starts when the scene opens, and hands over to another scene when the player
 * leaves. At the start, the quest in progress decides field and start point, which go into
 * `map_start_parameter` before the event `Next` leads to building the field. On the way to a menu,
 * the field is unloaded behind the loading screen, then Home follows, or MAIN again for free mode.
 * Start and return are linked by the game data, above all `quest_id`, `continued` and
 * `map_start_parameter`.
 */
#include "game/field/main/MainStates.h"

#include "engine/core/Ranges.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/NoticeEvents.h"
#include "game/field/main/MainUtility.h"
#include "game/field/scene/FieldScene.h"
#include "game/quest/PlayStory.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/SystemUI.h"

namespace solvane {

// Returns the first main quest in progress, or null if there is none. The pointer leads into
// `current_quest`, so don't keep it while that list may change.
static const CurrentQuestParameter* StoryQuest() {
    const auto& quests = GameDataAccessor::instance()->system->current_quest;
    const auto story = std::ranges::find(quests, int(QuestTypes::Main), &CurrentQuestParameter::questType);
    return story == quests.end() ? nullptr : &*story;
}

Task<> MainInitializeState::Begin() {
    // The screen is dark. Fade in once the loading screen is shown.
    const auto ui = UIManager::instance();
    ui->SystemUI()->DisplayLoadScreen(true, {ui.Get(), [ui] { ui->FadeIn(0); }});
    ChooseStart();
    stateMachine().SendEvent(int(MainStateEvent::Next));
    co_return;
}

void MainInitializeState::ChooseStart() {
    const auto data = GameDataAccessor::instance();
    GameParameters& game = *data->game;
    const auto& quests = data->system->current_quest;
    const auto quest = std::ranges::find(quests, game.quest_id, &CurrentQuestParameter::questId);
    const bool is_played = quest != quests.end();
    // Without a quest, a field set by ReturnToFreeMode() stays as it is. With a valid saved place,
    // the quest continues there instead of at its step's start.
    if (game.quest_id == 0 || (is_played && game.continued.valid)) return;
    // Get the step first, as GoOnWithStory() can replace `quest_id`. If quest 7 isn't in progress
    // but story quest 12 is at step 3, the row looked up next is that of quest 12, step 3.
    const int step = is_played ? StepOf(*quest) : GoOnWithStory();
    if (const auto row = MasterDataAccessor::instance()->GetQuestStepMaster(game.quest_id, step)) {
        data->temp->map_start_parameter.field_id = row->fieldId;
        data->temp->map_start_parameter.start_index = row->startId;
    }
    const bool is_beside_story =
        is_played && quest->questType != int(QuestTypes::Main) && quest->questType != int(QuestTypes::Sub);
    // A sub quest in progress thus still decides the start place, but `quest_id` becomes the
    // story's. Other types, such as daily quests, keep their own ID.
    if (const auto* story = StoryQuest(); story && !is_beside_story) game.quest_id = story->questId;
}

int MainInitializeState::StepOf(const CurrentQuestParameter& quest) {
    switch (QuestTypes(quest.questType)) {
    case QuestTypes::Main:
    case QuestTypes::Sub:
        return quest.step;
    case QuestTypes::Multi:
        return 0;
    default:
        return 1;
    }
}

// Switches to the story's quest and returns its step. Without one, changes nothing and returns 1.
int MainInitializeState::GoOnWithStory() {
    const auto* story = StoryQuest();
    if (!story) return 1;
    GameParameters& game = *GameDataAccessor::instance()->game;
    game.quest_id = story->questId;
    game.continued.valid = false;
    if (!MainUtility::IsMulti())
        EventManager::instance()
            ->CreateEvent<QuestNoticeEvent>(EventData("quest notice start"))
            ->ShowNotice(story->questId, QuestNotice::QuestNoticeType::Start);
    return story->step;
}

void MainMenuState::Enter() {
    context().KeepSavePlace();
    // Set this only after KeepSavePlace(), which does nothing once `save_valid` is true.
    GameDataAccessor::instance()->game->save_valid = true;
    UIManager::instance()->SystemUI()->DisplayLoadScreen(true, {this, [this] { Run(Leave()).Forget(); }});
}

Task<> MainMenuState::Leave() {
    co_await context().field_scene->UnloadFieldScene();
    if (IsDestroyed()) co_return;
    UIManager::instance()->FadeOut(0);
    const bool is_free = GameDataAccessor::instance()->IsFreemodeContenued();
    // Whether the player's quest is over. After a replayed quest, StoryQuest() still returns the story's
    // quest in progress, so check `quest_id` too.
    const bool is_over = !StoryQuest() || GameDataAccessor::instance()->game->quest_id == 0;
    if (is_free || is_over) co_await FetchQuests();
    if (IsDestroyed()) co_return;
    if (is_free) ReturnToFreeMode();
    SceneManager::instance()->SetNextScene(is_free ? SceneManager::Scene::MAIN : SceneManager::Scene::Home);
}

void MainMenuState::ReturnToFreeMode() {
    const auto data = GameDataAccessor::instance();
    GameParameters& game = *data->game;
    data->CurrentQuestClearWithFreeMode();
    data->temp->map_start_parameter.field_id = game.continued_freemode.field_id;
    // ReopenMenu() later opens the menu chosen here. This needs the quest's ID, so it must precede
    // the reset below. With any other ID, `last_quest_type` keeps its value.
    if (MasterDataAccessor::instance()->GetDailyQuestMaster(game.quest_id))
        game.last_quest_type = int(LastQuestType::DailyQuest);
    else if (game.quest_id == 0)
        game.last_quest_type = int(LastQuestType::Arena);
    game.quest_id = 0;
    // Discard the quest's party: the next field builds the party again. Discard the quest's saved place too:
    // free mode continues at `continued_freemode`.
    game.valid = game.continued.valid = false;
}

void MainDownloadState::Enter() {
    UIManager::instance()->uiCamera()->renderType = Camera::RenderType::Base;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::DOWNLOAD);
}

}
