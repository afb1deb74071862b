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
        // For a finger in units of the canvas, for a gamepad's stick from 0 to 1.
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

// Tells a flick from a longer touch: the finger is lifted soon, and far enough from where it went down. That
// of a gamepad's stick goes out several times in one direction.
class Flick final : public Behaviour {
public:
    void Initialize(const FlickAvoidData::Data& data);
    void CheckStart(glm::vec2 position);
    // Whether there is still time for a flick.
    bool IsCheck() const { return running_ && current_time <= check_time; }
    // Whether it was one, and where it ended.
    std::pair<bool, glm::vec2> CheckEnd(glm::vec2 position, bool stop);

    // Where the stick is; it counts when it is far enough out.
    void AddCheckPos(glm::vec2 position);
    // It went back to its middle.
    void AddNeutralFlickCount();
    // Which way the last of enough flicks went.
    std::optional<glm::vec2> CheckEndfromGamePad() const;

protected:
    void OnFrame() override;

private:
    bool IsSimilarInput() const;

    glm::vec2 start_pos = {0, 0};
    int check_frame = 0;
    float check_distance = 0, threshold = 0;
    // Of each time that the stick went out.
    std::vector<glm::vec2> check_input_list;
    size_t current_neutral_count = 0;
    float current_time = 0, check_time = 0;
    bool running_ = false;
};

}
