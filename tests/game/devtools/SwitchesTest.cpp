/*
 * Checks that debug options change a running game as intended: jumps and hidden layers in a story,
 * skipped parts of the gacha animation, and the quest overlay on a field. The options are shared
 * state outside the game objects. Tests set them directly or through the menu's command function,
 * step frames so that the game reads them, and then look at the objects on screen. Two of the
 * tests also collect logged errors and require that there are none at the end.
 */
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/player/AdventureDebug.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/DebugSwitches.h"
#include "game/data/GameDataAccessor.h"
#include "game/devtools/DebugMenu.h"
#include "game/devtools/DebugStoryEvent.h"
#include "game/devtools/MainCamera.h"
#include "game/devtools/QuestDebugView.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/QuestEventStarters.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/FreeField.h"
#include "tests/support/GachaAnimation.h"
#include "tests/support/MasterContent.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;
using debug_sub_menu::AdvSwitches;

TEST_CASE("a debug option jumps to a chosen part of a running story") {
    FreeField game;
    UseMasterContent(
        {"AdventureScriptMaster", "AdventureBGImageMaster", "AdventureStillMaster", "AdventureMovieMaster"});
    // The log is collected from before the story starts, so the check at the end covers both the
    // jump and the skip.
    const LoggedErrors errors;
    DebugStoryEvent::Start(90001);
    const auto story = [] { return AdventureManager::instance(); };
    REQUIRE(game.Until([&] { return story() && story()->CurrentBlockID() == 1; }));
    // Text that isn't a number must leave the jump unset instead of starting one.
    debug_sub_menu::MenuAdv::ComandFunc("x", {});
    CHECK_FALSE(AdvSwitches::Get().AdvrntuerJumpBlock);
    debug_sub_menu::MenuAdv::ComandFunc("4 9", {});
    // The game clears the jump when it has carried it out, so an empty switch is the signal that
    // the story has arrived.
    CHECK(game.Until([&] { return !AdvSwitches::Get().AdvrntuerJumpBlock; }));
    CHECK(story()->CurrentBlockID() == 5);
    // Another 60 frames show that the story has really stopped there and isn't still skipping
    // ahead.
    game.StepFrames(60);
    CHECK(story()->CurrentBlockID() == 5);

    const AdventureDebug& parts = *Game::Find<AdventureDebug>();
    CHECK(parts.uiCanvas->alpha == 1);
    AdvSwitches::Get() = {.post_effect_off = true,
                          .AdvrntuerCanvasActive = false,
                          .AdvrntuerUICanvasActive = false,
                          .AdvrntuerUIFrontCanvasActive = false};
    Camera& camera = *MainCamera();
    camera.postProcessing = true;
    // Starts as true, so the check below fails if the callback never sees this camera.
    bool had_effects = true;
    // The switch must take effect only while a frame is drawn. The callback sees the value used
    // for drawing, and the camera's own setting must still be true after the frames.
    Camera::BeforeRender().Add([&](Camera& drawn) {
        if (&drawn == &camera) had_effects = drawn.postProcessing;
    });
    game.StepFrames(2);
    // One sum covers three layers: as alpha isn't negative, the sum is 0 only if each of them is
    // 0.
    CHECK(parts.uiCanvas->alpha + parts.uiDebugCanvas->alpha + parts.uiDebugAdvCanvas.at(0)->alpha == 0);
    CHECK(camera.postProcessing);
    CHECK_FALSE(had_effects);

    // Skip the story up to block 999 of its script. This block doesn't exist, so the story is skipped to the
    // end. The next story must not be skipped.
    AdvSwitches::Get() = {};
    debug_sub_menu::MenuAdv::ComandFunc("999", {});
    REQUIRE(game.Until([&] {
        // ListenToStory answers the story's questions. Without answers, the story wouldn't end.
        ListenToStory(game);
        return !story();
    }));
    // A jump left in the switch would also act on the next story, so it must be gone once this one
    // has ended.
    CHECK_FALSE(AdvSwitches::Get().AdvrntuerJumpBlock);
    WaitForField(game);
    CHECK(errors.texts.empty());
}

TEST_CASE("debug options can skip parts of the gacha animation") {
    // Each enum value gets its own game, so a scene left open by one option can't affect the next.
    // CAPTURE names the option in a failure.
    for (const auto& [name, value] : NamesOfEnum(debug_sub_menu::GachaCheck()).names) {
        CAPTURE(name);
        LoggedErrors errors;
        Game game;
        debug_sub_menu::gacha_load_check() = debug_sub_menu::GachaCheck(value);
        if (name == "NO_ALL") {
            UseMasterContent({"StyleMaster"});
            GachaResultData drawn;
            drawn.gacha_style_result_data_list.push_back({1001, true, {}, {}});
            // The end callback sets this flag. Nobody taps in this branch, so the animation has to
            // end without input.
            bool has_ended = false;
            MenuManager::instance()->Open(
                MenuScene::GachaPerformance,
                {._onEndEvent = [&](MenuScene, const MenuSceneResultParameterPtr&) { has_ended = true; }},
                std::make_shared<GachaPerformanceMenuScene::InitParameter>(drawn));
            CHECK(game.Until([&] { return has_ended; }, 10));
        } else {
            GachaAnimation show(game, {1001, 4001});
            // The background scene must be open with every option tried here except NO_BG, so both
            // sides of the comparison are true or both are false.
            CHECK(bool(engine::Scene::FindOpen("3dbg_9001_321_01_gacha")) == (name != "NO_BG"));
            // The comma expression taps and then yields false, so Until keeps tapping once per try
            // until the menu is gone.
            CHECK(game.Until([&] { return !show.Menu() || (show.Tap(), false); }));
        }
        CHECK(errors.texts.empty());
    }
}

TEST_CASE("the debug view shows the progress of a field's quests") {
    FreeField game;
    UseMasterContent({"QuestStepMaster", "MainStoryQuestMaster"});
    // Replaces the player's quests with a single one and steps a frame, because the view writes
    // its text while the game runs.
    const auto told = [&](CurrentQuestParameter quest) {
        PlayerData().current_quest = {quest};
        game.StepFrames(1);
        return Game::Find<QuestDebugView>()->current_main_quest_text->text;
    };
    auto& place = Scene::Active()->Add("Place").Add<CollisionQuestEventObject>();
    place.quest_id = 77;
    place.quest_step = 2;
    // The game's current quest is 1001. The checks below use it at step 2, then at step 99, which
    // reads as cleared, and then use quest 1002, which reads as not accepted.
    GameDataAccessor::instance()->game->quest_id = 1001;
    QuestDebugView::Switch();
    CHECK(told({1001, int(QuestTypes::Main), 2, 0}).starts_with("MainQuestID[1001] Step[2] Field["));
    CHECK(told({1001, int(QuestTypes::Main), 99, 0}).ends_with("をクリアしました."));
    CHECK(told({1002, int(QuestTypes::Main), 1, 0}).ends_with("クエストを受注していない."));
    const auto& places = *Game::Find<QuestDebugView>()->map_quest_text;
    CHECK(places.text.find("Quest[77] Step[2] ⇒CollisionType") != std::string::npos);
    // The second call hides the view but keeps its objects, which is why the text found earlier
    // can still be asked whether it is active.
    QuestDebugView::Switch();
    game.StepFrames(1);
    CHECK_FALSE(places.object().IsActive());
}
