#include "engine/core/Error.h"
#include "engine/files/Cipher.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Settings.h"
#include "localserver/GameServer.h"

#include <sys/file.h>

// The settings and the links in the content expect the server at this port.
constexpr int usualPort = 7443;

// Locks a file or folder until the process ends. Returns false if that fails.
static bool Lock(const std::filesystem::path& path, int how) {
    return flock(open(path.c_str(), O_RDONLY | O_CLOEXEC), how) == 0;
}

// Quotes a path for a shell.
static std::string Quoted(const std::string& text) {
    std::string quoted;
    for (const char c : text)
        quoted += c == '\'' ? "'\\''" : std::string(1, c);
    return "'" + quoted + "'";
}

constexpr size_t signatureKeyBytes = 64;

static bool IsSignatureKey(const std::string& text) {
    try {
        return engine::FromBase64(text).size() == signatureKeyBytes;
    } catch (const engine::Error&) {
        return false;
    }
}

// Returns the key that signs requests. It is random, so that other users of this machine can't send requests.
// It is stored in `file`, so that games can go on when the server is restarted. If the file is damaged, it
// gets a new key: with an empty one, everybody could sign requests.
static std::string SignatureKey(const std::filesystem::path& file) {
    if (std::filesystem::exists(file))
        if (std::string known = engine::ReadFile(file); IsSignatureKey(known)) return known;
    std::string key = engine::ToBase64(engine::RandomBytes(signatureKeyBytes));
    engine::WriteFile(file, key);
    return key;
}

// server DATA_FOLDER [PORT]: writes the environment variables for clients to DATA_FOLDER/environment, and
// serves until it is stopped. If the variable SERVER_GAMES names a file, the server ends as soon as no client
// holds a lock on that file.
int main(int count, char** arguments) {
    if (count < 2) {
        fmt::print(stderr, "usage: server DATA_FOLDER [PORT]\n");
        return 2;
    }
    std::filesystem::path data = std::filesystem::absolute(arguments[1]);
    try {
        std::filesystem::create_directories(data);
        if (!Lock(data, LOCK_EX | LOCK_NB))
            throw engine::Error("another server already uses the folder {}", data.string());
        // Replaces the key in content/settings/api.json, which other users may know.
        setenv("GAME_API_SIGNATUREKEY", SignatureKey(data / "signature-key").c_str(), 1);
        localserver::GameServer server(data, engine::ContentFolder(),
                                       count > 2 ? atoi(arguments[2]) : usualPort);
        std::string environment;
        for (auto& [name, value] : server.Environment())
            environment += fmt::format("export {}={}\n", name, Quoted(value));
        engine::WriteFile(data / "environment", environment);
        fmt::print("The local server runs at {}\n", server.Url());
        fflush(stdout);
        const char* games = std::getenv("SERVER_GAMES");
        games ? void(Lock(games, LOCK_EX)) : void(pause());
    } catch (const std::exception& error) {
        fmt::print(stderr, "error: {}\n", error.what());
        return 1;
    }
    std::quick_exit(0);
}
