/*
 * Creates the rain or snow of a background and passes on the camera that it follows. Other kinds
 * of weather create nothing. The effect belongs to this component, which removes it in OnRemove.
 */
#include "game/adventure/player/BacckGroundAnimationParameter.h"

#include "game/adventure/player/MainCameraPositionTracking.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

Task<> BacckGroundAnimationParameter::CreateWeather() {
    const bool rains = weatherParameter == WeatherParameterType::Rain;
    if (!rains && weatherParameter != WeatherParameterType::Snow) co_return;
    const auto made = co_await SystemUtility::CreateAssetObject(
        rains ? "Particle System_rain2" : "Particle System_snow", nullptr);
    // This component can be removed while the effect is still being created. OnRemove has then run
    // without finding an effect, so the new object must be removed here or it would stay in the
    // scene.
    if (IsDestroyed())
        SceneObject::Remove(made.Get());
    else
        weather_effect_object = made;
}

void BacckGroundAnimationParameter::OnRemove() { SceneObject::Remove(weather_effect_object.Get()); }

void BacckGroundAnimationParameter::SetMainCamera(Ref<Camera> camera) {
    if (weather_effect_object)
        weather_effect_object->GetRequired<MainCameraPositionTracking>().SetMainCamera(std::move(camera));
}

}
