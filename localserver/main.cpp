#include "engine/core/Error.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Settings.h"
#include "localserver/GameServer.h"

#include <csignal>
#include <thread>

// Where the settings and the links in the content look for it.
constexpr int usualPort = 7443;

// server DATA_FOLDER [PORT]: serves until it is stopped, and says in DATA_FOLDER/environment where.
int main(int count, char** arguments) {
    if (count < 2) {
        fmt::print(stderr, "usage: server DATA_FOLDER [PORT]\n");
        return 2;
    }
    std::filesystem::path data = std::filesystem::absolute(arguments[1]);
    try {
        localserver::GameServer server(data, engine::ContentFolder(),
                                       count > 2 ? atoi(arguments[2]) : usualPort);
        std::string environment;
        for (auto& [name, value] : server.Environment())
            environment += fmt::format("export {}='{}'\n", name, value);
        engine::WriteFile(data / "environment", environment);
        fmt::print("The local server runs at {}\n", server.Url());
        fflush(stdout);
        sigset_t stop;
        sigemptyset(&stop);
        sigaddset(&stop, SIGINT);
        sigaddset(&stop, SIGTERM);
        pthread_sigmask(SIG_BLOCK, &stop, nullptr);
        int signal = 0;
        sigwait(&stop, &signal);
    } catch (const std::exception& error) {
        fmt::print(stderr, "error: {}\n", error.what());
        return 1;
    }
    std::quick_exit(0);
}
