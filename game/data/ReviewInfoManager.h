#pragma once

namespace solvane {

// The addresses of the servers that the game uses instead of the production servers, for example while an app
// store reviews a new version. Empty if the game uses the production servers. The addresses come from the
// reply to CheckAccessServerAPI.
class ReviewInfoManager {
public:
    static ReviewInfoManager& instance();

    std::string server_api;
    std::string server_resource;
};

}
