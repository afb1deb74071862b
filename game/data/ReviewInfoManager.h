#pragma once

namespace solvane {

// The hosts that the server has named in its reply to CheckAccessServerAPI; empty for the production server.
class ReviewInfoManager {
public:
    static ReviewInfoManager& instance();

    std::string server_api;
    std::string server_resource;
};

}
