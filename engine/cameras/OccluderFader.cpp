#include "engine/cameras/OccluderFader.h"

#include "engine/animation/Animator.h"
#include "engine/cameras/CameraBrain.h"
#include "engine/cameras/CameraTargetGroup.h"
#include "engine/core/Ranges.h"
#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace engine {

// Returns the visible object to which a collider's object belongs: some colliders are on a child of it.
static const SceneObject* ThingOf(const SceneObject& body) {
    return body.Get<Renderer>() || !body.Parent() ? &body : body.Parent();
}

// Whether the collider is the wall of a house: a box at least 4 m long.
static bool IsHouseWall(const Ref<Collider>& body) {
    constexpr float house = 4;
    const auto box = body.As<BoxCollider>();
    return box && std::max(box->size.x, box->size.z) >= house;
}

std::vector<const SceneObject*> OccluderFader::ThingsBetween(glm::vec3 eye, glm::vec3 seen) const {
    // Check the lines from the camera to the target, to its shoulders, and to points left and right of it,
    // where other characters may stand.
    constexpr float shoulder = 0.25f;
    const glm::vec3 way = eye - seen;
    const glm::vec3 right = glm::normalize(glm::cross(way, {0, 1, 0}) + glm::vec3(1e-6f, 0, 0));
    std::vector<const SceneObject*> things;
    for (float aside : {0.0f, -shoulder, shoulder, -1.0f, 1.0f, -2.0f, 2.0f}) {
        const bool is_shoulder = std::abs(aside) == shoulder;
        const glm::vec3 from = seen + aside * right;
        const float length = glm::distance(from, eye);
        // On the outer lines, skip the objects that are nearer to the target than to the camera, because they
        // hide little.
        const float least = std::abs(aside) > shoulder ? length / 2 : 0;
        for (const RayHit& hit : Physics::RayCastAll(
                 from, eye - from, {.length = length, .layers = layers, .hitsTriggers = true}))
            // A house that hides only a shoulder stays visible, or whole houses would often vanish.
            if (hit.distance >= least && !(is_shoulder && IsHouseWall(hit.collider)))
                things.push_back(ThingOf(hit.collider->object()));
    }
    return things;
}

void OccluderFader::AddNearThings(std::vector<const SceneObject*>& things) const {
    // The camera moves along the walls of houses, so they don't fade.
    constexpr float reach = 0.9f;
    const glm::vec3 ahead = transform().Position() + reach * transform().Forward();
    for (const auto& thing : Physics::OverlapSphere(ahead, reach, layers, true))
        if (!IsHouseWall(thing)) things.push_back(ThingOf(thing->object()));
}

void OccluderFader::RememberThings(std::vector<const SceneObject*>& things) {
    constexpr float wait = 0.2f;
    std::erase_if(recentThings_, [&](auto& recent) {
        recent.second -= Time::Delta();
        return !recent.first || recent.second <= 0 || Contains(things, recent.first.Get());
    });
    for (const SceneObject* thing : things)
        recentThings_.emplace_back(thing, wait);
    things.clear();
    for (const auto& [thing, seconds] : recentThings_)
        things.push_back(thing.Get());
}

static bool IsPartOf(const std::vector<const SceneObject*>& things, const SceneObject* part) {
    for (; part && !things.empty(); part = part->Parent())
        if (Contains(things, part)) return true;
    return false;
}

// Returns how much a character at `feet` hides the character at `seen` from the camera at `eye`: 0 is not at
// all, 1 is completely. Hidden legs below the knees don't count.
static float Hides(glm::vec3 feet, glm::vec3 eye, glm::vec3 seen) {
    constexpr float height = 1.9f, knees = 0.8f, head = 0.5f, narrow = 0.25f, wide = 0.38f;
    const glm::vec2 way = {seen.x - eye.x, seen.z - eye.z}, place = {feet.x - eye.x, feet.z - eye.z};
    const float length = glm::length(way);
    if (length < 0.1f) return 0;
    const float ahead = glm::dot(place, way) / length;
    const float lowest = glm::mix(eye.y, seen.y - knees, ahead / length) - feet.y;
    const float highest = glm::mix(eye.y, seen.y + head, ahead / length) - feet.y;
    if (ahead < -0.2f || highest < 0 || lowest > height) return 0;
    const float aside = std::abs(place.x * way.y - place.y * way.x) / length;
    // The sum of both characters' widths on the screen, as a multiple of the near character's width. The
    // hidden character is farther away, so it looks narrower.
    const float both = 1 + ahead / length;
    return (1 - glm::smoothstep(narrow * both, wide * both, aside)) *
           (1 - glm::smoothstep(length - 0.7f, length - 0.4f, ahead));
}

