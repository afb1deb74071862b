#pragma once

#include "game/field/main/RoutePoint.h"
#include "game/world/FieldObject.h"

namespace solvane {

class BackgroundModelObject;

// A person in the crowd. BackgroundNpcManager creates and updates the person, and assigns a route to walk
// along or a place to stand at. Without either, the person is hidden.
class BackgroundNpcObject final : public FieldObject {
public:
    enum class AlphaState { Transparent, In, Opacity, Out };

    // Change of opacity per 1/60 s while fading in or out.
    float fade_alpha_speed = 0.01f;
    // Metres per second.
    float move_speed = 1;
    bool is_running = false;

    bool SetModelObject(const Ref<SceneObject>& in_model_object);
    void StartStand(glm::vec3 in_position, float in_rotate_y, const std::string& in_motion);
    void StartRoute(const RoutePoint& in_route_point);
    // Updates the person; called in every frame. People within `in_length_alpha_radius` metres of the target
    // are invisible.
    void UpdateBackgroundNpc(const Ref<SceneObject>& in_target, float in_length_alpha_radius);
    // Sets the model's opacity to `in_alpha` * `in_length_alpha`. `in_alpha` fades the person in and out, and
    // `in_length_alpha` hides people near the player. Returns `in_alpha`, clamped to 0 to 1.
    float SetAlpha(float in_alpha, float in_length_alpha);
    // FadeOut hides the person gradually, DissembleObject at once.
    void FadeOut();
    void DissembleObject();
    void SetAllRendererShadowCastingMode(bool in_casts_shadow);
    void SetMoveSpeed(float in_speed) { move_speed = in_speed; }

    AlphaState GetState() const { return state; }
    bool CheckUsed() const { return state != AlphaState::Transparent; }
    bool CheckModel() const { return bool(model_object); }
    bool CheckStand() const { return stand; }

private:
    void SetState(AlphaState in_state);
    void Begin(bool in_stand);
    void Fade();
    void UpdateShadows();
    void Walk();
    void TurnModel(glm::vec3 way);
    void PutOnFloor();

    float alpha = 0, length_alpha = 1;
    AlphaState state = AlphaState::Transparent;
    bool stand = false;
    Ref<SceneObject> model_object;
    // The model's rotation in the world while walking. Empty before the first step.
    std::optional<glm::quat> model_rotation;
    Ref<BackgroundModelObject> background_model_object;
    // Which of the model's renderers originally cast a shadow.
    std::vector<bool> start_shadows;
    RoutePoint route_point;
    // Index of the route point that was reached last.
    int route_index = 0;
};

}
