#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

struct CameraLens {
    // From the lower to the upper edge, in degrees.
    float fieldOfView = 40;
    bool orthographic = false;
    float orthographicSize = 5;
    // Of the picture.
    float aspect = 16.0f / 9;
};

// What a virtual camera wants to show.
struct CameraState {
    glm::vec3 position = {0, 0, 0};
    glm::quat rotation = {1, 0, 0, 0};
    CameraLens lens;
    // Whom it follows and what it looks at, if anything.
    std::optional<glm::vec3> follow, lookAt;
    // How the camera went around its target because it was told to; nothing damps that.
    glm::quat orbited = {1, 0, 0, 0};
    // Out of the way of walls, until nothing is in the way any more.
    glm::vec3 evasion = {0, 0, 0};
};

class VirtualCamera;

// A part of what a virtual camera does in a frame, beside it on its object.
class CameraStage : public Behaviour {
public:
    // When it has its turn; a body places the camera, and an aim turns it.
    enum class Turn { Body, Aim, BodyAfterAim, Finish };
    virtual Turn GetTurn() const = 0;
    // Before all of them.
    virtual void Prepare(CameraState& state, float seconds) {}
    // With seconds below 0 it goes where it wants to be at once.
    virtual void Apply(CameraState& state, float seconds) = 0;
    // The camera goes on from what another one showed.
    virtual void TakeOver(const CameraState& other) {}
    // A target was put somewhere else.
    virtual void TargetWarped(const SceneObject& target, glm::vec3 way) {}
    // The camera was.
    virtual void ForcePosition(glm::vec3 position, glm::quat rotation) {}

protected:
    VirtualCamera& Camera() const;
};

// A point of view. The CameraBrain of a real camera shows the one with the highest priority, and of equals
// the one that was switched on last. Without stages it stays where its object stands.
class VirtualCamera : public Behaviour {
public:
    int priority = 0;
    Ref<SceneObject> follow, lookAt;
    CameraLens lens;
    // Begins where the one before it stood.
    bool inheritsPosition = false;
    // Whether blows reach it.
    bool shakes = true;
    // Whom a talk is between. A ClearSight never fades them, and lets nobody else stand before them.
    std::vector<Ref<SceneObject>> cast;
    // Below 1 it lets go of its targets.
    float followAttachment = 1, lookAtAttachment = 1;

    // The one to show; empty when there is none.
    static Ref<VirtualCamera> Highest();

    void ForcePosition(glm::vec3 position, glm::quat rotation);
    // Without one, the next step isn't damped.
    bool HasPreviousState() const { return hasPrevious_; }
    void SetPreviousState(bool valid) { hasPrevious_ = valid; }
    // In this frame.
    bool FollowChanged() const { return followChanged_; }
    bool LookAtChanged() const { return lookAtChanged_; }
    const CameraState& State() const { return state_; }

    // For the brain, when it begins to show the camera, and then in every frame.
    void Begin(const CameraState* before);
    const CameraState& Step(float seconds, float aspect);

protected:
    void OnEnable() override;
    void OnDisable() override;
    virtual void Compose(CameraState& state, float seconds) { RunStages(object(), state, seconds); }
    virtual void OnPlaced(glm::vec3 position) {}
    virtual std::vector<CameraStage*> AllStages() const { return StagesOf(object()); }
    static std::vector<CameraStage*> StagesOf(const SceneObject& object);
    static void RunStages(const SceneObject& object, CameraState& state, float seconds);

private:
    void NoticeTargets();

    CameraState state_;
    bool hasPrevious_ = false, followChanged_ = true, lookAtChanged_ = true;
    Ref<SceneObject> followBefore_, lookAtBefore_;
    glm::vec3 followPlace_ = {0, 0, 0}, lookAtPlace_ = {0, 0, 0};
};

}
