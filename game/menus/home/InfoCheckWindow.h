#pragma once

namespace solvane {

// The game's notices: pages of the product's web site.
class InfoCheckWindow {
public:
    // Their root, in the player's language.
    static std::string GetInfoUrl();
};

}
