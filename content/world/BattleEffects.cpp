/*
 * Defines the particle effects of battles as named templates, from hits and guards to skills and
 * status effects. Each template pairs a name with a builder function, which describes its sprays
 * as a list of Spray values and hands them to Build. Build turns each value into a child object
 * with its own ParticleSystem, below a root that holds the ParticleComponent. Sprays with a `rate`
 * loop, while those with only a `burst` play once. The order in a list matters, because only the
 * last spray is given to ParticleComponent for recolouring.
 */
#include "engine/scene/Template.h"
#include "game/world/ParticleComponent.h"

namespace solvane {
namespace {

// Fields that an initialiser leaves out keep these defaults. C++ requires the named fields in the
// order of their declaration, so moving one here breaks the lists below. Set a `burst` or a
// `rate`, as both are 0 by default. The pairs are ranges from the least to the greatest value;
// equal numbers, such as a size of {0.35, 0.35}, make the particles alike.
struct Spray {
    Color from = Color(1);
    // Build lowers the alpha of this colour to 0, so particles fade out by the end of their life
    // whatever alpha is given here.
    Color to = Color(1);
    // `burst` is the number of particles at the beginning, and `rate` the number per second for lasting
    // effects.
    int burst = 0;
    float rate = 0;
    glm::vec2 lifetime = {0.2f, 0.35f};
    glm::vec2 speed = {1, 3};
    glm::vec2 size = {0.05f, 0.1f};
    // Small values, such as 5 in Revival, keep particles close to the upward axis that Build sets.
    float spread = 180;
    float gravity = 0;
    // The radius of the ball in which particles appear; 0 for a point.
    float radius = 0;
    // Whether the particles move with the character.
    bool rides = false;
};

// Builds an effect of several sprays. The last spray takes on the colour of the character's style type.
void Build(SceneObject& root, std::initializer_list<Spray> sprays) {
    auto& effect = root.Add<ParticleComponent>();
    for (const Spray& spray : sprays) {
        auto& particles = root.AddChild("Spray").Add<ParticleSystem>();
        // Point the system upwards, so that `spread` is measured from the vertical. The small z
        // offset keeps the direction from being exactly parallel to the usual up vector, for which
        // a look rotation is undefined.
        particles.transform().LookAt(particles.transform().Position() + glm::vec3(0, 1, 0.001f));
        // `rate` alone decides whether a spray lasts, so a spray with both a burst and a rate
        // would loop too.
        particles.duration = spray.rate > 0 ? 1 : 0.1f;
        particles.loop = spray.rate > 0;
        particles.rate = spray.rate;
        particles.burst = spray.burst;
        particles.lifetime = spray.lifetime;
        particles.speed = spray.speed;
        particles.size = spray.size;
        particles.spread = spray.spread;
        particles.gravity = spray.gravity;
        // Particles that don't ride stay in world space, so a hit's sparks remain where they
        // appeared while the character moves on.
        particles.inWorld = !spray.rides;
        if (spray.radius > 0) {
            particles.shape = ParticleSystem::Shape::Ball;
            particles.radius = spray.radius;
        }
        particles.colorOverLifetime = Gradient::Between(spray.from, Faded(spray.to, 0));
        // This replaces the list in each pass, so after the loop it holds just the last spray. Put
        // the spray to be recoloured at the end: in HitHeavy that is the flash, so the dust keeps
        // its own colour.
        effect.color_over_life_time_particles = {&particles};
    }
    effect.color_over_life_time_data = "character/ParticleColorOverLifeTime";
    // Reset comes after the sprays and the fields above are in place. A builder that changes a
    // spray afterwards must call it again, as Cheering does.
    effect.Reset();
}

// Only `dust` has an alpha below 1, so its particles are translucent from the start.
constexpr Color white = {1, 1, 0.9f, 1}, yellow = {1, 0.8f, 0.25f, 1}, orange = {1, 0.45f, 0.1f, 1},
                red = {1, 0.15f, 0.1f, 1}, blue = {0.35f, 0.65f, 1, 1}, green = {0.4f, 1, 0.5f, 1},
                violet = {0.7f, 0.35f, 1, 1}, dust = {0.7f, 0.66f, 0.6f, 0.7f};

// Hits

const AuthoredTemplate hitLight("Effect/Battle/HitLight", [](SceneObject& root) {
    // The second spray is a flash: a single particle without speed, which stays at the centre and
    // fades there. Several effects below end their lists with such a flash.
    Build(root, {{.from = white, .to = yellow, .burst = 14},
                 {.from = white, .to = white, .burst = 1, .speed = {0, 0}, .size = {0.35f, 0.35f}}});
});
const AuthoredTemplate hitHeavy("Effect/Battle/HitHeavy", [](SceneObject& root) {
    Build(root, {{.from = white,
                  .to = orange,
                  .burst = 40,
                  .lifetime = {0.25f, 0.5f},
                  .speed = {2, 6},
                  .size = {0.06f, 0.16f}},
                 {.from = dust,
                  .to = dust,
                  .burst = 12,
                  .lifetime = {0.4f, 0.7f},
                  .speed = {0.5f, 1.5f},
                  .size = {0.2f, 0.4f}},
                 {.from = white, .to = yellow, .burst = 1, .speed = {0, 0}, .size = {0.8f, 0.8f}}});
});
const AuthoredTemplate hitCritical("Effect/Battle/HitCritical", [](SceneObject& root) {
    Build(root, {{.from = white,
                  .to = red,
                  .burst = 60,
                  .lifetime = {0.3f, 0.6f},
                  .speed = {3, 8},
                  .size = {0.05f, 0.14f},
                  .gravity = 0.5f},
                 {.from = yellow,
                  .to = red,
                  .burst = 2,
                  .lifetime = {0.25f, 0.4f},
                  .speed = {0, 0},
                  .size = {0.9f, 1.3f}}});
});
const AuthoredTemplate guard("Effect/Battle/Guard", [](SceneObject& root) {
    Build(root, {{.from = white, .to = blue, .burst = 16, .speed = {1, 2.5f}, .size = {0.03f, 0.07f}},
                 {.from = Faded(blue, 0.7f), .to = blue, .burst = 1, .speed = {0, 0}, .size = {0.9f, 0.9f}}});
});
const AuthoredTemplate guardBreak("Effect/Battle/GuardBreak", [](SceneObject& root) {
    Build(root, {{.from = white,
                  .to = blue,
                  .burst = 50,
                  .lifetime = {0.5f, 1},
                  .speed = {2, 5},
                  .size = {0.08f, 0.2f},
                  .gravity = 1},
                 {.from = white,
                  .to = violet,
                  .burst = 2,
                  .lifetime = {0.3f, 0.5f},
                  .speed = {0, 0},
                  .size = {1.2f, 1.6f}}});
});

// Skills

const AuthoredTemplate charge("Effect/Battle/Charge", [](SceneObject& root) {
    // A rate of 40 with lifetimes from 0.3 to 0.6 keeps roughly between 40 × 0.3 = 12 and 40 × 0.6
    // = 24 particles in the air.
    Build(root, {{.from = yellow,
                  .to = orange,
                  .rate = 40,
                  .lifetime = {0.3f, 0.6f},
                  .speed = {0.6f, 1.4f},
                  .size = {0.04f, 0.09f},
                  .spread = 20,
                  .radius = 0.5f,
                  .rides = true}});
});
const AuthoredTemplate chargeComplete("Effect/Battle/ChargeComplete", [](SceneObject& root) {
    Build(root, {{.from = white,
                  .to = yellow,
                  .burst = 36,
                  .lifetime = {0.3f, 0.5f},
                  .speed = {2, 4},
                  .size = {0.05f, 0.1f}},
                 {.from = white, .to = yellow, .burst = 1, .speed = {0, 0}, .size = {1.2f, 1.2f}}});
});
const AuthoredTemplate shockwave("Effect/Battle/Shockwave", [](SceneObject& root) {
    // Without gravity, the dust travels between 3 × 0.5 = 1.5 and 5 × 0.9 = 4.5 units. The sparks
    // use the default lifetime of at most 0.35, so they are gone before the first dust fades at
    // 0.5.
    Build(root, {{.from = dust,
                  .to = dust,
                  .burst = 60,
                  .lifetime = {0.5f, 0.9f},
                  .speed = {3, 5},
                  .size = {0.15f, 0.4f},
                  .spread = 88},
                 {.from = yellow, .to = orange, .burst = 30, .speed = {2, 6}, .spread = 60, .gravity = 2}});
});
const AuthoredTemplate dash("Effect/Battle/Dash", [](SceneObject& root) {
    Build(root, {{.from = dust,
                  .to = dust,
                  .burst = 14,
                  .lifetime = {0.3f, 0.6f},
                  .speed = {0.5f, 1.5f},
                  .size = {0.12f, 0.28f},
                  .spread = 80}});
});
const AuthoredTemplate special("Effect/Battle/Special", [](SceneObject& root) {
    // The lasting stream rides with the character, but the burst is left behind. As the burst
    // comes last, it alone takes on the style's colour, and the stream still fades from white to
    // violet.
    Build(root, {{.from = white,
                  .to = violet,
                  .rate = 90,
                  .lifetime = {0.5f, 0.9f},
                  .speed = {2, 4},
                  .size = {0.05f, 0.14f},
                  .spread = 8,
                  .radius = 0.6f,
                  .rides = true},
                 {.from = white, .to = blue, .burst = 40, .speed = {3, 6}}});
});

// The effect of the skill Cheering: sparks that fly out of the character's shirt.
const AuthoredTemplate cheering("Effect/Battle/Cheering", [](SceneObject& root) {
    Build(root, {{.from = white,
                  .to = green,
                  .burst = 90,
                  .lifetime = {1.2f, 2.6f},
                  .speed = {0.2f, 0.7f},
                  .size = {0.04f, 0.1f},
                  .radius = 0.3f}});
    auto& effect = root.GetRequired<ParticleComponent>();
    // front() requires a filled list, so this must follow Build, which creates the spray and calls
    // Reset. Build was given a single spray, so the front one is the whole effect.
    auto& clothes = effect.particles.front()->object().Add<AttachParticleMesh>();
    clothes.parts_type = AttachParticleMesh::PartsType::SHIRT;
    clothes.Reset();
    // Build called Reset before AttachParticleMesh was added, so reset the effect again now that
    // the spray is finished.
    effect.Reset();
    // Don't hide the effect automatically when its skill ends: the sparks are still flying then.
    effect.manual_hidden = true;
});

// Status effects

const AuthoredTemplate swoon("Effect/Battle/Swoon", [](SceneObject& root) {
    Build(root, {{.from = yellow,
                  .to = white,
                  .rate = 8,
                  .lifetime = {0.8f, 1.1f},
                  .speed = {0.1f, 0.25f},
                  .size = {0.07f, 0.1f},
                  .radius = 0.22f,
                  .rides = true}});
});
const AuthoredTemplate injured("Effect/Battle/Injured", [](SceneObject& root) {
    // Unlike Swoon and Anger, this has no rate, so it plays once and doesn't last as long as the
    // state.
    Build(root, {{.from = violet,
                  .to = red,
                  .burst = 14,
                  .lifetime = {0.5f, 0.9f},
                  .speed = {0.2f, 0.5f},
                  .gravity = 0.3f,
                  .radius = 0.3f,
                  .rides = true}});
});
const AuthoredTemplate anger("Effect/Battle/Anger", [](SceneObject& root) {
    Build(root, {{.from = orange,
                  .to = red,
                  .rate = 60,
                  .lifetime = {0.4f, 0.8f},
                  .speed = {1, 2.4f},
                  .size = {0.08f, 0.2f},
                  .spread = 15,
                  .radius = 0.45f,
                  .rides = true}});
});
const AuthoredTemplate angerEnd("Effect/Battle/AngerEnd", [](SceneObject& root) {
    Build(root, {{.from = red,
                  .to = dust,
                  .burst = 30,
                  .lifetime = {0.5f, 1},
                  .speed = {0.5f, 1.5f},
                  .size = {0.08f, 0.2f},
                  .radius = 0.5f}});
});
// The aura of a boss who is strengthened by a mid-boss.
template <int level> void Aura(SceneObject& root) {
    // Levels 1, 2 and 3 give rates of 24, 48 and 72, and greatest sizes of 0.16, 0.2 and 0.24.
    // `level` is a template argument, so `24 * level` is a constant, which the braces accept as a
    // float; with an int known only at run time, this would be a narrowing error.
    Build(root, {{.from = violet,
                  .to = red,
                  .rate = 24 * level,
                  .lifetime = {0.7f, 1.2f},
                  .speed = {0.8f, 1.6f},
                  .size = {0.06f, 0.12f + 0.04f * level},
                  .spread = 10,
                  .radius = 0.5f,
                  .rides = true}});
}
const AuthoredTemplate weakAura("BossBuffEffect_1", &Aura<1>);
const AuthoredTemplate aura("BossBuffEffect_2", &Aura<2>);
const AuthoredTemplate strongAura("BossBuffEffect_3", &Aura<3>);
const AuthoredTemplate superArmor("Effect/Battle/SuperArmor", [](SceneObject& root) {
    Build(root, {{.from = yellow,
                  .to = white,
                  .rate = 26,
                  .lifetime = {0.3f, 0.5f},
                  .speed = {0.2f, 0.5f},
                  .size = {0.04f, 0.08f},
                  .radius = 0.5f,
                  .rides = true}});
});
const AuthoredTemplate invincible("Effect/Battle/Invincible", [](SceneObject& root) {
    Build(root, {{.from = white,
                  .to = blue,
                  .rate = 30,
                  .lifetime = {0.3f, 0.6f},
                  .speed = {0.2f, 0.6f},
                  .size = {0.05f, 0.1f},
                  .radius = 0.55f,
                  .rides = true}});
});
const AuthoredTemplate buff("Effect/Battle/Buff", [](SceneObject& root) {
    // The narrow spread makes a rising column. Without gravity, particles climb between about 1.2
    // × 0.5 = 0.6 and 2.2 × 0.9 = 1.98 units.
    Build(root, {{.from = yellow,
                  .to = orange,
                  .burst = 30,
                  .lifetime = {0.5f, 0.9f},
                  .speed = {1.2f, 2.2f},
                  .size = {0.05f, 0.1f},
                  .spread = 6,
                  .radius = 0.4f,
                  .rides = true}});
});
const AuthoredTemplate debuff("Effect/Battle/Debuff", [](SceneObject& root) {
    Build(root, {{.from = violet,
                  .to = blue,
                  .burst = 30,
                  .lifetime = {0.5f, 0.9f},
                  .speed = {0.1f, 0.3f},
                  .size = {0.05f, 0.12f},
                  .gravity = 0.6f,
                  .radius = 0.45f,
                  .rides = true}});
});
const AuthoredTemplate heal("Effect/Battle/Heal", [](SceneObject& root) {
    Build(root, {{.from = white,
                  .to = green,
                  .burst = 40,
                  .lifetime = {0.7f, 1.2f},
                  .speed = {0.6f, 1.4f},
                  .size = {0.06f, 0.12f},
                  .spread = 10,
                  .radius = 0.45f,
                  .rides = true}});
});
const AuthoredTemplate revival("Effect/Battle/Revival", [](SceneObject& root) {
    // This doesn't ride, unlike Heal, so the column stays at the place of the revival when the
    // character moves away.
    Build(root, {{.from = white,
                  .to = yellow,
                  .burst = 90,
                  .lifetime = {0.8f, 1.5f},
                  .speed = {1.5f, 3},
                  .size = {0.05f, 0.14f},
                  .spread = 5,
                  .radius = 0.5f}});
});

}
}
