#pragma once

namespace engine {

// Layers of colliders that only block, such as walls and the ground: they and triggers ignore each other.
// This saves much time, because a large trigger volume touches many walls.
class SolidLayers {
public:
    // Call this before the layer has colliders.
    static void Add(const std::string& layer);
    static bool Contains(int layer);
};

}
