#pragma once

namespace solvane {

// The seconds in which a face blends from one expression to the next.
struct BattleFacialBlendData {
    enum class Type { Default, FinishCamera };
    float default_time = 0;
    float finish_camera_time = 0;
    FIELDS(BattleFacialBlendData, default_time, finish_camera_time)

    float GetBlendTime(Type in_type) const {
        return in_type == Type::FinishCamera ? finish_camera_time : default_time;
    }
};

}
