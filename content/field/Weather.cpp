/*
 * Registers rain and snow as templates that share one setup. `Falling` builds an emitter above the
 * camera and returns it, and the templates then overwrite what differs, such as radius, rate and
 * speed.
 */
#include "engine/render/Particles.h"
#include "game/adventure/player/MainCameraPositionTracking.h"

using namespace solvane;

namespace {

// Adds drops or flakes that fall around the camera and follow it.
ParticleSystem& Falling(SceneObject& root, glm::vec3 direction) {
    root.Add<MainCameraPositionTracking>().offset = {0, 5, 0};
    SceneObject& sky = root.AddChild("Sky");
    // The particles leave along the emitter's forward axis, so this axis is turned to the
    // direction of the fall.
    sky.transform.SetRotation(LookRotation(direction));
    auto& drops = sky.Add<ParticleSystem>();
    drops.loop = true;
    drops.shape = ParticleSystem::Shape::Ball;
    drops.radius = 8;
    drops.spread = 3;
    return drops;
}

}

// A picture of several raindrops. They look like streaks, as they fall fast.
static std::shared_ptr<Material> Streaks() {
    constexpr int side = 64;
    Pixels pixels{{side, side}, std::vector<uint8_t>(size_t(4 * side * side), 255)};
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            // 23 and 36 scatter the eight streaks: their tops are 0, 23, 10, 33, 20, 7, 30 and 17.
            // With a length of 26 the lowest ends at 59, inside the picture.
            const int streak = x / 8, top = streak * 23 % 36;
            const float part = float(y - top) / 26;
            const bool is_drop = x % 8 == 4 && part > 0 && part < 1;
            // The pixels are white already; just their opacity is set, rising along the streak
            // from 0 to about 182.
            pixels.bytes[size_t(4 * (y * side + x) + 3)] = is_drop ? uint8_t(190 * part) : 0;
        }
    auto material = std::make_shared<Material>(Color(1), Material::Blend::Transparent);
    material->lit = false;
    material->SetPicture("_MainTex", std::make_shared<Picture>(pixels));
    return material;
}

static const AuthoredTemplate rain("Particle System_rain2", [](SceneObject& root) {
    auto& drops = Falling(root, {0.04f, -1, 0});
    drops.materials = {Streaks()};
    drops.rate = 330;
    drops.radius = 7;
    // At a speed of 10 to 12 a drop falls 9 to 13 in this time, well past the camera 5 below.
    drops.lifetime = {0.9f, 1.1f};
    drops.speed = {10, 12};
    drops.size = {0.9f, 1.5f};
    drops.colorOverLifetime = Gradient::Between({0.85f, 0.9f, 1, 0.8f}, {0.85f, 0.9f, 1, 0.8f});
});

static const AuthoredTemplate snow("Particle System_snow", [](SceneObject& root) {
    auto& flakes = Falling(root, {0.3f, -1, 0.1f});
    flakes.rate = 80;
    flakes.radius = 6;
    flakes.lifetime = {5, 7};
    flakes.speed = {1, 1.6f};
    flakes.spread = 20;
    flakes.size = {0.05f, 0.12f};
    flakes.colorOverLifetime = Gradient::Between({1, 1, 1, 0.95f}, {1, 1, 1, 0.8f});
});
