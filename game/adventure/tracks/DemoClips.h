#pragma once

#include "engine/audio/SoundPlayer.h"
#include "game/adventure/engine/AdventureMessageText.h"
#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/adventure/player/DemoCharacterEyesInfo.h"
#include "game/adventure/player/DemoLookatControl.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

// Clips for cut scenes that play in the field.
namespace solvane {

// Shows a message window and types a line into its label "MessageText". The track is bound to the window.
class DemoMessageWindow_Clip final : public AdvPlayableClip_On<SequenceTrack> {
public:
    // Keys in the tables "DemoCutScene" and "CharacterName". The name is only for the log of past lines, and
    // may be empty.
    std::string LocalizMessageKey, LocalizCharaNameKey;
    // Milliseconds per letter.
    int TypingTime = 0;

    std::string Message() const;
    std::string Name() const;
    // Whether the line is still being typed. `Complete` shows the whole line at once.
    bool IsTyping() const;
    void Complete() { is_complete = true; }

protected:
    void Begin(SceneObject& window) override;
    void Step(SceneObject& window, float time) override;

private:
    int Typed(float time) const;
    AdventureMessageText text;
    bool is_complete = false;
};

// Moves a character's eyes by an offset. The eyes stay there after the clip.
class DemoCharacterEye_Clip final : public AdvPlayableClip_On<SequenceTrack, DemoCharacterEyesInfo> {
public:
    float ValueX = 0, ValueY = 0, ValueZ = 0;

protected:
    void Step(DemoCharacterEyesInfo& eyes, float time) override;
};

// Turns a character's head towards an object during the clip.
class DemoCharacterLookAt_Clip final : public AdvPlayableClip_On<SequenceTrack, DemoLookatControl> {
public:
    Ref<SceneObject> sourceObject;

protected:
    void Begin(DemoLookatControl& control) override;
    void Step(DemoLookatControl& control, float time) override {
        // Set in every frame: a clip that overlaps this one clears the target when it ends.
        control.lookatTarget = sourceObject;
        control.Time = Blend(time);
    }
    void End(DemoLookatControl& control) override { control.lookatTarget = nullptr; }
};

// Shows or hides all objects in the field and the player's character. Hidden objects stay hidden after the
// clip, until the scene ends.
class PlayableCharacterClip_Active final : public AdvPlayableClip_Base {
public:
    using Track = SequenceTrack;
    bool active = true;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

// Plays a sound. At the clip's end, the sound fades out for `BlendOut` seconds. If the track is bound to a
// character, the sound is a voice, which plays only if the player has downloaded the voices.
class DemoSound_Clip final : public AdvPlayableClip_Base {
public:
    using Track = SequenceTrack;
    ScriptVoiceInfo sound;

protected:
    void OnSequenceStart(const Ref<Object>& target) override;
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;
    void OnPause(bool paused) override { player.Pause(paused); }
    void OnEnd(const Ref<Object>& target) override {
        is_due = false;
        player.Stop();
    }

private:
    AssetHandle<CueSheet> sheet;
    SoundPlayer player;
    // The clip has begun, but its sound hasn't started yet.
    bool is_due = false;
};

}
