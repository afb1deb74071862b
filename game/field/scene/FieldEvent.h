#pragma once

#include "engine/assets/AssetRef.h"
#include "engine/audio/SoundPlayer.h"
#include "game/field/main/RoutePoint.h"

namespace solvane {

// Where the player enters a field, and where he looks then.
class PlayerStartEventObject final : public Behaviour {};

// Straight ways for the crowd.
struct LDRoutePointList {
    struct RoutePoint {
        glm::vec3 startPoint = {0, 0, 0}, endPoint = {0, 0, 0};
        FIELDS(RoutePoint, startPoint, endPoint)
    };
    std::vector<RoutePoint> route;
    FIELDS(LDRoutePointList, route)
};

// The root of the template with what happens in a field. Its scene has only what stands there.
class FieldEvent final : public Behaviour {
public:
    struct FieldSound {
        Ref<SoundSource> source;
        std::string acb_address, cue_name;
    };
    // Somebody of the crowd who stands there.
    struct MobStand {
        glm::vec3 stand_point = {0, 0, 0};
        float stand_rotate_y = 0;
        std::string stand_motion;
    };
    // By the number that quests and ways into the field name.
    std::vector<Ref<PlayerStartEventObject>> start_position_list;
    // Who the crowd is, and where it walks.
    int background_npc_id = 0;
    std::vector<RoutePoint> route_point_list;
    // In place of these, when it is there.
    AssetRef<LDRoutePointList> route_point_list_;
    std::vector<MobStand> mob_stand_list;
    // An older form of the same, for fields without those.
    std::vector<glm::vec3> stand_point_list;
    std::vector<float> stand_rotate_y_list;
    // Battles silence the one that is called "MapBGM".
    std::vector<FieldSound> field_sound_list;

    void PlaySounds() const;
};

}
