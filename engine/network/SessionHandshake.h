#pragma once

#include "engine/network/SessionInfo.h"

namespace engine {

// The version of the session protocol. Increase it when peers of different builds would misunderstand each
// other.
constexpr int sessionProtocol = 2;
constexpr int longestHandshake = 1 << 16;

// A client's first message.
struct SessionHello {
    int protocol = 0;
    std::string application;
    std::string session;
    std::string token;
    std::string password;
    FIELDS(SessionHello, protocol, application, session, token, password)
};

// The host's answer to a SessionHello. The host's next messages contain the session's objects.
struct SessionWelcome {
    int player = 0;
    std::vector<int> players;
    SessionInfo info;
    FIELDS(SessionWelcome, player, players, info)
};

}
