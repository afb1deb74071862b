#pragma once

#include "engine/animation/BlendShapes.h"
#include "engine/animation/Clip.h"
#include "engine/scene/SceneObject.h"

namespace engine {

NAMED_ENUM(HumanBone, Hips, LeftUpperLeg, RightUpperLeg, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot,
           Spine, Chest, Neck, Head, LeftShoulder, RightShoulder, LeftUpperArm, RightUpperArm, LeftLowerArm,
           RightLowerArm, LeftHand, RightHand, LeftEye, RightEye, Jaw, Count)

struct BonePose {
    glm::vec3 position = {0, 0, 0};
    glm::quat rotation = {1, 0, 0, 0};
};

// The transforms of a rig's bones and the weights of its blend shapes at one moment.
struct Pose {
    std::vector<BonePose> bones;
    std::vector<float> shapes;

    void Blend(const Pose& other, float weight, const std::vector<bool>* bonesUsed = nullptr);
};

// The child bones of an object and the blend shapes of its meshes, with their rest pose.
class Rig {
public:
    explicit Rig(SceneObject& root, const std::map<HumanBone, std::string>& human = {});

    int BoneIndex(std::string_view name) const;
    SceneObject* Bone(HumanBone bone) const;
    const Pose& Rest() const { return rest_; }
    // Changes only human bones, and the bones and blend shapes that a sampled clip has tracks for. Other code
    // can move all others.
    void Apply(const Pose& pose) const;
    // Samples a clip at `time` seconds, which wraps around in looping clips.
    void Sample(const ClipPtr& clip, float time, Pose& pose);
    // Marks the named bones and all their child bones.
    std::vector<bool> MaskOf(const std::vector<std::string>& roots) const;

private:
    struct Shape {
        Ref<BlendShapes> mesh;
        int index;
        bool moved = false;
    };
    // The target of a clip's track: an axis of a bone's position or rotation, or all blend shapes that have
    // the name in `ClipTrack::target`.
    struct Channel {
        enum Kind : uint8_t { Shape, Place, Turn } kind;
        uint8_t axis = 0;
        int bone = -1;
        const ClipTrack* track;
    };
    // The channels of a clip, cached when it is first sampled.
    struct Channels {
        std::weak_ptr<const AnimationClip> clip;
        std::vector<Channel> all;
    };
    const std::vector<Channel>& ChannelsOf(const ClipPtr& clip);
    void SetShapeWeight(const ClipTrack& track, float value, Pose& pose);

    std::vector<Ref<SceneObject>> bones_;
    std::vector<bool> movedBones_;
    std::unordered_map<std::string, int> byName_;
    std::map<const AnimationClip*, Channels> channels_;
    std::vector<Shape> shapes_;
    std::map<HumanBone, Ref<SceneObject>> human_;
    Pose rest_;
};

}
