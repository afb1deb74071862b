/*
 * Makes whatever stands between the camera and its followed point transparent, and brings it back
 * afterwards. Each late frame, rays collect the objects in between, while skinned bodies are
 * judged by their position alone. Every renderer's opacity then moves a step towards the value
 * wanted for it, so an opacity set elsewhere doesn't last while this runs.
 */
#include "engine/cameras/ClearSight.h"

#include "engine/animation/Animator.h"
#include "engine/cameras/CameraBrain.h"
#include "engine/core/Ranges.h"
#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"

namespace engine {

// Some bodies stand below what they belong to.
static const SceneObject* ThingOf(const SceneObject& body) {
    // A collider without a renderer of its own stands for its parent, so that IsPartOf finds the
    // renderers below that parent.
    return body.Get<Renderer>() || !body.Parent() ? &body : body.Parent();
}

std::vector<const SceneObject*> ClearSight::ThingsBetween(glm::vec3 eye, glm::vec3 seen) const {
    // Beside him, others may stand. What is far from the camera hides little there.
    constexpr float beside[] = {0, -1, 1, -2, 2};
    const glm::vec3 way = eye - seen;
    // The cross product is zero when the camera is straight above or below, and the tiny offset
    // keeps normalize from dividing by zero.
    const glm::vec3 right = glm::normalize(glm::cross(way, {0, 1, 0}) + glm::vec3(1e-6f, 0, 0));
    std::vector<const SceneObject*> things;
    for (float aside : beside) {
        const glm::vec3 from = seen + aside * right;
        // The side rays start 1 or 2 m beside the point but all end at the eye. On a side ray of 6
        // m, a hit counts from 3 m on, in the half nearer to the camera.
        const float length = glm::distance(from, eye), least = aside == 0 ? 0 : length / 2;
        for (const RayHit& hit :
             Physics::RayCastAll(from, eye - from, {.length = length, .layers = layers, .triggers = true}))
            if (hit.distance >= least) things.push_back(ThingOf(hit.collider->object()));
    }
    return things;
}

static bool IsPartOf(const std::vector<const SceneObject*>& things, const SceneObject* part) {
    // Climbs through the parents, so a renderer counts when any object above it was hit.
    for (; part && !things.empty(); part = part->Parent())
        if (Contains(things, part)) return true;
    return false;
}

// From 0 to 1: how much somebody who stands there hides.
static float Hides(glm::vec3 feet, glm::vec3 eye, glm::vec3 seen) {
    constexpr float height = 1.9f, narrow = 0.45f, wide = 0.8f;
    const glm::vec2 way = {seen.x - eye.x, seen.z - eye.z}, place = {feet.x - eye.x, feet.z - eye.z};
    const float length = glm::length(way);
    if (length < 0.1f) return 0;
    const float ahead = glm::dot(place, way) / length;
    // The height of the line of sight above the feet at that spot. Below 0 it passes under the
    // person, and above `height` over the head.
    const float over = glm::mix(eye.y, seen.y, ahead / length) - feet.y;
    if (ahead < -0.2f || over < 0 || over > height) return 0;
    const float aside = std::abs(place.x * way.y - place.y * way.x) / length;
    // Somebody 0.625 m beside the line hides half. The second factor drops to 0 from 0.7 to 0.4 m
    // before the followed point, so the followed body itself stays visible.
    return (1 - glm::smoothstep(narrow, wide, aside)) *
           (1 - glm::smoothstep(length - 0.7f, length - 0.4f, ahead));
}

static bool Lies(const SceneObject& body) {
    constexpr float low = 0.45f;
    const auto animator = body.GetInParents<Animator>();
    const SceneObject* hips = animator ? animator->GetBone(HumanBone::Hips) : nullptr;
    // Hides assumes an upright figure, so bodies with low hips are excepted. Without an animator
    // or hips, a body counts as standing.
    return hips && hips->transform.Position().y - body.transform.Position().y < low;
}

void ClearSight::OnLateFrame() {
    constexpr float person = 0.2f, thing = 0.08f, seconds = 0.2f;
    const auto& live = object().Need<CameraBrain>().Live();
    const auto& followed = live ? live->State().follow : std::nullopt;
    const glm::vec3 eye = transform().Position();
    const auto things = followed ? ThingsBetween(eye, *followed) : std::vector<const SceneObject*>();
    for (Renderer* renderer : Renderer::All()) {
        // With nothing to follow, this stays 1 for all renderers, so faded ones return.
        float wanted = 1;
        if (const auto* body = dynamic_cast<SkinnedMeshRenderer*>(renderer); body && followed) {
            const SceneObject& stands = body->rootBone ? *body->rootBone : renderer->object();
            const float hidden = Hides(stands.transform.Position(), eye, *followed);
            // Half hidden gives 0.6, halfway between 1 and `person`.
            if (hidden > 0 && !Lies(stands)) wanted = glm::mix(1.0f, person, hidden);
        } else if (IsPartOf(things, &renderer->object())) {
            wanted = thing;
        }
        const float step = Time::Delta() / seconds;
        // The limit is the same in both directions: a full change between 0 and 1 takes 0.2 s.
        renderer->opacity += std::clamp(wanted - renderer->opacity, -step, step);
    }
}

void ClearSight::OnDisable() {
    // OnLateFrame no longer raises the opacity once this is disabled, so faded renderers would
    // stay faded.
    for (Renderer* renderer : Renderer::All())
        renderer->opacity = 1;
}

}
