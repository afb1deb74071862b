#include "engine/core/Phases.h"
#include "engine/physics/Physics.h"
#include "game/platform/GameDefine.h"

using namespace solvane;

// Reserves a number for the background's physics layer, and sets which layers don't collide. Attacks on
// players (`PLAYER_HIT_LAYER`) never hit enemies, and attacks on enemies never hit players. All attacks pass
// through walls, because checking for walls would cost too much time.
static const PhaseStep setUpLayers(
    Phase::Start,
    [] {
        Layers::Reserve(13, GameDefine::BG_LAYER);
        Layers::DisableCollision(GameDefine::PLAYER_HIT_LAYER, GameDefine::ENEMY_LAYER);
        Layers::DisableCollision(GameDefine::ENEMY_HIT_LAYER, GameDefine::PLAYER_LAYER);
        for (const char* hits : {GameDefine::PLAYER_HIT_LAYER, GameDefine::ENEMY_HIT_LAYER})
            for (const char* walls : {GameDefine::BG_LAYER, GameDefine::WAll_01_LAYER,
                                      GameDefine::WAll_02_LAYER, GameDefine::BATTLE_AREA_LAYER})
                Layers::DisableCollision(hits, walls);
    },
    100);
