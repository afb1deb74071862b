/*
 * Implements the building blocks that the gacha shots share. Move and Appear put clips on the
 * shot's SequencePlayer through Add, while the other functions add lights, particles and glowing
 * meshes as children of the shot. Move can create the player itself, but Appear needs one whose
 * length is already settled.
 */
#include "content/gacha/Draw.h"
#include "content/home/Stage.h"
#include "engine/animation/Sequence.h"
#include "engine/render/Light.h"
#include "engine/render/Particles.h"
#include "engine/render/Renderer.h"

#include <glm/ext/matrix_transform.hpp>

namespace solvane::parts {

// The track's name is what links the clip to its object, so different objects need different names
// within a shot.
template <class Clip>
static Clip& Add(SceneObject& shot, SceneObject& thing, const std::string& track, float time, float seconds) {
    auto& sequence = shot.GetOrAdd<SequencePlayer>();
    Clip& clip = sequence.AddClip<Clip>(track, time, seconds);
    sequence.Bind(track, &thing);
    return clip;
}

void Move(SceneObject& shot, const char* thing, const char* axis, Curve way) {
    // The length is read first, because `way` is moved into the animation below. The clip is bound
    // to the shot itself, and the track inside it names the child.
    const float seconds = way.Length();
    Add<MotionClip>(shot, shot, fmt::format("{} {}", thing, axis), 0, seconds).motion =
        std::make_shared<AnimationClip>(
            AnimationClip{.length = seconds, .tracks = {{thing, axis, std::move(way)}}});
}

void Appear(SceneObject& shot, SceneObject& thing, float time, float seconds) {
    // The end is read before the new clip is added, so the clip can't lengthen the shot. In a shot
    // of 3.7 seconds, a start at 1.45 gives 2.25 seconds, and `remains` is true. `time` must lie
    // before the end, or the length would be negative.
    const float end = shot.GetRequired<SequencePlayer>().Duration();
    // The number of tracks so far makes a new name, so one light can flash several times.
    const size_t number = shot.GetRequired<SequencePlayer>().Tracks().size();
    Add<ShowClip>(shot, thing, fmt::format("Show {}", number), time, std::min(seconds, end - time)).remains =
        time + seconds >= end;
}

void Lamp(SceneObject& shot, glm::vec3 place, Color color, float intensity) {
    auto& lamp = shot.AddChild("Lamp").Add<Light>();
    lamp.transform().SetLocalPosition(place);
    lamp.range = 5;
    lamp.color = color;
    lamp.intensity = intensity;
}

void Petals(SceneObject& shot, float rate) {
    SceneObject& sky = shot.AddChild("Petals");
    sky.transform.SetLocalPosition({-1, 4, 0});
    auto& petals = FallingPetals(sky);
    petals.radius = 3;
    petals.rate = rate;
    petals.lifetime = {3, 5};
    petals.speed = {0.8f, 1.8f};
    petals.size = {0.04f, 0.08f};
}

SceneObject& SkyBeams(SceneObject& shot) {
    SceneObject& sky = shot.AddChild("Sky");
    MeshData beams;
    for (int beam = 0; beam < 9; ++beam) {
        MeshData ray;
        AddGlow(ray, {0, 0, 0}, 1, Shade(RarityColor(beam % 3 ? 3 : 2), 0.55f));
        // The beams stand from -22 to 22 and lean outwards by up to 35 degrees, like a fan. Every
        // third one has the colour of SR.
        const float aside = (float(beam) - 4) * 5.5f;
        beams.Add(ray, glm::scale(glm::rotate(glm::translate(glm::mat4(1), {aside, 10, -34}),
                                              glm::radians(-aside * 1.6f), {0, 0, 1}),
                                  {1.6f + float(beam % 3), 26, 1}));
    }
    AddGlow(beams, {0, 2, -33}, 22, Shade(RarityColor(3), 0.6f));
    Glow(sky, "Beams", std::move(beams));
    // This light colours what stands near the origin. It is a child of `sky`, so Appear shows it
    // together with the beams.
    auto& shine = sky.AddChild("Shine").Add<Light>();
    shine.transform().SetLocalPosition({1.5f, 3, -2});
    shine.range = 9;
    shine.color = RarityColor(3);
    shine.intensity = 3;
    return sky;
}

}
