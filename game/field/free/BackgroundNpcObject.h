#pragma once

#include "game/field/main/RoutePoint.h"
#include "game/world/FieldObject.h"

namespace solvane {

class BackgroundModelObject;

// Somebody in the crowd, who walks a route or stands somewhere, and is nowhere in between. The crowd's
// manager has and steps it.
class BackgroundNpcObject final : public FieldObject {
public:
    enum class AlphaState { Transparent, In, Opacity, Out };

    // In a frame of 1/60 s, while it comes or goes.
    float fade_alpha_speed = 0.01f;
    // In metres a second.
    float move_speed = 1;
    bool is_running = false;

    bool SetModelObject(const Ref<SceneObject>& in_model_object);
    void StartStand(glm::vec3 in_position, float in_rotate_y, const std::string& in_motion);
    void StartRoute(const RoutePoint& in_route_point);
    // Nobody of the crowd is seen that near to the target.
    void UpdateBackgroundNpc(const Ref<SceneObject>& in_target, float in_length_alpha_radius);
    // Answers the first as it then is, from 0 to 1.
    float SetAlpha(float in_alpha, float in_length_alpha);
    // Goes slowly, or at once.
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
    // Of the model in the world while it walks; none before the first step.
    std::optional<glm::quat> model_rotation;
    Ref<BackgroundModelObject> background_model_object;
    // Which of the model's renderers cast one by themselves.
    std::vector<bool> start_shadows;
    RoutePoint route_point;
    // Of the point that was reached last.
    int route_index = 0;
};

}
