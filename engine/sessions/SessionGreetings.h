#pragma once

#include "engine/sessions/SessionInfo.h"

namespace engine {

// Raised when peers of different builds would misunderstand each other.
constexpr int sessionProtocol = 2;
constexpr int longestGreeting = 1 << 16;

// What a client says first.
struct SessionHello {
    int protocol = 0;
    std::string application;
    std::string session;
    std::string token;
    std::string password;
    FIELDS(SessionHello, protocol, application, session, token, password)
};

// What the host answers. The objects come next.
struct SessionWelcome {
    int player = 0;
    std::vector<int> players;
    SessionInfo info;
    FIELDS(SessionWelcome, player, players, info)
};

}
