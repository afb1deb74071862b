#pragma once

#include "engine/animation/Sequence.h"
#include "engine/assets/AssetRef.h"
#include "engine/audio/SoundPlayer.h"

namespace engine {
class Animator;
class LayerMixerNode;
}

// What sequences do to cameras, characters and sounds. In its blend-in a clip leads there from where its
// target is when it begins.
namespace solvane {

// Where a camera stands and what it looks at; bound to the camera.
class AdvPlayableClip_Camera final : public SequenceClip {
public:
    glm::vec3 Postion = {0, 0, 0}, lookAt = {0, 0, 1};
    // Of the lens, in degrees.
    float fieldOfView = 40;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;

private:
    glm::vec3 from = {0, 0, 0};
    glm::quat turned = {1, 0, 0, 0};
    float lens = 0;
};

// Where somebody stands; bound to his object, as are the next two.
class AdvPlayableClip_CharacterPosition final : public SequenceClip {
public:
    glm::vec3 position = {0, 0, 0};
    Curve moveCurve = Curve::Linear();

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;

private:
    glm::vec3 from = {0, 0, 0};
};

// How he is turned, in degrees.
class AdvPlayableClip_CharacterAngle final : public SequenceClip {
public:
    glm::vec3 angle = {0, 0, 0};

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;

private:
    glm::quat from = {1, 0, 0, 0};
};

// How he moves. He goes on with it until another motion begins.
class AdvPlayableClip_CharacterAnimation final : public SequenceClip {
public:
    AssetRef<AnimationClip> animationClip;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;
    void OnPause(bool paused) override;

private:
    Ref<Animator> animator;
    // The motion before it, and this one.
    std::shared_ptr<LayerMixerNode> mixer;
};

// A sound of a cue sheet.
class AdvSoundClip : public SequenceClip {
public:
    std::string cue_sheet, cue;

    // For whoever wants to hear it again; false as long as the sheet loads.
    bool SetCueTo(SoundPlayer& other) const;

protected:
    void OnSequenceStart(const Ref<Object>&) override { sheet = LoadAsset<CueSheet>(cue_sheet); }
    void OnBegin(const Ref<Object>&) override {
        if (SetCueTo(player)) player.Start();
    }
    void OnPause(bool paused) override { player.Pause(paused); }
    void OnEnd(const Ref<Object>&) override { player.Stop(); }

private:
    AssetHandle<CueSheet> sheet;
    SoundPlayer player;
};

// Music, or what somebody says whose object it is bound to.
class AdvBgmClip final : public AdvSoundClip {};

}
