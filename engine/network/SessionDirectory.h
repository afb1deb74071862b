#pragma once

#include "engine/network/SessionInfo.h"

namespace engine {

// A session that is hosted on this machine. Clients connect to the session at `address` and `port`.
struct ListedSession {
    SessionInfo info;
    std::string address;
    int port = 0;
    int64_t openedAt = 0;
    // A hash of the application's identifier.
    std::string application;
    FIELDS(ListedSession, info, address, port, openedAt, application)
};

// A host's entry in the list of sessions: a file that other processes read, and a file lock that ends with
// the host's process.
class SessionEntry {
public:
    // Returns null if a session of this name is already hosted.
    static std::unique_ptr<SessionEntry> Open(const std::string& session);
    ~SessionEntry();
    // Throws if the entry can't be written; other processes then still find the previous version.
    void Publish(const ListedSession& session) const;

private:
    SessionEntry(std::filesystem::path path, int lock) : path_(std::move(path)), lock_(lock) {}
    std::filesystem::path path_;
    int lock_;
};

// Returns the sessions that all processes of this application host on this machine, the oldest first.
std::vector<ListedSession> ListSessions();
std::optional<ListedSession> FindSession(const std::string& name);

}
