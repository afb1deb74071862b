/*
 * Numbers the layers from 0 in the order written, so inserting or moving a name changes the
 * numbers after it.
 */
#pragma once

#include "engine/core/Fields.h"

namespace solvane {

// The numbers behind the layers' names.
enum class Layer {
    Default,
    UI,
    MenuLighting,
    Player,
    PlayerHit,
    Enemy,
    EnemyHit,
    Neutral,
    BG,
    CollisionWall_01,
    CollisionWall_02
};
ENUM_NAMES(Layer, Default, UI, MenuLighting, Player, PlayerHit, Enemy, EnemyHit, Neutral, BG,
           CollisionWall_01, CollisionWall_02)

}
