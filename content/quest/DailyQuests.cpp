/*
 * Registers the daily quests as templates that are found by name. Each of them calls
 * `FightAgainstTime` with the same limit of 180 seconds. Three function templates fix the place of
 * the battle, and their argument selects the enemies through `generate_id`.
 */
#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Daily quests: battles with a time limit, each in two or three difficulties.

static constexpr float time_limit = 180;

// The id is a template argument, so each quest gets a plain function that can be passed by
// address. The player starts 8 metres before the given place, here at z = 2.
template <int generate_id> static void AtSchool(SceneObject& root) {
    FightAgainstTime(root, {{0, 10}}, generate_id, time_limit);
}
static const AuthoredTemplate easyTraining("Quest/Quest_30001_1", &AtSchool<3102>);
static const AuthoredTemplate training("Quest/Quest_30002_1", &AtSchool<3103>);
static const AuthoredTemplate hardTraining("Quest/Quest_30003_1", &AtSchool<3104>);
static const AuthoredTemplate practice("Quest/Quest_30031_1", &AtSchool<3111>);
static const AuthoredTemplate hardPractice("Quest/Quest_30032_1", &AtSchool<3112>);
static const AuthoredTemplate bout("Quest/Quest_30051_1", &AtSchool<3113>);
// Needs its own lambda, because `AtSchool` doesn't pass the last argument, which sets the battle's
// `wave_flag`.
static const AuthoredTemplate hardBout("Quest/Quest_30052_1", [](SceneObject& root) {
    FightAgainstTime(root, {{0, 10}}, 3114, time_limit, true);
});

template <int generate_id> static void AtHarbour(SceneObject& root) {
    FightAgainstTime(root, {{0, 20}}, generate_id, time_limit);
}
static const AuthoredTemplate earning("Quest/Quest_30011_1", &AtHarbour<2102>);
static const AuthoredTemplate hardEarning("Quest/Quest_30012_1", &AtHarbour<2103>);
static const AuthoredTemplate morning("Quest/Quest_30041_1", &AtHarbour<2111>);
static const AuthoredTemplate hardMorning("Quest/Quest_30042_1", &AtHarbour<2112>);

template <int generate_id> static void InTown(SceneObject& root) {
    FightAgainstTime(root, {{0, 36}}, generate_id, time_limit);
}
static const AuthoredTemplate easyDrill("Quest/Quest_30021_1", &InTown<1111>);
static const AuthoredTemplate drill("Quest/Quest_30022_1", &InTown<1112>);
static const AuthoredTemplate hardDrill("Quest/Quest_30023_1", &InTown<1113>);
