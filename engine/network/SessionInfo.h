#pragma once

#include "engine/core/Reflection.h"

namespace engine {

// Identifies a player of a session, by the same number on every peer.
struct PlayerRef {
    int id = 0;
    explicit operator bool() const { return id != 0; }
    auto operator<=>(const PlayerRef&) const = default;
    FIELDS(PlayerRef, id)
};

// A number or a text.
class SessionValue {
public:
    SessionValue() = default;
    SessionValue(int number) : value_(number) {}
    SessionValue(std::string text) : value_(std::move(text)) {}
    SessionValue(const char* text) : value_(text) {}
    // 0 or empty when it is of the other kind.
    int Number() const;
    const std::string& Text() const;
    bool operator==(const SessionValue&) const = default;

private:
    std::variant<int, std::string> value_;
};
bool ReadText(std::string_view text, SessionValue& value);
std::string ToText(const SessionValue& value);

using SessionProperties = std::map<std::string, SessionValue>;

// A session as the lobby's lists show it.
struct SessionInfo {
    std::string name;
    std::string lobby;
    SessionProperties properties;
    int playerCount = 0;
    int playerMax = 0;
    bool isVisible = true;

    // 0 or empty when there is no such property.
    int Number(const std::string& property) const;
    const std::string& Text(const std::string& property) const;
    bool operator==(const SessionInfo&) const = default;
    FIELDS(SessionInfo, name, lobby, properties, playerCount, playerMax, isVisible)
};

enum class SessionMode : uint8_t {
    Host,
    Client,
    // Joins the session, or hosts it when there is none of that name.
    HostOrClient
};

// Why a session ended, or never began.
NAMED_ENUM(ShutdownReason, Ok,
           // The host sent the player away.
           Kicked, HostLeft, ConnectionLost,
           // The player is unknown to the service, or the session can't be hosted or joined.
           NotAuthenticated, SessionNotFound, SessionExists, SessionFull, WrongPassword,
           // The peers have different versions, or one of them has sent an invalid message.
           Incompatible,
           // An exception on this peer; SessionResult::message has its text.
           Error)

struct SessionResult {
    ShutdownReason reason = ShutdownReason::Ok;
    std::string message;
    bool IsOk() const { return reason == ShutdownReason::Ok; }
};

// The last state of a session whose host has left, from which another player can continue it as the new host.
struct SessionSnapshot {
    struct Thing {
        int id = 0;
        std::string templateKey;
        PlayerRef inputAuthority;
        std::vector<uint32_t> words;
    };
    SessionInfo info;
    int tick = 0;
    std::vector<Thing> things;
};

// What identifies the player to the session service. The values are neither logged nor shown to other
// players.
using AuthenticationValues = std::map<std::string, std::string>;

struct SessionStart {
    SessionMode mode = SessionMode::HostOrClient;
    std::string session;
    std::string lobby;
    int playerMax = 1;
    SessionProperties properties;
    // Tells the host who the player is.
    std::string token;
    // The host admits only players who give the same password. It isn't part of the listed information.
    std::string password;
    AuthenticationValues authentication;
    // If set, continues this session: the first player to start becomes the host, and the others join.
    std::shared_ptr<const SessionSnapshot> snapshot;
};

}
