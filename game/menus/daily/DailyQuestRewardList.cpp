/*
 * Builds a scrolling list from rows of different kinds. The Add methods append data objects to
 * `_datas`, and the type of such an object decides how it is shown: `TemplateFor` picks the cell's
 * template by it, and the cell's `SetData` casts the data back to the same type. A new kind of row
 * therefore needs a data type, a cell and a branch in `TemplateFor`.
 */
#include "game/menus/daily/DailyQuestRewardList.h"

namespace solvane {

// The rows for clear conditions and for headings

void DailyQuestRewardListConditionsCellView::SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) {
    // The cast to a reference throws std::bad_cast if `TemplateFor` pairs this cell with another
    // kind of row.
    const auto& data = dynamic_cast<const DailyQuestRewardConditionsListCellData&>(*inData);
    _clearTitleLabel->text = data.clearTitleText;
    _clearLabel->text = data.clearText;
}

void DailyQuestRewardListTitleCellView::SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) {
    QuestRewardTitleCellView::SetData(inData);
    _campaignInfo->SetActive(dynamic_cast<const DailyQuestRewardTitleListCellData&>(*inData).is_campaign);
}

// Filling the list

void DailyQuestRewardList::AddConditions(std::string title, std::string text) {
    auto row = std::make_shared<DailyQuestRewardConditionsListCellData>();
    row->clearTitleText = std::move(title);
    row->clearText = std::move(text);
    _datas.push_back(std::move(row));
}

void DailyQuestRewardList::AddTitle(std::string title, bool is_campaign) {
    auto row = std::make_shared<DailyQuestRewardTitleListCellData>();
    row->titleText = std::move(title);
    row->is_campaign = is_campaign;
    _datas.push_back(std::move(row));
}

void DailyQuestRewardList::AddSpace(float size) {
    auto row = std::make_shared<QuestRewardSpaceCellData>();
    row->cellSize = size;
    _datas.push_back(std::move(row));
}

void DailyQuestRewardList::Scroll(float part) {
    // A negative `part` moves back: with a scroll size of 800, -0.25 changes the position by -200.
    _scroller->SetScrollPosition(_scroller->ScrollPosition() + _scroller->ScrollSize() * part);
}

// Searches from the end, so the first match is the last heading. Without a heading, the list stays
// where it is.
void DailyQuestRewardList::ShowLastTitle() {
    for (int i = int(_datas.size()) - 1; i >= 0; --i)
        if (dynamic_cast<DailyQuestRewardTitleListCellData*>(_datas[size_t(i)].get()))
            return _scroller->JumpTo(i, {});
}

const TemplateOf<QuestRewardCellViewBase>&
DailyQuestRewardList::TemplateFor(const QuestRewardCellDataBase& data) const {
    if (dynamic_cast<const DailyQuestRewardConditionsListCellData*>(&data)) return _conditionsCellTemplate;
    if (dynamic_cast<const DailyQuestRewardTitleListCellData*>(&data)) return _titleCellTemplate;
    if (dynamic_cast<const QuestRewardListCellData*>(&data)) return _rewardCellTemplate;
    // Spaces have no test of their own, so a row of a type that isn't tested above gets this
    // template too.
    return _spaceCellTemplate;
}

}
