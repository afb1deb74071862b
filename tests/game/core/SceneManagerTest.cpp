/*
 * Drives root scenes and menus through a running game and checks the order in which they open,
 * close and fail. Requests take effect over later frames, so the tests step the game until a state
 * or a noted callback appears and then check histories, sorting orders and the scenes that are
 * left. Small substitute scenes replace the real ones. Two file-wide flags make them fail on
 * demand, so a test that sets a flag has to clear it again.
 */
#include "game/core/SceneManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/Toast.h"
#include "tests/support/Game.h"
#include "tests/support/PlainMenu.h"

using namespace solvane;

namespace {

using Root = SceneManager::Scene;

// Empty stand-ins for scenes of the developer tools.
const AuthoredScene firstRoot("Assets/Scenes/Multiplay", [](engine::Scene&) {});
// Read each time the scene below is built, so changing it also affects later attempts in the same
// test.
bool secondIsBroken = false;
const AuthoredScene secondRoot("Assets/Scenes/Verification", [](engine::Scene&) {
    if (secondIsBroken) throw Error("broken");
});

// Two menus: `low` does nothing, and `broken` fails while it is built or, with `breaksLate`, when it begins.
bool breaksLate = false;
// Tests create this before Game, so that the replacements are in place when the game starts and
// outlive it.
struct PlainMenus {
    const SceneOverride low{"Assets/Scenes/Menu/ARMenu", &BuildPlainMenu};
    const SceneOverride broken{"Assets/Scenes/Menu/CharacterSelectMenu", [](engine::Scene& scene) {
                                   if (!breaksLate) throw Error("broken");
                                   BuildPlainMenu(scene);
                                   scene.Roots().front()->GetRequired<PlainMenu>()._animationPlayer = nullptr;
                               }};
};

Ref<SceneManager> Scenes() { return SceneManager::instance(); }
Root Current() { return Scenes()->GetCurentSceneHistory().scene_design_.scene_; }

// Writes down callbacks as text, such as "a:open a:opened ", so that one comparison checks which
// ones came and in what order. The callbacks point to this object, so it has to stay in place
// while menus can call them.
struct Opener {
    std::string heard;
    bool Heard(std::string_view what) const { return heard.find(what) != heard.npos; }
    MenuSceneCallbacks Callbacks(const std::string& name) {
        auto note = [this, name](const char* what) {
            return [this, name, what] { heard += name + what + " "; };
        };
        return {note("open"), note("opened"), note("close"), note("closed"),
                [this, name](MenuScene, MenuSceneResultParameterPtr) { heard += name + "end "; }};
    }
};

int Order(size_t menu) { return FindAll<PlainMenu>().at(menu)->_canvasList.at(0)->sortingOrder; }

}

TEST_CASE("requested root scenes open in order, and invalid requests between them are skipped") {
    Game game;
    std::vector<Root> met;
    // Notes each change of the root scene while waiting, so that `met` also shows the scenes
    // passed on the way.
    auto arrives = [&](Root root) {
        return game.Until([&] {
            if (met.empty() || met.back() != Current()) met.push_back(Current());
            return Current() == root;
        });
    };
    for (Root root : {Root::DEBUG_MULTIPLAY, Root::DEBUG_MULTIPLAY, Root::MAX, Root::DEBUG_VERIFICATION})
        Scenes()->SetNextScene(root);
    REQUIRE(arrives(Root::DEBUG_VERIFICATION));
    // The game starts at TITLE2, and MAX is passed over without holding up the request behind it.
    CHECK(met == std::vector{Root::TITLE2, Root::DEBUG_MULTIPLAY, Root::DEBUG_VERIFICATION});
    CHECK(Scenes()->GetPreviousSceneHistory().scene_design_.scene_ == Root::DEBUG_MULTIPLAY);
    // One root scene and one scene that stays open across changes. After UnloadCurrentScene below,
    // just the latter is left.
    CHECK(engine::Scene::All().size() == 2);

    // A request for a scene that doesn't exist leaves the present one open.
    Scenes()->SetNextScene(Root::NONE);
    game.StepFrames(5);
    CHECK(engine::Scene::FindOpen("Assets/Scenes/Verification"));

    // These are 18 more changes, which is more than the 16 entries that the history keeps, so the
    // oldest have to drop out.
    for (int i = 0; i < 9; ++i)
        for (Root root : {Root::DEBUG_MULTIPLAY, Root::DEBUG_VERIFICATION})
            Scenes()->SetNextScene(root);
    REQUIRE(arrives(Root::DEBUG_MULTIPLAY));
    REQUIRE(game.Until([&] { return Scenes()->GetSceneHistories().size() == 16; }));
    game.StepFrames(60);
    CHECK(Scenes()->GetSceneHistories().size() == 16);

    REQUIRE(arrives(Root::DEBUG_VERIFICATION));
    game.StepFrames(30);
    // After UnloadCurrentScene, the next change of scenes must not unload the same scene again.
    game.Run(Scenes()->UnloadCurrentScene());
    CHECK(engine::Scene::All().size() == 1);
    Scenes()->SetNextScene(Root::TITLE);
    REQUIRE(arrives(Root::TITLE2));
    CHECK(engine::Scene::All().size() == 2);
}

