#pragma once

namespace solvane {

// The hosts that the access check has chosen; empty for production.
class ReviewInfoManager {
public:
    static ReviewInfoManager& instance();

    std::string server_api;
    std::string server_resource;
};

}
