#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// Shows a rarity by switching on the lights that belong to it.
class GachaBikeLight final : public Behaviour {
public:
    struct RarityLight {
        std::vector<Ref<SceneObject>> light_list;
    };
    // The lights of each rarity, from R on.
    std::vector<RarityLight> _rarity_light_list;

    // For a rarity without lights, all are off.
    void SetLight(int rarity);
};

class GachaBikeLightGroup final : public Behaviour {
public:
    std::vector<Ref<GachaBikeLight>> _bike_light_array;

    void SetLight(int rarity);
    // Shows one rarity on each bike. A single rarity is shown on all of them; bikes beyond the list show R.
    void SetLight(const std::vector<int>& rarities);
};

}
