#pragma once

namespace solvane {

// The hosts from the reply to CheckAccessServerAPI; empty for production.
class ReviewInfoManager {
public:
    static ReviewInfoManager& instance();

    std::string server_api;
    std::string server_resource;
};

}
