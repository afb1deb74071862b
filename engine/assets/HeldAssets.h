#pragma once

namespace engine {

// The keys of all assets that are loading or that somebody holds: what grows there is never let go.
std::vector<std::string> HeldAssets();

}
