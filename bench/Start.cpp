// What the tests' helpers need.
#include <doctest/doctest.h>

#include "bench/FrameCost.h"
#include "engine/files/DataFolder.h"
#include "game/core/Boot.h"
#include "game/core/DownloadManager.h"
#include "game/core/MenuManager.h"
#include "game/core/UIManager.h"
#include "game/data/MasterDataManager.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/home/HomeScene.h"
#include "game/net/api/AccountServiceAPI.h"
#include "game/title/Title2AccountStates.h"
#include "game/ui/SystemUI.h"
#include "localserver/QuestProgress.h"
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
        {
            Game game({.dataFolder = path});
            auto& account = NewPlayer(game);
            KnowLessons(account);
            account.info.userData.userName = "さくら";
            account.links[int(ClientAPI::LinkageType::Android)] = "known";
            localserver::SetQuestStatus(account, 1001, QuestTypes::Main, QuestStatusType::Clear);
            game.server.accounts.Save();
            auto master = MasterDataManager::instance();
            master->RequestMasterDataIndex();
            game.Until([&] { return !master->isConfirmingMaster(); });
            bool done = false;
            DownloadManager::instance()->DownloadResource("Download", [&] { done = true; });
            game.Until([&] { return done; });
            // The title has nothing to ask him.
            auto& version = PlayerData().version;
            version.terms_version = version.policy_version = 1;
            SaveDataManager::instance()->Save();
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

}

namespace {

// Draws as well if there are pictures. Returns what the longest frame took of the main thread, in
// milliseconds.
double StepUntil(engine::Engine& engine, const std::function<bool()>& condition) {
    double longest = 0;
    while (!condition()) {
        const double began = FrameCost::Milliseconds(CLOCK_THREAD_CPUTIME_ID);
        engine.StepInTime();
        if (Device::IsOpen()) Device::Screen();
        longest = std::max(longest, FrameCost::Milliseconds(CLOCK_THREAD_CPUTIME_ID) - began);
    }
    return longest;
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

static bool IsHomeThere() {
    return Game::Find<HomeScene>()->_rootCanvas->Enabled() &&
           !UIManager::instance()->SystemUI()->_loadUICtrl->IsShown();
}

// From the tap at the title to the home, on another evening. The aim is 1.5 s without pictures, and with them
// no frame of more than 50 ms.
static void TitleToHome(benchmark::State& state) {
    ReturningPlayer player;
    for (auto _ : state) {
        Engine engine({.pictures = state.range(0) > 0, .inStep = false, .dataFolder = player.path});
        ReachTitle(engine, [](const char*) {});
        for (int i = 0; i < 30; ++i)
            engine.StepInTime();
        Phases phases{state};
        Game::Find<Title2Scene>()->tap_screen->ClickEventController();
        double longest = StepUntil(engine, [] {
            const auto* home = Game::Find<HomeScene>();
            // It hides itself while it prepares.
            return home && !home->_rootCanvas->Enabled();
        });
        phases.Tell("1 session");
        longest = std::max(longest, StepUntil(engine, [] { return IsHomeThere(); }));
        state.counters["longest frame"] = longest;
        phases.Tell("2 home");
        state.SetIterationTime(phases.told);
    }
}
BENCHMARK(TitleToHome)
    ->ArgName("picture")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(5)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// From the home into a menu that can be used.
static void HomeToMenu(benchmark::State& state, MenuScene menu) {
    ReturningPlayer player;
    Engine engine({.inStep = false, .dataFolder = player.path});
    ReachTitle(engine, [](const char*) {});
    Game::Find<Title2Scene>()->tap_screen->ClickEventController();
    StepUntil(engine, [] { return Game::Find<HomeScene>() && IsHomeThere(); });
    for (auto _ : state) {
        bool is_open = false, is_over = false;
        const auto begin = Clock::now();
        MenuManager::instance()->Open(menu, {._onOpendEvent = [&] { is_open = true; },
                                             ._onEndEvent = [&](auto...) { is_over = true; }});
        StepUntil(engine, [&] { return is_open; });
        state.SetIterationTime(SecondsSince(begin));
        StepUntil(engine, [&] {
            Input::Set("<Keyboard>/escape", !Input::IsPressed("<Keyboard>/escape"));
            return is_over;
        });
    }
}
#define MENU(name)                                                                                           \
    BENCHMARK_CAPTURE(HomeToMenu, name, MenuScene::name)                                                     \
        ->Iterations(5)                                                                                      \
        ->UseManualTime()                                                                                    \
        ->Unit(benchmark::kMillisecond)
MENU(Quest);
MENU(DailyQuest);
MENU(QuestList);
MENU(Party);
MENU(Option);
