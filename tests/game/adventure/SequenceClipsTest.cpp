/*
 * Checks what the clips of a story's sequences do to sounds, lights, images and field objects, in
 * two kinds of setup. `Stage` builds one sequence by hand and evaluates it at chosen times, so a
 * test can look at the moment before, during or after a clip. `Telling` plays whole sequences by
 * key through the timeline, in small steps, and turns the audible sounds into a string for the
 * tests to compare. Those keys are the names of the two templates below, and their blocks are
 * added and loaded before the timeline begins them.
 */
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Ranges.h"
#include "engine/Engine.h"
#include "engine/render/Effects.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureResourceManager.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/adventure/player/AdventureSounds.h"
#include "game/adventure/player/AdventureTimeline.h"
#include "game/adventure/player/AdventureVoices.h"
#include "game/adventure/tracks/FieldClips.h"
#include "game/adventure/tracks/OverlayClips.h"
#include "game/adventure/tracks/SpringClip.h"
#include "game/adventure/tracks/VolumeClip.h"
#include "game/platform/GameDefine.h"
#include "game/world/ObjectManager.h"
#include "tests/support/Doctest.h"

using namespace solvane;

namespace {

// Plays a single sequence of clips, without a story. The sequence advances only when a test tells it to.
struct Stage {
    Stage() { sequence.manual = true; }
    // Restarts the sequence, and jumps to the time `seconds` in one step.
    void Show(float seconds) {
        sequence.Play();
        // `Evaluate` takes a step, not a point in time. Right after the restart both are the same,
        // but later calls add up: `Show(0.5f)` followed by `Evaluate(1)` leads to 1.5 seconds.
        sequence.Evaluate(seconds);
    }

    // Members are initialised from top to bottom. The engine comes first because the scene is
    // opened by the next initialiser, and `root` must exist before components are added to it.
    Engine engine;
    SceneObject& root = Scene::Open("Stage").Add("Preset");
    AdventurePresetItemGroup& preset = root.Add<AdventurePresetItemGroup>();
    SequencePlayer& sequence = root.AddChild("Sequence").Add<SequencePlayer>();
};

// The components that play a story's sequences of clips.
struct Telling {
    explicit Telling(std::initializer_list<const char*> sequences) {
        manager.adventureSceneController = &player.Add<AdventureSceneProcessController>();
        for (const char* key : sequences)
            blocks.ScriptBlockAdd(std::make_shared<AdventureScriptBlock>(Block(key)));
        // Loading comes after the blocks are added. A test that adds another block later has to
        // call `Load` again.
        Load();
    }
    void Load() {
        const Task<> loaded = resources.LoadResource();
        engine.StepUntil([&] { return loaded.IsDone(); });
    }
    static AdventureScriptBlock Block(const char* key) {
        AdventureScriptBlock block;
        block.AddressableKey_Timeline.key = key;
        return block;
    }
    void Begin(const char* key, float seconds) {
        // The timeline gets a new block here, which has just its key in common with the block
        // added by the constructor.
        timeline.Begin(Block(key));
        Play(seconds);
    }
    // Plays for `seconds`, and returns the sounds that are audible at the end: effects first, then music.
    std::string Play(float seconds) {
        // `Play(0.4f)` makes about 20 steps. `Play(0)` makes none and just reports what is audible
        // now.
        for (float time = 0; time < seconds; time += 0.02f)
            timeline.PlayableUpdate(0.02f);
        std::string heard;
        // Keeps the part of a cue's name after the last underscore: "se_story_birds" becomes
        // "birds ". Sorting whole names puts effects before music, because "se_" comes before
        // "sv_". A name without an underscore would be kept whole, since `npos + 1` is 0.
        for (const std::string& cue : Sorted(PlayingSounds()))
            heard += cue.substr(cue.rfind('_') + 1) + " ";
        return heard;
    }
    static std::vector<std::string> Sorted(std::vector<std::string> all) {
        std::ranges::sort(all);
        return all;
    }

    Engine engine;
    SceneObject& root = Scene::Open("Story").Add("Story");
    AdventureManager& manager = root.Add<AdventureManager>();
    AdventureScriptBlockController& blocks = root.Add<AdventureScriptBlockController>();
    AdventureResourceManager& resources = root.Add<AdventureResourceManager>();
    SceneObject& player = root.AddChild("Player");
    AdventureTimeline& timeline = player.Add<AdventureTimeline>();
    AdventureSounds& sounds = player.Add<AdventureSounds>();
};

// Adds a clip whose cue sheet follows from the cue's name: names that contain "bgm" belong to the
// music sheet, others to the effects sheet. An `out` of 0 means that no fade-out is set. The clip
// is returned so that the caller can change more of it, such as `loop`.
template <class Clip>
Clip& Cue(SequencePlayer& sequence, const char* cue, float start, float seconds, float out = 0) {
    Clip& clip = sequence.AddClip<Clip>(cue, start, seconds);
    clip.cue_sheet = std::string(cue).find("bgm") == std::string::npos ? "Sound/story" : "Sound/bgm_story";
    clip.CueName = cue;
    clip.blendOut = out;
    return clip;
}

}

