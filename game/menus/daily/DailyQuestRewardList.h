#pragma once

#include "game/ui/QuestReward.h"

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
class DailyQuestRewardList final : public Behaviour, public ListSource {
public:
    using Rewards = std::vector<std::shared_ptr<QuestRewardIcon::Data>>;
    static constexpr int VIEW_ICON_NUM = 6;

    Ref<RecyclingList> _scroller;
    TemplateOf<QuestRewardCellViewBase> _conditionsCellTemplate, _titleCellTemplate, _rewardCellTemplate,
        _spaceCellTemplate;

    // From the top: `Clear`, whatever belongs there, and `Show`.
    void Clear() { _datas.clear(); }
    void AddConditions(std::string title, std::string text);
    void AddTitle(std::string title, bool is_campaign = false);
    // Also none, which leave their room.
    void AddRewards(const Rewards& rewards);
    void AddSpace(float size);
    void Show();
    // By a part of its length.
    void Scroll(float part);
    // With the last heading at the top, as far as the list reaches.
    void ShowLastTitle();

    int GetNumberOfCells(RecyclingList&) override { return int(_datas.size()); }
    float GetCellViewSize(RecyclingList&, int dataIndex) override;
    ListCell& GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;

private:
    const TemplateOf<QuestRewardCellViewBase>& TemplateFor(const QuestRewardCellDataBase& data) const;

    std::vector<std::shared_ptr<QuestRewardCellDataBase>> _datas;
};

}
