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

// How a character of a quest walks. One who leads waits for a player who is so far behind.
struct MoveParameter {
    float move_speed_max = 0, rotation_speed = 0, acceleration = 0, stopping_distance = 0;
    float player_distance_max = 0;
};

// A point of his way. Who watches out looks back there.
struct AdvancePositionParameter {
    glm::vec3 advancePosition = {0, 0, 0};
    bool isCaution = false;
};

// How somebody watches out for the player who tails him: what he sees, and how near and how far the player
// may be. Numbers of events are those of the stories that follow.
struct CautionParameter {
    // In degrees from side to side, and in metres.
    float visibility = 0, eyesight = 0;
    int foundLimitDistance = 0, findDistance = 0;
    // Beyond the find distance.
    int colliderSize = 0;
    // Of a look back.
    float cautionTimeMax = 0;
    int tracking_limit_event_id = 0, found_event_id = 0;
    // Walks back and forth.
    bool roop_flag = false;
    // Shows what he sees.
    bool found_area_flag = false;
};

// A volume around him that notices the player.
class NPCWatchCollider : public Behaviour {
protected:
    void SetSize(int in_size);
    static bool IsPlayer(const Collider& other);
};

// As long as the player is in it, he is near enough.
class NPCFindCollider final : public NPCWatchCollider {
public:
    void Initialize(int in_size) { SetSize(in_size); }

protected:
    void OnTriggerLeave(Collider& other) override;
};

// Whoever leaves it has lost him.
class NPCLimitCollider final : public NPCWatchCollider {
public:
    void Initialize(int in_size, Callback<> in_left);

protected:
    void OnTriggerLeave(Collider& other) override;

private:
    Callback<> left;
};

// Whoever enters it is caught.
class NPCFoundCollider final : public NPCWatchCollider {
public:
    void Initialize(int in_size, Callback<> in_entered);

protected:
    void OnTriggerEnter(Collider& other) override;

private:
    Callback<> entered;
};

// A character who walks in the field for a step of a quest: behind the player, ahead of him, or watching out
// for him. QuestNPCController calls one of the three in every frame.
class QuestNPCObject final : public FieldObject {
public:
    // Set by the template.
    Ref<NavAgent> nav_agent;
    Ref<NPCFindCollider> find_collider;
    Ref<NPCLimitCollider> limit_collider;
    Ref<NPCFoundCollider> found_collider;
    // Lies on the ground and shows what he sees.
    Ref<MeshRenderer> mesh_renderer;
    Color search_color = {1, 1, 1, 1};

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;
    void Initialize(const MoveParameter& in_parameter);

    // Brings him to a player who is far away, as after a jump.
    void ComeAlong();
    void SetFollowPosition();
    void FollowMove();

    void SetAdvancePosition(std::vector<AdvancePositionParameter> pos_list);
    void AdvanceMove();

    // `in_action` hears once how the player has failed.
    void SetCautionParameter(std::vector<AdvancePositionParameter> pos_list, const CautionParameter& in_param,
                             Callback<int> in_action);
    void CautionMove();

    void StopMove();
    void GoOn();
    // Whether he notices the player, and shows it.
    void SetActiveCaution(bool isActive);
    // He has done what he is there for.
    void SetEventEnd() { event_end_flag = true; }
    bool GetEventEnd() const { return event_end_flag; }

private:
    // At a point where he looks back.
    enum class Look { None, Brake, Wait, Back, Ahead, Leave };

    void SetDestination(glm::vec3 position);
    void WalkOn(bool in_walks);
    void ShowSpeed();
    void ShowLookingBack(bool in_looking, float in_turned = 0);
    // Gives by how much, in degrees.
    float Turn(glm::vec3 direction, float in_speed);
    void Report(int in_event_id);
    void SearchPlayer();
    void UpdatePosition();
    void LookingBack();
    void LookFor(Look next);

    Ref<SceneObject> create_object;
    Ref<Animator> this_animator;
    glm::vec3 follow_positon = {0, 0, 0};
    float player_distance_max = 0;
    std::vector<AdvancePositionParameter> advance_pos_list;
    size_t advance_index = 0;
    // Of the agent's top speed.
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
