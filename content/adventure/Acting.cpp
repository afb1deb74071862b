#include "engine/core/Text.h"
#include "engine/scene/Template.h"
#include "game/adventure/tracks/BlinkClip.h"
#include "game/adventure/tracks/CharacterClips.h"
#include "game/adventure/tracks/EyeClips.h"
#include "game/adventure/tracks/FaceClips.h"
#include "game/adventure/tracks/LookAtClips.h"
#include "game/adventure/tracks/ObjectClips.h"
#include "game/adventure/tracks/OverlayClips.h"
#include "game/adventure/tracks/SoundClips.h"

using namespace solvane;

namespace {

struct Mood {
    float smile = 0, anger = 0, sorrow = 0, surprise = 0, eyebrow = 0;
    // The rotation of the eyes, in degrees.
    std::optional<glm::vec3> eyes;
    // The head's rotation, in degrees and with the axes of `AdventureLookatControl::Angle`. If empty, the
    // head follows the look target.
    std::optional<glm::vec3> head;
};
const std::map<std::string, Mood> moods = {
    {"calm", {}},
    {"smile", {.smile = 90}},
    {"anger", {.anger = 90}},
    {"sorrow", {.sorrow = 90, .head = {{0, 0, 14}}}},
    {"surprise", {.surprise = 90}},
    {"think", {.sorrow = 20, .eyebrow = 50, .eyes = {{-20, 30, 0}}, .head = {{-8, 6, -8}}}},
    {"shy", {.smile = 35, .sorrow = 35, .eyes = {{22, -25, 0}}, .head = {{10, -6, 12}}}}};
constexpr std::array gestures = {"Bow",   "Eager", "Explain", "Nod",  "Point",
                                 "Shake", "Shrug", "Startle", "Wave", "Wonder"};

// A start time, in seconds, that a sequence rarely reaches by playing. Clips with this start time take effect
// when the next message appears, because the sequence then jumps to its end.
constexpr float next_message = 60;

// Adds clips that show a mood on a character's face. `who` is appended to the names of the clips' tracks, so
// that a second character can have separate tracks.
void ShowMood(SequencePlayer& sequence, const Mood& mood, const std::string& who = "") {
    constexpr float change = 0.25f;
    auto& face = sequence.AddClip<AdvPlayableClip_CharacterFacialEx>("Face" + who, 0, change);
    face.blendIn = change;
    face.faceSettingsList = {{"smile", mood.smile},
                             {"anger", mood.anger},
                             {"sorrow", mood.sorrow},
                             {"surprise", mood.surprise},
                             {"eyebrow", mood.eyebrow}};
    auto& eyes = sequence.AddClip<AdvPlayableClip_CharacterEyeEx>("Eyes" + who, 0, change);
    eyes.directSetting = true;
    eyes.initFlag = !mood.eyes;
    if (mood.eyes) eyes.EndParam.LeftEye.angle = eyes.EndParam.RightEye.angle = *mood.eyes;
    if (!mood.head) return;
    auto& head = sequence.AddClip<AdvPlayableClip_CharacterLookAtEx>("Eyes" + who, change, 0.5f);
    head.directSetting = head.charaAngleMode = true;
    head.ratio = 60;
    head.endAngle = *mood.head;
    // With the next message, the head follows the look target again.
    sequence.AddClip<AdvPlayableClip_CharacterLookAtControlActive>("Eyes" + who, next_message, 1);
}

void MakeGesture(SequencePlayer& sequence, const std::string& name, const std::string& who = "") {
    constexpr float softness = 0.25f;
    const AssetRef<AnimationClip> motion = "character/motion/" + name;
    auto& gesture = sequence.AddClip<AdvPlayableClip_CharacterAnimation>("Body" + who, 0, motion->length);
    gesture.animationClip = motion;
    gesture.blendIn = softness;
    sequence.AddClip<AdvPlayableClip_CharacterAnimation>("Body" + who, motion->length - softness, 1)
        .animationClip = "character/motion/Idle";
}

void HoldOut(SequencePlayer& sequence) {
    auto& hands = sequence.AddClip<AdvPlayableClip_CharacterAnimation>("Body", 0, next_message);
    hands.animationClip = "character/motion/Give";
    hands.blendIn = 0.25f;
    sequence.AddClip<AdvPlayableClip_CharacterAnimation>("Body", next_message, 1).animationClip =
        "character/motion/Idle";
}

}

