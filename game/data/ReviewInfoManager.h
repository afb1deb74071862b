#pragma once

namespace solvane {

// The addresses of the servers that replace the production servers, for example while an app store reviews a
// new version of the game. CheckAccessServerAPI sets the addresses. Empty if the game uses the production
// servers.
class ReviewInfoManager {
public:
    static ReviewInfoManager& instance();

    std::string server_api;
    std::string server_resource;
};

}
