#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

// What happens to a thing of the preset in a story's sequence.
namespace solvane {

using AdvPlayableClip_OnThing = AdvPlayableClip_On<AdvTrackObjectControll>;

// Puts it to a place. Where it overlaps the one before, it glides there.
class AdvPlayableClip_ObjectPosition final : public AdvPlayableClip_OnThing {
public:
    // Within its parent.
    glm::vec3 position = {0, 0, 0};
    // A position point of the preset, in place of the position.
    std::string presetPointID;

protected:
    void Step(SceneObject& thing, float time) override;

private:
    // In the world.
    glm::vec3 Place(const SceneObject& thing) const;
};

// Gives it to somebody, or fastens it to a point of the preset.
class AdvPlayableClip_ObjectAttach final : public AdvPlayableClip_OnThing {
public:
    enum AttachType { PRESET, HEAD, ACCESSORIE, HAND_R, HAND_L, BODY };
    AttachType attachType{};
    // Of the point, or of the character.
    int attachPresetKey = 0;
    // In its holder's space, in metres and degrees.
    glm::vec3 localPosition = {0, 0, 0}, localRotate = {0, 0, 0}, localScale = {1, 1, 1};
    bool isActive = true;
    // Its particles wait for a clip that fades them in.
    bool isManpuTransparency = false;

protected:
    void Begin(SceneObject& thing) override;

private:
    Ref<SceneObject> Holder(const AdventurePresetItemGroup& preset) const;
};

// Puts it down again.
class AdvPlayableClip_ObjectDetach final : public AdvPlayableClip_OnThing {
public:
    // In the world; otherwise it stays where it is.
    bool isMove = false;
    glm::vec3 position = {0, 0, 0}, rotate = {0, 0, 0};
    bool isActive = true;

protected:
    void Begin(SceneObject& thing) override;
};

// Lets its particles appear or disappear in the time of the clip.
class AdvPlayableClip_ObjectFadeIn final : public AdvPlayableClip_OnThing {
protected:
    void Step(SceneObject& thing, float time) override;
};
class AdvPlayableClip_ObjectFadeout final : public AdvPlayableClip_OnThing {
protected:
    void Step(SceneObject& thing, float time) override;
};

}
