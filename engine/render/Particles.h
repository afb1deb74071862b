#pragma once

#include "engine/core/Curve.h"
#include "engine/core/Event.h"
#include "engine/core/Gradient.h"
#include "engine/render/Renderer.h"

namespace engine {

// Emits small pictures that fly, change and fade. Without a material they are soft white discs.
class ParticleSystem final : public Renderer {
public:
    ParticleSystem() { castsShadow = false; }

    // The length of an emission cycle in seconds. With `loop` another cycle follows.
    float duration = 1;
    bool loop = false;
    // Whether the system starts to play each time that it is enabled.
    bool playOnStart = true;
    // Whether new particles appear. Existing ones are not affected.
    bool emits = true;
    // Particles per second, and additional ones at the start of every cycle.
    float rate = 10;
    int burst = 0;
    int most = 500;

    // Ranges, from which each particle gets random values.
    glm::vec2 lifetime = {1, 1};
    glm::vec2 speed = {1, 1};
    glm::vec2 size = {0.1f, 0.1f};
    // A multiple of the earth's gravity. If it is negative, particles rise.
    float gravity = 0;
    Gradient colorOverLifetime;
    // A factor for the size during a particle's life. Without keys the factor is always 1.
    Curve sizeOverLifetime;

    // Where particles appear: at the object, within a ball around it, or at the vertices of a skinned mesh.
    // They fly in the object's forward direction, or up to `spread` degrees to the side; on a mesh they fly
    // away from its first vertex.
    enum class Shape : uint8_t { Point, Ball, SkinnedMesh };
    Shape shape = Shape::Point;
    float radius = 1;
    float spread = 25;
    Ref<SkinnedMeshRenderer> skin;
    // Whether particles stay in place when the object moves.
    bool inWorld = true;

    // These functions also affect the particle systems of child objects. Play doesn't restart a system that
    // is already playing.
    void Play();
    void Pause();
    // Ends the emission. Existing particles stay until their lifetime is over.
    void Stop();
    void Clear();
    // Whether this system, or one of a child object, is playing or still has particles.
    bool IsAlive() const;
    bool IsPlaying() const { return playing_; }
    void Emit(int count);
    int Count() const { return int(particles_.size()); }
    // Raised when the emission has ended and the last particle has disappeared.
    Event<> stopped;

protected:
    void OnDisable() override;
    void OnFrame() override;

private:
    struct Particle {
        glm::vec3 position;
        glm::vec3 velocity;
        float age;
        float lifetime;
        float size;
    };
    void Draw(Painter& painter) override;
    float RandomBetween(glm::vec2 between);
    template <class Call> void ForAll(Call call);

    std::vector<Particle> particles_;
    bool begins_ = true;
    bool playing_ = false;
    bool paused_ = false;
    bool tells_ = false;
    float time_ = 0;
    // The fraction of a particle that was left over when `rate` was applied to the last frame.
    float emissionRemainder_ = 0;
    uint32_t randomState_ = 1;
};

}
