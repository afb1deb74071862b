#pragma once

namespace solvane {

// Chooses how the animation of a gacha draw announces the rarity of the drawn character styles: by the choice
// of camera shots and by the colours of bikes' headlights. Towards the end, each style arrives on a bike,
// whose headlight may show a wrong rarity until just before the style appears.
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
    // For each drawn style, the rarity that the headlight of the style's bike shows at first. The style's
    // real rarity may be different.
    std::vector<int> style_rarity_list;
    // The camera shot "Gacha_8_<pattern>" reveals the real rarity of a style. Returns the pattern for the
    // style with the index `drawn`, or 0 if the style needs no such shot.
    int PromotionPattern(size_t drawn) const;

private:
    int Choose(int flow_id, int rarity) const;
    // Returns the rarity that a bike's headlight shows at first. `rarity` is the real rarity of the style
    // that arrives on the bike.
    int ChooseLight(int rarity);

    std::vector<RatioData> ratio_data_list_;
    std::vector<int> rarities_;
    // How many SR styles have got a headlight of a random rarity. ChooseLight limits this number.
    int random_headlights_ = 0;
};

}
