#pragma once

#include "game/ui/QuestRewardScrollViewBase.h"

namespace solvane {

// A row that says how the quest is cleared.
struct DailyQuestRewardConditionsListCellData final : QuestRewardCellDataBase {
    std::string clearTitleText, clearText;
};

struct DailyQuestRewardTitleListCellData final : QuestRewardTitleCellData {
    // Whether a campaign raises the rewards below this heading.
    bool is_campaign = false;
};

class DailyQuestRewardListConditionsCellView final : public QuestRewardCellViewBase {
public:
    Ref<Label> _clearTitleLabel, _clearLabel;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
};

class DailyQuestRewardListTitleCellView final : public QuestRewardTitleCellView {
public:
    Ref<SceneObject> _campaignInfo;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
};

// Shows rewards, such as those of a quest, in rows with headings between the rows.
class DailyQuestRewardList final : public QuestRewardScrollViewBase {
public:
    static constexpr int VIEW_ICON_NUM = 6;

    TemplateOf<QuestRewardCellViewBase> _conditionsCellTemplate, _titleCellTemplate, _rewardCellTemplate,
        _spaceCellTemplate;

    // To fill the list, call `Clear`, add rows from top to bottom, and call `Show`.
    void Clear() { _datas.clear(); }
    void AddConditions(std::string title, std::string text);
    void AddTitle(std::string title, bool is_campaign = false);
    void AddRewards(const Rewards& rewards) {
        QuestRewardScrollViewBase::AddRewards(_datas, rewards, VIEW_ICON_NUM);
    }
    void AddSpace(float size);
    void Show() { ShowRows(); }
    // Scrolls by this fraction of the list's length.
    void Scroll(float part);
    // Scrolls the last heading to the top, or as close to the top as the end of the list allows.
    void ShowLastTitle();

protected:
    const TemplateOf<QuestRewardCellViewBase>&
    TemplateFor(const QuestRewardCellDataBase& data) const override;
};

}
