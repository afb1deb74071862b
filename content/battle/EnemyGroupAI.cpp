#include "game/battle/flow/EnemyGroupAI.h"
#include "engine/scene/Template.h"

// Controls a group of enemies according to the group's tuning data.
static const engine::AuthoredTemplate leader("Battle/EnemyGroupAI", [](engine::SceneObject& root) {
    // The minimum distance (squared) from an enemy to the enemy's next waiting position. Keep the distance
    // small, because the waiting positions around the player are close together.
    root.Add<solvane::EnemyGroupAI>().min_wait_point_distance = 2;
});
