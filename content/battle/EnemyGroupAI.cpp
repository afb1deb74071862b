#include "game/battle/flow/EnemyGroupAI.h"
#include "engine/scene/Template.h"

// How it leads its group is set by the group's tuning data.
static const engine::AuthoredTemplate leader("Battle/EnemyGroupAI", [](engine::SceneObject& root) {
    root.Add<solvane::EnemyGroupAI>();
});
