#pragma once

#include "game/core/SingletonBehaviour.h"

namespace engine {
class Camera;
}

namespace solvane {

// The time of day, season and weather that an author has chosen for a background. Also creates the
// background's rain or snow.
class BacckGroundAnimationParameter final : public SingletonBehaviour<BacckGroundAnimationParameter> {
public:
    enum class TimeParameterType { Noon, Evening, Night };
    enum class SeasonParameterType { Spring, Summer, Autumn, Winter };
    enum class WeatherParameterType { Sunny, Rain, Cloudy, Snow };
    TimeParameterType timeParameter{};
    SeasonParameterType seasonParameter{};
    WeatherParameterType weatherParameter{};

    // Sets the camera around which rain and snow fall. Null stands for the field's main camera.
    void SetMainCamera(Ref<Camera> camera);
    void ResetMainCamera() { SetMainCamera(nullptr); }

protected:
    void OnStart() override { CreateWeather().Forget(); }
    void OnRemove() override;

private:
    Task<> CreateWeather();
    Ref<SceneObject> weather_effect_object;
};

}
