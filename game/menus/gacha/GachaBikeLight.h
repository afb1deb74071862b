#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// Lights in the animation of a gacha draw, such as the headlight of a bike. They announce the rarity of the
// styles that the player has drawn.
class GachaBikeLight final : public Behaviour {
public:
    struct RarityLight {
        std::vector<Ref<SceneObject>> light_list;
    };
    // One entry for each rarity, from the lowest (R) to the highest (UR).
    std::vector<RarityLight> _rarity_light_list;

    // Switches on the lights of this rarity, and all others off.
    void SetLight(int rarity);
};

class GachaBikeLightGroup final : public Behaviour {
public:
    std::vector<Ref<GachaBikeLight>> _bike_light_array;

    void SetLight(int rarity);
    // Shows each rarity with the element of `_bike_light_array` that has the same index. Elements without a
    // rarity show R. A single rarity is shown with all elements.
    void SetLight(const std::vector<int>& rarities);
};

}
