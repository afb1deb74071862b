/*
 * Keeps one timestamp as text in the saved system data and derives all answers from its age. Store
 * and Forget save at once, so the state outlasts a restart.
 */
#include "game/modes/team-conflict/OpponentDraws.h"

#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/platform/TimeUtility.h"

namespace solvane {

static constexpr double minute = 60;

static std::string& Time() { return GameDataAccessor::instance()->system->team_conflict_reset_matching_time; }
static DateTime LocalNow() { return SystemUtility::ConvertUnixTimeToLocalTime(GameNowMilliseconds()); }

void OpponentDraws::Store() {
    Time() = ToText(LocalNow());
    SaveDataManager::instance()->Save();
}

void OpponentDraws::Forget() {
    Time().clear();
    SaveDataManager::instance()->Save();
}

std::optional<double> OpponentDraws::SecondsSince() {
    DateTime drawn;
    // Cleared or unreadable text gives no age, and each caller picks its own substitute.
    if (!ReadText(Time(), drawn)) return {};
    return double(LocalNow().UnixMilliseconds() - drawn.UnixMilliseconds()) / 1000;
}

bool OpponentDraws::IsKnown() { return bool(SecondsSince()); }

// An unknown time counts as age 0, so it is never due. Callers must test IsKnown separately.
bool OpponentDraws::IsDue() { return SecondsSince().value_or(0) >= 10 * minute; }

int OpponentDraws::SecondsToWait() {
    // Rounds up: after 12.5 seconds, 47.5 remain and the result is 48. An unknown time gives 0, so
    // there is no wait.
    return std::max(int(std::ceil(minute - SecondsSince().value_or(minute))), 0);
}

}
