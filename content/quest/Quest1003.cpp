#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Quest 1003: on the roof of the school, the player finds the leader of the gang. Their duel takes place in
// the school yard.

static const AuthoredTemplate roof("Quest/Quest_1003_1", [](SceneObject& root) { AtOnce(root, {{0, 10}}); });

static const AuthoredTemplate duel("Quest/Quest_1003_2", [](SceneObject& root) {
    FightOnArrival(root, {{0, 10}, 180}, 3101, "OPENING_1003", {{0, 5.5f}});
});

static const AuthoredTemplate peace("Quest/Quest_1003_3", [](SceneObject& root) {
    Evening(root);
    Meet(root, places::school::talk_spots[0], people::gang_leader);
});
