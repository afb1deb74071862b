#pragma once

#include "engine/core/Reflection.h"

namespace engine {

// The setting "sessions".
struct SessionSettings {
    // The folder in which sessions on this machine are listed. By default, all processes of a user share one,
    // but with EngineOptions::deterministic each process has its own.
    std::string folder;
    // Where a host listens; port 0 takes any that is free.
    std::string address = "127.0.0.1";
    int port = 0;
    // A peer that has been silent for this long is disconnected.
    double silenceSeconds = 10;
    FIELDS(SessionSettings, folder, address, port, silenceSeconds)
};

// What all sessions of a run have in common.
class SessionService {
public:
    // Clients find only the sessions of their own application.
    static void SetApplication(std::string id);
    static const std::string& Application();

    static const SessionSettings& Settings();
};

}
