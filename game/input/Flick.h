#pragma once

#include "engine/core/Reflection.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

// The conditions for a flick: `joystick` for sticks on the touch screen, `game_pad` for a gamepad's sticks.
struct FlickAvoidData {
    struct Data {
        bool always_flick_check = false;
        // How long a flick may take, in frames of 1/30 s.
        int check_frame = 0;
        // How far a flick must go: in units of the canvas for a finger, from 0 to 1 for a gamepad's stick.
        float check_distance = 0;
        // For a flick, the player must push a gamepad's stick `check_count` times, and let the stick return
        // to its centre between the pushes. `threshold` is the largest angle in degrees between the first
        // push and each of the others.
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

// Recognises flicks. A touch is a flick if the finger is lifted soon, and far enough from where it went down.
// On a gamepad, a flick is several quick pushes of the stick in the same direction.
class Flick final : public Behaviour {
public:
    void Initialize(const FlickAvoidData::Data& data);
    void CheckStart(glm::vec2 position);
    // Whether there is still time for a flick.
    bool IsCheck() const { return running_ && current_time <= check_time; }
    // Returns whether the touch was a flick, and if so, the position where it ended. After a flick, or if
    // `stop` is true, further calls return false until the next CheckStart.
    std::pair<bool, glm::vec2> CheckEnd(glm::vec2 position, bool stop);

    // Stores the position of the gamepad's stick if the stick is far enough from its centre.
    void AddCheckPos(glm::vec2 position);
    // Call this when the gamepad's stick has returned to its centre, so that its next movement counts as a
    // new push.
    void AddNeutralFlickCount();
    // Returns the direction of the last push if the player has pushed the gamepad's stick `check_count` times
    // in the same direction within `check_time` seconds. Otherwise returns nothing.
    std::optional<glm::vec2> CheckEndfromGamePad() const;

protected:
    void OnFrame() override;

private:
    bool IsSimilarInput() const;

    glm::vec2 start_pos = {0, 0};
    int check_frame = 0;
    float check_distance = 0, threshold = 0;
    // For a flick, the player must push the gamepad's stick `check_count` times. Holds the last position of
    // the stick in each push.
    std::vector<glm::vec2> check_input_list;
    size_t current_neutral_count = 0;
    float current_time = 0, check_time = 0;
    bool running_ = false;
};

}
