/*
 * Adapts animations, particles and glowing lights to the settings in
 * BacckGroundAnimationParameter, and changes nothing while that has no instance. The animation is
 * chosen once at the start, whereas the particles and the brightness are updated in each frame.
 */
#include "game/adventure/player/BackgroundAnimations.h"

#include "engine/render/Particles.h"
#include "game/battle/flow/BattleManager.h"
#include "game/field/events/EventManager.h"

namespace solvane {

using TimeOfDay = BacckGroundAnimationParameter::TimeParameterType;

void BacckGroundAnimationObject::OnStart() {
    const auto background = BacckGroundAnimationParameter::instance();
    if (!background || parameter != ParameterType::Time || !_animator) return;
    constexpr const char* names[] = {"Noon", "Evening", "Night"};
    // The names must keep the order of TimeParameterType, whose value is the index: Evening is 1
    // and sets the parameter "Evening".
    _animator->SetBool(NameHash(names[int(background->timeParameter)]), true);
}

bool BacckGroundAnimationCamera::GetEmissionEnable() {
    using enum BacckGroundAnimationParameter::SeasonParameterType;
    const auto background = BacckGroundAnimationParameter::instance();
    if (!background || background->seasonParameter != Summer || background->timeParameter != TimeOfDay::Noon)
        return false;
    const auto battles = BattleManager::instance();
    const auto events = EventManager::instance();
    // A manager that doesn't exist counts as no battle or no event, so the particles also appear
    // in scenes without these managers.
    return !(battles && battles->IsBattleState()) && !(events && events->CheckEvent());
}

void BacckGroundAnimationCamera::OnFrame() {
    const auto particles = object().Get<ParticleSystem>();
    // The instance is checked here as well, because GetEmissionEnable returns false without a
    // background and would turn the particles off.
    if (particles && BacckGroundAnimationParameter::instance()) particles->emits = GetEmissionEnable();
}

void TimeSet_forShader::OnFrame() {
    const auto background = BacckGroundAnimationParameter::instance();
    const auto lights = object().Get<LitAppend_Controller>();
    if (!background || !lights) return;
    const bool is_noon = background->timeParameter == TimeOfDay::Noon;
    // The property is global, so if several objects have this component, the last one to run in a
    // frame determines the value.
    Properties::Global().SetFloat("_LitAppend_Night",
                                  is_noon ? lights->emissionIntensity_Noon : lights->emissionIntensity_Night);
}

}
