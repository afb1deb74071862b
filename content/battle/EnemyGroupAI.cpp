#include "game/battle/flow/EnemyGroupAI.h"
#include "engine/scene/Template.h"

// Controls a group of enemies, as the tuning data of the group says.
static const engine::AuthoredTemplate leader("Battle/EnemyGroupAI", [](engine::SceneObject& root) {
    // The positions where enemies wait around the player are close together, so enemies must be allowed to
    // move short distances.
    root.Add<solvane::EnemyGroupAI>().min_wait_point_distance = 2;
});
