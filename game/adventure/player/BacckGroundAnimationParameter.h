#pragma once

#include "game/core/SingletonBehaviour.h"

namespace engine {
class Camera;
}

namespace solvane {

// What the author of a background chose for it. Rain and snow follow from it.
class BacckGroundAnimationParameter final : public SingletonBehaviour<BacckGroundAnimationParameter> {
public:
    enum class TimeParameterType { Noon, Evening, Night };
    enum class SeasonParameterType { Spring, Summer, Autumn, Winter };
    enum class WeatherParameterType { Sunny, Rain, Cloudy, Snow };
    TimeParameterType timeParameter{};
    SeasonParameterType seasonParameter{};
    WeatherParameterType weatherParameter{};

    // It falls before this camera from now on; before the main one again.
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
