/*
 * Provides the content for stories that try out the clips of the adventure player. `UseClipStory`
 * adds a content folder and the master rows that connect story ids with scripts and presets. The
 * templates build a preset and the sequences in code, each under the asset path by which it is
 * found. In a sequence, the name of a track tells which character or object its clips act on, or
 * merely labels the track.
 */
#include "tests/support/ClipStory.h"

#include "engine/assets/Assets.h"
#include "engine/files/Settings.h"
#include "engine/render/Particles.h"
#include "engine/ui/Build.h"
#include "game/adventure/tracks/BlinkClip.h"
#include "game/adventure/tracks/CameraClips.h"
#include "game/adventure/tracks/CharacterClips.h"
#include "game/adventure/tracks/DemoClips.h"
#include "game/adventure/tracks/EyeClips.h"
#include "game/adventure/tracks/FaceClips.h"
#include "game/adventure/tracks/FieldClips.h"
#include "game/adventure/tracks/LookAtClips.h"
#include "game/adventure/tracks/ObjectClips.h"
#include "game/adventure/tracks/OverlayClips.h"
#include "game/adventure/tracks/SoundClips.h"
#include "game/adventure/tracks/SpringClip.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

void UseClipStory() {
    Catalogue::AddFolder(ContentFolder() / "../tests/game/adventure/content");
    // The new rows follow the text of the existing file, so the usual stories remain. That text
    // must end with a line break, or the first new row would join the last old one. Story 91004
    // shares the script of 91003 but has no preset.
    SetMasterRows("AdventureScriptMaster", MasterFile("AdventureScriptMaster") +
                                               "91001,adventure/Script_91001,adventure/Preset_Town\n"
                                               "91002,adventure/Script_91002,adventure/Preset_Clips\n"
                                               "91003,adventure/Script_91003,adventure/Preset_Town\n"
                                               "91004,adventure/Script_91003,\n");
}

// The characters and objects in `people_story`. Some come from the preset of the town.
static const AuthoredTemplate preset_clips("adventure/Preset_Clips", [](SceneObject& root) {
    auto& preset = root.Add<AdventurePresetItemGroup>();
    // Only the `PresetDatas` part is copied. The town is instantiated below `root`, so the objects
    // in the copied lists belong to this preset's own tree.
    static_cast<PresetDatas&>(preset) = AuthoredTemplate::Find("adventure/Preset_Town")
                                            ->Instantiate(root)
                                            .GetRequired<AdventurePresetItemGroup>();
    // The sizes fix the indexes of what is added next. The doll becomes character 4, and the five
    // breads become objects 1 to 5, the numbers that `sequence_things` uses as track names.
    preset.charaItemGroup.resize(4);
    preset.objectModelGroup.resize(1);
    for (int thing = 1; thing <= 5; ++thing) {
        SceneObject& bread = root.AddChild("Bread");
        bread.AddChild("Steam").Add<ParticleSystem>();
        preset.objectModelGroup.emplace_back(&bread);
    }
    SceneObject& point = root.AddChild("Point");
    point.transform.SetLocalPosition({4, 0, 0});
    preset.pointItemGroup = {&point};
    // A character with the components that the clips of field cutscenes need.
    SceneObject& doll = root.AddChild("Doll");
    preset.charaItemGroup.emplace_back(&doll);
    doll.Add<LipSync>();
    doll.Add<DemoLookatControl>().headParts = &doll.AddChild("Head");
    auto& eyes = doll.Add<DemoCharacterEyesInfo>();
    // Both eyes share one object, so whatever turns one eye turns the other as well.
    eyes.eyeL = eyes.eyeR = &doll.AddChild("Eye");
    ui::Text(doll.AddChild("Window"), "MessageText", "");
});

