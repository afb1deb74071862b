#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureMessageTextController.h"
#include "game/adventure/player/AdventureMenu.h"
#include "game/adventure/player/AdventureMessageWindow.h"
#include "game/core/UIManager.h"
#include "game/field/events/FieldStory.h"
#include "game/ui/SystemUI.h"
#include "tests/support/FieldGame.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

struct StoryGame : FieldGame {
    StoryGame() {
        UseMasterContent({"AdventureScriptMaster", "AdventureBGImageMaster", "AdventureStillMaster",
                          "AdventureCharacterMaster", "AdventureMovieMaster"});
        PlayUntil([&] { return hud.visibility->IsWaiting(); });
    }
    Task<> Begin(int script_id) {
        Task<> played = story->Play(script_id);
        REQUIRE(PlayUntil([&] { return Manager() && Manager()->IsUpdate() && !IsLoading(); }));
        return played;
    }
    static Ref<AdventureManager> Manager() { return AdventureManager::instance(); }
    static bool IsLoading() { return UIManager::instance()->SystemUI()->_loadUICtrl->IsShown(); }
    std::string Shown() {
        const auto* window = Find<AdventureMessageWindow>();
        return window && window->messageWindow->IsActive() ? window->messageText->text : "";
    }

    Own<FieldStory> story = Make<FieldStory>();
};

}

TEST_CASE("a story types its messages, goes on at taps, and gives the field back") {
    StoryGame game;
    const auto played = game.Begin(90001);
    CHECK(game.PlayUntil([&] { return game.Shown().find("ここが") != std::string::npos; }));
    while (!played.IsDone()) {
        game.fingers.Click(*Game::Find<AdventureMenu>()->Adv_TapArea);
        game.Play(20);
        MESSAGE(game.Shown());
    }
}
