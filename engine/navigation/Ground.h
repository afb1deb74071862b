#pragma once

#include "engine/navigation/NavMesh.h"

class dtNavMesh;

namespace engine {

// Fills a mesh with the ground on which people of a mesh's size can walk. It stays empty where there is none.
void BakeGround(const NavMesh& people, const std::vector<Ref<Collider>>& colliders, dtNavMesh& mesh);

}
