#pragma once

namespace solvane {

// What a draw lets the player guess before it shows whom it has brought. Hints may fall short of that: then
// somebody's light changes at the last moment.
class GachaHints {
public:
    // Rarities.
    static constexpr int R = 1, SR = 2, UR = 3;

    // How often each answer comes, from 1 on, in a flow of the draw and for a rarity.
    struct RatioData {
        int flow_id = 0;
        int rarity = 0;
        std::vector<int> table;
    };

    // For those who were drawn, in their order.
    GachaHints(std::vector<RatioData> ratio_data_list, std::vector<int> rarities);

    // The rarity of the first lights, and how the sky answers them. Only for UR it does more than the first
    // pattern.
    int flow_2_rarity = 1;
    int flow_4_pattern = 1;
    // Of the light for each of them.
    std::vector<int> style_rarity_list;
    // How that becomes what he is; 0 when nothing more needs to be shown.
    int PromotionPattern(size_t drawn) const;

private:
    int Choose(int flow_id, int rarity) const;
    int ChooseLight(int rarity);

    std::vector<RatioData> ratio_data_list_;
    std::vector<int> rarities_;
    // Of SR lights.
    int choices_ = 0;
};

}
