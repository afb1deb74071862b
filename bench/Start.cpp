// The headers of tests/support need doctest.
#include <doctest/doctest.h>

#include "bench/FrameCost.h"
#include "engine/files/DataFolder.h"
#include "game/core/Boot.h"
#include "game/core/DownloadManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/MenuSceneBase.h"
#include "game/core/UIManager.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/home/EventMenus.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/menus/home/HomeScene.h"
#include "game/title/Title2AccountStates.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsType.h"
#include "localserver/QuestProgress.h"
#include "tests/support/FirstPlay.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"

#include <benchmark/benchmark.h>

using namespace solvane;
using Clock = std::chrono::steady_clock;

namespace {

double SecondsSince(Clock::time_point begin) {
    return std::chrono::duration<double>(Clock::now() - begin).count();
}

// The folder of a returning player, and a server that has the player's account.
struct ReturningPlayer : KeptFolder {
    std::unique_ptr<localserver::GameServer> server;

    ReturningPlayer() {
        // Play two sessions. The first one ends when the player reaches the field, the second one on the home
        // screen.
        for (bool is_first : {true, false}) {
            FirstPlay game({.dataFolder = path});
            game.linksAccount = true;
            const auto is_there = [&] {
                const auto* home = Game::Find<HomeScene>();
                return is_first ? FirstPlay::CurrentScene() == SceneManager::Scene::MAIN
                                : home && home->IsIdle();
            };
            if (!game.PlayUntil(is_there))
                throw Error("the player did not reach the field or the home screen");
            bool has_all = false;
            DownloadManager::instance()->DownloadResource("Download", [&] { has_all = true; });
            game.Until([&] { return has_all; });
            PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
            GameDataAccessor::instance()->game->continued.valid = false;
            SaveDataManager::instance()->Save();
            // The game may still send requests, which the server answers in another thread.
            const auto lock = game.server.api.LockCalls();
            localserver::PlayerAccount& account = game.server.accounts.All().back();
            CompleteTutorials(account);
            for (auto menu : {TipsType::MainStoryMenu, TipsType::DailyQuestMenu, TipsType::QuestListMenu})
                account.info.tutorialFlagList.push_back(int(menu));
            account.info.currentQuestList.clear();
            localserver::SetQuestStatus(account, 1001, QuestTypes::Main, QuestStatusType::Clear);
            game.server.accounts.Save();
        }
        server = std::make_unique<localserver::GameServer>(path / "server", ContentFolder());
        for (auto& [name, value] : server->Environment())
            setenv(name.c_str(), value.c_str(), 1);
    }
    ~ReturningPlayer() {
        for (auto& [name, value] : server->Environment())
            unsetenv(name.c_str());
    }
};

// Measures how long a program with the game's libraries takes to reach its `main` and end.
double ProcessSeconds() {
    auto begin = Clock::now();
    std::string self = std::filesystem::read_symlink("/proc/self/exe");
    if (std::system((self + " --benchmark_list_tests --benchmark_filter=^$ >/dev/null 2>&1").c_str()) < 0)
        throw Error("{} can't be started", self);
    return SecondsSince(begin);
}

// Measures how long the player waits. The counters give the seconds for each part of the wait, and the
// longest frame on the main thread. Frames are measured in CPU time, which other programs don't affect.
class Patience {
public:
    Patience(benchmark::State& state, double allowed) : state_(state), allowed_(allowed) {}

    void Begin() {
        begin_ = Clock::now();
        told_ = longest_frame_ = 0;
    }
    void Until(engine::Engine& engine, const std::function<bool()>& condition) {
        const auto begin = Clock::now();
        while (!condition()) {
            const double spent = FrameCost::Milliseconds(CLOCK_THREAD_CPUTIME_ID);
            engine.StepInTime();
            longest_frame_ =
                std::max(longest_frame_, FrameCost::Milliseconds(CLOCK_THREAD_CPUTIME_ID) - spent);
            if (SecondsSince(begin) > 20)
                throw Error("the game did not reach the next step within 20 seconds");
        }
    }
    void Tell(const char* part) {
        const double now = SecondsSince(begin_);
        state_.counters[part] = now - std::exchange(told_, now);
    }
    // Reports the time of this iteration, and the best times so far, because other programs may have slowed
    // down some iterations. `before` is the time in seconds that passed before Begin.
    void End(double before = 0) {
        const double took = before + told_;
        state_.SetIterationTime(took);
        best_ = std::min(best_, took * 1000);
        best_frame_ = std::min(best_frame_, longest_frame_);
        state_.counters["best ms"] = best_;
        state_.counters["longest frame ms"] = best_frame_;
        const bool keeps = best_ <= allowed_ && best_frame_ <= 50;
        state_.SetLabel(
            fmt::format("{}: at most {} ms, its frames 50 ms", keeps ? "good" : "TOO SLOW", allowed_));
    }

private:
    benchmark::State& state_;
    const double allowed_;
    Clock::time_point begin_;
    double told_ = 0, longest_frame_ = 0, best_ = 1e9, best_frame_ = 1e9;
};

// Opens the logos, skips them, and waits until the title screen accepts taps.
void ReachTitle(engine::Engine& engine, Patience& wait) {
    engine::Scene::Open("Assets/Scenes/Logo", AuthoredScene::Find("Assets/Scenes/Logo"));
    wait.Tell("2 engine");
    Boot::Initialize().Forget();
    wait.Until(engine, [] {
        return DownloadManager::_updateCatalogState() == DownloadManager::UpdateCatalogState::Finish;
    });
    wait.Tell("3 catalogue");
    wait.Until(engine, [] { return SceneRootBase::systemroot_info().is_initialize; });
    wait.Tell("4 system");
    wait.Until(engine, [] { return Game::Find<Title2Scene>() && Game::Find<Title2Scene>()->state_machine; });
    wait.Tell("5 title");
    Title2Scene& title = *Game::Find<Title2Scene>();
    bool pressed = false;
    wait.Until(engine, [&] {
        if (!title.IsAnimationEnd()) Input::SetPointer({0, {1, 1}, pressed = !pressed});
        return title.IsAnimationEnd();
    });
    Input::SetPointer({0, {1, 1}, false});
    wait.Tell("6 logos");
    wait.Until(engine, [&] { return title.state_machine->IsCurrentState<Title2MainState>(); });
    wait.Tell("7 account");
}

// Taps the title screen, and measures the time until the home screen can be used.
void GoHome(engine::Engine& engine, Patience& wait) {
    for (int i = 0; i < 30; ++i)
        engine.StepInTime();
    // Mark the notices as already shown, so that they don't open over the home screen.
    GameDataAccessor::instance()->temp->is_view_info = true;
    wait.Begin();
    Game::Find<Title2Scene>()->tap_screen->ClickEventController();
    const auto shows = [](bool is_shown) {
        const auto* home = Game::Find<HomeScene>();
        return home && home->_rootCanvas->Enabled() == is_shown;
    };
    wait.Until(engine, [&] { return shows(false); });
    wait.Tell("1 session");
    wait.Until(engine, [&] { return shows(true); });
    wait.Tell("2 characters");
    wait.Until(engine, [] { return !UIManager::instance()->SystemUI()->_loadUICtrl->IsShown(); });
    wait.Tell("3 picture");
    wait.Until(engine, [] { return Game::Find<HomeScene>()->IsIdle(); });
    wait.Tell("4 news");
}

}

