#pragma once

namespace solvane {

// The hosts that the game uses in place of the production server, as named in the reply to
// CheckAccessServerAPI. Empty if the game uses the production server.
class ReviewInfoManager {
public:
    static ReviewInfoManager& instance();

    std::string server_api;
    std::string server_resource;
};

}
