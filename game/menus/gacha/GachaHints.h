#pragma once

namespace solvane {

// Chooses the hints with which a draw's animation announces the rarity of its styles. The hints are the
// choice of shots and the colours of bikes' headlights. Towards the end, there is one headlight for each
// style. A hint may show a lower rarity than the style has. In that case the style's headlight changes its
// colour just before the style appears.
class GachaHints {
public:
    // The rarities of styles.
    static constexpr int R = 1, SR = 2, UR = 3;

    // The weights for choosing a hint at random, in one part of the animation and for one rarity. `table[0]`
    // is the weight of hint 1.
    struct RatioData {
        int flow_id = 0;
        int rarity = 0;
        std::vector<int> table;
    };

    // `rarities` are those of the drawn styles, in their order.
    GachaHints(std::vector<RatioData> ratio_data_list, std::vector<int> rarities);

    // The rarity that the colour of the approaching headlights announces, and the pattern of the shot
    // "Gacha_4_<pattern>" that follows. Patterns above 1 announce a UR style.
    int flow_2_rarity = 1;
    int flow_4_pattern = 1;
    // For each drawn style, the rarity that the colour of its bike's headlight announces at first.
    std::vector<int> style_rarity_list;
    // Returns the pattern of the shot that reveals the style's rarity, "Gacha_8_<pattern>"; 0 if no such shot
    // is needed.
    int PromotionPattern(size_t drawn) const;

private:
    int Choose(int flow_id, int rarity) const;
    int ChooseLight(int rarity);

    std::vector<RatioData> ratio_data_list_;
    std::vector<int> rarities_;
    // The number of SR styles so far whose headlight got a random colour.
    int choices_ = 0;
};

}
