#include "content/quest/Quest.h"
#include "game/battle/flow/BattleContextComponent.h"

using namespace solvane;
using namespace solvane::parts;

// The leader of the gang holds court on the roof of the school.

static const AuthoredTemplate roof("Quest/Quest_1003_1", [](SceneObject& root) { AtOnce(root, {{0, 10}}); });

static const AuthoredTemplate duel("Quest/Quest_1003_2", [](SceneObject& root) {
    auto& battle = Fight(root, {{0, 10}, 180}, 3101, {people::gang_leader, people::ruffian, people::ruffian});
    Opening(battle, "OPENING_1003", {{0, 4}});
    battle.battle_start_save_pos = true;
});

static const AuthoredTemplate peace("Quest/Quest_1003_3", [](SceneObject& root) {
    Evening(root);
    Meet(root, places::school::talks[0], people::gang_leader);
});
