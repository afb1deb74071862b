#include "engine/core/Random.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureSelectController.h"
#include "game/adventure/player/AdventureMenu.h"
#include "game/adventure/player/AdventureMessageWindow.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/field/events/FieldStory.h"
#include "game/ui/SystemUI.h"
#include "tests/support/FieldGame.h"
#include "tests/support/MasterContent.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

struct StoryGame : FieldGame {
    StoryGame() {
        UseMasterContent({"AdventureScriptMaster", "AdventureBGImageMaster", "AdventureStillMaster",
                          "AdventureCharacterMaster", "AdventureMovieMaster"});
        hud.SetController();
        PlayUntil([&] { return hud.visibility->IsWaiting(); });
    }
    // False when it never ends.
    bool Play(int script_id, FunctionRef<void()> act) {
        const Task<> played = story->Play(script_id);
        return PlayUntil(
            [&] {
                if (Manager() && Manager()->IsUpdate()) act();
                return played.IsDone();
            },
            120);
    }
    static Ref<AdventureManager> Manager() { return AdventureManager::instance(); }
    std::string Shown() {
        const auto* window = Find<AdventureMessageWindow>();
        return window && window->messageWindow->IsActive() ? window->messageText->text : "";
    }
    void Tap() {
        if (auto* choice = Find<AdventureSelectButton>())
            fingers.Click(*choice->button);
        else if (auto* menu = Find<AdventureMenu>())
            fingers.Click(*menu->Adv_TapArea);
    }
    // What a player notices of the field.
    std::string Field() {
        std::string look;
        const auto add = [&](std::string_view what, auto value) {
            look += fmt::format("{} {}\n", what, value);
        };
        for (const auto& root : Scene::FindOpen("Field")->Roots())
            root->Visit([&](const SceneObject& object) {
                if (!object.IsActive()) add("hidden", object.name);
                return object.IsActive();
            });
        const auto input = SolvaneActionsAssessor::instance();
        add("input", int(input->GetCurrentActionMapID()));
        add("steered by", input->GetCurrentControllerData()->GetKey());
        add("buttons", CustomButton::InputEnabled());
        add("fade", int(UIManager::instance()->GetFadeState()));
        add("music", SoundManager::instance()->GetPlayingInfo().cueName);
        add("loading", UIManager::instance()->SystemUI()->_loadUICtrl->IsShown());
        const Transform& player = hud.GetPlayerTransform()->transform;
        add("player", fmt::format("{:.1f} {:.1f}", player.Position().x, player.Position().z));
        return look;
    }

    Own<FieldStory> story = Make<FieldStory>();
};

}

TEST_CASE("every story comes to its end, however the player taps, and gives the field back") {
    StoryGame game;
    game.FieldGame::Play(60);
    const std::string before = game.Field();
    const std::pair<const char*, std::function<void()>> players[] = {
        {"is impatient", [&] { game.Tap(); }},
        {"taps now and then",
         [&] {
             if (Random::Below(12) == 0) game.Tap();
         }},
        {"skips", [&] {
             if (Random::Below(60) == 0) Game::Find<AdventureSceneProcessController>()->Skip();
             if (Game::Find<AdventureSelectButton>()) game.Tap();
         }}};
    for (const std::string& script : MasterColumn("AdventureScriptMaster.id"))
        for (const auto& [player, act] : players) {
            INFO(script, " for one who ", player);
            REQUIRE(game.Play(std::stoi(script), act));
            game.FieldGame::Play(30);
            CHECK(game.Field() == before);
        }
}
