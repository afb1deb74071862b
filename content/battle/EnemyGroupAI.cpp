#include "game/battle/flow/EnemyGroupAI.h"
#include "engine/scene/Template.h"

// Leads a group of enemies. Its behaviour is set in the group's tuning data.
static const engine::AuthoredTemplate leader("Battle/EnemyGroupAI", [](engine::SceneObject& root) {
    // The positions where enemies wait around the player are close together, so enemies must be allowed to
    // move short distances.
    root.Add<solvane::EnemyGroupAI>().min_wait_point_distance = 2;
});
