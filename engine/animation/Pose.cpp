#include "engine/animation/Pose.h"

#include <glm/gtc/quaternion.hpp>

namespace engine {

void Pose::Blend(const Pose& other, float weight, const std::vector<bool>* bonesUsed) {
    if (weight <= 0) return;
    for (size_t i = 0; i < bones.size(); ++i) {
        if (bonesUsed && !(*bonesUsed)[i]) continue;
        bones[i].position = glm::mix(bones[i].position, other.bones[i].position, weight);
        bones[i].rotation = glm::slerp(bones[i].rotation, other.bones[i].rotation, weight);
    }
    for (size_t i = 0; i < shapes.size(); ++i)
        shapes[i] = glm::mix(shapes[i], other.shapes[i], weight);
}

Rig::Rig(SceneObject& root, const std::map<HumanBone, std::string>& human) {
    root.Visit([&](const SceneObject& object) {
        auto& bone = const_cast<SceneObject&>(object);
        byName_.emplace(bone.name, int(bones_.size()));
        bones_.push_back(&bone);
        rest_.bones.push_back({bone.transform.LocalPosition(), bone.transform.LocalRotation()});
        return true;
    });
    for (auto& mesh : root.GetAllInChildren<BlendShapes>(true))
        for (int i = 0; i < mesh->BlendShapeCount(); ++i) {
            shapes_.push_back({mesh, i});
            rest_.shapes.push_back(mesh->BlendShapeWeight(i));
        }
    movedBones_.resize(bones_.size());
    for (auto& [bone, name] : human)
        if (int index = BoneIndex(name); index >= 0) {
            human_[bone] = bones_[size_t(index)];
            movedBones_[size_t(index)] = true;
        }
}

int Rig::BoneIndex(std::string_view name) const {
    auto at = byName_.find(std::string(name));
    return at == byName_.end() ? -1 : at->second;
}

SceneObject* Rig::Bone(HumanBone bone) const {
    auto at = human_.find(bone);
    return at == human_.end() ? nullptr : at->second.Get();
}

void Rig::Apply(const Pose& pose) const {
    for (size_t i = 0; i < bones_.size(); ++i) {
        SceneObject* bone = bones_[i].Get();
        // The root stands where its owner puts it.
        if (!bone || i == 0 || !movedBones_[i]) continue;
        bone->transform.SetLocalPosition(pose.bones[i].position);
        bone->transform.SetLocalRotation(pose.bones[i].rotation);
    }
    for (size_t i = 0; i < shapes_.size(); ++i)
        if (shapes_[i].moved && shapes_[i].mesh &&
            pose.shapes[i] != shapes_[i].mesh->BlendShapeWeight(shapes_[i].index))
            shapes_[i].mesh->SetBlendShapeWeight(shapes_[i].index, pose.shapes[i]);
}

void Rig::Sample(const AnimationClip& clip, float time, Pose& pose) {
    pose = rest_;
    if (clip.loop && clip.length > 0) time -= std::floor(time / clip.length) * clip.length;
    time = std::clamp(time, 0.0f, clip.length);
    std::unordered_map<int, glm::vec3> turns;
    for (const ClipTrack& track : clip.tracks) {
        float value = track.curve.At(time);
        if (track.what == "shape") {
            for (size_t i = 0; i < shapes_.size(); ++i)
                if (shapes_[i].mesh && shapes_[i].mesh->BlendShapeIndex(track.target) == shapes_[i].index) {
                    pose.shapes[i] = value;
                    shapes_[i].moved = true;
                }
            continue;
        }
        int bone = BoneIndex(track.target);
        if (bone < 0 || track.what.empty()) continue;
        int axis = track.what.back() - 'x';
        if (axis < 0 || axis > 2) continue;
        movedBones_[size_t(bone)] = true;
        if (track.what.size() == 2)
            turns[bone][axis] = glm::radians(value);
        else
            pose.bones[size_t(bone)].position[axis] += value;
    }
    for (auto& [bone, turn] : turns)
        pose.bones[size_t(bone)].rotation = pose.bones[size_t(bone)].rotation * glm::quat(turn);
}

std::vector<bool> Rig::MaskOf(const std::vector<std::string>& roots) const {
    std::vector<bool> mask(bones_.size());
    for (size_t i = 0; i < bones_.size(); ++i)
        for (const SceneObject* above = bones_[i].Get(); above && !mask[i]; above = above->Parent())
            mask[i] = std::ranges::find(roots, above->name) != roots.end();
    return mask;
}

}