// A colour covers the whole screen: it fades in for two seconds, and out during the third.
static const AuthoredTemplate sequence_frame("adventure/Sequence_Frame", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    // The two numbers are the start and the length in seconds. The clip below, with 2 and 1,
    // therefore runs from second 2 to second 3, directly after this one.
    auto& in = sequence.AddClip<AdvPlayableClip_PostProcessingImage>("Frame", 0, 2);
    in.color = {1, 0.9f, 0.4f, 0.5f};
    in.fadeIn = true;
    sequence.AddClip<AdvPlayableClip_PostProcessingImage>("Frame", 2, 1).fadeOut = true;
});

static const AuthoredTemplate sequence_vanish("adventure/Sequence_Vanish", [](SceneObject& root) {
    root.Add<SequencePlayer>().AddClip<AdvPlayableClip_RenderOut>("Ren", 0, 2).id = 1;
});

static const AuthoredTemplate sequence_remember("adventure/Sequence_Remember", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    // The screen is dark at 0.5 s, exactly when the still begins. The light returns from 0.6 s to
    // 1.1 s, so the change of picture happens in the dark, and the still remains until 1.5 s.
    sequence.AddClip<AdvPlayableClip_Fade>("Dark", 0, 0.5f).is_out = true;
    sequence.AddClip<AdvPlayableClip_Still>("Still", 0.5f, 1).adventureStillMasterID = 2;
    sequence.AddClip<AdvPlayableClip_Fade>("Light", 0.6f, 0.5f);
});

// A sound that begins after nine seconds. If the player skips the story earlier, the sound must still begin.
static const AuthoredTemplate sequence_late("adventure/Sequence_Late", [](SceneObject& root) {
    auto& waves = root.Add<SequencePlayer>().AddClip<AdvSeClip>("Waves", 9, 1);
    waves.cue_sheet = "Sound/story";
    waves.CueName = "se_story_waves";
    waves.loop = true;
});

static const AuthoredTemplate sequence_layers("adventure/Sequence_Layers", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    auto& change = sequence.AddClip<AdvPlayableClip_RenderAlphaChange>("Layer", 0, 0.5f);
    // The alpha goes from 0 to 255 here, so 51 leaves a fifth of the full opacity.
    change.startAlpha = 255;
    change.endAlpha = 51;
    sequence.AddClip<AdvPlayableClip_RenderIn>("Other", 0, 0.5f).id = 1;
    sequence.AddClip<AdvPlayableClip_IgnoreBlink>("Eyes", 0, 0.5f).active = true;
    // The music starts a little later than the other clips but ends with them, at 0.5 s.
    auto& music = sequence.AddClip<AdvBgmClip>("Music", 0.1f, 0.4f);
    music.cue_sheet = "Sound/bgm_story";
    music.CueName = "sv_bgm_story_comic";
});

static const AuthoredTemplate sequence_people("adventure/Sequence_People", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    // Haru's clips follow each other without gaps: each starts when the one before ends, up to 0.9
    // s. Sora's and Ren's clips run during the same time on their own tracks.
    sequence.AddClip<AdvPlayableClip_CharacterPosition>("Haru", 0, 0.1f).position = {2, 0, 35};
    sequence.AddClip<AdvPlayableClip_CharacterAngle>("Haru", 0.1f, 0.1f).angle = {0, 45, 0};
    sequence.AddClip<AdvPlayableClip_CharacterAnimation>("Haru", 0.2f, 0.3f).animationClip =
        "character/motion/Cheer";
    auto& face = sequence.AddClip<AdvPlayableClip_CharacterFacial>("Haru", 0.5f, 0.1f);
    face.Key = "smile";
    face.BlinkMax = 100;
    sequence.AddClip<AdvPlayableClip_CharacterEye>("Haru", 0.6f, 0.1f).targetId = 2;
    auto& look = sequence.AddClip<AdvPlayableClip_CharacterLookAt>("Haru", 0.7f, 0.1f);
    look.targetId = 2;
    look.ignoreBody = true;
    sequence.AddClip<AdvPlayableClip_CharacterSpringActive>("Haru", 0.8f, 0.1f);

    sequence.AddClip<AdvPlayableClip_CharacterFacialEx>("Sora", 0, 0.1f).faceSettingsList = {{"anger", 80}};
    auto& eyes = sequence.AddClip<AdvPlayableClip_CharacterEyeEx>("Sora", 0.1f, 0.1f);
    // Sora's eyes and head get their angles directly, whereas Haru's clips above name a target to
    // look at.
    eyes.directSetting = true;
    eyes.EndParam.LeftEye.angle = eyes.EndParam.RightEye.angle = {0, 20, 0};
    auto& turn = sequence.AddClip<AdvPlayableClip_CharacterLookAtEx>("Sora", 0.2f, 0.1f);
    turn.directSetting = true;
    turn.ratio = 50;
    turn.endAngle = {30, 0, 0};
    sequence.AddClip<AdvPlayableClip_CharacterLookAtControlActive>("Ren", 0, 0.2f).Active = true;
    // `MotionClip` holds the animation itself and not its path, so the animation is loaded while
    // the sequence is built.
    sequence.AddClip<MotionClip>("Sora's body", 0, 0.3f).motion =
        AssetRef<AnimationClip>("character/motion/Cheer").Get();
});

