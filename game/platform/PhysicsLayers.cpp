#include "engine/core/Phases.h"
#include "engine/physics/Physics.h"
#include "engine/physics/SolidLayers.h"
#include "game/platform/GameDefine.h"

using namespace solvane;

// Reserves a number for the background's physics layer, and sets which layers don't collide. Attacks on
// players (`PLAYER_HIT_LAYER`) never hit enemies, and attacks on enemies never hit players. Triggers don't
// notice the ground and walls, and so attacks pass through walls.
static const PhaseStep setUpLayers(
    Phase::Start,
    [] {
        Layers::Reserve(13, GameDefine::BG_LAYER);
        Layers::DisableCollision(GameDefine::PLAYER_HIT_LAYER, GameDefine::ENEMY_LAYER);
        Layers::DisableCollision(GameDefine::ENEMY_HIT_LAYER, GameDefine::PLAYER_LAYER);
        for (const char* hits : {GameDefine::PLAYER_HIT_LAYER, GameDefine::ENEMY_HIT_LAYER})
            Layers::DisableCollision(hits, GameDefine::BATTLE_AREA_LAYER);
        for (const char* walls : {GameDefine::BG_LAYER, GameDefine::WAll_01_LAYER, GameDefine::WAll_02_LAYER})
            SolidLayers::Add(walls);
    },
    100);
