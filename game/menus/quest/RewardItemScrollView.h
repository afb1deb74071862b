#pragma once

#include "game/ui/ChoiceScrollView.h"
#include "game/ui/QuestReward.h"

namespace solvane {

struct RewardItemScrollItemData final : CustomScrollItemData {
    std::vector<std::shared_ptr<QuestRewardIcon::Data>> _icon_data_list;
};

// A row of reward icons that can't be pressed.
class RewardItemScrollViewCell final : public CustomScrollViewCell {
public:
    static constexpr size_t ICON_NUM = 6;
    std::vector<Ref<QuestRewardIcon>> _item_icon_list;

    void UpdateData(const CustomScrollItem& item) override;
    void RemoveData() override {}
};

class RewardItemScrollView final : public ChoiceScrollView {
public:
    // The rewards of the first clear come first, and are marked.
    void UpdateRewardItemScrollView(const std::vector<ItemData>& first, const std::vector<ItemData>& always);
};

}
