#pragma once

#include "engine/assets/AssetRef.h"
#include "engine/audio/SoundPlayer.h"
#include "game/field/main/RoutePoint.h"

namespace solvane {

// Marks a start position of the field: where the player's character appears, and in which direction it faces.
class PlayerStartEventObject final : public Behaviour {};

// Straight lines along which the crowd's pedestrians walk.
struct LDRoutePointList {
    struct RoutePoint {
        glm::vec3 startPoint = {0, 0, 0}, endPoint = {0, 0, 0};
        FIELDS(RoutePoint, startPoint, endPoint)
    };
    std::vector<RoutePoint> route;
    FIELDS(LDRoutePointList, route)
};

// Holds a field's start positions, crowd and sounds. The scenery is loaded separately, by FieldScene.
class FieldEvent final : public Behaviour {
public:
    struct FieldSound {
        Ref<SoundSource> source;
        std::string acb_address, cue_name;
    };
    // A pedestrian who stands in one place.
    struct MobStand {
        glm::vec3 stand_point = {0, 0, 0};
        float stand_rotate_y = 0;
        std::string stand_motion;
    };
    // Quests and exits select an entry by its index, `start_index`.
    std::vector<Ref<PlayerStartEventObject>> start_position_list;
    // The id of the group of characters that form the field's crowd.
    int background_npc_id = 0;
    // The lines along which the crowd walks.
    std::vector<RoutePoint> route_point_list;
    // An asset with the crowd's routes. If set, it is used instead of `route_point_list` above.
    AssetRef<LDRoutePointList> route_point_list_;
    std::vector<MobStand> mob_stand_list;
    // An older form of `mob_stand_list`, used if `mob_stand_list` is empty.
    std::vector<glm::vec3> stand_point_list;
    std::vector<float> stand_rotate_y_list;
    // The field's sounds. Battles, and menus with music of their own, stop the sound whose object is called
    // "MapBGM", and start this sound again afterwards.
    std::vector<FieldSound> field_sound_list;

    void PlaySounds() const;
};

}
