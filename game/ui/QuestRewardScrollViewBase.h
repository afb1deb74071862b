#pragma once

#include "game/ui/QuestReward.h"

namespace solvane {

// A list with several kinds of rows, each with its own template.
class QuestRewardScrollViewBase : public Behaviour, public ListSource {
public:
    using Rows = std::vector<std::shared_ptr<QuestRewardCellDataBase>>;
    using Rewards = std::vector<std::shared_ptr<QuestRewardIcon::Data>>;

    Ref<RecyclingList> _scroller;

    // Adds rows with up to `in_row` icons each. Without rewards, one empty row is added.
    static void AddRewards(Rows& rows, const Rewards& rewards, size_t in_row);

    int GetNumberOfCells(RecyclingList&) override { return int(_datas.size()); }
    float GetCellViewSize(RecyclingList&, int dataIndex) override;
    ListCell& GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;

protected:
    virtual const TemplateOf<QuestRewardCellViewBase>&
    TemplateFor(const QuestRewardCellDataBase& row) const = 0;
    void ShowRows();

    Rows _datas;
};

}
