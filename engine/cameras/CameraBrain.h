#pragma once

#include "engine/cameras/CameraShake.h"
#include "engine/cameras/VirtualCamera.h"
#include "engine/core/Curve.h"

namespace engine {

class Camera;

// Moves the Camera on the same object to the view of the virtual camera with the highest priority, with a
// transition when another virtual camera takes over. Runs before OnLateFrame, so OnLateFrame can already use
// the new view.
class CameraBrain final : public Behaviour {
public:
    // Despite their names, `EaseIn` is slow at the end, and `EaseOut` at the beginning. `HardIn` is slow at
    // the beginning, and `HardOut` at the end.
    enum class BlendStyle { Cut, EaseInOut, EaseIn, EaseOut, HardIn, HardOut, Linear, Custom };
    struct Blend {
        BlendStyle style = BlendStyle::EaseInOut;
        float seconds = 2;
        Curve custom;

        // Returns the progress of the movement, from 0 to 1, when `part` (0 to 1) of the blend's time has
        // passed.
        float At(float part) const;
    };

    Blend defaultBlend;

    const Ref<VirtualCamera>& LiveCamera() const { return liveCamera_; }
    void Shake(CameraShake shake) { shakes_.push_back({std::move(shake)}); }
    void Step(float seconds);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct RunningShake {
        CameraShake shake;
        float time = 0;
    };
    // A transition from one camera to another. It adds the difference between the two views to the new
    // camera's view, and reduces this difference to 0. The new camera can move freely meanwhile.
    struct RunningBlend {
        Blend blend;
        CameraState before;
        float time = 0;
        // The old camera's position, relative to the new camera's target, or to the new camera itself if that
        // has no target.
        glm::vec3 from = {0, 0, 0};
        // The angle by which the camera moves around the target, in radians.
        float orbitAngle = 0;
        glm::quat turn = {1, 0, 0, 0};

        void Begin(const CameraState& state);
        glm::vec3 PlaceAt(float part, const CameraState& state);
    };
    void Change(const Ref<VirtualCamera>& next);
    void AddBlend(CameraState& state, float seconds);
    void Show(Camera& camera, const CameraState& state, float seconds);

    Ref<VirtualCamera> liveCamera_;
    // The last view, without camera shakes.
    std::optional<CameraState> lastView_;
    std::optional<RunningBlend> runningBlend_;
    std::vector<RunningShake> shakes_;
};

}
