#pragma once

#include "engine/navigation/NavMesh.h"

class dtNavMesh;

namespace engine {

// Fills `mesh` with the ground on which characters with the measures of `people` can walk. The mesh stays
// empty if there is no such ground.
void BakeGround(const NavMesh& people, const std::vector<Ref<Collider>>& colliders, dtNavMesh& mesh);

}