TEST_CASE("while the game returns to the title, requests for other scenes are ignored") {
    Game game;
    Scenes()->SetNextScene(Root::DEBUG_MULTIPLAY);
    game.StepFrames(2);
    for (Root root : {Root::TITLE, Root::DEBUG_VERIFICATION, Root::TITLE, Root::DEBUG_VERIFICATION})
        Scenes()->SetNextScene(root);
    REQUIRE(game.Until([] { return !Scenes()->IsLeaving(); }));
    CHECK(Current() == Root::TITLE2);
    // A second return to the title would have made TITLE2 the previous scene.
    CHECK(Scenes()->GetPreviousSceneHistory().scene_design_.scene_ == Root::DEBUG_MULTIPLAY);
    Scenes()->SetNextScene(Root::DEBUG_VERIFICATION);
    CHECK(game.Until([] { return Current() == Root::DEBUG_VERIFICATION; }));
}

TEST_CASE("if a root scene can't be opened, a pop-up leads back to the title") {
    Game game;
    secondIsBroken = true;
    Scenes()->SetNextScene(Root::DEBUG_VERIFICATION);
    auto& window = game.WaitForWindow<CommonWindow>();
    // Cleared now, so that later tests can open the scene again.
    secondIsBroken = false;
    CHECK(window._bodyLabel->text.starts_with("画面を開けませんでした"));
    game.fingers.Click(*window._button2);
    REQUIRE(game.Until([] { return engine::Scene::All().size() == 2; }));
    CHECK(Current() == Root::TITLE2);
}

TEST_CASE("a new menu is drawn above the open menus, and callbacks report when the menu opens and closes") {
    const PlainMenus scenes;
    Game game;
    Opener opener;
    auto menus = MenuManager::instance();
    menus->Open(MenuScene::AR, opener.Callbacks("a:"));
    REQUIRE(game.Until([&] { return opener.heard == "a:open a:opened "; }));
    // Without menus the order is 1000, and each open menu adds 200, which gives 1200 for the first
    // and 1400 for the second.
    CHECK(Order(0) == 1200);
    menus->Open(MenuScene::AR, opener.Callbacks("b:"));
    REQUIRE(game.Until([&] { return opener.heard.ends_with("b:opened "); }));
    CHECK(Order(1) == 1400);
    CHECK(menus->IsEnableMenuScene(MenuScene::AR));

    opener.heard.clear();
    FindAll<PlainMenu>().at(1)->Close();
    REQUIRE(game.Until([&] { return opener.heard == "b:close b:closed b:end "; }));
    CHECK(menus->GetSortingOrder() == 1200);

    // A new root scene removes all menus without calling their callbacks, so `heard` stays the same.
    Scenes()->SetNextScene(Root::DEBUG_MULTIPLAY);
    REQUIRE(game.Until([] { return Current() == Root::DEBUG_MULTIPLAY; }));
    CHECK(opener.heard == "b:close b:closed b:end ");
    CHECK(menus->GetSortingOrder() == 1000);
    CHECK(FindAll<PlainMenu>().empty());
}

