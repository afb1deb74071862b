#include "game/field/events/MenuEvent.h"

#include "game/core/MenuManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/FieldTutorials.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

static constexpr int home = 0;
static constexpr const char* to_home = "to Home";

void MenuEvent::Create(std::string in_name, MenuScene in_menu) {
    EventData data(std::move(in_name));
    data.menu_id = int(in_menu);
    EventManager::instance()->CreateEvent<MenuEvent>(std::move(data));
}

void MenuEvent::CreateToHome() { Create(to_home, MenuScene(home)); }
bool MenuEvent::IsOnWayHome() { return EventManager::instance()->SearchEvent(to_home); }

Task<MainStateEvent> MenuEvent::Run() {
    if (event_data->menu_id == home) {
        co_await Until([] { return !HomeTutorialEvent::IsTaught(); });
        // The quest may be over meanwhile, and its result leads home too.
        for (const char* end : {"quest end", "quest result"})
            if (EventManager::instance()->SearchEvent(end)) co_return MainStateEvent::None;
        co_await UIManager::instance()->Cover();
        co_return MainStateEvent::Menu;
    }
    const auto menu = MenuScene(event_data->menu_id);
    BlockButtons();
    if (GameDataAccessor::instance()->IsFreeMode()) PlayerUI::instance()->TemporarySaveFreemode();
    const bool is_entrance =
        menu == MenuScene::DailyQuest || menu == MenuScene::EventTeamConflict || menu == MenuScene::Arena;
    const bool is_visited = co_await Visit(menu);
    if (is_entrance || !is_visited)
        ReturnToField();
    else
        RebuildScene();
    co_return MainStateEvent::None;
}

Task<bool> MenuEvent::Visit(MenuScene menu) {
    TaskSource<bool> left;
    MenuSceneCallbacks callbacks;
    callbacks._onCloseEvent = [left] { left.SetResult(true); };
    // Without having closed when it couldn't open.
    callbacks._onEndEvent = [left](MenuScene, const MenuSceneResultParameterRef&) { left.SetResult(false); };
    MenuManager::instance()->Open(menu, std::move(callbacks));
    // Whoever stands in the menu is lit as at home.
    const auto hud = PlayerUI::instance();
    if (hud) hud->SetCharaShaderActive(true);
    const bool is_visited = co_await left.task();
    if (hud) hud->SetCharaShaderActive(false);
    co_return is_visited;
}

void MenuEvent::RebuildScene() {
    GameParameters& game = *GameDataAccessor::instance()->game;
    game.valid = game.continued.valid = false;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
}

void MenuEvent::ReturnToField() {
    const auto data = GameDataAccessor::instance();
    if (data->IsFreemodeContenued()) data->CurrentQuestClearWithFreeMode();
    data->game->continued_freemode.valid = false;
    SoundManager::instance()->StopBGM(true, 1);
    EventManager::instance()->PlayFieldEventBgm();
    SolvaneActionsAssessor::instance()->SetCurrentActionMap(SolvaneActionsAssessor::ActionMapID::Main);
}

}
