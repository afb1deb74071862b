#pragma once

#include "engine/audio/SoundPlayer.h"
#include "game/adventure/engine/AdventureMessageText.h"
#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/adventure/player/DemoCharacterEyesInfo.h"
#include "game/adventure/player/DemoLookatControl.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

// What only scenes have that play in the field.
namespace solvane {

// Types a line into a message window, which it shows; bound to the window, whose label is its "MessageText".
class DemoMessageWindow_Clip final : public AdvPlayableClip_On<SequenceTrack> {
public:
    // In the tables "DemoCutScene" and "CharacterName"; the second may be empty.
    std::string LocalizMessageKey, LocalizCharaNameKey;
    // Milliseconds for a letter.
    int TypingTime = 0;

    std::string Message() const;
    std::string Name() const;
    // It is being typed. `Complete` shows all of it at once.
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

// Moves somebody's eyes aside, where they stay.
class DemoCharacterEye_Clip final : public AdvPlayableClip_On<SequenceTrack, DemoCharacterEyesInfo> {
public:
    float ValueX = 0, ValueY = 0, ValueZ = 0;

protected:
    void Step(DemoCharacterEyesInfo& eyes, float time) override;
};

// Lets somebody look at something.
class DemoCharacterLookAt_Clip final : public AdvPlayableClip_On<SequenceTrack, DemoLookatControl> {
public:
    Ref<SceneObject> sourceObject;

protected:
    void Begin(DemoLookatControl& control) override;
    void Step(DemoLookatControl& control, float time) override {
        // The clip before may end only now.
        control.lookatTarget = sourceObject;
        control.Time = Blend(time);
    }
    void End(DemoLookatControl& control) override { control.lookatTarget = nullptr; }
};

// Shows or hides all who are in the field. They stay so until the scene is over.
class PlayableCharacterClip_Active final : public AdvPlayableClip_Base {
public:
    using Track = SequenceTrack;
    bool active = true;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

// Plays a sound, at most until the clip's end. Then it fades out for as long as the clip's blend-out. Bound
// to a character it is his voice, which the log can play again.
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
