/*
 * Brings a test player to an idle home screen, then times single frames of it through FrameCost.
 * The constructor changes the account first, calls Refresh, and only then edits the player data
 * and asks for the scene. The benchmark's arguments choose rendering, a menu opened on top, and
 * how far the quality is lowered.
 */
#include "bench/FrameCost.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/home/HomeScene.h"
#include "game/net/api/DailyLoginAPI.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Call.h"
#include "tests/support/Game.h"
#include "tests/support/Player.h"

using namespace engine;
using namespace solvane;

namespace {

// Opens the home screen for a player who has finished the tutorials, with a party of three on the terrace.
struct HomeWithParty : Game {
    explicit HomeWithParty(EngineOptions options) : Game(std::move(options)) {
        auto& player = NewPlayer(*this);
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterCostumeMaster",
                          "CostumeModelMaster", "HomeTalkMaster", "HomeActionMaster", "SystemVoiceMaster",
                          "MainStoryQuestMaster", "BannerMaster", "EventQuestScheduleMaster",
                          "PlayerRankMaster"});
        CompleteTutorials(player);
        localserver::SetQuestStatus(player, 1002, QuestTypes::Main, QuestStatusType::Clear);
        Refresh(*this);
        SaveDataManager::instance()->Load();
        PlayerData().version.SetDownloadedVersion(server.api.resourceVersion);
        auto& party = PlayerData().party.at(0).party_style_parameters;
        // A longer party keeps its size and a shorter one grows to three, so that `at` finds each
        // of the three places below.
        party.resize(std::max<size_t>(party.size(), 3));
        for (size_t place = 0; const int style : {1001, 2001, 3001})
            party.at(place++).style_id = style;
        GameDataAccessor::instance()->temp->home_info_view = true;
        ::Call(*this, NewRequest<ClientAPI::LoginBonusAPI>());
        SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
        // Waiting for IsIdle as well as for the scene keeps the opening out of the measurement. If
        // the wait fails, the error stops the benchmark before it times some other screen.
        if (!Until([] { return Find<HomeScene>() && Find<HomeScene>()->IsIdle(); }))
            throw Error("the home screen did not open");
        StepFrames(240);
    }
};

}

// Measures a frame of the home screen. The frame should take no longer than a frame of the town, and hardly
// any time while a menu covers the screen.
static void Home(benchmark::State& state) {
    HomeWithParty game({.pictures = state.range(0) > 0, .size = {1280, 720}});
    if (state.range(1)) {
        // The menu gets 120 frames before the measurement, so that its opening isn't timed.
        Game::Find<HomeScene>()->StateMachineSendEvent(HomeScene::StateEvent::DailyQuest);
        game.StepFrames(120);
    }
    FrameCost::LowerQuality(state.range(2));
    // Without rendering the name is empty, and Measure then neither waits for OpenGL nor saves a
    // picture. The arguments 1, 0, 1 give build/home-0-1.png.
    FrameCost::Measure(
        state, [&] { game.StepFrames(1); },
        state.range(0) ? fmt::format("home-{}-{}", state.range(1), state.range(2)) : "");
}
BENCHMARK(Home)
    ->ArgNames({"picture", "menu", "step"})
    ->Args({0, 0, 0})
    ->Args({1, 0, 0})
    ->Args({1, 0, 1})
    ->Args({1, 1, 0})
    ->Iterations(30)
    ->Unit(benchmark::kMillisecond);
