#include "game/input/Flick.h"

#include "engine/core/Time.h"

namespace solvane {

void Flick::Initialize(const FlickAvoidData::Data& data) {
    check_frame = data.check_frame;
    check_distance = data.check_distance;
    running_ = false;
}

void Flick::CheckStart(glm::vec2 position) {
    start_pos = position;
    current_time = 0;
    check_time = float(check_frame) / 30;
    running_ = true;
}

void Flick::OnFrame() {
    if (IsCheck()) current_time += Time::Delta();
}

std::pair<bool, glm::vec2> Flick::CheckEnd(glm::vec2 position, bool stop) {
    bool flicked = IsCheck() && glm::distance(start_pos, position) > check_distance;
    if (stop || flicked) running_ = false;
    return {flicked, flicked ? position : glm::vec2(0)};
}

}
