#include "engine/core/Phases.h"
#include "engine/physics/Physics.h"
#include "game/platform/GameDefine.h"

using namespace solvane;

// Sets which physics layers collide. An attack never hits its own side. Attacks pass through walls, as
// checking for walls would cost more than all other collisions of fighters.
static const PhaseStep nameLayers(
    Phase::Start,
    [] {
        Layers::Name(13, GameDefine::BG_LAYER);
        Layers::DisableCollision(GameDefine::PLAYER_HIT_LAYER, GameDefine::ENEMY_LAYER);
        Layers::DisableCollision(GameDefine::ENEMY_HIT_LAYER, GameDefine::PLAYER_LAYER);
        for (const char* hits : {GameDefine::PLAYER_HIT_LAYER, GameDefine::ENEMY_HIT_LAYER})
            for (const char* walls : {GameDefine::BG_LAYER, GameDefine::WAll_01_LAYER,
                                      GameDefine::WAll_02_LAYER, GameDefine::BATTLE_AREA_LAYER})
                Layers::DisableCollision(hits, walls);
    },
    100);
