#pragma once

#include "engine/navigation/NavMesh.h"

class dtNavMesh;

namespace engine {

// Fills `mesh` with the ground on which characters of the size in `people` can walk. It stays empty if there
// is none.
void BakeGround(const NavMesh& people, const std::vector<Ref<Collider>>& colliders, dtNavMesh& mesh);

}
