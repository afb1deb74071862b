#pragma once

namespace engine {

// Seconds since the game's start, also those that the device slept. In step, those of the loop.
double UpTime();

}
