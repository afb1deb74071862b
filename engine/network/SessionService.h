#pragma once

#include "engine/core/Reflection.h"

namespace engine {

// The settings for sessions. The file content/settings/sessions.json, if it exists, overrides the defaults.
struct SessionSettings {
    // The folder in which sessions on this machine are listed. By default, all processes of a user share one,
    // but with EngineOptions::deterministic each process has its own.
    std::string folder;
    // The address and port on which a host listens. 0 stands for any free port.
    std::string address = "127.0.0.1";
    int port = 0;
    // A peer that has been silent for this long is disconnected.
    double silenceSeconds = 10;
    FIELDS(SessionSettings, folder, address, port, silenceSeconds)
};

// The settings that apply to all sessions.
class SessionService {
public:
    // Clients find only the sessions of their own application.
    static void SetApplication(std::string id);
    static const std::string& Application();

    static const SessionSettings& Settings();
};

}
