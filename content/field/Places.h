#pragma once

#include "content/field/Field.h"

// Positions in the fields, for quests and their characters.
namespace solvane::places {

// An exit at a field's edge. It leads to the field `field`. The player arrives there at the point with the
// index `start` in that field's `starts`.
struct Exit {
    parts::Spot spot;
    int field = 0, start = 0;
};

namespace town {
inline constexpr parts::Spot starts[] = {{{0, 0}, 0},  {{0, -8.5f}, 0}, {{31, 50}, 270}, {{0, 44}, 180},
                                         {{0, 13}, 0}, {{20, 50}, 90},  {{0, 57}, 180},  {{28, 18}, 180}};
inline constexpr Exit exits[] = {{{{0, -14}, 180}, 3, 1}, {{{36, 50}, 90}, 2, 1}};
inline constexpr parts::Spot station = {{-25, 58}, 0};
// Open ground where people can stand and talk.
inline constexpr parts::Spot talk_spots[] = {{{-2.8f, 7}, 90},   {{2.8f, 14}, 270}, {{-10, 31}, 135},
                                             {{10, 45}, 225},    {{-24, 29}, 90},   {{28, 4}, 0},
                                             {{-25, -3.5f}, 45}, {{20, 52}, 180}};
}

namespace harbour {
inline constexpr parts::Spot bus_stop = {{-29, 22.8f}, 180};
inline constexpr parts::Spot starts[] = {
    {{0, 0}, 0}, {{-24, 27}, 90}, {{24, 59}, 270}, {{-14, 60.4f}, 0}, {{0, 10}, 0}};
inline constexpr Exit exits[] = {{{{-31, 27}, 270}, 1, 2}};
inline constexpr parts::Spot talk_spots[] = {{{-8, 3}, 90},  {{4, 9}, 270},   {{-9, 10}, 135},
                                             {{3, 30}, 225}, {{-18, 29}, 0},  {{6, 48}, 200},
                                             {{-4, -12}, 0}, {{26, 57.6f}, 0}};
}

namespace school {
inline constexpr parts::Spot bus_stop = {{-8.5f, -27.2f}, 180};
inline constexpr parts::Spot starts[] = {{{0, 0}, 0}, {{0, -25}, 0}, {{10, 64}, 180}};
inline constexpr Exit exits[] = {{{{0, -32}, 180}, 1, 1}};
inline constexpr parts::Spot talk_spots[] = {{{-3, 8}, 60},      {{7, 18}, 250},  {{-12, 2}, 90},
                                             {{2.5f, -14}, 270}, {{12, -9}, 180}, {{29, 12}, 270},
                                             {{-2, 44}, 0},      {{27, 41}, 270}};
}

}
