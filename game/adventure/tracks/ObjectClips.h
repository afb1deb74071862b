#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

// Clips that move, attach and fade a story's props.
namespace solvane {

using AdvPlayableClip_OnThing = AdvPlayableClip_On<AdvTrackObjectControll>;

// Puts a prop at `position`. If the clip overlaps the previous clip, the prop moves to `position` gradually.
class AdvPlayableClip_ObjectPosition final : public AdvPlayableClip_OnThing {
public:
    // In the parent's space.
    glm::vec3 position = {0, 0, 0};
    // The index, as text, of a point in `AdventurePresetItemGroup::pointItemGroup`. If set, the prop goes to
    // that point instead of `position`.
    std::string presetPointID;

protected:
    void Step(SceneObject& thing, float time) override;

private:
    // Returns the position to which the clip moves the prop, in world space.
    glm::vec3 Place(const SceneObject& thing) const;
};

// Attaches a prop to a character's joint, or to another object of the story.
class AdvPlayableClip_ObjectAttach final : public AdvPlayableClip_OnThing {
public:
    enum AttachType { PRESET, HEAD, ACCESSORIE, HAND_R, HAND_L, BODY };
    AttachType attachType{};
    // If `attachType` is `PRESET`, the index of an object in `AdventurePresetItemGroup::attachPointGroup`.
    // Otherwise the index of a character in `AdventurePresetItemGroup::charaItemGroup`.
    int attachPresetKey = 0;
    // Relative to the joint or object, in metres and degrees.
    glm::vec3 localPosition = {0, 0, 0}, localRotate = {0, 0, 0}, localScale = {1, 1, 1};
    bool isActive = true;
    // Makes the prop's particles invisible until an AdvPlayableClip_ObjectFadeIn shows them.
    bool isManpuTransparency = false;

protected:
    void Begin(SceneObject& thing) override;

private:
    Ref<SceneObject> Holder(const AdventurePresetItemGroup& preset) const;
};

// Detaches a prop from the character or object that holds it.
class AdvPlayableClip_ObjectDetach final : public AdvPlayableClip_OnThing {
public:
    // Whether the prop moves to `position` and `rotate`, in world space. If not, the prop stays where it is.
    bool isMove = false;
    glm::vec3 position = {0, 0, 0}, rotate = {0, 0, 0};
    bool isActive = true;

protected:
    void Begin(SceneObject& thing) override;
};

// Fades a prop's particles in over the length of the clip. AdvPlayableClip_ObjectFadeout fades them out.
class AdvPlayableClip_ObjectFadeIn final : public AdvPlayableClip_OnThing {
protected:
    void Step(SceneObject& thing, float time) override;
};
class AdvPlayableClip_ObjectFadeout final : public AdvPlayableClip_OnThing {
protected:
    void Step(SceneObject& thing, float time) override;
};

}
