#pragma once

#include "engine/core/Fields.h"

namespace engine {

// The setting "sessions".
struct SessionSettings {
    // Where the sessions of this machine are listed; one for all by default, but games that are played in
    // step only meet those of their own process.
    std::string folder;
    // Where a host listens; port 0 takes any that is free.
    std::string address = "127.0.0.1";
    int port = 0;
    // Who says nothing for so long is gone.
    double silenceSeconds = 10;
    FIELDS(SessionSettings, folder, address, port, silenceSeconds)
};

// What holds for all sessions of a run.
class SessionService {
public:
    // Games of different applications never see each other.
    static void SetApplication(std::string id);
    static const std::string& Application();

    static const SessionSettings& Settings();
};

}
