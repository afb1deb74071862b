/*
 * Finds a light entry by preset id and then by style type, and stamps the preset id on the shared
 * entry itself.
 */
#include "game/world/CharacterLimLightData.h"

namespace solvane {

std::shared_ptr<CharacterLimLight::Data> CharacterLimLightData::GetData(int in_id) const {
    auto at = std::ranges::find(data, in_id, [](const auto& entry) { return entry->id; });
    // With entries for style types 1 and 2 in this order, a request for 7 gets the entry for 1.
    if (at == data.end()) at = data.begin();
    return at == data.end() ? nullptr : *at;
}

CharacterLimLight::DataRef CharacterLimLightDataList::GetData(int in_id, int in_style_type) const {
    auto preset = data.find(in_id);
    auto entry = preset == data.end() ? nullptr : preset->second.GetData(in_style_type);
    // CharacterLimLight::RemoveLimLightData finds the entry by this id.
    if (entry) entry->lim_light_id = in_id;
    return entry;
}

}
