#include "engine/Engine.h"
#include "game/adventure/tracks/SpringClip.h"
#include "tests/support/Doctest.h"

using namespace solvane;

namespace {

// Sequences without a story, as those of a field are.
struct Stage {
    Stage() { sequence.manual = true; }
    // From its start, in one step.
    void Show(float seconds) {
        sequence.Play();
        sequence.Evaluate(seconds);
    }

    Engine engine;
    SceneObject& root = Scene::Open("Stage").Add("Preset");
    AdventurePresetItemGroup& preset = root.Add<AdventurePresetItemGroup>();
    SequencePlayer& sequence = root.AddChild("Sequence").Add<SequencePlayer>();
};

}

TEST_CASE("hair hangs still from a clip on, also when it was cut short") {
    Stage stage;
    auto& springs = stage.root.AddChild("Haru").AddChild("Body").Add<SolvaneSpringManager>();
    stage.sequence.AddClip<AdvPlayableClip_CharacterSpringActive>("Haru", 1, 1);
    stage.sequence.AddClip<AdvPlayableClip_CharacterSpringActive>("Nobody", 0, 1);
    stage.sequence.Bind("Haru", &springs.object());
    stage.Show(0.5f);
    CHECK(springs.Enabled());
    stage.sequence.Finish();
    CHECK_FALSE(springs.Enabled());
}
