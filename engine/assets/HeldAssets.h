#pragma once

namespace engine {

// The keys of all assets that are loading or in use. If this list keeps growing, assets are never released.
std::vector<std::string> HeldAssets();

}
