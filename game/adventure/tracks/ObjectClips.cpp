/*
 * Places props, hangs them on joints or other objects, and sets the opacity of their particles.
 * Attaching and detaching act once, when the clip begins, while moving and fading work out their
 * result from the clip's time in each step. Points and holders are looked up in the story's
 * preset; if the lookup fails, a prop goes to the clip's own position or is left unattached.
 */
#include "game/adventure/tracks/ObjectClips.h"

#include "engine/render/Particles.h"

namespace solvane {

// Positions

glm::vec3 AdvPlayableClip_ObjectPosition::Place(const SceneObject& thing) const {
    const auto preset = Preset();
    if (const auto point = preset ? preset->GetPresetPotion(presetPointID) : nullptr)
        return point->transform.Position();
    // A prop without a parent has no space to convert from, so `position` already counts as a
    // world position.
    return thing.Parent() ? thing.Parent()->transform.ToWorld(position) : position;
}

void AdvPlayableClip_ObjectPosition::Step(SceneObject& thing, float time) {
    const auto* before = BeforeAs<AdvPlayableClip_ObjectPosition>();
    const glm::vec3 to = Place(thing);
    // Both ends are world positions. From x = 0 to x = 10, a blend of 0.25 gives x = 2.5. Without
    // an earlier clip the prop jumps to its place.
    thing.transform.SetPosition(before ? glm::mix(before->Place(thing), to, Blend(time)) : to);
}

// Attaching and detaching props, and the opacity of their particles

static void SetParticleAlpha(const SceneObject& thing, float alpha) {
    for (const auto& particles : thing.GetAllInChildren<ParticleSystem>(true)) {
        // The new object replaces the whole set of properties, so values set there earlier are
        // dropped.
        particles->properties = std::make_shared<Properties>();
        particles->properties->SetFloat("_Alpha", alpha);
    }
}

Ref<SceneObject> AdvPlayableClip_ObjectAttach::Holder(const AdventurePresetItemGroup& preset) const {
    // `PRESET` must be handled before the table of joints, which has no entry for it: `at` would
    // throw.
    if (attachType == PRESET) return preset.Find(preset.attachPointGroup, attachPresetKey);
    static const std::map<AttachType, const char*> joints = {{HEAD, "jnt_head"},
                                                             {ACCESSORIE, "jnt_accattach"},
                                                             {HAND_R, "jnt_hand_r"},
                                                             {HAND_L, "jnt_hand_l"},
                                                             {BODY, "jnt_hip"}};
    const auto who = preset.Find(preset.charaItemGroup, attachPresetKey);
    return who ? who->Find(joints.at(attachType)) : nullptr;
}

void AdvPlayableClip_ObjectAttach::Begin(SceneObject& thing) {
    const auto preset = Preset();
    const auto holder = preset ? Holder(*preset) : nullptr;
    if (!holder) return;
    // The parent comes first, because the local values below are relative to it.
    thing.SetParent(holder.Get());
    thing.transform.SetLocalPosition(localPosition);
    thing.transform.SetLocalRotation(FromDegrees(localRotate));
    thing.transform.SetLocalScale(localScale);
    thing.SetActive(isActive);
    if (isManpuTransparency) SetParticleAlpha(thing, 0);
}

void AdvPlayableClip_ObjectDetach::Begin(SceneObject& thing) {
    const auto preset = Preset();
    if (!preset) return;
    thing.SetParent(&preset->object());
    thing.SetActive(isActive);
    if (!isMove) return;
    thing.transform.SetPosition(position);
    thing.transform.SetRotation(FromDegrees(rotate));
}

// Particles

void AdvPlayableClip_ObjectFadeIn::Step(SceneObject& thing, float time) {
    // A clip without length would divide by zero, so it shows the particles fully at once. At 0.5
    // of 2 seconds the opacity is 0.25.
    SetParticleAlpha(thing, length > 0 ? time / length : 1);
}

void AdvPlayableClip_ObjectFadeout::Step(SceneObject& thing, float time) {
    SetParticleAlpha(thing, length > 0 ? 1 - time / length : 0);
}

}
