#pragma once

#include "game/data/TempParameters.h"
#include "game/field/scene/LatestPiece.h"

namespace engine {
class Collider;
}

// The ways out of a field.
namespace solvane {

class FieldOffer;
class MapChangeIcon;

// At the edge of a field: whoever walks in goes on in the next one, or chooses on the map. It is there only
// when that field is open.
class MapJumpEventObject final : public Behaviour {
public:
    static constexpr const char* MAP_CHANGE_ICON_ADDRESSABLE = "UI/Suggest/MapChangeIcon";
    // From the volume's edge, squared.
    static constexpr float ICON_ACTIVE_RANGE = 100;

    // Set by the template; 0 stands for the map.
    int next_field_id = 0, next_start_index = 0;
    // Where the player walks to as he leaves.
    glm::vec3 map_out_goal_pos = {0, 0, 0};
    MapChangeParameter map_in_parameter;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerLeave(Collider& other) override;

private:
    Task<> ShowIcon();
    void Leave();

    LatestPiece icon_data;
    Ref<MapChangeIcon> map_change_icon;
    bool is_shown = true, is_player_here = false;
    // One is enough until the field is left.
    bool is_current_move = false;
};

// A way that the player has to take on purpose. It too is there only when that field is open.
class MapJumpPointObject final : public Behaviour {
public:
    // Set by the template.
    int next_field_id = 0, next_start_index = 0;
    std::string icon_addresable_name;

protected:
    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerLeave(Collider& other) override;

private:
    void Reaction();
    Ref<FieldOffer> offer;
};

// A character of a quest takes the player along.
class NPCMapJumpPointObject final : public Behaviour {
public:
    // Set by the template.
    int next_field_id = 0, next_start_index = 0;

protected:
    void OnTriggerEnter(Collider& other) override;
};

}