static const AuthoredTemplate sequence_things("adventure/Sequence_Things", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    sequence.AddClip<AdvPlayableClip_ObjectPosition>("1", 0, 0.2f).position = {3, 0, 0};
    // Both objects are taken into the right hand at the same time, but only object 3 is put down
    // again, at 0.2 s when its first clip ends. Object 2 has no such clip.
    for (const char* track : {"2", "3"}) {
        auto& take = sequence.AddClip<AdvPlayableClip_ObjectAttach>(track, 0, 0.2f);
        take.attachType = AdvPlayableClip_ObjectAttach::HAND_R;
        take.attachPresetKey = 1;
    }
    auto& put = sequence.AddClip<AdvPlayableClip_ObjectDetach>("3", 0.2f, 0.2f);
    put.isMove = true;
    put.position = {7, 0, 0};
    sequence.AddClip<AdvPlayableClip_ObjectFadeIn>("4", 0, 0.4f);
    sequence.AddClip<AdvPlayableClip_ObjectFadeout>("5", 0, 0.4f);
});

// The camera clip begins 0.2 s after the beginning of its script block. Until then the camera stays where the
// previous block has left it.
template <class Clip> static Clip& Shot(SceneObject& root) {
    // The returned reference lets each template below set just the values that its kind of clip
    // has.
    return root.Add<SequencePlayer>().AddClip<Clip>("Camera", 0.2f, 0.2f);
}
static const AuthoredTemplate camera("adventure/Sequence_Camera", [](SceneObject& root) {
    auto& shot = Shot<AdvPlayableClip_Camera>(root);
    shot.Postion = {0, 1, 30};
    // The target has the same height and depth as the camera, so the camera looks level along the
    // x axis.
    shot.lookAt = {5, 1, 30};
});
static const AuthoredTemplate camera_pos("adventure/Sequence_CameraPos", [](SceneObject& root) {
    Shot<AdvPlayableClip_CameraPos>(root).Postion = {1, 1, 31};
});
static const AuthoredTemplate camera_angle("adventure/Sequence_CameraAngle", [](SceneObject& root) {
    Shot<AdvPlayableClip_CameraAngle>(root).Angle = {0, 20, 0};
});
static const AuthoredTemplate camera_transform("adventure/Sequence_CameraTransform", [](SceneObject& root) {
    auto& shot = Shot<AdvPlayableClip_CameraTransform>(root);
    shot.Postion = {2, 1, 32};
    shot.Angle = {0, 30, 0};
});

