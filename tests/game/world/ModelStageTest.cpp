/*
 * Checks that a stage which loads characters over several frames ends up with the one requested
 * last, and reports each finished change once. Requests are made faster than they can load, then
 * frames run until a condition holds or a limit is reached.
 */
#include "game/world/ModelStage.h"
#include "tests/support/GameState.h"

using namespace solvane;

TEST_CASE("a model stage shows only the character that was requested last") {
    GameState state;
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterGalleryMaster",
                      "CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster"});
    state.System().costume = {9101};
    // Runs at most 60 frames and returns whether the condition holds in the end. With `never` it
    // runs the full 60, which gives unwanted late results time to appear.
    const auto steps = [&](const auto& until) {
        for (int i = 0; i < 60 && !until(); ++i)
            state.engine.Step();
        return until();
    };
    const auto never = [] { return false; };
    SceneObject& stand = Scene::Open("Menu").Add("Stand");
    auto& stage = stand.Add<ModelStage>();
    int times_shown = 0;
    stage.shown.Add([&] { ++times_shown; });
    const auto is_there = [&] { return stage.GetMotionPlayer() != nullptr; };
    for (int style : {1001, 2001, 3001})
        stage.Show(style);
    REQUIRE(steps(is_there));
    steps(never);
    CHECK(stand.Children().size() == 1);
    CHECK(times_shown == 1);

    const auto person = stage.Model();
    // The stage already shows style 3001, so this call changes nothing.
    stage.Show(3001);
    // The new costume is put on the same model.
    stage.Show(3001, {{.costumeId = 9101, .dress = true}});
    REQUIRE(steps([&] { return times_shown == 2; }));
    CHECK(stage.Model() == person);

    stage.Show(1001);
    // Clear comes before any frame has run, so style 1001 must neither appear nor be counted as
    // shown.
    stage.Clear();
    steps(never);
    CHECK(stand.Children().empty());
    CHECK(times_shown == 2);
}
