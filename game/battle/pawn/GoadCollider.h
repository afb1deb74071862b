#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace solvane {

// Lets a character taunt when no opponent has come near for a while.
class GoadCollider final : public Object {
public:
    struct Data {
        // Diameter in metres of an area around the character. The character taunts only while no opponent is
        // in this area.
        float range = 0;
        // `goad_start_time`: seconds for which the area must stay free of opponents before the character
        // taunts. `cool_time`: seconds after a taunt until the character looks for opponents again.
        float cool_time = 0;
        float goad_start_time = 0;
        Ref<SceneObject> trans;
        uint32_t layer_mask = 0;
    };

    void Initialize(Data in_data, Callback<> in_play_voice);
    void PlayableUpdate(float in_delta_time);

private:
    void Check(float in_delta_time);
    bool PlayCheck() const;

    // Number of frames to skip between two checks.
    static constexpr int check_frame = 2;

    Data data;
    Callback<> play_voice;
    float wait_time = 0;
    float play_voice_time = 0;
    int current_frame = 0;
    bool is_check = false;
};

}
