#pragma once

#include "engine/cameras/CameraShake.h"
#include "engine/cameras/VirtualCamera.h"
#include "engine/core/Curve.h"

namespace engine {

class Camera;

// Moves the camera beside it as the highest virtual camera says, and blends when that is another one. What
// follows the camera in turn, such as signs over heads, does so in OnLateFrame.
class CameraBrain final : public Behaviour {
public:
    // `EaseIn` and `HardOut` slow down towards the end, `EaseOut` and `HardIn` begin slowly.
    enum class BlendStyle { Cut, EaseInOut, EaseIn, EaseOut, HardIn, HardOut, Linear, Custom };
    struct Blend {
        BlendStyle style = BlendStyle::EaseInOut;
        float seconds = 2;
        Curve custom;

        // From 0 to 1 over the parts of its time.
        float At(float part) const;
    };

    Blend defaultBlend;

    const Ref<VirtualCamera>& Live() const { return live_; }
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
    // The difference to the old picture, which fades away wherever the new camera goes meanwhile.
    struct RunningBlend {
        Blend blend;
        CameraState before;
        float time = 0;
        // From whom the new camera follows, or from itself.
        glm::vec3 from = {0, 0, 0};
        // Around him, in radians.
        float way = 0;
        glm::quat turn = {1, 0, 0, 0};

        void Begin(const CameraState& state);
        glm::vec3 PlaceAt(float part, const CameraState& state);
    };
    void Change(const Ref<VirtualCamera>& next);
    void AddBlend(CameraState& state, float seconds);
    void Show(Camera& camera, const CameraState& state, float seconds);

    Ref<VirtualCamera> live_;
    // Without what shakes it.
    std::optional<CameraState> shown_;
    std::optional<RunningBlend> running_;
    std::vector<RunningShake> shakes_;
};

}
