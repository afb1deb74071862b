/*
 * Shows the home screen in two ways: an authored stage with three characters, and the whole home
 * scene in several states. Both exhibits prepare the player, master tables and texts or server
 * state first, then hold a HomeLight and a ShownScene while they take pictures. Scenes and
 * characters arrive over several frames, so the code runs the game until they are ready.
 */
#include "content/home/Stage.h"
#include "game/core/MenuManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/menus/home/HomeScene.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/ui/Badge.h"
#include "game/ui/TipsType.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Call.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

// The exhibit below opens the scene and finds it again by this name, so all three strings must
// match.
static const AuthoredScene stageScene("Exhibit/HomeStage", [](Scene& scene) { parts::HomeStage(scene); });

// Turns on the home screen's light while this object exists.
struct HomeLight {
    HomeLight() { MenuLightController::instance()->SetRootSceneLightEnabled(SceneManager::Scene::Home); }
    // This selects the title's light instead of restoring an earlier state. If two of these
    // objects overlapped, the first to go would end the home's light for both.
    ~HomeLight() { MenuLightController::instance()->SetRootSceneLightEnabled(SceneManager::Scene::TITLE2); }
};

static void UseHomeContent() {
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                      "HomeTalkMaster", "HomeActionMaster", "SystemVoiceMaster", "MainStoryQuestMaster",
                      "BannerMaster", "EventQuestScheduleMaster", "PlayerRankMaster"});
}

static const Exhibit homeStage("home-stage", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseHomeContent();
    LoadTexts(gallery, {"HomeTalk"});
    const HomeLight light;
    const ShownScene shown(gallery, "Exhibit/HomeStage");
    const auto party =
        engine::Scene::FindOpen("Exhibit/HomeStage")->Find("Characters")->Get<HomeCharacterAction>();
    // The callback sets a local of this pass, so each character must arrive before the next is
    // requested. If one doesn't, the exhibit fails instead of showing an incomplete party.
    for (int style : {1001, 2001, 3001}) {
        bool is_there = false;
        party->CreateCharacterModel(style, {}, [&] { is_there = true; });
        if (!game.Until([&] { return is_there; })) throw Error("nobody came");
    }
    party->Continue();
    gallery.Take("");
});

// The home screen after the login bonus: by itself, with the group of party menus open, and with a tutorial.
static const Exhibit home("home", [](Gallery& gallery) {
    Game& game = gallery.game;
    UseHomeContent();
    auto& player = NewPlayer(game);
    CompleteTutorials(player);
    localserver::SetQuestStatus(player, 1002, QuestTypes::Main, QuestStatusType::Clear);
    Refresh(game);
    SaveDataManager::instance()->Load();
    PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
    GameDataAccessor::instance()->temp->home_info_view = true;
    Call(game, NewRequest<ClientAPI::LoginBonusAPI>());
    // Drops the rewards of the bonus just requested, before the scene opens.
    GameDataAccessor::instance()->temp->loginBonusRewardList.clear();
    const HomeLight light;
    const ShownScene shown(gallery, "Assets/Scenes/Home");
    // The scene has to exist before it can be asked whether it is idle, hence the order of the two
    // checks. The 45 steps of 0.1 seconds below add 4.5 seconds.
    REQUIRE(game.Until([] { return Game::Find<HomeScene>() && Game::Find<HomeScene>()->IsIdle(); }));
    // Wait until a character greets the player.
    for (int look = 0; look < 45; ++look)
        game.engine.Step(0.1);
    gallery.Take("");
    game.fingers.Click(*Game::Find<HomeScene>()->_partyUpgradeButton);
    game.StepFrames(20);
    gallery.Take("party");
    PlayerData().tutorial.push_back(int(TipsType::TutorialDailyQuestOpen));
    Game::Find<HomeScene>()->TutorialStart();
    game.StepFrames(20);
    gallery.Take("tutorial");
    // Empties the whole list, so that no entry from this exhibit stays in the shared player data.
    PlayerData().tutorial.clear();
});
