#pragma once

#include "game/ui/QuestRewardScrollViewBase.h"

namespace solvane {

// How the quest is cleared.
struct DailyQuestRewardConditionsListCellData final : QuestRewardCellDataBase {
    std::string clearTitleText, clearText;
};

struct DailyQuestRewardTitleListCellData final : QuestRewardTitleCellData {
    // These rewards are more at present.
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

// Rewards in rows, with headings between them: what a quest gives, or what skipping it gave.
class DailyQuestRewardList final : public QuestRewardScrollViewBase {
public:
    static constexpr int VIEW_ICON_NUM = 6;

    TemplateOf<QuestRewardCellViewBase> _conditionsCellTemplate, _titleCellTemplate, _rewardCellTemplate,
        _spaceCellTemplate;

    // From the top: `Clear`, whatever belongs there, and `Show`.
    void Clear() { _datas.clear(); }
    void AddConditions(std::string title, std::string text);
    void AddTitle(std::string title, bool is_campaign = false);
    void AddRewards(const Rewards& rewards) {
        QuestRewardScrollViewBase::AddRewards(_datas, rewards, VIEW_ICON_NUM);
    }
    void AddSpace(float size);
    void Show() { ShowRows(); }
    // By a part of its length.
    void Scroll(float part);
    // With the last heading at the top, as far as the list reaches.
    void ShowLastTitle();

protected:
    const TemplateOf<QuestRewardCellViewBase>&
    TemplateFor(const QuestRewardCellDataBase& data) const override;
};

}
