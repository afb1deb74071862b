#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

struct CameraLens {
    // The vertical angle of view in degrees.
    float fieldOfView = 40;
    bool orthographic = false;
    float orthographicSize = 5;
    float aspect = 16.0f / 9;
};

// The view that a virtual camera wants to show.
struct CameraState {
    glm::vec3 position = {0, 0, 0};
    glm::quat rotation = {1, 0, 0, 0};
    CameraLens lens;
    // The positions of the objects that the camera follows and looks at, if any.
    std::optional<glm::vec3> follow, lookAt;
    // How the camera was turned around its target in this step, by the player or a script. Aim modifiers
    // follow this rotation without damping.
    glm::quat orbitRotation = {1, 0, 0, 0};
    // The offset by which CameraObstacles moves the camera in front of walls. CameraBrain adds it to
    // `position`.
    glm::vec3 evasion = {0, 0, 0};
};

class VirtualCamera;

// A step in calculating a virtual camera's view. Add it to the camera's object. A FreeLookCamera also runs
// the modifiers on the objects of its rigs, which must be children of the camera's object.
class CameraModifier : public Behaviour {
public:
    // The order in which modifiers run. Body modifiers place the camera, and Aim modifiers rotate it.
    enum class PipelineStep { Body, Aim, BodyAfterAim, Finish };
    virtual PipelineStep GetPipelineStep() const = 0;
    // Called for all modifiers on the same object before Apply is called for any of them.
    virtual void Prepare(CameraState& state, float seconds) {}
    // If `seconds` is negative, the modifier moves to its goal at once, without damping.
    virtual void Apply(CameraState& state, float seconds) = 0;
    // Called when this camera takes over from another one and begins at the other camera's position. `other`
    // is the other camera's view.
    virtual void TakeOver(const CameraState& other) {}
    // Called when a target has jumped to another place.
    virtual void OnTargetWarped(const SceneObject& target, glm::vec3 way) {}
    // Called when VirtualCamera::ForcePosition moves the camera to this place at once.
    virtual void ForcePosition(glm::vec3 position, glm::quat rotation) {}

protected:
    VirtualCamera& Camera() const;
};

// A view that can be shown. The CameraBrain on the real camera shows the virtual camera with the highest
// priority. If several have the same priority, it shows the one that was enabled last. Without a
// CameraModifier, a virtual camera shows the view from its object.
class VirtualCamera : public Behaviour {
public:
    int priority = 0;
    Ref<SceneObject> follow, lookAt;
    CameraLens lens;
    // Whether this camera begins at the position of the camera that was shown before.
    bool inheritsPosition = false;
    // Whether hits shake the picture while this camera is shown.
    bool shakes = true;
    // The characters of a talk. OccluderFader never fades them, and hides other characters who stand in front
    // of them.
    std::vector<Ref<SceneObject>> cast;
    // Below 1 the camera follows its targets more slowly; at 0 it doesn't follow them at all.
    float followAttachment = 1, lookAtAttachment = 1;

    // The enabled camera with the highest priority, which CameraBrain shows; empty if no camera is enabled.
    static Ref<VirtualCamera> Highest();

    void ForcePosition(glm::vec3 position, glm::quat rotation);
    // Whether the camera has a previous state to move from. If not, the next step isn't damped.
    bool HasPreviousState() const { return hasPrevious_; }
    void SetPreviousState(bool valid) { hasPrevious_ = valid; }
    // Whether `follow` was set to another object in this frame. LookAtChanged tells the same about `lookAt`.
    bool FollowChanged() const { return followChanged_; }
    bool LookAtChanged() const { return lookAtChanged_; }
    const CameraState& State() const { return state_; }

    // Called by CameraBrain: Begin when it starts to show the camera, and Step in every frame.
    void Begin(const CameraState* before);
    const CameraState& Step(float seconds, float aspect);

protected:
    void OnEnable() override;
    void OnDisable() override;
    virtual void Compose(CameraState& state, float seconds) { RunModifiers(object(), state, seconds); }
    virtual void OnPlaced(glm::vec3 position) {}
    virtual std::vector<CameraModifier*> AllModifiers() const { return ModifiersOf(object()); }
    static std::vector<CameraModifier*> ModifiersOf(const SceneObject& object);
    static void RunModifiers(const SceneObject& object, CameraState& state, float seconds);

private:
    void NoticeTargets();

    CameraState state_;
    bool hasPrevious_ = false, followChanged_ = true, lookAtChanged_ = true;
    Ref<SceneObject> followBefore_, lookAtBefore_;
    glm::vec3 followPlace_ = {0, 0, 0}, lookAtPlace_ = {0, 0, 0};
};

}
