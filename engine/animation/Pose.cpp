/*
 * Turns animation clips into poses and writes poses to the scene. A Rig lists the objects below a
 * root and the blend shapes of their meshes, and bones and shapes are addressed by their index in
 * these lists, so only poses of the same rig can be blended. Sample starts from the rest pose and
 * adds a clip's tracks, Pose::Blend mixes the results, and Apply writes them to the objects.
 * Sampling also marks the bones and shapes that a clip moves, and Apply leaves the unmarked ones
 * alone.
 */
#include "engine/animation/Pose.h"

#include <glm/gtc/quaternion.hpp>

namespace engine {

// Moves this pose towards `other`: with weight 0.25, a position of 0 and one of 4 give 1.
// `bonesUsed` needs an entry for each bone and restricts only the bones; shapes are blended
// regardless.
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

// The transforms and shape weights found now become the rest pose, so a rig built in the middle of
// an animation would take that posture for rest.
Rig::Rig(SceneObject& root, const std::map<HumanBone, std::string>& human) {
    root.Visit([&](const SceneObject& object) {
        auto& bone = const_cast<SceneObject&>(object);
        // If several objects share a name, emplace keeps the first one visited, and tracks with
        // that name move only that one.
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
            // Apply thus writes the mapped bones even if no clip has a track for them.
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
        // The first bone is the animated object itself, which is positioned by other code.
        if (!bone || i == 0 || !movedBones_[i]) continue;
        bone->transform.SetLocalPosition(pose.bones[i].position);
        bone->transform.SetLocalRotation(pose.bones[i].rotation);
    }
    for (size_t i = 0; i < shapes_.size(); ++i)
        if (shapes_[i].moved && shapes_[i].mesh &&
            pose.shapes[i] != shapes_[i].mesh->BlendShapeWeight(shapes_[i].index))
            shapes_[i].mesh->SetBlendShapeWeight(shapes_[i].index, pose.shapes[i]);
}

// Resolves a clip's track names once and caches the result. The channels point into the clip's own
// tracks, so they may be used only while the clip exists.
const std::vector<Rig::Channel>& Rig::ChannelsOf(const ClipPtr& clip) {
    Channels& channels = channels_[clip.get()];
    // An entry of `channels_` is valid as long as its clip exists. Otherwise the entry is new, or belongs to
    // a freed clip that had the same address, and has to be filled.
    if (!channels.clip.expired()) return channels.all;
    channels = {clip, {}};
    for (const ClipTrack& track : clip->tracks) {
        if (track.what == "shape") {
            channels.all.push_back({.kind = Channel::Shape, .track = &track});
            continue;
        }
        const int bone = BoneIndex(track.target);
        // "ry" gives axis 1 and, with its two characters, a rotation; "z" gives axis 2 and a
        // position. Other letters fall outside 0 to 2 and are skipped.
        const int axis = track.what.empty() ? -1 : track.what.back() - 'x';
        if (bone < 0 || axis < 0 || axis > 2) continue;
        // The mark is kept when other clips play, so that Apply can return the bone to its rest
        // pose.
        movedBones_[size_t(bone)] = true;
        channels.all.push_back({.kind = track.what.size() == 2 ? Channel::Turn : Channel::Place,
                                .axis = uint8_t(axis),
                                .bone = bone,
                                .track = &track});
    }
    // Put the rotation channels of each bone side by side, so that Sample() can combine them.
    std::ranges::stable_sort(channels.all, {}, &Channel::bone);
    // Being stable, this sort keeps the order by bone within each kind.
    std::ranges::stable_sort(channels.all, {}, &Channel::kind);
    return channels.all;
}

// Sets the shape in every mesh that has one of this name. The value replaces the rest weight,
// whereas bone tracks are added to the rest pose.
void Rig::SetShapeWeight(const ClipTrack& track, float value, Pose& pose) {
    for (size_t i = 0; i < shapes_.size(); ++i)
        if (shapes_[i].mesh && shapes_[i].mesh->BlendShapeIndex(track.target) == shapes_[i].index) {
            pose.shapes[i] = value;
            shapes_[i].moved = true;
        }
}

void Rig::Sample(const ClipPtr& clip, float time, Pose& pose) {
    pose = rest_;
    // With a length of 2, time 5 becomes 1 and time -0.5 becomes 1.5. Clips that don't loop hold
    // their first or last moment instead.
    if (clip->loop && clip->length > 0) time -= std::floor(time / clip->length) * clip->length;
    time = std::clamp(time, 0.0f, clip->length);
    const std::vector<Channel>& channels = ChannelsOf(clip);
    glm::vec3 turn(0);
    for (size_t i = 0; i < channels.size(); ++i) {
        const Channel& channel = channels[i];
        const float value = channel.track->curve.At(time);
        if (channel.kind == Channel::Shape) {
            SetShapeWeight(*channel.track, value, pose);
            continue;
        }
        BonePose& bone = pose.bones[size_t(channel.bone)];
        if (channel.kind == Channel::Place) {
            bone.position[channel.axis] += value;
            continue;
        }
        turn[channel.axis] = glm::radians(value);
        if (i + 1 < channels.size() && channels[i + 1].bone == channel.bone) continue;
        // The angles of all axes form one rotation, applied in the bone's own rest orientation.
        // Resetting `turn` keeps them from leaking into the next bone.
        bone.rotation = bone.rotation * glm::quat(turn);
        turn = glm::vec3(0);
    }
}

// Marks each bone that is named in `roots` or has a parent at any height that is. Empty `roots`
// mark nothing.
std::vector<bool> Rig::MaskOf(const std::vector<std::string>& roots) const {
    std::vector<bool> mask(bones_.size());
    for (size_t i = 0; i < bones_.size(); ++i)
        for (const SceneObject* above = bones_[i].Get(); above && !mask[i]; above = above->Parent())
            mask[i] = std::ranges::find(roots, above->name) != roots.end();
    return mask;
}

}
