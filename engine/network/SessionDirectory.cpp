#include "engine/network/SessionDirectory.h"

#include "engine/files/Cipher.h"
#include "engine/files/Json.h"
#include "engine/network/SessionService.h"

#include <fcntl.h>
#include <fstream>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr const char* lockEnding = ".lock";

fs::path Folder() { return SessionService::Settings().folder; }

// Whether the folder belongs to this user; if not, errno has the reason. By default the folder lies in the
// temporary folder of all users, where another user could have created a folder with forged sessions, or a
// link, under this name.
bool IsFolderOwn() {
    struct stat found = {};
    if (lstat(Folder().c_str(), &found) != 0) return false;
    errno = EPERM;
    return S_ISDIR(found.st_mode) && found.st_uid == geteuid() && !(found.st_mode & (S_IWGRP | S_IWOTH));
}

std::string HashedApplication() { return ToHex(Sha256(SessionService::Application())); }

fs::path EntryOf(const std::string& session) {
    // Use a hash as the file name, because a session's name may contain characters that file names can't.
    return Folder() / ToHex(Sha256(HashedApplication() + session)).substr(0, 32);
}

fs::path LockOf(fs::path entry) { return entry += lockEnding; }
fs::path DraftOf(fs::path entry) { return entry += ".writing"; }

struct flock WholeFile() {
    struct flock whole = {};
    whole.l_type = F_WRLCK;
    whole.l_whence = SEEK_SET;
    return whole;
}

// Whether the host of this entry still runs. If it has crashed, the entry remains, but its lock is gone.
bool IsHosted(const fs::path& entry) {
    int file = open(LockOf(entry).c_str(), O_RDWR | O_CLOEXEC);
    if (file < 0) return false;
    struct flock found = WholeFile();
    bool isHeld = fcntl(file, F_OFD_GETLK, &found) == 0 && found.l_type != F_UNLCK;
    close(file);
    return isHeld;
}

std::optional<ListedSession> ReadEntry(const fs::path& entry) {
    std::error_code error;
    if (!IsHosted(entry) || !fs::exists(entry, error)) return std::nullopt;
    try {
        return FromJson<ListedSession>(ReadFile(entry));
    } catch (const Error& error) {
        log::Warning("the session in {} can't be read: {}", entry.string(), error.what());
        return std::nullopt;
    }
}

}

std::unique_ptr<SessionEntry> SessionEntry::Open(const std::string& session) {
    fs::path path = EntryOf(session), lock = LockOf(path);
    for (;;) {
        fs::create_directories(fs::absolute(Folder()).parent_path());
        if (mkdir(Folder().c_str(), 0700) != 0 && errno != EEXIST)
            throw Error("{} can't be created: {}", Folder().string(), std::strerror(errno));
        int file = IsFolderOwn() ? open(lock.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600) : -1;
        // If another host has just deleted the empty folder, begin again by creating the folder.
        if (file < 0 && errno == ENOENT) continue;
        if (file < 0) throw Error("{} can't be written: {}", lock.string(), std::strerror(errno));
        std::unique_ptr<SessionEntry> entry(new SessionEntry(path, file));
        struct flock whole = WholeFile();
        if (fcntl(file, F_OFD_SETLK, &whole) != 0) {
            entry->path_.clear();
            return nullptr;
        }
        // Go on only if the locked file is still at the path `lock`. The former host may have deleted the
        // file before this process locked it; in that case, try again.
        struct stat mine = {}, there = {};
        if (fstat(file, &mine) == 0 && stat(lock.c_str(), &there) == 0 && mine.st_ino == there.st_ino) {
            // If the former host has crashed, an old file still lists the session. Delete that file.
            fs::remove(path);
            return entry;
        }
        entry->path_.clear();
    }
}

SessionEntry::~SessionEntry() {
    std::error_code ignored;
    if (!path_.empty()) {
        fs::remove(path_, ignored);
        fs::remove(DraftOf(path_), ignored);
        fs::remove(LockOf(path_), ignored);
        // Deletes the folder only if it is empty.
        fs::remove(path_.parent_path(), ignored);
    }
    close(lock_);
}

void SessionEntry::Publish(const ListedSession& session) const {
    // Write to a draft and rename it, so that no process reads half an entry. WriteFile does the same, but
    // delays the frame until the disk has stored the file. Entries needn't survive a power cut.
    const fs::path draft = DraftOf(path_);
    ListedSession written = session;
    written.application = HashedApplication();
    std::ofstream file(draft);
    file << ToJson(written);
    file.close();
    if (!file) throw Error("{} can't be written: {}", draft.string(), std::strerror(errno));
    fs::rename(draft, path_);
}

std::vector<ListedSession> ListSessions() {
    std::vector<ListedSession> sessions;
    if (!IsFolderOwn()) return sessions;
    std::string application = HashedApplication();
    std::error_code error;
    for (const auto& file : fs::directory_iterator(Folder(), error))
        if (!file.path().has_extension())
            if (auto session = ReadEntry(file.path()); session && session->application == application)
                sessions.push_back(std::move(*session));
    std::ranges::sort(sessions, {}, [](const ListedSession& session) {
        return std::pair(session.openedAt, std::string_view(session.info.name));
    });
    return sessions;
}

std::optional<ListedSession> FindSession(const std::string& name) {
    return IsFolderOwn() ? ReadEntry(EntryOf(name)) : std::nullopt;
}

}
