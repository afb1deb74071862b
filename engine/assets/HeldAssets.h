#pragma once

namespace engine {

// The keys of all assets that are loading or in use. Use this list to find assets that are never released.
std::vector<std::string> HeldAssets();

}
