#pragma once

#include "engine/animation/Pose.h"
#include "engine/core/Event.h"

namespace engine {
class Camera;
}

namespace solvane {

class PawnObject;

// Shows something with a camera of its own, and tells when it is over.
class SkillCutIn : public Behaviour {
public:
    // The object goes with the end.
    bool is_auto_destroy = true;
    // Whether the player's display stays.
    bool is_player_ui_canvas_enabled = false;

    virtual void Play(Callback<> in_end);
    virtual void SetCameraPriority(int in_priority) = 0;
    virtual void SetLookAt(PawnObject& in_pawn) = 0;
    virtual float GetPlayEndTime() const { return 0; }
    // Also before its time; it is told once.
    void CutInEnd();

private:
    Callback<> anim_end;
};

// A short sequence around a character: the camera below the object moves as its clip says.
class SkillCutInTimeLine final : public SkillCutIn {
public:
    // Set by the template.
    ClipRef sequence;
    Ref<Camera> cinema_camera;

    void Play(Callback<> in_end) override;
    // Only a camera that comes before the main one is seen.
    void SetCameraPriority(int in_priority) override;
    void SetLookAt(PawnObject& in_pawn) override;
    // It sees what the player's camera does, before the same sky.
    void SetCullingMask(const Camera& in_main_camera);
    float GetPlayEndTime() const override { return sequence ? sequence->length : 0; }

protected:
    void OnFrame() override;

private:
    void ShowCamera();

    std::optional<Rig> rig;
    Pose pose;
    int priority = 0;
    float time = 0;
    bool is_playing = false;
};

}
