#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Fights against time, each in three or two strengths.

static constexpr float time_limit = 180;

template <int generate_id> static void Train(SceneObject& root) {
    FightAgainstTime(root, {{0, 10}}, generate_id, time_limit);
}
static const AuthoredTemplate easyTraining("Quest/Quest_30001_1", &Train<3102>);
static const AuthoredTemplate training("Quest/Quest_30002_1", &Train<3103>);
static const AuthoredTemplate hardTraining("Quest/Quest_30003_1", &Train<3104>);

template <int generate_id> static void Earn(SceneObject& root) {
    FightAgainstTime(root, {{0, 20}}, generate_id, time_limit);
}
static const AuthoredTemplate earning("Quest/Quest_30011_1", &Earn<2102>);
static const AuthoredTemplate hardEarning("Quest/Quest_30012_1", &Earn<2103>);
