// What the tests' helpers need.
#include <doctest/doctest.h>

#include "bench/FrameCost.h"
#include "engine/files/DataFolder.h"
#include "game/core/Boot.h"
#include "game/core/DownloadManager.h"
#include "game/data/MasterDataManager.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/home/HomeScene.h"
#include "game/net/api/AccountServiceAPI.h"
#include "game/title/Title2AccountStates.h"
#include "game/ui/Badge.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Beginner.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"

#include <benchmark/benchmark.h>

using namespace solvane;
using Clock = std::chrono::steady_clock;

namespace {

double SecondsSince(Clock::time_point begin) {
    return std::chrono::duration<double>(Clock::now() - begin).count();
}

// The folder of a player who has been in the game before.
struct KnownPlayer : KeptFolder {
    KnownPlayer() {
        Game game({.dataFolder = path});
        NewPlayer(game);
        PlayerData().user.user_name = "さくら";
        auto master = MasterDataManager::instance();
        master->RequestMasterDataIndex();
        game.Until([&] { return !master->isConfirmingMaster(); });
        bool done = false;
        DownloadManager::instance()->DownloadResource("Download", [&] { done = true; });
        game.Until([&] { return done; });
        SaveDataManager::instance()->Save();
    }
};

// With the server that knows them.
struct ReturningPlayer : KnownPlayer {
    std::unique_ptr<localserver::GameServer> server;

    ReturningPlayer() {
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

// From the start of the process to the title screen that takes a tap, the logos skipped. The counters tell in
// seconds where the time goes.
static void StartToTitle(benchmark::State& state) {
    ReturningPlayer player;
    for (auto _ : state) {
        double process = ProcessSeconds();
        auto begin = Clock::now();
        double told = 0;
        auto tell = [&](const char* phase) {
            double now = SecondsSince(begin);
            state.counters[phase] = now - std::exchange(told, now);
        };
        Engine engine({.inStep = false, .dataFolder = player.path});
        engine::Scene::Open("Assets/Scenes/Logo", AuthoredScene::Find("Assets/Scenes/Logo"));
        state.counters["1 process"] = process;
        tell("2 engine");
        Boot::Initialize().Forget();
        auto stepUntil = [&](auto condition) {
            while (!condition())
                engine.StepInTime();
        };
        stepUntil([] {
            return DownloadManager::_updateCatalogState() == DownloadManager::UpdateCatalogState::Finish;
        });
        tell("3 catalogue");
        stepUntil([] { return SceneRootBase::systemroot_info().is_initialize; });
        tell("4 system");
        stepUntil([] { return Game::Find<Title2Scene>() && Game::Find<Title2Scene>()->state_machine; });
        tell("5 title");
        Title2Scene& title = *Game::Find<Title2Scene>();
        bool pressed = false;
        stepUntil([&] {
            if (!title.IsAnimationEnd()) Input::SetPointer({0, {1, 1}, pressed = !pressed});
            return title.IsAnimationEnd();
        });
        Input::SetPointer({0, {1, 1}, false});
        tell("6 logos");
        stepUntil([&] { return title.state_machine->IsCurrentState<Title2MainState>(); });
        tell("7 account");
        if (title.title_context.mode != TitleContext::Mode::Normal) state.SkipWithError("no session");
        state.SetIterationTime(process + told);
    }
}
BENCHMARK(StartToTitle)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

// From the tap on the title until the home screen can be used, on a second evening. The aim is 1.5 s, and no
// frame that takes the main thread more than 50 ms.
static void TitleToHome(benchmark::State& state) {
    const KnownPlayer known;
    double longest = 0;
    for (auto _ : state) {
        Beginner game({.pictures = state.range(0) > 0, .inStep = false, .dataFolder = known.path});
        auto& account = game.server.accounts.All().back();
        KnowLessons(account);
        account.links[int(ClientAPI::LinkageType::Android)] = "known";
        localserver::SetQuestStatus(account, 1001, QuestTypes::Main, QuestStatusType::Clear);
        game.WaitForTitle();
        const auto begin = Clock::now();
        const double spent = FrameCost::Milliseconds(CLOCK_PROCESS_CPUTIME_ID);
        const auto is_home = [] {
            const auto* home = Game::Find<HomeScene>();
            return home && home->_mainStoryButton->IsActiveAndInteractable();
        };
        while (!is_home()) {
            game.Answer();
            const double before = FrameCost::Milliseconds(CLOCK_THREAD_CPUTIME_ID);
            game.engine.StepInTime();
            if (state.range(0)) Device::Screen();
            const double frame = FrameCost::Milliseconds(CLOCK_THREAD_CPUTIME_ID) - before;
            longest = std::max(longest, frame);
        }
        state.counters["CPU ms"] = FrameCost::Milliseconds(CLOCK_PROCESS_CPUTIME_ID) - spent;
        state.SetIterationTime(SecondsSince(begin));
    }
    state.counters["longest frame"] = longest;
}
BENCHMARK(TitleToHome)
    ->ArgName("picture")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(2)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
