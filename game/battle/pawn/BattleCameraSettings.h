#pragma once

#include "engine/assets/AssetRef.h"
#include "engine/cameras/CameraShake.h"
#include "engine/core/Curve.h"
#include "game/data/SkillAssets.h"

// How the camera follows a fight. BattleDataAssessor loads these settings.
namespace solvane {

// Height and radius of the camera's three orbits around the character, depending on the number of enemies.
class BattleCameraDistanceSetting {
public:
    struct CameraRigData {
        float height = 0, radius = 0;
        bool operator==(const CameraRigData&) const = default;
    };
    struct CameraRigRadius {
        CameraRigData top, middle, bottom;
    };
    // Curves over the number of enemies.
    struct BattleCameraDistanceData {
        Curve height_curve, radius_curve;
        FIELDS(BattleCameraDistanceData, height_curve, radius_curve)

        CameraRigData At(int in_enemy_count) const;
    };

    // When the number of enemies changes, the camera moves to new orbits. This curve gives the progress of
    // the move (0 to 1) by the seconds since the change.
    Curve blend_time;
    BattleCameraDistanceData top_rig, middle_rig, bottom_rig;
    FIELDS(BattleCameraDistanceSetting, blend_time, top_rig, middle_rig, bottom_rig)

    CameraRigRadius GetCameraRigRadius(int in_enemy_count) const;
};

struct BattleCameraShakeSettingData {
    int id = 0;
    AssetRef<CameraNoise> base_noise;
    int amplitude_gain = 1, frequency_gain = 1;
    bool randomize = false;
    // In seconds.
    float sustain_time = 0.1f, decay = 0.2f;
    glm::vec3 velocity = {1, 1, 0};
    // Seconds until another shake may start; negative for `default_cool_time`.
    float cool_time = -1;
    FIELDS(BattleCameraShakeSettingData, id, base_noise, amplitude_gain, frequency_gain, randomize,
           sustain_time, decay, velocity, cool_time)
};

struct BattleCameraShakeSetting {
    // The shakes for one strength that players can choose in the options. `id` is the number of the strength.
    struct GroupData {
        std::string memo;
        int id = 0;
        std::vector<BattleCameraShakeSettingData> data;
        FIELDS(GroupData, memo, id, data)
    };
    std::vector<GroupData> group_datas;
    float default_cool_time = 1;
    FIELDS(BattleCameraShakeSetting, group_datas, default_cool_time)

    // The shake in the strength that the player has chosen; empty if there is none with this id.
    std::optional<BattleCameraShakeSettingData> GetData(int in_id) const;
};

struct CameraTargetOffset {
    PawnSize size{};
    glm::vec3 offset = {0, 0, 0};
    FIELDS(CameraTargetOffset, size, offset)
};

struct CameraAxisParameters {
    float default_value = 0, Speed = 0, AccelTime = 0, DeclelTime = 0;
    FIELDS(CameraAxisParameters, default_value, Speed, AccelTime, DeclelTime)
};

struct CameraXAxisParameters {
    struct SpeedData {
        std::string memo;
        int id = 0;
        float speed = 0;
        FIELDS(SpeedData, memo, id, speed)
    };
    float default_value = 0;
    std::vector<SpeedData> Speed;
    float AccelTime = 0, DeclelTime = 0;
    FIELDS(CameraXAxisParameters, default_value, Speed, AccelTime, DeclelTime)

    // Uses the first entry if the id is unknown.
    float GetSpeed(int in_id) const;
};

struct CameraDampingData {
    struct DampimgData {
        float y_damping = 0, z_damping = 0, horizontal_damping = 0, vartial_damping = 0;
        FIELDS(DampimgData, y_damping, z_damping, horizontal_damping, vartial_damping)
    };
    DampimgData top_rig, middle_rig, bottom_rig;
    FIELDS(CameraDampingData, top_rig, middle_rig, bottom_rig)
};

struct CameraDeadZoneData {
    float dead_zone_width = 0, dead_zone_height = 0;
    FIELDS(CameraDeadZoneData, dead_zone_width, dead_zone_height)
};

struct CameraOrbit {
    float height = 0, radius = 0;
    FIELDS(CameraOrbit, height, radius)
};

// All that a camera needs to follow a character.
struct CameraParameters {
    std::string memo;
    Curve blend_time;
    float fov = 40, fov_blend_time = 0;
    std::vector<CameraTargetOffset> offset;
    CameraAxisParameters y_axis;
    CameraXAxisParameters x_axis;
    CameraDampingData damping;
    CameraOrbit TopRig, MiddleRig, BottomRig;
    CameraDeadZoneData top_rig_dead_zone, middle_rig_dead_zone, bottom_rig_dead_zone;
    FIELDS(CameraParameters, memo, blend_time, fov, fov_blend_time, offset, y_axis, x_axis, damping, TopRig,
           MiddleRig, BottomRig, top_rig_dead_zone, middle_rig_dead_zone, bottom_rig_dead_zone)

    glm::vec3 GetOffset(PawnSize in_size) const;
    std::array<CameraDeadZoneData, 3> GetDeadZoneDataList() const {
        return {top_rig_dead_zone, middle_rig_dead_zone, bottom_rig_dead_zone};
    }
};

struct IntervalLockOnCameraParameter {
    std::vector<std::string> action_states;
    // The camera releases its target once the player's character has spent this many seconds in any of the
    // `action_states`.
    float interval = 0;
    float distance = 0, angle = 0;
    FIELDS(IntervalLockOnCameraParameter, action_states, interval, distance, angle)
};

struct CameraParameterData {
    std::vector<CameraParameters> camera_parameter_list;
    IntervalLockOnCameraParameter interval_lock_on_camera_parameter;
    FIELDS(CameraParameterData, camera_parameter_list, interval_lock_on_camera_parameter)
};

}
