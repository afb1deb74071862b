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

// What a rig looks like at one moment.
struct Pose {
    std::vector<BonePose> bones;
    std::vector<float> shapes;

    void Blend(const Pose& other, float weight, const std::vector<bool>* bonesUsed = nullptr);
};

// The bones below an object and the blend shapes of its meshes, in their rest. It moves only the human bones
// and what its clips have tracks for: all else (faces, attached things) is left to others.
class Rig {
public:
    explicit Rig(SceneObject& root, const std::map<HumanBone, std::string>& human = {});

    int BoneIndex(std::string_view name) const;
    SceneObject* Bone(HumanBone bone) const;
    const Pose& Rest() const { return rest_; }
    void Apply(const Pose& pose) const;
    // The pose of a clip at a time. Looping clips go on from their start.
    void Sample(const ClipRef& clip, float time, Pose& pose);
    // The bones below the named ones, themselves included.
    std::vector<bool> MaskOf(const std::vector<std::string>& roots) const;

private:
    struct Shape {
        Ref<BlendShapes> mesh;
        int index;
        bool moved = false;
    };
    // What a track of a clip moves: an axis of a bone's place or turn, or whatever shapes have its name.
    struct Channel {
        enum Kind : uint8_t { Shape, Place, Turn } kind;
        uint8_t axis = 0;
        int bone = -1;
        const ClipTrack* track;
    };
    // Looked up once for each clip.
    struct Channels {
        std::weak_ptr<const AnimationClip> clip;
        std::vector<Channel> all;
    };
    const std::vector<Channel>& ChannelsOf(const ClipRef& clip);
    void ShowShape(const ClipTrack& track, float value, Pose& pose);

    std::vector<Ref<SceneObject>> bones_;
    std::vector<bool> movedBones_;
    std::unordered_map<std::string, int> byName_;
    std::map<const AnimationClip*, Channels> channels_;
    std::vector<Shape> shapes_;
    std::map<HumanBone, Ref<SceneObject>> human_;
    Pose rest_;
};

}
