#pragma once

#include "engine/animation/Animator.h"
#include "game/adventure/player/BacckGroundAnimationParameter.h"

// What follows the time of day of a background.
namespace solvane {

// Lets a thing move as it does at that time.
class BacckGroundAnimationObject final : public Behaviour {
public:
    enum class ParameterType { Time, Season, Weather };
    // Only the time counts.
    ParameterType parameter{};
    Ref<Animator> _animator;

protected:
    void OnStart() override;
};

// On particles that fly at noon in summer, while nothing else goes on.
class BacckGroundAnimationCamera final : public Behaviour {
public:
    static bool GetEmissionEnable();

protected:
    void OnFrame() override;
};

// How strongly windows and lamps glow.
class LitAppend_Controller final : public Behaviour {
public:
    float emissionIntensity_Noon = 0.2f, emissionIntensity_Night = 1;
};

// Tells the materials, from a LitAppend_Controller on the same object.
class TimeSet_forShader final : public Behaviour {
protected:
    void OnFrame() override;
};

}
