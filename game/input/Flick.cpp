/*
 * Decides whether a touch, or a series of stick pushes, is a flick. Initialize sets the limits and
 * must run before CheckStart, which restarts the clock and clears the stored pushes. OnFrame then
 * counts the time, while CheckEnd judges a touch by its distance and CheckEndfromGamePad the
 * pushes by their angles.
 */
#include "game/input/Flick.h"

#include "engine/core/Time.h"

namespace solvane {

void Flick::Initialize(const FlickAvoidData::Data& data) {
    check_frame = data.check_frame;
    check_distance = data.check_distance;
    threshold = data.threshold;
    // Keep at least one element, because IsSimilarInput reads the front and CheckEndfromGamePad
    // the back.
    check_input_list.assign(size_t(std::max(data.check_count, 1)), glm::vec2(0));
    running_ = false;
}

void Flick::CheckStart(glm::vec2 position) {
    start_pos = position;
    current_time = 0;
    check_time = float(check_frame) / 30;
    running_ = true;
    current_neutral_count = 0;
    std::ranges::fill(check_input_list, glm::vec2(0));
    AddCheckPos(position);
}

void Flick::OnFrame() {
    // A slow frame counts as at most this many seconds, so that players with slow devices can flick too.
    constexpr float longest = 0.05f;
    if (IsCheck()) current_time += std::min(Time::Delta(), longest);
}

std::pair<bool, glm::vec2> Flick::CheckEnd(glm::vec2 position, bool stop) {
    bool flicked = IsCheck() && glm::distance(start_pos, position) > check_distance;
    if (stop || flicked) running_ = false;
    return {flicked, flicked ? position : glm::vec2(0)};
}

void Flick::AddCheckPos(glm::vec2 position) {
    if (current_neutral_count < check_input_list.size() && glm::length(position) >= check_distance)
        check_input_list[current_neutral_count] = position;
}

void Flick::AddNeutralFlickCount() {
    // The index stops at the last element: with two elements, a third push overwrites the second.
    if (IsCheck() && current_neutral_count + 1 < check_input_list.size()) ++current_neutral_count;
}

bool Flick::IsSimilarInput() const {
    const glm::vec2 first = check_input_list.front();
    return std::ranges::all_of(check_input_list, [&](glm::vec2 way) {
        const float lengths = glm::length(first) * glm::length(way);
        // An element without a push is still zero, so its length fails the first test.
        return lengths > 0 && glm::dot(first, way) >= lengths * std::cos(glm::radians(threshold));
    });
}

std::optional<glm::vec2> Flick::CheckEndfromGamePad() const {
    if (!IsCheck() || current_neutral_count + 1 < check_input_list.size() || !IsSimilarInput())
        return std::nullopt;
    return check_input_list.back();
}

}
