/*
 * Holds the application id and the session settings that the static getters return by reference.
 * The settings are loaded in a step of the Start phase; before it, `Settings()` shows only the
 * defaults.
 */
#include "engine/network/SessionService.h"

#include "engine/core/RunLocal.h"
#include "engine/Engine.h"
#include "engine/files/Settings.h"

#include <unistd.h>

namespace engine {
namespace {

RunLocal<std::string> application;
RunLocal<SessionSettings> sessionSettings;

const PhaseStep readSessionSettings(Phase::Start, [] {
    *sessionSettings = LoadSettings<SessionSettings>("sessions");
    // A folder from the settings file wins, even in deterministic mode.
    if (!sessionSettings->folder.empty()) return;
    std::string name = Engine::Options().deterministic ? fmt::format("sessions-in-step-{}", getpid())
                                                       : fmt::format("sessions-{}", getuid());
    sessionSettings->folder = std::filesystem::temp_directory_path() / name;
});

}

void SessionService::SetApplication(std::string id) { *application = std::move(id); }
const std::string& SessionService::Application() { return *application; }
const SessionSettings& SessionService::Settings() { return *sessionSettings; }

}
