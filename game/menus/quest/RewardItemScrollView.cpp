/*
 * Arranges quest rewards in rows of icons for a scroll view. The view packs both reward lists into
 * row data, and a cell then shows one such row.
 */
#include "game/menus/quest/RewardItemScrollView.h"

#include "game/data/master/ItemRows.h"

namespace solvane {

void RewardItemScrollViewCell::UpdateData(const CustomScrollItem& item) {
    const auto& rewards = dynamic_cast<const RewardItemScrollItemData&>(*item)._icon_data_list;
    // Icons beyond the end of the row are hidden, since the last row may be shorter than the cell.
    for (size_t i = 0; i < _item_icon_list.size(); ++i) {
        const bool is_there = i < rewards.size();
        _item_icon_list[i]->object().SetActive(is_there);
        if (is_there) _item_icon_list[i]->SetData(rewards[i]);
    }
}

void RewardItemScrollView::UpdateRewardItemScrollView(const std::vector<ItemData>& first,
                                                      const std::vector<ItemData>& always) {
    Items rows;
    std::shared_ptr<RewardItemScrollItemData> row;
    const auto add = [&](const ItemData& item, bool is_first) {
        // Tutorial flags aren't rewards that the player should see.
        if (ItemType(item.itemType) == ItemType::TutorialFlag) return;
        // Starts a row when there is none yet or the current one is full. `row` and `rows` share
        // the object, so icons added later also appear in the list. With 4 first rewards and 5
        // others, the rows hold 6 and 3 icons, and the first one mixes both kinds.
        if (!row || row->_icon_data_list.size() == RewardItemScrollViewCell::ICON_NUM)
            rows.push_back(row = std::make_shared<RewardItemScrollItemData>());
        auto icon = std::make_shared<QuestRewardIcon::Data>(item);
        icon->isFirstReward = is_first;
        row->_icon_data_list.push_back(std::move(icon));
    };
    for (const ItemData& item : first)
        add(item, true);
    for (const ItemData& item : always)
        add(item, false);
    UpdateScrollView(std::move(rows));
}

}
