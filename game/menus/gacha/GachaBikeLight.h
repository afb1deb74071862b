#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// Lights that show a rarity by those that are on.
class GachaBikeLight final : public Behaviour {
public:
    struct RarityLight {
        std::vector<Ref<SceneObject>> light_list;
    };
    // From R on.
    std::vector<RarityLight> _rarity_light_list;

    // None are on for a rarity without lights.
    void SetLight(int rarity);
};

class GachaBikeLightGroup final : public Behaviour {
public:
    std::vector<Ref<GachaBikeLight>> _bike_light_array;

    void SetLight(int rarity);
    // One after the other; those beyond the list show R. A single rarity counts for all.
    void SetLight(const std::vector<int>& rarities);
};

}
