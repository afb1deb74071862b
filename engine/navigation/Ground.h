#pragma once

#include "engine/navigation/NavMesh.h"

class dtNavMesh;

namespace engine {

// Fills `mesh` with the ground on which characters can walk. `people` contains the characters' radius,
// height, `slopeLimit` and `stepHeight`. The mesh stays empty if there is no such ground.
void BakeGround(const NavMesh& people, const std::vector<Ref<Collider>>& colliders, dtNavMesh& mesh);

}