// A character hears a distant shout and is startled. A mark appears above the character.
static SequencePlayer& HearShout(SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    ShowMood(sequence, moods.at("surprise"));
    MakeGesture(sequence, "Startle");
    sequence.AddClip<AdvPlayableClip_UIObjectActive>("Mark", 0.2f, 1.4f).localPosition = {110, 250};
    for (const auto& [sheet, cue] :
         {std::pair("Sound/voice_battle_enemy", "vo_btl_goad"), {"Sound/story", "se_story_surprise"}}) {
        auto& sound = sequence.AddClip<AdvSeClip>(cue, 0, 2);
        sound.cue_sheet = sheet;
        sound.CueName = cue;
    }
    return sequence;
}
static const AuthoredTemplate sequence_startled("adventure/Sequence_Startled",
                                                [](SceneObject& root) { HearShout(root); });
// Does the same as Sequence_Startled, and fades out the music.
static const AuthoredTemplate sequence_alarmed("adventure/Sequence_Alarmed", [](SceneObject& root) {
    auto& silence = HearShout(root).AddClip<AdvKeepBgmClip>("Music", 0, 0.8f);
    silence.blendOut = silence.length;
});

// A character comes running, and can't stop.
static const AuthoredTemplate sequence_dash("adventure/Sequence_Dash", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    ShowMood(sequence, moods.at("surprise"));
    auto& steps = sequence.AddClip<AdvSeClip>("Steps", 0, 0.7f);
    steps.cue_sheet = "Sound/story";
    steps.CueName = "se_story_dash";
});

// The character closes both eyes and makes a wish, until the next message.
static const AuthoredTemplate sequence_wish("adventure/Sequence_Wish", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    ShowMood(sequence, moods.at("smile"));
    constexpr float change = 0.15f, begin = 0.5f;
    for (const auto& [start, closed] :
         {std::pair(begin - change, 0.0f), {begin, 120.0f}, {next_message, 0.0f}}) {
        auto& lids = sequence.AddClip<AdvPlayableClip_CharacterFacial>("Face", start, change);
        lids.Key = "_Blink";
        lids.BlinkMax = closed;
        lids.blendIn = start < begin ? 0 : change;
    }
    sequence.AddClip<AdvPlayableClip_IgnoreBlink>("Blinking", next_message + change, change);
});

// The character blows out the candle on a bread roll.
static const AuthoredTemplate sequence_blow("adventure/Sequence_Blow", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    ShowMood(sequence, moods.at("surprise"));
    sequence.AddClip<AdvPlayableClip_ObjectFadeout>("Candle", 0.7f, 0.4f);
});

// The character takes an object from another character, and holds it.
static void Take(SceneObject& root, const char* mood, int who) {
    auto& sequence = root.Add<SequencePlayer>();
    ShowMood(sequence, moods.at(mood));
    HoldOut(sequence);
    auto& take = sequence.AddClip<AdvPlayableClip_ObjectAttach>("Thing", 0, 0.3f);
    take.attachType = AdvPlayableClip_ObjectAttach::HAND_R;
    // The character whose hand holds the object, as an index in `CAST` of content/adventure/make.py.
    take.attachPresetKey = who;
    // Relative to the hand's axes.
    take.localRotate = {44, 157, 128};
}
static const AuthoredTemplate sequence_sora_takes("adventure/Sequence_SoraTakes",
                                                  [](SceneObject& root) { Take(root, "smile", 2); });
static const AuthoredTemplate sequence_captain_takes("adventure/Sequence_CaptainTakes",
                                                     [](SceneObject& root) { Take(root, "sorrow", 7); });

// The second character fades out, and the first stays alone. For scenes with a background picture.
static const AuthoredTemplate sequence_left_alone("adventure/Sequence_LeftAlone", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    ShowMood(sequence, moods.at("shy"));
    MakeGesture(sequence, "Bow");
    sequence.AddClip<AdvPlayableClip_RenderOut>("Other", 0, 0.6f).id = 1;
});

// Templates for what characters do during a message: "Say_smile_Nod" for a speaker with a mood and a gesture,
// "Both_surprise" for two who speak at once, "Get_shy" for the player who has received an object. `MOODS` and
// `GESTURES` in content/adventure/make.py list the same names.
static const bool actingIsRegistered = [] {
    const auto build = [](SceneObject& root) {
        const auto words = Split(root.name, '_');
        auto& sequence = root.Add<SequencePlayer>();
        ShowMood(sequence, moods.at(words.at(1)));
        if (words.size() > 2) MakeGesture(sequence, words[2]);
        if (words[0] == "Get") HoldOut(sequence);
        if (words[0] != "Both") return;
        ShowMood(sequence, moods.at(words[1]), "2");
        if (words.size() > 2) MakeGesture(sequence, words[2], "2");
    };
    for (const auto& [mood, shown] : moods) {
        for (const char* how : {"Say", "Both"}) {
            AuthoredTemplate(fmt::format("adventure/{}_{}", how, mood), build);
            for (const char* gesture : gestures)
                AuthoredTemplate(fmt::format("adventure/{}_{}_{}", how, mood, gesture), build);
        }
        AuthoredTemplate("adventure/Get_" + mood, build);
    }
    return true;
}();
