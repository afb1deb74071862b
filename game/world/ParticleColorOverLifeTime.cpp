/*
 * Searches a map by id, then the styles of that entry in order.
 */
#include "game/world/ParticleColorOverLifeTime.h"

namespace solvane {

const ColorOverLifeTimeData* ParticleColorOverLifeTime::GetData(int in_id, int in_style_type) const {
    auto entry = data.find(in_id);
    if (entry == data.end()) return nullptr;
    const auto& styles = entry->second.data;
    auto at = std::ranges::find(styles, in_style_type, &ColorOverLifeTimeData::style_type);
    // With styles 1 and 2, type 5 gets style 1. An empty list gives null.
    if (at == styles.end()) at = styles.begin();
    return at == styles.end() ? nullptr : &*at;
}

}