// Clips of field cutscenes. They must work in a story, too.
static const AuthoredTemplate sequence_field("adventure/Sequence_Field", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    // The track is named after the doll in `preset_clips`, which has the lip, eye and look-at
    // components.
    sequence.AddClip<CharacterLipEnable>("Doll", 0, 0.1f).active = false;
    sequence.AddClip<DemoLayerChange_Clip>("Doll", 0, 0.1f).Layer = 5;
    sequence.AddClip<AdvPlayableFieldMoveBehaviour>("Doll", 0, 0.4f).endPos = {0, 0, 3};
    sequence.AddClip<DemoCharacterEye_Clip>("Doll", 0, 0.4f).ValueX = 0.02f;
    SceneObject& target = root.AddChild("Target");
    target.transform.SetPosition({50, 0, 50});
    // The target is a child of the sequence's root, so it exists as long as the sequence does.
    sequence.AddClip<DemoCharacterLookAt_Clip>("Doll", 0, 0.4f).sourceObject = &target;
    auto& line = sequence.AddClip<DemoMessageWindow_Clip>("Doll", 0, 0.4f);
    line.LocalizMessageKey = "ROOF_TEARS";
    line.TypingTime = 10;
    sequence.AddClip<DemoTagClip_FieldObjectActive>("Field", 0, 0.1f).active = true;
    sequence.AddClip<PlayableCharacterClip_Active>("Field", 0, 0.1f);
    auto& sound = sequence.AddClip<DemoSound_Clip>("Sound", 0.1f, 0.4f).sound;
    sound.addressableName = "Sound/story";
    sound.id_string = "se_story_chime";
});

// Four characters speak at once, each with its own motions and moods, in a loop.
static const AuthoredTemplate sequence_everybody("adventure/Sequence_Everybody", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    sequence.loop = true;
    constexpr std::array motions = {"Explain", "Eager", "Nod", "Wave"};
    // There must be as many moods as motions, because `turn` is an index into both.
    constexpr std::array moods = {"smile", "anger", "sorrow", "surprise"};
    constexpr float each = 2;
    for (size_t who = 0; who < motions.size(); ++who) {
        const auto track = [&](const char* what) { return fmt::format("{}{}", what, who); };
        for (size_t step = 0; step < motions.size(); ++step) {
            // Every motion but the first starts 0.3 s early, so that it overlaps the end of the
            // previous one. The second starts at 1.7 s, lasts 2.3 s and ends at 4 s. The first
            // can't start before 0.
            const float start = each * float(step), overlap = step > 0 ? 0.3f : 0;
            // Shifting by `who` gives each character a different motion and mood in every step. In
            // the last step, for example, character 1 has (1 + 3) % 4 = 0, and character 2 has 1.
            const size_t turn = (who + step) % motions.size();
            // The index of the character that `who` looks at: always one of the other three.
            const int listener = int((who + 1 + step % 3) % motions.size());
            auto& body = sequence.AddClip<AdvPlayableClip_CharacterAnimation>(track("Body"), start - overlap,
                                                                              each + overlap);
            body.animationClip = fmt::format("character/motion/{}", motions[turn]);
            auto& face = sequence.AddClip<AdvPlayableClip_CharacterFacialEx>(track("Face"), start, each);
            face.blendIn = 0.4f;
            // All moods are listed, the unused ones with 0, so that the mood of the previous step
            // goes away. The comparison is between pointers, which works because both come from
            // `moods`.
            for (const char* mood : moods)
                face.faceSettingsList.push_back({mood, mood == moods[turn] ? 80.0f : 0.0f});
            sequence.AddClip<AdvPlayableClip_CharacterEyeEx>(track("Eyes"), start, each).targetId = listener;
            auto& look = sequence.AddClip<AdvPlayableClip_CharacterLookAtEx>(track("Head"), start, each);
            look.lookatSetting = true;
            look.ratio = 60;
            look.targetId = listener;
        }
    }
    for (const float side : {-1.0f, 1.0f}) {
        // The shots run from 0 to 6 s and from 2 to 8 s. Together they fill the loop of four steps
        // of 2 s, and they overlap for the four seconds in the middle.
        auto& shot = sequence.AddClip<AdvPlayableClip_Camera>("Camera", side < 0 ? 0 : 2, 6);
        shot.Postion = {side, 1.6f, 32.4f};
        shot.lookAt = {0, 1.25f, 36.4f};
    }
});
