#pragma once

namespace engine {

// The names of all cues that are playing or waiting for their sounds to load.
std::vector<std::string> PlayingSounds();

}
