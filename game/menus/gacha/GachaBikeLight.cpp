/*
 * Switches the lights for a rarity on and the others off, for one light or a whole group.
 */
#include "game/menus/gacha/GachaBikeLight.h"

namespace solvane {

void GachaBikeLight::SetLight(int rarity) {
    for (size_t i = 0; i < _rarity_light_list.size(); ++i)
        for (const auto& light : _rarity_light_list[i].light_list)
            light->SetActive(rarity == int(i) + 1);
}

void GachaBikeLightGroup::SetLight(int rarity) {
    for (const auto& light : _bike_light_array)
        light->SetLight(rarity);
}

void GachaBikeLightGroup::SetLight(const std::vector<int>& rarities) {
    if (rarities.size() == 1) return SetLight(rarities.front());
    // With three elements, the rarities {3, 2} give 3, 2 and 1.
    for (size_t i = 0; i < _bike_light_array.size(); ++i)
        _bike_light_array[i]->SetLight(i < rarities.size() ? rarities[i] : 1);
}

}
