#include "game/menus/gacha/GachaHints.h"

#include "engine/core/Random.h"

namespace solvane {

GachaHints::GachaHints(std::vector<RatioData> ratio_data_list, std::vector<int> rarities)
    : ratio_data_list_(std::move(ratio_data_list)), rarities_(std::move(rarities)) {
    const int highest = rarities_.empty() ? R : std::ranges::max(rarities_);
    if (highest > R) {
        flow_2_rarity = Choose(2, highest);
        flow_4_pattern = Choose(4, highest);
    }
    // Whether one of the two hints above promises a UR style.
    bool is_promised = flow_2_rarity >= UR || flow_4_pattern > 1;
    // In the animation, each drawn style arrives on a bike, whose headlight hints at the style's rarity.
    // Choose these hints, which may be wrong.
    for (int rarity : rarities_) {
        // If the hints have promised a UR style, the headlight of the first UR style must show UR. If only
        // one style was drawn, its headlight then shows UR even if the style's real rarity is lower.
        const bool keeps_promise = is_promised && (rarity >= UR || rarities_.size() == 1);
        style_rarity_list.push_back(keeps_promise ? UR : ChooseLight(rarity));
        if (keeps_promise) is_promised = false;
    }
}

int GachaHints::Choose(int flow_id, int rarity) const {
    const auto ratio = std::ranges::find_if(ratio_data_list_, [&](const RatioData& data) {
        return data.flow_id == flow_id && data.rarity == rarity;
    });
    if (ratio == ratio_data_list_.end()) return flow_id == 4 ? 1 : rarity;
    int left = Random::Below(std::accumulate(ratio->table.begin(), ratio->table.end(), 0));
    for (size_t i = 0; i < ratio->table.size(); ++i) {
        left -= ratio->table[i];
        if (left < 0) return int(i) + 1;
    }
    return int(ratio->table.size());
}

int GachaHints::ChooseLight(int rarity) {
    // The colour of a bike's headlight hints at a style's rarity, and changes later if the hint was wrong. So
    // that few headlights change, at most this many SR styles get a random hint.
    constexpr int most_choices = 3;
    if (rarity == R || (rarity < UR && random_headlights_ >= most_choices)) return rarity;
    if (rarity < UR) ++random_headlights_;
    return Choose(7, rarity);
}

int GachaHints::PromotionPattern(size_t drawn) const {
    const int rarity = rarities_.at(drawn), light = style_rarity_list.at(drawn);
    if (light != rarity) return rarity < UR ? 4 : light + 4;
    return light >= UR || drawn == 0 ? 1 : 0;
}

}
