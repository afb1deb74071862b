#include "game/battle/flow/EnemyGroupAI.h"
#include "engine/scene/Template.h"

// How it leads its group is set by the group's tuning data.
static const engine::AuthoredTemplate leader("Battle/EnemyGroupAI", [](engine::SceneObject& root) {
    // The places around the player lie near each other.
    root.Add<solvane::EnemyGroupAI>().min_wait_point_distance = 2;
});
