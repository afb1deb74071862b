/*
 * Photographs four development tools: the sound test, the verification scene, motion imaging and
 * the quest view. Each exhibit opens its scene or field, brings the tool into a state worth
 * showing, and waits for that state before it takes the picture. Keys and switches are set back
 * afterwards, because they are shared beyond a single exhibit.
 */
#include "engine/input/Input.h"
#include "game/battle/flow/BattleManager.h"
#include "game/devtools/imaging/MotionImagingTestMenuScene.h"
#include "game/devtools/QuestDebugView.h"
#include "game/devtools/SoundTest.h"
#include "game/devtools/verification/VerificationScene.h"
#include "game/ui/CustomButton.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/ShownField.h"

using namespace solvane;

static const Exhibit soundTest("sound-test", [](Gallery& gallery) {
    const ShownScene scene(gallery, "Assets/Scenes/SoundTest");
    // The picture must not show the loading sign, so it waits until the sheets are there.
    gallery.game.Until([] { return !Game::Find<SoundTest>()->object_loading->IsActive(); });
    gallery.Take("");
});

static const Exhibit verification("verification", [](Gallery& gallery) {
    Game& game = gallery.game;
    UseFieldContent();
    const ShownScene shown(gallery, "Assets/Scenes/Verification");
    game.StepFrames(10);
    const auto& scene = *Game::Find<VerificationScene>();
    // Raises the amounts in the first and fourth rows to six. Only the fourth row is then loaded,
    // so the first shows its number alone.
    for (int row : {0, 3})
        for (int i = 0; i < 6; ++i)
            game.fingers.Click(*scene.rows.at(size_t(row)).plus);
    game.fingers.Click(*scene.rows.at(3).action);
    game.StepFrames(30);
    game.fingers.Click(*scene.rows.at(2).action);
    // The line about the parts is the last one expected, so the log is complete when it appears.
    game.Until([&] { return scene.log_text_mesh->text.find("parts") != std::string::npos; });
    gallery.Take("");
    // The first key creates the grid of points and the second shows the statistics. Each key is
    // released again, or it would still be down for whatever runs next.
    for (const char* key : {"<Keyboard>/4", "<Keyboard>/5"}) {
        engine::Input::Set(key, 1);
        game.StepFrames(2);
        engine::Input::Set(key, 0);
    }
    gallery.Take("grid");
});

static const Exhibit motionImaging("motion-imaging", [](Gallery& gallery) {
    Game& game = gallery.game;
    // A player who already has a party is kept, and a new one is made only if there is none.
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "GenerateDynamicPointMaster"});
    const ShownScene shown(gallery, "Assets/Scenes/MotionImagingTestMenu");
    auto& scene = *Game::Find<MotionImagingTestMenuScene>();
    game.StepFrames(10);
    gallery.Take("panel");
    game.fingers.Click(*scene.start_button);
    game.Until([&] { return scene.IsPlaying(); });
    game.StepFrames(60);
    // Space is held until the battle has begun and is released only then, so the press can't be
    // too short to be noticed.
    engine::Input::Set("<Keyboard>/space", 1);
    game.Until([] { return BattleManager::instance()->IsBattleState(); });
    engine::Input::Set("<Keyboard>/space", 0);
    gallery.Take("film");
});

static const Exhibit questDebugView("quest-view", [](Gallery& gallery) {
    ShownField field(gallery, 2);
    QuestDebugView::Switch();
    field.Take("");
    // Switches the view off again, as it would otherwise stay on for later exhibits.
    QuestDebugView::Switch();
});
