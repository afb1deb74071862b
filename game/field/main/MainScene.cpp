#include "game/field/main/MainScene.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/Ranges.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/HudMenus.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/field/main/MainConstructState.h"
#include "game/field/main/MainMultiplayableState.h"
#include "game/field/main/MainStates.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldScene.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/platform/BrightnessManager.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

Task<> MainScene::Begin() {
    co_await SystemRootInitializeTask();
    UIManager::instance()->FadeOut(0);
    PlayerUI::instance()->owner = this;
    BrightnessManager::instance()->SetBrightnessEnabled(true);
    PlayerUI::instance()->menu_asked.Add(this, &OpenHudMenu);
    using enum MainStateEvent;
    auto machine = Make<StateMachine<MainScene>>(*this);
    machine->AddTransition<MainInitializeState, MainConstructState>(int(Next));
    machine->AddTransition<MainConstructState, MainPlayableState>(int(Next));
    machine->AddTransition<MainConstructState, MainMultiplayableState>(int(MultiPlay));
    machine->AddTransition<MainPlayableState, MainConstructState>(int(Next));
    machine->AddTransition<MainPlayableState, MainMenuState>(int(Menu));
    machine->AddTransition<MainPlayableState, MainDownloadState>(int(Download));
    machine->SetStartState<MainInitializeState>();
    state_machine = std::move(machine);
}

void MainScene::OnFrame() {
    if (state_machine) state_machine->Update();
    UpdadeQuestTitme();
}

void MainScene::OnRemove() {
    const auto data = GameDataAccessor::instance();
    if (!data) return;
    if (data->game->multiplay2 && std::exchange(data->temp->is_multi_api_error, false))
        if (const auto sessions = MultiManager::instance()) sessions->EndSession();
    data->game->multiplay = data->game->multiplay2 = false;
    if (const auto hud = PlayerUI::instance()) hud->UnLoad();
}

void MainScene::KeepSavePlace() const {
    GameParameters& game = *GameDataAccessor::instance()->game;
    if (game.save_valid) return;
    game.continued.field_id = save_field_id;
    game.continued.player_position = save_position;
    game.continued.player_rotation = save_rotation;
}

static void ShowPeople(const MainScene& scene, bool is_shown) {
    if (SceneObject* player = PlayerUI::instance()->GetPlayerTransform()) player->SetActive(is_shown);
    if (scene.background_npc_manager) scene.background_npc_manager->SetActiveObject(is_shown);
}

Task<> MainScene::CloseField() {
    PlayerUI::instance()->field_navigation->ClearNavigationInfo();
    ShowPeople(*this, false);
    EventManager::instance()->UnLoadEvent();
    co_await field_scene->UnloadFieldScene();
}

// Makes the player return to the present position, with the same enemies and objects, when the field is
// loaded again. Only needed in quests that can't be saved (`save_valid` is false), such as daily quests.
static void KeepPlaceInUnsavedQuest() {
    const auto data = GameDataAccessor::instance();
    const auto hud = PlayerUI::instance();
    const SceneObject* player = hud->GetPlayerTransform();
    if (data->game->save_valid || !player) return;
    // `continued` is the place of an earlier save. Don't return there.
    data->game->continued.valid = false;
    data->temp->map_start_parameter = {.field_id = hud->GetFieldID(),
                                       .position = player->transform.Position(),
                                       .rotation = player->transform.Rotation(),
                                       .map_warp_2d = true};
    // Keep the field's enemies and objects: if this flag is set, the server isn't asked for new ones.
    data->temp->is_before_connect_field_move = true;
}

Task<> MainScene::ReopenField() {
    ShowPeople(*this, true);
    PlayerUI::instance()->TemporarySave();
    KeepPlaceInUnsavedQuest();
    const Ref<SceneObject> before = PlayerUI::instance()->GetPlayerTransform();
    state_machine->SendEvent(int(MainStateEvent::Next));
    co_await Until([before] {
        const auto hud = PlayerUI::instance();
        return !hud || (!before && hud->GetPlayerTransform());
    });
}

// Advances the quest timers. Each type of quest has a timer, which advances while the player plays such a
// quest. Main quests and sub quests can be in progress together, so their timers also advance together.
void MainScene::UpdadeQuestTitme() {
    using enum QuestTypes;
    const auto data = GameDataAccessor::instance();
    TempParameters& temp = *data->temp;
    auto& timers = temp.quest_timer_count_list;
    const QuestTypes played = QuestUtility::GetCurrentQuestType();
    const auto runs = [&](QuestTypes type) {
        if (type == Main && played == Sub) return true;
        if (type != Sub || (played != Main && played != None)) return type == played && type != None;
        // During main quests and in free mode (`None`), the timer for sub quests advances only if the player
        // has accepted a sub quest.
        return Contains(data->system->current_quest, int(Sub), &CurrentQuestParameter::questType);
    };
    // After a restart of the game, a continued quest has no timer yet.
    for (const QuestTypes type : {played, Sub})
        if (runs(type) && !Contains(timers, type, &std::pair<QuestTypes, float>::first))
            timers.emplace_back(type, 0.0f);
    const auto stands = [&](const auto& timer) { return !runs(timer.first); };
    for (auto& [type, seconds] : std::ranges::stable_partition(timers, stands))
        seconds += Time::Delta();
    const auto current = std::ranges::find(timers, played, [](const auto& timer) { return timer.first; });
    temp.current_timer_count = current == timers.end() ? 0 : current->second;
}

Task<> MainState::Run(Task<> steps) {
    try {
        co_await steps;
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception&) {
        const auto scenes = SceneManager::instance();
        if (IsDestroyed() || !scenes) co_return;
        LogCurrentException(ClassName(*this));
        scenes->ShowFailure();
    }
}

}
