#pragma once

#include "engine/core/Fields.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

// What counts as a flick, for the sticks on the screen and for those of a gamepad.
struct FlickAvoidData {
    struct Data {
        bool always_flick_check = false;
        // At 30 frames a second.
        int check_frame = 0;
        float check_distance = 0;
        // In degrees.
        float threshold = 0;
        int check_count = 0;
        FIELDS(Data, always_flick_check, check_frame, check_distance, threshold, check_count)

        void SetData(int in_check_frame, float in_check_distance, float in_threshold, int in_check_count) {
            check_frame = in_check_frame;
            check_distance = in_check_distance;
            threshold = in_threshold;
            check_count = in_check_count;
        }
    };
    Data joystick, game_pad;
    FIELDS(FlickAvoidData, joystick, game_pad)

    void SetData(const Data& in_joystick, const Data& in_game_pad) {
        joystick = in_joystick;
        game_pad = in_game_pad;
    }
};

// Tells a flick from a longer touch: the finger is lifted soon, and far enough from where it went down.
class Flick final : public Behaviour {
public:
    void Initialize(const FlickAvoidData::Data& data);
    void CheckStart(glm::vec2 position);
    // Whether there is still time for a flick.
    bool IsCheck() const { return running_ && current_time <= check_time; }
    // Whether it was one, and where it ended.
    std::pair<bool, glm::vec2> CheckEnd(glm::vec2 position, bool stop);

protected:
    void OnFrame() override;

private:
    glm::vec2 start_pos = {0, 0};
    int check_frame = 0;
    float check_distance = 0;
    float current_time = 0, check_time = 0;
    bool running_ = false;
};

}
