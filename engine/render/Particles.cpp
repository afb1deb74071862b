/*
 * Simulates particles on the CPU and draws each one as a square that faces the camera. OnFrame
 * ages, moves and removes particles, then emits new ones and finally reports the end of the
 * system; Draw turns what is left into meshes for the painter. Play, Pause, Stop and Clear only
 * change flags and lists, apart from the burst that Play emits, and they reach child systems
 * through ForAll. Positions are in world or object space depending on `inWorld`, which Emit and
 * Draw must read alike.
 */
#include "engine/render/Particles.h"

#include "engine/core/Time.h"
#include "engine/render/Painter.h"
#include "engine/render/Picture.h"

#include <glm/gtc/constants.hpp>

namespace engine {
namespace {

// A square, visible to a camera that looks along +Z.
const std::shared_ptr<const Mesh>& ParticleMesh() {
    // Shared by all particle systems. The lower vertices have v = 1, because pictures are uploaded
    // with their top row first.
    static const std::shared_ptr<const Mesh> mesh = std::make_shared<Mesh>(
        MeshData{.vertices = {{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}},
                 .triangles = {0, 1, 2, 0, 2, 3},
                 .uv = {{0, 1}, {0, 0}, {1, 0}, {1, 1}}});
    return mesh;
}

// The material of particle systems that have no material of their own: a soft white disc.
std::shared_ptr<Material> SoftMaterial() {
    constexpr int size = 32;
    Pixels pixels{{size, size}, std::vector<uint8_t>(4 * size * size, 255)};
    for (int i = 0; i < size * size; ++i) {
        // Maps pixel centres to the range from -1 to 1, so that the disc is centred: column 0
        // becomes about -0.97.
        glm::vec2 at = (glm::vec2(i % size, i / size) + 0.5f) / (size * 0.5f) - 1.0f;
        // The edges are in falling order, which inverts the curve: opaque up to a distance of 0.4,
        // about half at 0.7 and transparent from 1.
        pixels.bytes[size_t(4 * i + 3)] = uint8_t(255 * glm::smoothstep(1.0f, 0.4f, glm::length(at)));
    }
    auto material = std::make_shared<Material>(Color(1), Material::Blend::Transparent);
    material->lit = false;
    material->SetPicture("_MainTex", std::make_shared<Picture>(pixels));
    return material;
}

}

template <class Call> void ParticleSystem::ForAll(Call call) {
    for (const Ref<ParticleSystem>& system : object().GetAllInChildren<ParticleSystem>(true))
        call(*system);
}

void ParticleSystem::Play() {
    ForAll([](ParticleSystem& system) {
        system.paused_ = false;
        // Pause leaves `playing_` set, so for a paused system Play just resumes and keeps its time
        // and particles.
        if (system.playing_) return;
        system.time_ = 0;
        system.emissionRemainder_ = 0;
        if (system.emits) system.Emit(system.burst);
        // `tells_` arms the `stopped` event. Particles from a direct call of Emit don't raise it
        // by themselves.
        system.playing_ = system.tells_ = true;
    });
}

void ParticleSystem::Pause() {
    ForAll([](ParticleSystem& system) { system.paused_ = true; });
}

void ParticleSystem::Stop() {
    // Also ends a pause, since otherwise the remaining particles would stay frozen and never
    // disappear.
    ForAll([](ParticleSystem& system) { system.playing_ = system.paused_ = false; });
}

void ParticleSystem::Clear() {
    ForAll([](ParticleSystem& system) { system.particles_.clear(); });
}

bool ParticleSystem::IsAlive() const {
    return std::ranges::any_of(object().GetAllInChildren<ParticleSystem>(), [](const auto& system) {
        return system->playing_ || !system->particles_.empty();
    });
}

// Returns a random number from a range. Every particle system has its own random numbers, so that particles
// don't change the random events of the game.
float ParticleSystem::RandomBetween(glm::vec2 between) {
    // A linear congruential generator that relies on unsigned overflow. The low 8 bits are dropped
    // because they are the least random, and the other 24 fit a float exactly. The state starts at
    // 1, so the first factor is about 0.236, and a range from 1 to 3 gives about 1.47.
    randomState_ = randomState_ * 1664525 + 1013904223;
    return glm::mix(between.x, between.y, float(randomState_ >> 8) / float(1 << 24));
}

void ParticleSystem::Emit(int count) {
    // With 495 of 500 particles alive, a request for 10 emits 5. If `most` was lowered below the
    // current count, the number is negative and the loop doesn't run.
    count = std::min(count, most - Count());
    for (int i = 0; i < count; ++i) {
        glm::vec3 at(0);
        // `aside` is the angle away from the forward axis +Z and `around` the turn about it, so a
        // spread of 0 gives exactly (0, 0, 1).
        float aside = RandomBetween({0, glm::radians(spread)});
        float around = RandomBetween({0, glm::two_pi<float>()});
        glm::vec3 way(std::sin(aside) * std::cos(around), std::sin(aside) * std::sin(around),
                      std::cos(aside));
        bool onSkin = shape == Shape::SkinnedMesh && skin && skin->GetMesh();
        if (shape == Shape::Ball) {
            glm::vec3 out(RandomBetween({-1, 1}), RandomBetween({-1, 1}), RandomBetween({-1, 1}));
            // Points in the corners of the cube, outside the ball, are pulled onto its surface.
            at = out * radius / std::max(1.0f, glm::length(out));
        } else if (onSkin && !skin->GetMesh()->Data().vertices.empty()) {
            size_t vertices = skin->GetMesh()->Data().vertices.size();
            // Rounding in float can yield the vertex count itself, so the index is limited to the
            // last vertex.
            size_t vertex = std::min(size_t(RandomBetween({0, float(vertices)})), vertices - 1);
            glm::vec3 point = skin->VertexPosition(vertex);
            at = transform().ToLocal(point);
            glm::vec3 away = at - transform().ToLocal(skin->VertexPosition(0));
            // The first vertex has no direction away from itself. It keeps the random one from the
            // cone.
            if (glm::length(away) > 1e-4f) way = glm::normalize(away);
        }
        // Existing particles aren't converted when `inWorld` changes later, so they would jump.
        if (inWorld) {
            at = transform().ToWorld(at);
            way = transform().Rotation() * way;
        }
        // The lower limit keeps Draw from dividing by a lifetime of zero.
        particles_.push_back({at, way * RandomBetween(speed), 0, std::max(0.001f, RandomBetween(lifetime)),
                              RandomBetween(size)});
    }
}

void ParticleSystem::OnDisable() {
    Renderer::OnDisable();
    particles_.clear();
    // Clearing `tells_` means that disabling doesn't raise `stopped`. With `begins_` set, the
    // first frame after enabling can start the system again.
    playing_ = paused_ = tells_ = false;
    begins_ = true;
}

void ParticleSystem::OnFrame() {
    if (std::exchange(begins_, false) && playOnStart && !playing_) Play();
    if (paused_) return;
    float seconds = Time::Delta();
    glm::vec3 fall(0, -9.81f * gravity * seconds, 0);
    for (Particle& particle : particles_) {
        particle.age += seconds;
        particle.velocity += fall;
        particle.position += particle.velocity * seconds;
    }
    // Removal comes before emission, so that expired particles no longer count towards `most`.
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.lifetime; });
    if (playing_) {
        time_ += seconds;
        if (emits) {
            // At 10 particles per second and frames of 0.016 seconds, 0.16 is added per frame. The
            // seventh frame reaches 1.12, emits one particle and keeps 0.12.
            emissionRemainder_ += rate * seconds;
            Emit(int(emissionRemainder_));
            emissionRemainder_ -= std::floor(emissionRemainder_);
        }
        if (time_ >= duration) {
            // A duration of zero never loops, which also avoids fmod with zero. Otherwise the
            // excess time carries over: 1.05 of 1 second becomes 0.05. A frame longer than several
            // cycles still gives one burst.
            playing_ = loop && duration > 0;
            time_ = playing_ ? std::fmod(time_, duration) : 0;
            if (playing_ && emits) Emit(burst);
        }
    }
    // The exchange is evaluated last, so the flag survives until the system is really finished,
    // and the event is raised once per start. Nothing follows it, so listeners may call Play.
    if (!playing_ && particles_.empty() && std::exchange(tells_, false)) stopped.Raise();
}

void ParticleSystem::Draw(Painter& painter) {
    if (particles_.empty()) return;
    if (materials.empty()) materials = {SoftMaterial()};
    // Particles in object space grow with the object, measured by the length of its x axis. Those
    // in world space ignore its scale.
    float scale = inWorld ? 1 : glm::length(glm::vec3(transform().Matrix()[0]));
    for (const Particle& particle : particles_) {
        float share = particle.age / particle.lifetime;
        float width =
            scale * particle.size * (sizeOverLifetime.keys.empty() ? 1 : sizeOverLifetime.At(share));
        glm::mat4 place(painter.Facing() * width);
        place[3] = glm::vec4(inWorld ? particle.position : transform().ToWorld(particle.position), 1);
        // Half the diagonal of the unit square is about 0.71, so a radius of 0.8 covers it at any
        // rotation.
        if (painter.Sees(place, {0, 0, 0}, 0.8f))
            painter.Add(*ParticleMesh(), place, -1, colorOverLifetime.At(share));
    }
}

}
