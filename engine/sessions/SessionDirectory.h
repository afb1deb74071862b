#pragma once

#include "engine/sessions/SessionInfo.h"

namespace engine {

// Where a session of this machine is found.
struct ListedSession {
    SessionInfo info;
    std::string address;
    int port = 0;
    int64_t openedAt = 0;
    // A hash of its identifier.
    std::string application;
    FIELDS(ListedSession, info, address, port, openedAt, application)
};

// A host's entry in the list of sessions: a file that others read, and a lock that ends with its process.
class SessionEntry {
public:
    // Null when somebody hosts a session of this name.
    static std::unique_ptr<SessionEntry> Open(const std::string& session);
    ~SessionEntry();
    // Throws when it can't be written; others then find what they have found before.
    void Publish(const ListedSession& session) const;

private:
    SessionEntry(std::filesystem::path path, int lock) : path_(std::move(path)), lock_(lock) {}
    std::filesystem::path path_;
    int lock_;
};

// Those of this application, oldest first.
std::vector<ListedSession> ListSessions();
std::optional<ListedSession> FindSession(const std::string& name);

}
