#pragma once

#include "engine/core/Color.h"
#include "engine/core/Event.h"
#include "game/world/FieldObject.h"

namespace engine {
class Animator;
class MeshRenderer;
class NavAgent;
class SphereCollider;
}

namespace solvane {

// How a quest's character walks. A character who leads the player waits if the player is further away than
// `player_distance_max`.
struct MoveParameter {
    float move_speed_max = 0, rotation_speed = 0, acceleration = 0, stopping_distance = 0;
    float player_distance_max = 0;
};

// A point of the character's route. If the player must follow the character unseen, the character stops at
// points with `isCaution` and looks back for the player.
struct AdvancePositionParameter {
    glm::vec3 advancePosition = {0, 0, 0};
    bool isCaution = false;
};

// Settings for a character whom the player must follow unseen. The player fails if the character notices the
// player, or if the character escapes because the player is too far away.
struct CautionParameter {
    // The character's field of view in degrees, and its range of sight in metres.
    float visibility = 0, eyesight = 0;
    // In metres. The player must stay further away than `foundLimitDistance`, or else the character notices
    // the player. The player must also stay nearer than `findDistance` + `colliderSize`, or else the
    // character escapes.
    int foundLimitDistance = 0, findDistance = 0;
    int colliderSize = 0;
    // How many seconds the character looks back to see whether the player is there.
    float cautionTimeMax = 0;
    // The ids of the stories that play when the character has escaped, and when the character has noticed the
    // player.
    int tracking_limit_event_id = 0, found_event_id = 0;
    // Whether the character walks back and forth along the route.
    bool roop_flag = false;
    // Whether the area that the character can see is shown on the ground.
    bool found_area_flag = false;
};

// A volume around the character that detects the player.
class NPCWatchCollider : public Behaviour {
protected:
    void SetSize(int in_size);
    static bool IsPlayer(const Collider& other);
};

// Logs a message when the player leaves this volume. Has no other effect.
class NPCFindCollider final : public NPCWatchCollider {
public:
    void Initialize(int in_size) { SetSize(in_size); }

protected:
    void OnTriggerExit(Collider& other) override;
};

// If the player leaves this volume, the character that the player follows has escaped.
class NPCLimitCollider final : public NPCWatchCollider {
public:
    void Initialize(int in_size, Callback<> in_leave_action);

protected:
    void OnTriggerExit(Collider& other) override;

private:
    Callback<> leave_action;
};

// If the player enters this volume, the character notices the player.
class NPCFoundCollider final : public NPCWatchCollider {
public:
    void Initialize(int in_size, Callback<> in_enter_action);

protected:
    void OnTriggerEnter(Collider& other) override;

private:
    Callback<> enter_action;
};

// A character who walks through the field in a quest step: behind the player, ahead of the player, or tailed
// by the player. QuestNPCController calls FollowMove, AdvanceMove or CautionMove in every frame.
class QuestNPCObject final : public FieldObject {
public:
    // Set by the object's template in content/.
    Ref<NavAgent> nav_agent;
    Ref<NPCFindCollider> find_collider;
    Ref<NPCLimitCollider> limit_collider;
    Ref<NPCFoundCollider> found_collider;
    // Shows the area that the character can see, as a shape on the ground.
    Ref<MeshRenderer> mesh_renderer;
    Color search_color = {1, 1, 1, 1};

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;
    void Initialize(const MoveParameter& in_parameter);

    // Places the character beside the player if the player is far away.
    void ComeAlong();
    void SetFollowPosition();
    void FollowMove();

    void SetAdvancePosition(std::vector<AdvancePositionParameter> pos_list);
    void AdvanceMove();

    // Lets the character walk along `pos_list` and watch for the player. Calls `in_action` once, when the
    // character notices the player or the player falls too far behind. The argument is the id of the story to
    // play next.
    void SetCautionParameter(std::vector<AdvancePositionParameter> pos_list, const CautionParameter& in_param,
                             Callback<int> in_action);
    void CautionMove();

    void StopMove();
    void ContinueMove();
    // Switches on or off the volumes that detect the player, and the display of the area that the character
    // can see.
    void SetActiveCaution(bool isActive);
    // Call this when the character has reached its goal. The StartNPCQuestEventObject that made the character
    // walk then removes itself.
    void SetEventEnd() { event_end_flag = true; }
    bool GetEventEnd() const { return event_end_flag; }

private:
    // The phases of turning round at a point of the route, to look for the player.
    enum class Look { None, Brake, Wait, Back, Ahead, Leave };

    void SetDestination(glm::vec3 position);
    void SetWalking(bool in_walks);
    void ShowSpeed();
    void ShowLookingBack(bool in_looking, float in_turned = 0);
    // Turns the character towards `direction`, at `in_speed` degrees per second. Returns by how many degrees
    // it has turned in this frame.
    float Turn(glm::vec3 direction, float in_speed);
    void Report(int in_event_id);
    void SearchPlayer();
    void UpdatePosition();
    void LookingBack();
    void SetLookPhase(Look next);

    Ref<SceneObject> create_object;
    Ref<Animator> this_animator;
    glm::vec3 follow_positon = {0, 0, 0};
    float player_distance_max = 0;
    std::vector<AdvancePositionParameter> advance_pos_list;
    size_t advance_index = 0;
    // As a fraction of the agent's top speed.
    float move_speed = 0;
    bool event_end_flag = false;

    CautionParameter caution_parameter;
    Callback<int> caution_retry_action;
    glm::vec3 caution_direction = {0, 0, 1};
    Look look{};
    float look_time = 0;
    bool is_watching = false, failed_flag = false, return_flag = false;
};

}
