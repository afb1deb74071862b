/*
 * Splits rewards into rows and feeds them to a recycling list, where the template chosen for a row
 * supplies both its height and its cell.
 */
#include "game/ui/QuestRewardScrollViewBase.h"

namespace solvane {

void QuestRewardScrollViewBase::AddRewards(Rows& rows, const Rewards& rewards, size_t in_row) {
    // The test `first == 0` makes the loop run once even without rewards. Ten rewards with
    // `in_row` 7 give rows of 7 and 3. `in_row` must be above 0, or `first` never advances.
    for (size_t first = 0; first == 0 || first < rewards.size(); first += in_row) {
        auto row = std::make_shared<QuestRewardListCellData>();
        for (size_t i = first; i < std::min(first + in_row, rewards.size()); ++i)
            row->rewards.push_back(rewards[i]);
        rows.push_back(std::move(row));
    }
}

void QuestRewardScrollViewBase::ShowRows() {
    _scroller->SetSource(Ref<ListSource>(this, this));
    _scroller->ReloadData();
}

float QuestRewardScrollViewBase::GetCellViewSize(RecyclingList&, int dataIndex) {
    const QuestRewardCellDataBase& row = *_datas.at(size_t(dataIndex));
    return TemplateFor(row)->SizeOf(row);
}

ListCell& QuestRewardScrollViewBase::GetCellView(RecyclingList& list, int dataIndex, int) {
    const auto& row = _datas.at(size_t(dataIndex));
    auto& cell = list.GetCell(TemplateFor(*row));
    cell.SetData(row);
    return cell;
}

}
