#include "engine/scene/Template.h"
#include "game/adventure/tracks/OverlayClips.h"
#include "game/adventure/tracks/SoundClips.h"
#include "game/adventure/tracks/VolumeClip.h"

// The sequences that stories call with [sequence …]. Light, music, background sounds and petals stay after
// a sequence has ended, until another sequence changes them.

using namespace solvane;

namespace {

AdvSeClip& Effect(SequencePlayer& sequence, float start, const char* cue, float seconds) {
    auto& clip = sequence.AddClip<AdvSeClip>(cue, start, seconds);
    clip.cue_sheet = "Sound/story";
    clip.CueName = cue;
    return clip;
}

// Adds a background sound that lasts until the story ends.
void Around(SequencePlayer& sequence, const char* cue, float volume = 1) {
    auto& clip = Effect(sequence, 0, cue, 2);
    clip.loop = true;
    clip.blendIn = 2;
    clip.volume = volume;
}

void Music(SequencePlayer& sequence, const char* cue, float start = 0, float softness = 1) {
    auto& clip = sequence.AddClip<AdvKeepBgmClip>("Music", start, softness);
    clip._addressableName = "Sound/bgm_story";
    clip._awbName = cue;
    clip.blendIn = softness;
}

void Tint(SequencePlayer& sequence, int volume, float seconds) {
    auto& clip = sequence.AddClip<AdvPlayableClip_Volume>("Light", 0, seconds);
    clip.index = volume;
    clip.blendIn = seconds;
    clip.AllHide = true;
}

}

// The first morning: birds, and petals in the wind.
static const AuthoredTemplate sequence_morning("adventure/Sequence_Morning", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    Around(sequence, "se_story_birds");
    sequence.AddClip<AdvPlayableClip_FrontEffectActive>("Petals", 0, 1).active = true;
});
// A character is startled. A mark appears above the character.
static const AuthoredTemplate sequence_surprise("adventure/Sequence_Surprise", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    Effect(sequence, 0, "se_story_surprise", 0.5f);
    auto& mark = sequence.AddClip<AdvPlayableClip_UIObjectActive>("Mark", 0, 1.4f);
    mark.localPosition = {110, 250};
});
static const AuthoredTemplate sequence_confetti("adventure/Sequence_Confetti", [](SceneObject& root) {
    root.Add<SequencePlayer>().AddClip<AdvPlayableClip_UIObjectActive>("Mark", 0, 6).localPosition = {0, 500};
});
static const AuthoredTemplate sequence_chime("adventure/Sequence_Chime", [](SceneObject& root) {
    Effect(root.Add<SequencePlayer>(), 0.3f, "se_story_chime", 4.2f);
});

// Evening light and music.
static const AuthoredTemplate sequence_evening("adventure/Sequence_Evening", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    Tint(sequence, 0, 0.1f);
    Music(sequence, "sv_bgm_story_evening");
});
static const AuthoredTemplate sequence_harbour("adventure/Sequence_Harbour", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    Tint(sequence, 0, 0.1f);
    Around(sequence, "se_story_waves", 0.8f);
    Music(sequence, "sv_bgm_story_evening");
});

// Switches on the lamp of the ship off the coast.
static const AuthoredTemplate sequence_lamp("adventure/Sequence_Lamp", [](SceneObject& root) {
    // The lamp's index in the `volumeItemGroup` of Preset_Offing.
    constexpr int lamp = 1;
    root.Add<SequencePlayer>().AddClip<AdvPlayableClip_Volume>("Light", 0, 1).index = lamp;
});

// The sound of the sea, for scenes in the harbour.
static const AuthoredTemplate sequence_waves("adventure/Sequence_Waves", [](SceneObject& root) {
    Around(root.Add<SequencePlayer>(), "se_story_waves", 0.8f);
});

// The music that plays while the title of an episode is shown.
static const AuthoredTemplate sequence_title("adventure/Sequence_Title", [](SceneObject& root) {
    Music(root.Add<SequencePlayer>(), "sv_bgm_story");
});

// A character remembers a person: after a flash, the person's picture appears in faded colours, until the
// next message. The music stops meanwhile.
static const AuthoredTemplate sequence_memory("adventure/Sequence_Memory", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    constexpr float flash = 0.12f, next_message = 60;
    auto& out = sequence.AddClip<AdvPlayableClip_Fade>("Flash", 0, flash);
    out.is_out = true;
    auto& in = sequence.AddClip<AdvPlayableClip_Fade>("Flash", flash + 0.05f, 0.5f);
    out.color = in.color = {1, 0.96f, 0.88f, 1};
    sequence.AddClip<AdvPlayableClip_Still>("Still", flash, 1).adventureStillMasterID = 2;
    sequence.AddClip<AdvPlayableClip_PostProcessingImage>("Tint", flash, 1).color = {0.85f, 0.62f, 0.35f,
                                                                                     0.2f};
    sequence.AddClip<AdvPlayableClip_PostProcessingImage>("Tint", next_message, 0.1f).fadeOut = true;
    auto& silence = sequence.AddClip<AdvKeepBgmClip>("Music", 0, 0.5f);
    silence.blendOut = silence.length;
    Music(sequence, "sv_bgm_story_evening", next_message, 3);
});