// Measures the time from the start of the process until the title screen takes a tap.
static void StartToTitle(benchmark::State& state) {
    ReturningPlayer player;
    Patience wait(state, 2000);
    for (auto _ : state) {
        const double process = ProcessSeconds();
        state.counters["1 process"] = process;
        wait.Begin();
        Engine engine({.deterministic = false, .dataFolder = player.path});
        ReachTitle(engine, wait);
        if (Game::Find<Title2Scene>()->title_context.mode != TitleContext::Mode::Normal)
            state.SkipWithError("the title screen has no session of the player");
        wait.End(process);
    }
}
BENCHMARK(StartToTitle)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

static void TitleToHome(benchmark::State& state) {
    ReturningPlayer player;
    Patience start(state, 2000), wait(state, 1500);
    for (auto _ : state) {
        Engine engine({.deterministic = false, .dataFolder = player.path});
        ReachTitle(engine, start);
        state.counters.clear();
        GoHome(engine, wait);
        wait.End();
    }
}
BENCHMARK(TitleToHome)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

// VisitMenu and VisitEventMenu open a menu, and show the home screen again after the menu has closed.
static Task<> VisitMenu(MenuScene menu, Callback<bool> show) {
    co_await MenuManager::instance()->ShowMenuModal(menu, std::make_shared<MenuSceneInitParameter>(), show);
}
static Task<> VisitEventMenu(int schedule, Callback<bool> show) { co_await VisitEvent(schedule, show); }

// Measures the time that a menu takes to come into view over the home screen.
static void HomeToMenu(benchmark::State& state, Task<> (*visit)(Callback<bool> show)) {
    ReturningPlayer player;
    Engine engine({.deterministic = false, .dataFolder = player.path});
    Patience start(state, 2000), wait(state, 300);
    ReachTitle(engine, start);
    GoHome(engine, start);
    state.counters.clear();
    const auto ui = UIManager::instance();
    HomeScene& home = *Game::Find<HomeScene>();
    const auto show = [&home](bool is_shown) {
        home.SetCanvasEnabled(is_shown);
        home._homeCharacterAction->SetVisible(is_shown);
    };
    for (auto _ : state) {
        wait.Begin();
        const Task<> visited = visit(show);
        wait.Until(engine, [] { return Game::Find<MenuSceneBase>(); });
        wait.Tell("1 cover");
        wait.Until(engine, [&] { return ui->GetFadeState() != Fade::State::Fade; });
        wait.Tell("2 menu");
        wait.End();
        wait.Until(engine, [&] {
            return !Game::Find<MenuSceneBase>()->_animationPlayer->isPlaying() &&
                   ui->GetFadeState() == Fade::State::Idle;
        });
        Game::Find<MenuSceneBase>()->Close();
        wait.Until(engine, [&] { return visited.IsDone(); });
    }
}
#define MENU_BY(name, visit)                                                                                 \
    BENCHMARK_CAPTURE(HomeToMenu, name, [](Callback<bool> show) { return visit; })                           \
        ->Iterations(5)                                                                                      \
        ->UseManualTime()                                                                                    \
        ->Unit(benchmark::kMillisecond)
#define MENU(name) MENU_BY(name, VisitMenu(MenuScene::name, show))
MENU_BY(Festival, VisitEventMenu(1, show));
MENU_BY(UnionBattle, VisitEventMenu(2, show));
MENU(Quest);
MENU(QuestList);
MENU(Party);
MENU(CharacterUpgrade);
MENU(Style);
MENU(EquipUpgrade);
MENU(DailyQuest);
MENU(Arena);
MENU(EventTeamConflict);
MENU(Present);
MENU(Mission);
MENU(Shop);
MENU(GemShop);
MENU(Inventory);
MENU(Profile);
MENU(Gallery);
MENU(Friend);
MENU(Option);
