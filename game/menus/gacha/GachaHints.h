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

    // `rarities` are the rarities of the drawn styles, in the order of the draw.
    GachaHints(std::vector<RatioData> ratio_data_list, std::vector<int> rarities);

    // The animation begins with approaching headlights. Their colour hints at this rarity.
    int flow_2_rarity = 1;
    // Selects the camera shot "Gacha_4_<pattern>". Patterns above 1 promise a UR style.
    int flow_4_pattern = 1;
    // Later in the animation, each drawn style arrives on a bike. These are the rarities that the bikes'
    // headlights show at first. The styles' real rarities may be different.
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
    // How many SR styles arrive on a bike whose headlight hints at a random rarity. ChooseLight keeps this
    // number small.
    int random_headlights_ = 0;
};

}
