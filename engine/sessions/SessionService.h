#pragma once

namespace engine {

// What holds for all sessions of a run.
class SessionService {
public:
    // Games of different applications never see each other.
    static void SetApplication(std::string id);
    static const std::string& Application();
};

}
