#pragma once

#include "engine/animation/Animator.h"
#include "game/adventure/player/BacckGroundAnimationParameter.h"

// Components that follow a background's time of day.
namespace solvane {

// Starts an object's animation for the background's time of day.
class BacckGroundAnimationObject final : public Behaviour {
public:
    enum class ParameterType { Time, Season, Weather };
    // What the animation depends on. Only `Time`, the time of day, is supported.
    ParameterType parameter{};
    Ref<Animator> _animator;

protected:
    void OnStart() override;
};

// For particles that float around the camera: emits them only at noon in summer, outside battles and events.
class BacckGroundAnimationCamera final : public Behaviour {
public:
    static bool GetEmissionEnable();

protected:
    void OnFrame() override;
};

// Holds the brightness of glowing windows and lamps. The value for the night is also used in the evening.
class LitAppend_Controller final : public Behaviour {
public:
    float emissionIntensity_Noon = 0.2f, emissionIntensity_Night = 1;
};

// Passes the brightness from the LitAppend_Controller on the same object to the materials of all objects.
class TimeSet_forShader final : public Behaviour {
protected:
    void OnFrame() override;
};

}
