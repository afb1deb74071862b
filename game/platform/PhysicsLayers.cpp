#include "engine/core/Phases.h"
#include "engine/physics/Physics.h"

// Who meets whom: an attack never hits its own side.
static const PhaseStep nameLayers(
    Phase::Start,
    [] {
        Layers::Name(13, "BG");
        Layers::Separate("PlayerHit", "Enemy");
        Layers::Separate("EnemyHit", "Player");
    },
    100);
