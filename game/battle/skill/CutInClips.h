#pragma once

#include "engine/animation/Sequence.h"
#include "engine/assets/AssetRef.h"
#include "game/world/FaceEmotionController.h"

// What the sequences of cut-ins do to their character, besides moving a camera.
namespace solvane::skill {

// Lays a clip over what the character's battle shows; bound to the character. The pose stands still until the
// clip's time has come.
class CutinPlayAnimPlayableAsset final : public SequenceClip {
public:
    AssetRef<AnimationClip> anim_clip;
    // Parts of the clip: of the way in, and where the way out begins.
    float blend_in_normalized_time = 0, blend_out_normalized_time = 0;
    Curve anim_blend_curve = Curve::Linear(1, 1);
    float start_anim_time = 0;
    bool no_blend_out = true;
    float blend_out_time = 0;

protected:
    void OnSequenceStart(const Ref<Object>& target) override;
    void OnBegin(const Ref<Object>& target) override;
};

// Gives the character an expression, which stays; bound to the mesh of its face.
class SkillCutInFaceTimelineAsset final : public SequenceClip {
public:
    std::vector<FaceEmotionController::Data> blend_shape_list;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

}