// The clips differ in what should happen when they end. "birds" and "waves" both loop for one
// second, but only "waves" has a fade-out. Of the two pieces of music at 3 seconds, only "evening"
// has one. The test ends this sequence before 3 seconds, so these clips show what an early end
// does to sounds that are not yet due.
static const AuthoredTemplate street("Test/Street", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    Cue<AdvSeClip>(sequence, "se_story_birds", 0, 1).loop = true;
    Cue<AdvSeClip>(sequence, "se_story_waves", 0, 1, 0.4f).loop = true;
    Cue<AdvSeClip>(sequence, "se_story_dash", 0.5f, 1);
    Cue<AdvSeClip>(sequence, "se_story_chime", 3, 1);
    Cue<AdvBgmClip>(sequence, "sv_bgm_story_comic", 3, 1);
    Cue<AdvBgmClip>(sequence, "sv_bgm_story_evening", 3, 1, 0.5f);
});
// Uses the cue "birds" again, this time with a fade-out, to show that a later sequence can end a
// loop that an earlier one left playing.
static const AuthoredTemplate night("Test/Night", [](SceneObject& root) {
    Cue<AdvSeClip>(root.Add<SequencePlayer>(), "se_story_birds", 0, 1, 0.5f);
});

TEST_CASE("after a story sequence, the music keeps playing unless a fade-out is set") {
    Telling story({"Test/Street", "Test/Night"});
    story.Begin("Test/Street", 0);
    CHECK(story.Play(0.3f) == "birds waves ");
    CHECK(story.Play(0.4f) == "birds dash waves ");
    // At about 1.1 seconds "waves" has ended with its clip, while "birds", which has no fade-out,
    // loops on past the clip's end.
    CHECK(story.Play(0.4f) == "birds dash ");
    // Music without a fade-out plays on after its sequence, so it must start even if the sequence ends early.
    // Here `Begin("")` ends "Test/Street" before the music "comic" is due.
    story.Begin("", 0.1f);
    // Of the sounds due at 3 seconds, only "comic" has started. The effect "chime" and the music
    // "evening", which has a fade-out, are left out.
    CHECK(story.Play(0) == "birds comic ");
    story.Begin("Test/Street", 0.3f);
    CHECK(story.Play(0) == "birds waves comic ");
    story.Begin("Test/Night", 0.8f);
    CHECK(story.Play(0) == "birds comic ");
    // Now about 1.2 seconds into "Test/Night", whose "birds" clip ended at 1 second. Its fade-out
    // silences the birds, and the music from the first sequence still plays.
    CHECK(story.Play(0.4f) == "comic ");
    story.sounds.FadeMusic(0.5f);
    // The fade takes 0.5 seconds: after 0.3 the music is still audible, and after 0.6 it is gone.
    // The sounds are updated directly, because `Play(0)` doesn't advance them.
    story.sounds.PlayableUpdate(0.3f);
    CHECK(story.Play(0) == "comic ");
    story.sounds.PlayableUpdate(0.3f);
    CHECK(story.Play(0) == "");
    story.timeline.End();
    story.sounds.End();
    CHECK(story.Play(0) == "");
}

TEST_CASE("a story's voice clip is found by name, or by number if the name is unknown") {
    Telling story({});
    auto& voices = story.player.Add<AdventureVoices>();
    voices.VoiceDeformer = &story.player.Add<LipSync>();
    story.manager.VoiceAsset = &story.player.Add<SoundSource>();
    auto block = std::make_shared<AdventureScriptBlock>();
    for (const char* name : {"vo_level_up", "vo_nothing"}) {
        // This reference is valid only until the next `emplace_back`, which may move the list's
        // elements. Pointers to the elements are therefore taken after the list is complete.
        auto& voice = block->voiceInfos.emplace_back();
        voice.addressableName = "Sound/voice_system";
        voice.id_string = name;
    }
    story.blocks.ScriptBlockAdd(block);
    story.Load();
    // The first name exists in the cue sheet. The second doesn't, so the greeting is found by
    // number. It is also the only sound heard, so a new voice replaces the one before it.
    for (const auto& [line, heard] : {std::pair(0, "up "), {1, "greeting "}}) {
        voices.Execute({block, &block->voiceInfos[size_t(line)]});
        CHECK(voices.IsBusy());
        CHECK(story.Play(0) == heard);
    }
    voices.Finish();
    CHECK_FALSE(voices.IsBusy());
    CHECK(story.Play(0) == "");
}

TEST_CASE("if the player skips a story clip, the clip still switches off the character's hair physics") {
    Stage stage;
    auto& springs = stage.root.AddChild("Haru").AddChild("Body").Add<SolvaneSpringManager>();
    stage.sequence.AddClip<AdvPlayableClip_CharacterSpringActive>("Haru", 1, 1);
    // Nothing is bound to "Nobody". This clip is running at 0.5 seconds, so it shows that a clip
    // without a target does no harm.
    stage.sequence.AddClip<AdvPlayableClip_CharacterSpringActive>("Nobody", 0, 1);
    stage.sequence.Bind("Haru", &springs.object());
    stage.Show(0.5f);
    CHECK(springs.Enabled());
    // The clip for "Haru" starts at 1 second and hasn't been reached yet. `Finish` must still
    // apply its effect.
    stage.sequence.Finish();
    CHECK_FALSE(springs.Enabled());
}

