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
    // Return 0, or an empty text, if the value is of the other type.
    int Number() const;
    const std::string& Text() const;
    bool operator==(const SessionValue&) const = default;

private:
    std::variant<int, std::string> value_;
};
bool ReadText(std::string_view text, SessionValue& value);
std::string ToText(const SessionValue& value);

using SessionProperties = std::map<std::string, SessionValue>;

// A session's public information, as lobbies list it.
struct SessionInfo {
    std::string name;
    std::string lobby;
    SessionProperties properties;
    int playerCount = 0;
    int playerMax = 0;
    bool isVisible = true;

    // Return 0, or an empty text, if there is no such property.
    int Number(const std::string& property) const;
    const std::string& Text(const std::string& property) const;
    bool operator==(const SessionInfo&) const = default;
    FIELDS(SessionInfo, name, lobby, properties, playerCount, playerMax, isVisible)
};

enum class SessionMode : uint8_t {
    Host,
    Client,
    // Joins the session, or hosts it if there is no session of that name.
    HostOrClient
};

// Why a session has ended or could not begin.
NAMED_ENUM(ShutdownReason, Ok,
           // Kicked: the host has disconnected the player.
           Kicked, HostLeft, ConnectionLost,
           // The player isn't accepted, or the session can't be hosted or joined.
           NotAuthenticated, SessionNotFound, SessionExists, SessionFull, WrongPassword,
           // Incompatible: the peers have different versions, or one of them has sent an invalid message.
           Incompatible,
           // Error: an exception on this peer. SessionResult::message has its text.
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

// The data by which the session service identifies the player. The values are neither logged nor shown to
// other players.
using AuthenticationValues = std::map<std::string, std::string>;

struct SessionStart {
    SessionMode mode = SessionMode::HostOrClient;
    std::string session;
    std::string lobby;
    int playerMax = 1;
    SessionProperties properties;
    // A text by which the host recognises the player.
    std::string token;
    // The host admits only players who enter the same password. The password isn't shown in the list of
    // sessions.
    std::string password;
    AuthenticationValues authentication;
    // If set, continues this session: the first player to start becomes the host, and the others join.
    std::shared_ptr<const SessionSnapshot> snapshot;
};

}