// How close the camera at `eye` is to a character at `feet`: from 0 at 1.9 m or more to 1 at 1.3 m or less. A
// companion often walks between the camera and the player, and must stay visible there: it fades 0.4 m later.
static float Fills(glm::vec3 feet, glm::vec3 eye, bool is_companion) {
    constexpr float height = 1.7f, range = 0.6f;
    const float near = is_companion ? 0.9f : 1.3f;
    const glm::vec3 nearest = {feet.x, std::clamp(eye.y, feet.y, feet.y + height), feet.z};
    return 1 - glm::smoothstep(near, near + range, glm::distance(nearest, eye));
}

// Returns the root bone of a character's SkinnedMeshRenderer, or the renderer's object if there is no root
// bone. Returns null for other types of renderers.
static const SceneObject* BodyOf(const Renderer& renderer) {
    const auto* skin = dynamic_cast<const SkinnedMeshRenderer*>(&renderer);
    return !skin ? nullptr : skin->rootBone ? skin->rootBone.Get() : &skin->object();
}

// Returns the root bone in `characters` to which `thing` is attached, or null. Ignores things without a solid
// material: these are effects, which must stay visible, as they may warn of an attack.
static const SceneObject* BearerOf(const Renderer& thing,
                                   const std::map<const SceneObject*, float>& characters) {
    const auto is_solid = [](const auto& material) {
        return material && material->blend == Material::Blend::Solid;
    };
    if (characters.empty() || std::ranges::none_of(thing.materials, is_solid)) return nullptr;
    const SceneObject* part = &thing.object();
    while (part && !characters.contains(part))
        part = part->Parent();
    return part;
}

static bool Lies(const SceneObject& body) {
    constexpr float low = 0.45f;
    const auto animator = body.GetInParents<Animator>();
    const SceneObject* hips = animator ? animator->GetBone(HumanBone::Hips) : nullptr;
    return hips && hips->transform.Position().y - body.transform.Position().y < low;
}

// Returns the opacity that a character should have. A character that fully hides the character at `followed`
// gets the opacity `shade`.
static float Seen(const SceneObject& body, glm::vec3 eye, const std::optional<glm::vec3>& followed,
                  float shade, bool is_companion) {
    constexpr float himself = 0.3f;
    const glm::vec3 feet = body.transform.Position();
    const float clear = 1 - Fills(feet, eye, is_companion);
    if (!followed) return clear;
    if (glm::distance(glm::vec2(feet.x, feet.z), glm::vec2(followed->x, followed->z)) < himself) return 1;
    const float hidden = Hides(feet, eye, *followed);
    return std::min(clear, hidden > 0 && !Lies(body) ? glm::mix(1.0f, shade, hidden) : 1);
}

// The positions of the characters in a talk. A member of the cast may be a parent object with several
// characters.
static std::vector<glm::vec3> PlacesOf(const std::vector<const SceneObject*>& cast) {
    std::vector<glm::vec3> places;
    for (const Renderer* renderer : Renderer::All())
        if (IsPartOf(cast, &renderer->object()))
            if (const SceneObject* body = BodyOf(*renderer)) places.push_back(body->transform.Position());
    return places;
}

