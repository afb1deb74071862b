/*
 * Registers three short dust effects for footsteps. They share one builder and differ only in the
 * colour, size and gravity they pass to it.
 */
#include "engine/render/Particles.h"
#include "engine/scene/Template.h"

#include <glm/gtc/constants.hpp>

// A puff that rises from under a foot.
static void Puff(SceneObject& root, Color color, glm::vec2 size, float gravity) {
    auto& dust = root.AddChild("Dust").Add<ParticleSystem>();
    // A turn of -90° about X maps the local Z axis to +Y, so what points forwards in the emitter
    // points upwards in the world.
    dust.transform().SetLocalRotation(glm::angleAxis(-glm::half_pi<float>(), glm::vec3(1, 0, 0)));
    dust.duration = 0.1f;
    // With a rate of 0, the eight particles of the burst are the whole puff.
    dust.rate = 0;
    dust.burst = 8;
    dust.lifetime = {0.25f, 0.5f};
    dust.speed = {0.3f, 0.8f};
    dust.spread = 70;
    dust.size = size;
    dust.gravity = gravity;
    dust.colorOverLifetime = Gradient::Between(color, Faded(color, 0));
}

static const AuthoredTemplate stepOnStone("Effect/Step/Stone", [](SceneObject& root) {
    Puff(root, {0.75f, 0.73f, 0.7f, 0.6f}, {0.12f, 0.26f}, 0.02f);
});
static const AuthoredTemplate stepOnWood("Effect/Step/Wood", [](SceneObject& root) {
    Puff(root, {0.72f, 0.6f, 0.46f, 0.5f}, {0.1f, 0.2f}, 0.02f);
});
static const AuthoredTemplate stepOnGrass("Effect/Step/Grass", [](SceneObject& root) {
    Puff(root, {0.42f, 0.62f, 0.25f, 0.9f}, {0.04f, 0.08f}, 0.3f);
});
