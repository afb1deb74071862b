/*
 * Moves, fades and animates one person of the crowd. SetModelObject attaches a model and leaves it
 * invisible, then StartStand or StartRoute brings the person into use. UpdateBackgroundNpc fades
 * the person and moves walkers until the route ends, after which the person fades out and is idle
 * again. The visible opacity is the product of `alpha`, the person's own fade, and `length_alpha`,
 * which depends on the distance to the player.
 */
#include "game/field/free/BackgroundNpcObject.h"

#include "engine/animation/Animator.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "game/field/free/BackgroundModelObject.h"

namespace solvane {

bool BackgroundNpcObject::SetModelObject(const Ref<SceneObject>& in_model_object) {
    if (!in_model_object) {
        log::Error("object is null !!");
        return false;
    }
    model_object = in_model_object;
    model_object->SetParent(&object());
    model_object->transform.SetLocalPosition({0, 0, 0});
    background_model_object = model_object->Get<BackgroundModelObject>();
    if (!background_model_object) background_model_object = object().Get<BackgroundModelObject>();
    start_shadows.clear();
    if (background_model_object) {
        // Holds one entry per renderer, even for a null one, because UpdateShadows uses the same
        // index for both lists.
        for (const auto& renderer : background_model_object->GetRenderer())
            start_shadows.push_back(renderer && renderer->castsShadow);
        // Stops the model's own fading by distance, which would overwrite the opacity set here.
        background_model_object->is_npc_manager_child = true;
    } else {
        log::Error("BackgroundModelObject is null !! model={} {}", model_object->name, object().name);
    }
    // The opacity has to be 0 before the model is activated below, or the model would show up
    // before its fade.
    alpha = SetAlpha(0, length_alpha);
    SetState(AlphaState::Transparent);
    model_object->SetActive(true);
    return true;
}

void BackgroundNpcObject::SetState(AlphaState in_state) {
    state = in_state;
    // Hidden people need no animation.
    if (background_model_object) background_model_object->simple_animation->SetEnabled(CheckUsed());
}

void BackgroundNpcObject::Begin(bool in_stand) {
    alpha = 0;
    SetState(AlphaState::In);
    stand = in_stand;
    // Forgets the direction of an earlier walk. The model is aligned with the object again, and
    // TurnModel starts from the new direction.
    model_rotation.reset();
    if (model_object) model_object->transform.SetLocalRotation({1, 0, 0, 0});
}

void BackgroundNpcObject::StartStand(glm::vec3 in_position, float in_rotate_y, const std::string& in_motion) {
    if (!background_model_object) return;
    transform().SetPosition(in_position);
    transform().SetRotation(FromDegrees({0, in_rotate_y, 0}));
    Begin(true);
    // Once is enough for people who stand, and UpdateBackgroundNpc does it only for walkers.
    PutOnFloor();
    // Plays the first of the two motions that the model has. If it has neither, the animation
    // stays as it was.
    for (const std::string& motion : {in_motion, std::string("Wait")})
        if (background_model_object->IsExistAnimation(motion))
            return background_model_object->SetAnimation(motion);
}

void BackgroundNpcObject::StartRoute(const RoutePoint& in_route_point) {
    if (!background_model_object) return;
    // A copy, so the walk goes on unchanged if the manager gets new routes.
    route_point = in_route_point;
    route_index = 0;
    transform().SetPosition(route_point.GetPosition(0));
    Begin(false);
    const bool runs = is_running && background_model_object->IsExistAnimation("Run");
    background_model_object->SetAnimation(runs ? "Run" : "Walk");
}

void BackgroundNpcObject::UpdateBackgroundNpc(const Ref<SceneObject>& in_target,
                                              float in_length_alpha_radius) {
    if (!CheckUsed()) return;
    // With a radius of 10, `length_alpha` is 0 up to a distance of 10, 0.5 at 10.5, and 1 from 11
    // on. Without a target the distance counts as 11.
    const float away = in_target ? glm::distance(in_target->transform.Position(), transform().Position())
                                 : in_length_alpha_radius + 1;
    length_alpha = std::clamp(away - in_length_alpha_radius, 0.0f, 1.0f);
    Fade();
    UpdateShadows();
    // Fade may just have ended the person's use and moved the object far down, where it has to
    // stay.
    if (stand || !CheckUsed()) return;
    PutOnFloor();
    Walk();
}

void BackgroundNpcObject::Fade() {
    // The speed is meant per sixtieth of a second: 0.02 gives a step of 0.04 in a frame that takes
    // a thirtieth.
    const float step = fade_alpha_speed * float(Time::Delta()) * 60;
    switch (state) {
    case AlphaState::In:
        alpha = SetAlpha(alpha + step, length_alpha);
        if (alpha >= 1) SetState(AlphaState::Opacity);
        break;
    case AlphaState::Opacity:
        alpha = SetAlpha(1, length_alpha);
        break;
    case AlphaState::Out:
        alpha = SetAlpha(alpha - step, length_alpha);
        if (alpha <= 0) {
            SetState(AlphaState::Transparent);
            // An idle person left at the end of a route could keep others from starting a route
            // there.
            constexpr float nowhere = -6000;
            const glm::vec3 place = transform().Position();
            transform().SetPosition({place.x, nowhere, place.z});
        }
        break;
    case AlphaState::Transparent:
        break;
    }
}

void BackgroundNpcObject::UpdateShadows() {
    if (!background_model_object) return;
    constexpr float faint = 0.4f;
    const auto& renderers = background_model_object->GetRenderer();
    // When Fade has just hidden the person, this turns the shadows off in the same frame. Later
    // frames return before they get here.
    for (size_t i = 0; i < renderers.size(); ++i)
        if (renderers[i]) renderers[i]->castsShadow = CheckUsed() && length_alpha > faint && start_shadows[i];
}

void BackgroundNpcObject::PutOnFloor() { transform().SetPosition(AdjustFloor(transform().Position(), 5, 2)); }

void BackgroundNpcObject::Walk() {
    const glm::vec3 from = transform().Position();
    const glm::vec3 to = route_point.MoveToNextPoint(route_index, from, move_speed * float(Time::Delta()));
    transform().SetPosition(to);
    route_index = route_point.UpdateCurrentIndex(route_index, to);
    // Height is left out, so that people stay upright on slopes.
    const glm::vec3 way = {to.x - from.x, 0, to.z - from.z};
    transform().SetRotation(LookRotation(way));
    TurnModel(way);
    if (route_point.CheckTerminalPoint(route_index)) SetState(AlphaState::Out);
}

// Turns the model gradually towards the object's direction, which changes at once. At the end of a route
// `way` is zero: the object then faces north, and the model must not follow.
void BackgroundNpcObject::TurnModel(glm::vec3 way) {
    constexpr float degrees_per_second = 240;
    const glm::quat goal = transform().Rotation();
    // The first step of a walk takes the direction at once, so nobody swings round while
    // appearing.
    if (!model_rotation) model_rotation = goal;
    if (glm::length(way) > 1e-5f)
        model_rotation = RotateTowards(*model_rotation, goal, degrees_per_second * float(Time::Delta()));
    // Set even if nothing has turned, because the model is a child of the object and would
    // otherwise turn with it.
    if (model_object) model_object->transform.SetRotation(*model_rotation);
}

// Returns the clamped fade without the distance factor, so that Fade can compare it with 0 and 1.
// For 0.5 and 0.5 the model gets 0.25, but the result is 0.5.
float BackgroundNpcObject::SetAlpha(float in_alpha, float in_length_alpha) {
    in_alpha = std::clamp(in_alpha, 0.0f, 1.0f);
    if (background_model_object) background_model_object->SetOpacity(in_alpha * in_length_alpha);
    return in_alpha;
}

void BackgroundNpcObject::FadeOut() {
    SetState(AlphaState::Out);
    // Starts from the current value, so a person who is still fading in doesn't flash.
    alpha = SetAlpha(alpha, length_alpha);
}

void BackgroundNpcObject::DissembleObject() {
    alpha = SetAlpha(0, 0);
    SetState(AlphaState::Transparent);
    // Done directly, because UpdateShadows doesn't run for idle people. `start_shadows` still
    // knows which renderers get their shadows back.
    SetAllRendererShadowCastingMode(false);
}

void BackgroundNpcObject::SetAllRendererShadowCastingMode(bool in_casts_shadow) {
    if (!background_model_object) return;
    for (const auto& renderer : background_model_object->GetRenderer())
        if (renderer) renderer->castsShadow = in_casts_shadow;
}

}
