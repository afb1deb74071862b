#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// The festival event on the square in front of the shrine, in three difficulties.
template <int generate_id> static void Festival(SceneObject& root) { Marathon(root, {{0, 36}}, generate_id); }
static const AuthoredTemplate evening("Quest/Quest_40001_1", &Festival<1121>);
static const AuthoredTemplate night("Quest/Quest_40002_1", &Festival<1122>);
static const AuthoredTemplate fireworks("Quest/Quest_40003_1", &Festival<1123>);

// An event at the quay, where graffiti is cleaned away.
static const AuthoredTemplate paintings("Quest/Quest_40011_1",
                                        [](SceneObject& root) { Marathon(root, {{0, 20}}, 2121); });

// Co-op quests
template <int quest_id> static void Together(SceneObject& root) {
    FightTogether(root, {{0, 20}}, "Battle/MultiCoopBattle", quest_id);
}
static const AuthoredTemplate easyTogether("Quest/Quest_60001_1", &Together<60001>);
static const AuthoredTemplate together("Quest/Quest_60002_1", &Together<60002>);
static const AuthoredTemplate hardTogether("Quest/Quest_60003_1", &Together<60003>);
static const AuthoredTemplate eventTogether("Quest/Quest_60011_1", [](SceneObject& root) {
    FightTogether(root, {{0, 36}}, "Battle/EventMultiCoopBattle", 60011);
});