TEST_CASE("a story clip fades a post-processing effect in at the clip's start and out at the clip's end") {
    Stage stage;
    std::vector<EffectsVolume*> lights;
    for (int light = 0; light < 2; ++light) {
        lights.push_back(&stage.root.AddChild("Light").Add<EffectsVolume>());
        // The weight differs from 1 to show that a fade scales the light's own weight: halfway
        // through a fade it is 0.5 * 0.8 = 0.4.
        lights.back()->weight = 0.8f;
        stage.preset.volumeItemGroup.emplace_back(&lights.back()->object());
    }
    auto& clip = stage.sequence.AddClip<AdvPlayableClip_Volume>("Light", 0, 4);
    // With `AllHide`, the preset's other light is switched off, as the last check shows.
    clip.AllHide = true;
    const auto weight = [&](float time) {
        stage.Show(time);
        return lights[0]->weight;
    };
    clip.blendOut = 1;
    CHECK(weight(2) == doctest::Approx(0.8f));
    CHECK(weight(3.5f) == doctest::Approx(0.4f));
    CHECK(weight(5) == doctest::Approx(0));
    clip.blendOut = 0;
    clip.blendIn = 1;
    // The weight was 0 at the previous check. The expected 0.4 is still half of 0.8, so the clip
    // must start from the light's original weight and not from the current one.
    CHECK(weight(0.5f) == doctest::Approx(0.4f));
    stage.sequence.Finish();
    CHECK(lights[0]->weight == doctest::Approx(0.8f));
    CHECK(lights[0]->IsActive());
    CHECK_FALSE(lights[1]->IsActive());
}

TEST_CASE("a sequence's clips can change images and objects in the field") {
    Stage stage;
    SceneObject& thing = stage.root.AddChild("Thing");
    SceneObject& part = thing.AddChild("Part");
    part.Add<Rect>();
    auto& image = part.Add<Image>();
    auto& fade = stage.sequence.AddClip<AdvPlayableClip_RenderAlphaChange>("Image", 0, 2);
    // Alpha is given from 0 to 255 here, but from 0 to 1 in the image. After a quarter of the clip
    // it is 255 - 0.25 * 204 = 204, which is 0.8. At the end it is 51 / 255 = 0.2.
    fade.startAlpha = 255;
    fade.endAlpha = 51;
    // The clip is bound to "Thing", but the test looks at the child "Part", so the layer has to
    // reach the children too. At 0.5 seconds this clip hasn't started, and the layer is still 0.
    stage.sequence.AddClip<DemoLayerChange_Clip>("Thing", 1, 1).Layer = 5;
    stage.sequence.AddClip<AdvPlayableFieldMoveBehaviour>("Way", 0, 2);
    stage.sequence.Bind("Image", &image);
    stage.sequence.Bind("Thing", &thing);
    stage.sequence.Bind("Way", &thing);
    stage.Show(0.5f);
    CHECK(image.color.a == doctest::Approx(0.8f));
    CHECK(thing.transform.LocalPosition().z == doctest::Approx(-3.75f));
    CHECK(part.layer == 0);
    stage.sequence.Finish();
    CHECK(image.color.a == doctest::Approx(0.2f));
    CHECK(thing.transform.LocalPosition().z == doctest::Approx(0));
    CHECK(part.layer == 5);
}

TEST_CASE("a clip that hides the field's objects also hides objects that are added during the sequence") {
    Stage stage;
    stage.root.AddChild("World").Add<ObjectManager>();
    SceneObject& door = stage.root.AddChild("Door");
    SceneObject& other = stage.root.AddChild("Other");
    door.tag = GameDefine::FIELD_OBJECT_TAG;
    stage.sequence.AddClip<DemoTagClip_FieldObjectActive>("Doors", 0, 1);
    stage.sequence.AddClip<DemoTagClip_FieldObjectActive>("Doors", 2, 1).active = true;
    stage.Show(0.5f);
    // This object is added while the sequence hides the field's objects.
    SceneObject& chest = stage.root.AddChild("Chest");
    chest.tag = GameDefine::FIELD_OBJECT_TAG;
    // Now at 1.5 seconds, between the two clips: the objects stay hidden after the first clip has
    // ended. The next step leads to 2.5 seconds, inside the clip that shows them again. "Other"
    // has no tag and is never touched.
    stage.sequence.Evaluate(1);
    CHECK_FALSE(door.IsActive());
    CHECK_FALSE(chest.IsActive());
    CHECK(other.IsActive());
    stage.sequence.Evaluate(1);
    CHECK(door.IsActive());
    CHECK(chest.IsActive());
}
