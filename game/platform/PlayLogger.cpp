/*
 * Keeps a running total for each name in the player's data and tells the listeners of that name
 * about each new total.
 */
#include "game/platform/PlayLogger.h"

#include "game/data/GameDataAccessor.h"

namespace solvane {

static std::vector<PlayLog>& PlayLogs() { return GameDataAccessor::instance()->system->play_log; }

void PlayLogger::AddLog(const std::string& name, int count) {
    auto& logs = PlayLogs();
    auto log = std::ranges::find(logs, name, &PlayLog::name);
    if (log == logs.end()) log = logs.insert(log, {name, 0});
    // Copies the total before the callbacks run, since a callback that adds or clears logs could
    // make `log` invalid.
    int total = log->num += count;
    if (auto changed = changed_callbacks.find(name); changed != changed_callbacks.end())
        changed->second.Raise(total);
}

int PlayLogger::GetLog(const std::string& name) const {
    auto& logs = PlayLogs();
    auto log = std::ranges::find(logs, name, &PlayLog::name);
    return log == logs.end() ? 0 : log->num;
}

void PlayLogger::ResetLog() { PlayLogs().clear(); }

}
