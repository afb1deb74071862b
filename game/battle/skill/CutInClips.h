#pragma once

#include "engine/animation/Sequence.h"
#include "engine/assets/AssetRef.h"
#include "game/world/FaceEmotionController.h"

// Clips for the sequences of cut-ins. The clips control a character's animation, expression, rim light and
// hair, and show texts. Each clip acts on a target object. The comment above each class describes this
// target.
namespace solvane::skill {

// Plays `anim_clip` on the target character. Before the clip begins, the character holds the animation's pose
// at `start_anim_time`.
class CutinPlayAnimPlayableAsset final : public SequenceClip {
public:
    AssetRef<AnimationClip> anim_clip;
    // Both are fractions of the animation's length: the duration of the blend-in, and how long before the
    // animation's end the blend-out begins.
    float blend_in_normalized_time = 0, blend_out_normalized_time = 0;
    Curve anim_blend_curve = Curve::Linear(1, 1);
    float start_anim_time = 0;
    bool no_blend_out = true;
    float blend_out_time = 0;

protected:
    void OnSequenceStart(const Ref<Object>& target) override;
    void OnBegin(const Ref<Object>& target) override;
};

// Shows an expression on the target, which is the mesh of a character's face. The expression remains after
// the clip.
class SkillCutInFaceTimelineAsset final : public SequenceClip {
public:
    std::vector<FaceEmotionController::Data> blend_shape_list;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

// Shows a line of text in the target label.
class TextPlayableAsset final : public SequenceClip {
public:
    // An entry of a string table; `message` is used if there is none.
    std::string localize_table, localize_key, message;
    // Seconds for fading in and out.
    float fade_start = 0, fade_end = 0;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;
    void OnEnd(const Ref<Object>& target) override;
};

// Shows a rim light along the target character's outline. `color_id` selects the light's colour.
class CutinLimLightPlayableAsset final : public SequenceClip {
public:
    int color_id = 0;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnEnd(const Ref<Object>& target) override;

private:
    bool is_change = false;
};

// Turns the swinging of a character's hair and clothes on or off, when the clip begins and when the clip
// ends. The target is the character's SpringBones.
class CutinSpringBoneActivePlayableAsset final : public SequenceClip {
public:
    bool start_automatic_updates = false, end_automatic_updates = true;

protected:
    void OnBegin(const Ref<Object>& target) override { SetUpdates(target, start_automatic_updates); }
    void OnEnd(const Ref<Object>& target) override { SetUpdates(target, end_automatic_updates); }

private:
    static void SetUpdates(const Ref<Object>& target, bool is_automatic);
};

}
