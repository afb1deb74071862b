#pragma once

namespace engine {

// The cues of all voices that sound or are about to.
std::vector<std::string> PlayingSounds();

}
