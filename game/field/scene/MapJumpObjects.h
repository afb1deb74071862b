#pragma once

#include "game/data/TempParameters.h"
#include "game/field/scene/WorldIconSlot.h"

namespace engine {
class Collider;
}

// The exits of a field.
namespace solvane {

class InteractionPrompt;
class MapChangeIcon;

// An exit at the edge of a field. A player who walks into it gets to the next field, or chooses one on the
// map. Exits to fields that are still locked are switched off.
class MapJumpEventObject final : public Behaviour {
public:
    static constexpr const char* MAP_CHANGE_ICON_ADDRESSABLE = "UI/Suggest/MapChangeIcon";
    // The square of the distance at which the icon appears, measured roughly from the edge of the trigger
    // volume.
    static constexpr float ICON_ACTIVE_RANGE = 100;

    // Set by the object's template in content/. If `next_field_id` is 0, the exit opens the map.
    int next_field_id = 0, next_start_index = 0;
    // Where the player's character walks to while leaving.
    glm::vec3 map_out_goal_pos = {0, 0, 0};
    MapChangeParameter map_in_parameter;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    Task<> ShowIcon();
    void Leave();

    WorldIconSlot icon_data;
    Ref<MapChangeIcon> map_change_icon;
    bool is_shown = true, is_player_here = false;
    // Set when the jump begins, so that it begins only once.
    bool is_current_move = false;
};

// An exit that the player takes by pressing a button. It exists only if the next field is open to the player.
class MapJumpPointObject final : public Behaviour {
public:
    // Set by the object's template in content/.
    int next_field_id = 0, next_start_index = 0;
    std::string icon_addresable_name;

protected:
    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    void Reaction();
    Ref<InteractionPrompt> prompt;
};

// Takes the player to another field when an NPC of a quest reaches this place.
class NPCMapJumpPointObject final : public Behaviour {
public:
    // Set by the object's template in content/.
    int next_field_id = 0, next_start_index = 0;

protected:
    void OnTriggerEnter(Collider& other) override;
};

}
