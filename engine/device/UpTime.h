#pragma once

namespace engine {

// Seconds since the game's start, including those that the device slept. With EngineOptions::inStep, the
// loop's time.
double UpTime();

}
