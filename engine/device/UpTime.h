#pragma once

namespace engine {

// Seconds since the game's start, including those that the device slept. With EngineOptions::deterministic,
// the loop's time.
double UpTime();

}