// Whether a character at `feet` hides one of the speakers at `places`, or stands near the camera and in front
// of all of them.
static bool IsInTheWay(glm::vec3 feet, glm::vec3 eye, const std::vector<glm::vec3>& places) {
    constexpr float chest = 1.05f, near = 3, apart = 0.5f;
    const auto from_eye = [eye](glm::vec3 place) {
        return glm::distance(glm::vec2(eye.x, eye.z), glm::vec2(place.x, place.z));
    };
    bool is_in_front = !places.empty() && from_eye(feet) < near;
    for (const glm::vec3 place : places) {
        if (Hides(feet, eye, place + glm::vec3(0, chest, 0)) > 0.5f) return true;
        is_in_front = is_in_front && from_eye(feet) < from_eye(place) - apart;
    }
    return is_in_front;
}

// Whether another camera draws over everything that `camera` draws, for example in a short close-up.
static bool IsCovered(const Camera& camera) {
    return std::ranges::any_of(Camera::All(), [&](const Camera* other) {
        return other->renderType == Camera::RenderType::Base && !other->target &&
               other->depth > camera.depth && other->clear == Camera::Clear::Color &&
               other->viewport == glm::vec4(0, 0, 1, 1);
    });
}

void OccluderFader::OnLateFrame() {
    constexpr float seconds = 0.2f, shade = 0.2f;
    if (IsCovered(object().GetRequired<Camera>())) return ShowAll();
    const auto& live = object().GetRequired<CameraBrain>().LiveCamera();
    const auto& followed = live ? live->State().follow : std::nullopt;
    const glm::vec3 eye = transform().Position();
    const bool is_group = followed && live->follow && live->follow->Get<CameraTargetGroup>();
    // The position of the character that the camera follows. Characters in front of this character fade.
    // Empty if the camera follows a group.
    const auto& followed_character = is_group ? std::nullopt : followed;
    auto things = followed ? ThingsBetween(eye, *followed) : std::vector<const SceneObject*>();
    AddNearThings(things);
    const bool is_cut = glm::distance(eye, std::exchange(lastCameraPosition_, eye)) > 1;
    if (is_cut) recentThings_.clear();
    RememberThings(things);
    std::vector<const SceneObject*> cast;
    for (const auto& member : live ? live->cast : std::vector<Ref<SceneObject>>())
        if (member) cast.push_back(member.Get());
    const auto places = PlacesOf(cast);
    const bool comes_near = followed && glm::dot(*followed - std::exchange(lastTargetPosition_, *followed),
                                                 eye - *followed) > 0.01f;
    // After a cut to another view, change the opacities at once, so that no character is seen fading.
    const float step = is_cut ? 1 : Time::Delta() / seconds;
    const auto fade = [step](Renderer& renderer, float wanted) {
        renderer.opacity += std::clamp(wanted - renderer.opacity, -step, step);
    };
    // The root bones and opacities of the characters that aren't fully visible.
    std::map<const SceneObject*, float> faded_characters;
    std::vector<Renderer*> rigid_renderers;
    for (Renderer* renderer : Renderer::All()) {
        const SceneObject* body = BodyOf(*renderer);
        if (!body) {
            rigid_renderers.push_back(renderer);
            continue;
        }
        float wanted = 1;
        if (!cast.empty())
            wanted = IsPartOf(cast, body) || !IsInTheWay(body->transform.Position(), eye, places) ? 1 : 0;
        else {
            const bool is_companion = companion && IsPartOf({companion.Get()}, body);
            wanted =
                Seen(*body, eye, followed_character, comes_near && is_companion ? 0 : shade, is_companion);
        }
        fade(*renderer, wanted);
        if (renderer->opacity < 1) faded_characters[body] = renderer->opacity;
    }
    for (Renderer* renderer : rigid_renderers) {
        const SceneObject* bearer = BearerOf(*renderer, faded_characters);
        renderer->bearer = bearer;
        if (bearer)
            renderer->opacity = faded_characters.at(bearer);
        else
            fade(*renderer, IsPartOf(things, &renderer->object()) ? 0 : 1);
    }
}

void OccluderFader::ShowAll() {
    for (Renderer* renderer : Renderer::All()) {
        renderer->opacity = 1;
        renderer->bearer = nullptr;
    }
}

}
