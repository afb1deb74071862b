// What the tests' helpers need.
#include <doctest/doctest.h>

#include "engine/files/DataFolder.h"
#include "game/core/Boot.h"
#include "game/core/DownloadManager.h"
#include "game/core/MenuSceneBase.h"
#include "game/core/UIManager.h"
#include "game/data/SaveDataManager.h"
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

// The folder of a player who has been in the game before, and the server that knows them.
struct ReturningPlayer : KeptFolder {
    std::unique_ptr<localserver::GameServer> server;

    ReturningPlayer() {
        // On his first evening he learns all that there is, and on the second he comes home.
        for (bool is_first : {true, false}) {
            FirstPlay game({.dataFolder = path});
            game.links = true;
            const auto is_there = [&] {
                const auto* home = Game::Find<HomeScene>();
                return is_first ? FirstPlay::Place() == SceneManager::Scene::MAIN : home && home->IsIdle();
            };
            if (!game.PlayUntil(is_there)) throw Error("the player doesn't come into the game");
            localserver::PlayerAccount& account = game.server.accounts.All().back();
            KnowLessons(account);
            for (auto menu : {TipsType::MainStoryMenu, TipsType::DailyQuestMenu, TipsType::QuestListMenu})
                account.info.tutorialFlagList.push_back(int(menu));
            account.info.currentQuestList.clear();
            localserver::SetQuestStatus(account, 1001, QuestTypes::Main, QuestStatusType::Clear);
            GameDataAccessor::instance()->game->continued.valid = false;
            bool has_all = false;
            DownloadManager::instance()->DownloadResource("Download", [&] { has_all = true; });
            game.Until([&] { return has_all; });
            PlayerData().version.HoldResources(game.server.api.resourceVersion);
            SaveDataManager::instance()->Save();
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

// Until a program with the game's libraries reaches its `main`, and ends.
double ProcessSeconds() {
    auto begin = Clock::now();
    std::string self = std::filesystem::read_symlink("/proc/self/exe");
    if (std::system((self + " --benchmark_list_tests --benchmark_filter=^$ >/dev/null 2>&1").c_str()) < 0)
        throw Error("{} can't be started", self);
    return SecondsSince(begin);
}

void StepUntil(engine::Engine& engine, const std::function<bool()>& condition) {
    const auto begin = Clock::now();
    while (!condition()) {
        engine.StepInTime();
        if (SecondsSince(begin) > 20) throw Error("it doesn't go on");
    }
}

// Until the title screen takes a tap, the logos skipped. Tells after each phase.
void ReachTitle(engine::Engine& engine, const std::function<void(const char*)>& tell) {
    engine::Scene::Open("Assets/Scenes/Logo", AuthoredScene::Find("Assets/Scenes/Logo"));
    tell("2 engine");
    Boot::Initialize().Forget();
    StepUntil(engine, [] {
        return DownloadManager::_updateCatalogState() == DownloadManager::UpdateCatalogState::Finish;
    });
    tell("3 catalogue");
    StepUntil(engine, [] { return SceneRootBase::systemroot_info().is_initialize; });
    tell("4 system");
    StepUntil(engine, [] { return Game::Find<Title2Scene>() && Game::Find<Title2Scene>()->state_machine; });
    tell("5 title");
    Title2Scene& title = *Game::Find<Title2Scene>();
    bool pressed = false;
    StepUntil(engine, [&] {
        if (!title.IsAnimationEnd()) Input::SetPointer({0, {1, 1}, pressed = !pressed});
        return title.IsAnimationEnd();
    });
    Input::SetPointer({0, {1, 1}, false});
    tell("6 logos");
    StepUntil(engine, [&] { return title.state_machine->IsCurrentState<Title2MainState>(); });
    tell("7 account");
}

// What each phase took, for the counters.
struct Phases {
    benchmark::State& state;
    Clock::time_point begin = Clock::now();
    double told = 0;

    void Tell(const char* phase) {
        double now = SecondsSince(begin);
        state.counters[phase] = now - std::exchange(told, now);
    }
};

}

// From the start of the process to the title screen that takes a tap. The counters tell in seconds where the
// time goes.
static void StartToTitle(benchmark::State& state) {
    ReturningPlayer player;
    for (auto _ : state) {
        double process = ProcessSeconds();
        Phases phases{state};
        state.counters["1 process"] = process;
        Engine engine({.inStep = false, .dataFolder = player.path});
        ReachTitle(engine, [&](const char* phase) { phases.Tell(phase); });
        if (Game::Find<Title2Scene>()->title_context.mode != TitleContext::Mode::Normal)
            state.SkipWithError("no session");
        state.SetIterationTime(process + phases.told);
    }
}
BENCHMARK(StartToTitle)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

// From the tap at the title to the home, on another evening.
static void GoHome(Engine& engine, const std::function<void(const char*)>& tell) {
    ReachTitle(engine, [](const char*) {});
    for (int i = 0; i < 30; ++i)
        engine.StepInTime();
    // The notices would lie over it.
    GameDataAccessor::instance()->temp->is_view_info = true;
    tell("0 title");
    Game::Find<Title2Scene>()->tap_screen->ClickEventController();
    const auto shows = [](bool is_shown) {
        const auto* home = Game::Find<HomeScene>();
        return home && home->_rootCanvas->Enabled() == is_shown;
    };
    StepUntil(engine, [&] { return shows(false); });
    tell("1 session");
    StepUntil(engine, [&] { return shows(true); });
    tell("2 characters");
    StepUntil(engine, [] { return !UIManager::instance()->SystemUI()->_loadUICtrl->IsShown(); });
    tell("3 picture");
    StepUntil(engine, [] { return Game::Find<HomeScene>()->IsIdle(); });
    tell("4 news");
}

static void TitleToHome(benchmark::State& state) {
    ReturningPlayer player;
    for (auto _ : state) {
        Engine engine({.inStep = false, .dataFolder = player.path});
        Phases phases{state};
        double begin = 0;
        GoHome(engine, [&](const char* phase) {
            phases.Tell(phase);
            if (begin == 0) begin = phases.told;
        });
        state.SetIterationTime(phases.told - begin);
    }
}
BENCHMARK(TitleToHome)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

// From the home until a menu comes into view.
static void HomeToMenu(benchmark::State& state, HomeScene::StateEvent entrance) {
    ReturningPlayer player;
    Engine engine({.inStep = false, .dataFolder = player.path});
    GoHome(engine, [](const char*) {});
    const auto ui = UIManager::instance();
    for (auto _ : state) {
        HomeScene& home = *Game::Find<HomeScene>();
        Phases phases{state};
        home.StateMachineSendEvent(entrance);
        StepUntil(engine, [] { return Game::Find<MenuSceneBase>(); });
        phases.Tell("1 cover");
        StepUntil(engine, [&] { return ui->GetFadeState() != Fade::State::Fade; });
        phases.Tell("2 menu");
        state.SetIterationTime(phases.told);
        StepUntil(engine, [&] {
            return !Game::Find<MenuSceneBase>()->_animationPlayer->isPlaying() &&
                   ui->GetFadeState() == Fade::State::Idle;
        });
        phases.Tell("3 fully seen");
        StepUntil(engine, [&] {
            Input::Set("<Keyboard>/escape", !Input::IsPressed("<Keyboard>/escape"));
            return home.IsIdle();
        });
    }
}
#define MENU(name)                                                                                           \
    BENCHMARK_CAPTURE(HomeToMenu, name, HomeScene::StateEvent::name)                                         \
        ->Iterations(5)                                                                                      \
        ->UseManualTime()                                                                                    \
        ->Unit(benchmark::kMillisecond)
MENU(Story);
MENU(QuestList);
MENU(Party);
