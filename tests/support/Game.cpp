/*
 * Starts the engine with a local server, points the game's addresses at that server, and boots as
 * far as a title scene that is then held still. From there a test moves time by stepping: `Until`
 * steps until a condition holds, and the wait for a window builds on it and on `First`, which
 * searches the scenes anew at each call. A failed wait throws during the start or for a window,
 * while `Until` itself returns false.
 */
#include "tests/support/Game.h"

#include "engine/assets/Catalogue.h"
#include "engine/core/CatchAndLog.h"
#include "engine/core/Log.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Settings.h"
#include "engine/http/Http.h"
#include "engine/scene/Scene.h"
#include "game/core/Boot.h"
#include "game/core/SceneManager.h"
#include "game/data/MasterDataFiles.h"
#include "game/net/api/APIUtility.h"
#include "game/title/Title2Scene.h"
#include "game/ui/WebViewPopup.h"
#include "game/ui/WindowBase.h"
#include "tests/support/Errands.h"

using namespace engine;
using namespace solvane;

Game::Game(EngineOptions options)
    : engine(std::move(options)), server(DataFolder::Path("server"), ContentFolder()) {
    server.api.recordsRequests = true;
    TrustCertificate(server.Certificate());
    // The addresses have to be set before `Boot::Initialize` below, so that the boot already talks
    // to the local server.
    Catalogue::SetAddress(server.Url() + "/assets/");
    MasterSettings::SetProductionUrl(server.Url() + "/master/");
    std::string site = server.Url() + "/site";
    WebSettings::Set({site, site, site + "/news.html", site + "/videos.html"});
    ClientAPI::ApiSettings::SetHost(server.Environment()["GAME_API_HOST"]);
    engine::Scene::Open("Assets/Scenes/Logo", AuthoredScene::Find("Assets/Scenes/Logo"));
    Boot::Initialize().Forget();
    auto atTitle = [] {
        // There may be no manager yet while the game boots, so this is tested before the history
        // is read.
        auto scenes = SceneManager::instance();
        return scenes && scenes->GetCurentSceneHistory().scene_design_.scene_ == SceneManager::Scene::TITLE2;
    };
    if (!Until(atTitle)) throw Error("the game did not reach the title");
    if (!Until([] { return Find<Title2Scene>(); })) throw Error("there is no title scene");
    Find<Title2Scene>()->SetEnabled(false);
    StepFrames(3);
}

// The constructor has disabled the title scene, and `Find` is for active behaviours, so this goes
// through `FindAll`.
void Game::PlayTitle() { engine::FindAll<Title2Scene>().at(0)->SetEnabled(true); }

Game::~Game() = default;

bool Game::Until(FunctionRef<bool()> condition, double seconds) {
    if (engine.StepUntil(condition, seconds)) return true;
    engine.MakeCurrent();
    // An exception from the description is caught here, so that the caller still gets false.
    CatchAndLog("ErrandPlayer::DescribeScreen", [&] {
        log::Info("Game::Until gave up after {} seconds. The player sees: {}", seconds,
                  ErrandPlayer::DescribeScreen());
    });
    return false;
}

FoundBehaviour Game::First(FoundBehaviour::Tester kind) {
    auto found = SearchScenes(kind, false);
    return found.empty() ? FoundBehaviour() : found.front();
}

void* Game::WaitForWindow(FoundBehaviour::Tester kind) {
    auto isOpen = [&] {
        // If no window is found, the cast gives null and the wait goes on.
        auto* window = dynamic_cast<WindowTransition*>(First(kind).behaviour);
        return window && !window->IsOpening() && !window->IsClosing();
    };
    if (!Until(isOpen)) throw Error("the window did not open");
    return First(kind).target;
}