TEST_CASE("a menu that is opened without a fade doesn't darken the screen") {
    const PlainMenus scenes;
    Game game;
    Opener opener;
    MenuManager::instance()->Open(MenuScene::AR, opener.Callbacks("a:"), nullptr, false);
    bool is_dark = false;
    REQUIRE(game.Until([&] {
        // Collects over the frames, since a fade could start and end again before the menu has
        // opened.
        is_dark |= UIManager::instance()->GetFadeState() != Fade::State::Idle;
        return opener.Heard("a:opened");
    }));
    CHECK_FALSE(is_dark);
}

TEST_CASE("the screen below a menu is hidden until the menu closes") {
    const PlainMenus scenes;
    Game game;
    std::string heard;
    // The callback gets false when the screen below has to hide and true when it appears again.
    // The visit isn't done before both calls were made.
    const auto visit = MenuManager::instance()->ShowMenuModal(
        MenuScene::AR, nullptr, [&](bool shown) { heard += shown ? "shown " : "hidden "; });
    REQUIRE(game.Until([&] { return heard == "hidden "; }));
    FindAll<PlainMenu>().at(0)->Close();
    REQUIRE(game.Until([&] { return visit.IsDone(); }));
    CHECK(heard == "hidden shown ");
}

TEST_CASE("a menu opens and closes even if the screen below fails to hide and to appear again") {
    const PlainMenus scenes;
    Game game;
    LoggedErrors errors;
    const auto visit =
        MenuManager::instance()->ShowMenuModal(MenuScene::AR, nullptr, [](bool) { throw Error("broken"); });
    // The first error comes from hiding, the second from showing again after Close. Both are
    // logged, and neither stops the visit.
    REQUIRE(game.Until([&] { return errors.texts.size() == 1; }));
    FindAll<PlainMenu>().at(0)->Close();
    CHECK(game.Until([&] { return visit.IsDone(); }));
    CHECK(FindAll<PlainMenu>().empty());
    CHECK(errors.texts.size() == 2);
}

TEST_CASE("if one of several requested menus fails to open, the other menus still open") {
    const PlainMenus scenes;
    Game game;
    LoggedErrors errors;
    Opener opener;
    auto menus = MenuManager::instance();
    // The three requests are made before another frame runs, with the broken menu in the middle,
    // so its failure has to let the next one through.
    menus->Open(MenuScene::AR, opener.Callbacks("a:"));
    menus->Open(MenuScene::CharacterSelect, opener.Callbacks("x:"));
    menus->Open(MenuScene::AR, opener.Callbacks("b:"));
    REQUIRE(game.Until([&] {
        return FindAll<PlainMenu>().size() == 2 && opener.Heard("b:opened") && opener.Heard("x:end");
    }));
    CHECK(menus->IsEnableMenuScene(MenuScene::AR));
    CHECK_FALSE(menus->IsEnableMenuScene(MenuScene::CharacterSelect));
    // This is 1000 plus 200 for each of the two open menus, so the failed one takes up no place.
    CHECK(menus->GetSortingOrder() == 1400);
    CHECK(errors.texts.size() == 1);
    // This request throws right away instead of failing later, and it leaves the order as it was.
    CHECK_THROWS_AS(menus->Open(MenuScene::StyleLevelBonus), Error);
    CHECK(menus->GetSortingOrder() == 1400);
}

TEST_CASE("if a menu fails to open, a message is shown and the menu's closing callbacks are called") {
    const PlainMenus scenes;
    Game game;
    LoggedErrors errors;
    Opener opener;
    breaksLate = true;
    const auto music = SoundManager::instance()->GetPlayingInfo();
    MenuManager::instance()->Open(MenuScene::CharacterSelect, opener.Callbacks("x:"));
    // There is no "x:opened", as the failure comes first, yet the closing is still reported. CHECK
    // goes on after a failed comparison, so the flag is cleared even then.
    CHECK(game.Until([&] { return opener.heard == "x:open x:close x:closed x:end "; }));
    breaksLate = false;
    CHECK(SoundManager::instance()->GetPlayingInfo() == music);
    CHECK(Game::Find<Toast>());
    CHECK(FindAll<PlainMenu>().empty());
    CHECK(MenuManager::instance()->GetSortingOrder() == 1000);
    CHECK(errors.texts.size() == 1);
}
