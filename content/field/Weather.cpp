#include "engine/render/Particles.h"
#include "game/adventure/player/MainCameraPositionTracking.h"

using namespace solvane;

namespace {

// Falls around the camera, wherever that goes.
ParticleSystem& Falling(SceneObject& root, glm::vec3 direction) {
    root.Add<MainCameraPositionTracking>().offset = {0, 5, 0};
    SceneObject& sky = root.AddChild("Sky");
    sky.transform.SetRotation(LookRotation(direction));
    auto& drops = sky.Add<ParticleSystem>();
    drops.loop = true;
    drops.shape = ParticleSystem::Shape::Ball;
    drops.radius = 9;
    drops.spread = 3;
    return drops;
}

}

static const AuthoredTemplate rain("Particle System_rain2", [](SceneObject& root) {
    auto& drops = Falling(root, {0.08f, -1, 0});
    drops.rate = 420;
    drops.lifetime = {0.9f, 1.1f};
    drops.speed = {11, 13};
    drops.size = {0.02f, 0.05f};
    drops.colorOverLifetime = Gradient::Between({0.8f, 0.87f, 1, 0.75f}, {0.8f, 0.87f, 1, 0.55f});
});

static const AuthoredTemplate snow("Particle System_snow", [](SceneObject& root) {
    auto& flakes = Falling(root, {0.3f, -1, 0.1f});
    flakes.rate = 70;
    flakes.lifetime = {5, 7};
    flakes.speed = {1, 1.6f};
    flakes.spread = 20;
    flakes.size = {0.05f, 0.12f};
    flakes.colorOverLifetime = Gradient::Between({1, 1, 1, 0.95f}, {1, 1, 1, 0.8f});
});
