#pragma once

#include "engine/core/Curve.h"
#include "engine/core/Event.h"
#include "engine/core/Gradient.h"
#include "engine/render/Renderer.h"

namespace engine {

// Small pictures that fly up, change and fade. Without a material they are soft and white.
class ParticleSystem final : public Renderer {
public:
    ParticleSystem() { castsShadow = false; }

    // One pass of emission; looping ones go on from the start.
    float duration = 1;
    bool loop = false;
    // Whenever it is switched on, too.
    bool playOnStart = true;
    // Switched off, nothing new comes; what there is goes on.
    bool emits = true;
    // In a second, and at the start of every pass.
    float rate = 10;
    int burst = 0;
    int most = 500;

    // Each is drawn between its two ends.
    glm::vec2 lifetime = {1, 1};
    glm::vec2 speed = {1, 1};
    glm::vec2 size = {0.1f, 0.1f};
    // How strongly they fall; below 0 they rise.
    float gravity = 0;
    Gradient colorOverLifetime;
    // Of the size; full when it has no keys.
    Curve sizeOverLifetime;

    // Where they begin: at the object, within a ball, or on a skinned mesh. They fly along the object's
    // forward direction, or up to `spread` degrees aside; from a mesh they fly away from its middle.
    enum class Shape : uint8_t { Point, Ball, SkinnedMesh };
    Shape shape = Shape::Point;
    float radius = 1;
    float spread = 25;
    Ref<SkinnedMeshRenderer> skin;
    // Whether they stay where they are when the object moves.
    bool inWorld = true;

    // These reach the particle systems below the object too. Those that play go on.
    void Play();
    void Pause();
    // Ends the emission; what there is lives on.
    void Stop();
    void Clear();
    // Whether anything is still to be seen or to come.
    bool IsAlive() const;
    bool IsPlaying() const { return playing_; }
    void Emit(int count);
    int Count() const { return int(particles_.size()); }
    // Once a system that has ended shows nothing any more.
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
    float Chance(glm::vec2 between);
    template <class Call> void ForAll(Call call);

    std::vector<Particle> particles_;
    bool begins_ = true;
    bool playing_ = false;
    bool paused_ = false;
    bool tells_ = false;
    float time_ = 0;
    // Parts of particles that are due.
    float due_ = 0;
    uint32_t chance_ = 1;
};

}
