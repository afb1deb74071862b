#pragma once

namespace engine {

// Seconds since the game's start, including the time in which the device slept. With
// EngineOptions::deterministic, this is Time::UnscaledNow.
double UpTime();

}
