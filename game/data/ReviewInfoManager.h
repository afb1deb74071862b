#pragma once

namespace solvane {

// The hosts that the reply to CheckAccessServerAPI names, for example while an app store reviews a new
// version. Empty if the game uses the production server.
class ReviewInfoManager {
public:
    static ReviewInfoManager& instance();

    std::string server_api;
    std::string server_resource;
};

}
