#pragma once

#include "game/ui/QuestReward.h"

// The rewards of a battle, which are revealed one after the other.
namespace solvane {

struct MainBattleResultHRewardCellViewCellData final : QuestRewardCellDataBase {
    std::shared_ptr<QuestRewardIcon::Data> data;
    void EndAnimation() override { data->endAnimation = true; }
};

class MainBattleResultHRewardCellView final : public QuestRewardCellViewBase, public IQuestResultAnimation {
public:
    Ref<QuestRewardIcon> _icon;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
    void PlayAnimation(Callback<> inCallback) override { _icon->PlayAnimation(std::move(inCallback)); }
    void SkipAnimation() override { _icon->SkipAnimation(); }
};

struct MainBattleResultRewardCellViewCellData final : QuestRewardCellDataBase {
    std::vector<std::shared_ptr<QuestRewardIcon::Data>> datas;
    void EndAnimation() override {
        for (const auto& icon : datas)
            icon->endAnimation = true;
    }
};

// A row of any number of icons.
class MainBattleResultRewardCellView final : public QuestRewardCellViewBase, public IQuestResultAnimation {
public:
    TemplateOf<QuestRewardIcon> _iconTemplate;
    Ref<SceneObject> _iconParent;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
    void PlayAnimation(Callback<> inCallback) override { Play(0, std::move(inCallback)); }
    void SkipAnimation() override;

private:
    void Play(size_t index, Callback<> end);

    std::shared_ptr<MainBattleResultRewardCellViewCellData> _data;
    std::vector<Ref<QuestRewardIcon>> _icons;
};

// Brings each row into sight before it is revealed.
class ResultScrollViewBase : public Behaviour, public ListSource, public IQuestResultAnimation {
public:
    using Rows = std::vector<std::shared_ptr<QuestRewardCellDataBase>>;

    Ref<RecyclingList> _scroller;
    float _scrollAnimTime = 0.15f;

    void Initialize(Rows inDatas);
    int GetNumberOfCells(RecyclingList&) override { return int(_datas.size()); }
    ListCell& GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;
    void PlayAnimation(Callback<> inCallback) override { Reveal(std::move(inCallback)).Forget(); }
    void SkipAnimation() override;

protected:
    virtual QuestRewardCellViewBase& GetCell(RecyclingList& list, const QuestRewardCellDataBase& row) = 0;
    // Where the player finds the list then.
    virtual void EndReveal() {}
    virtual float RestingPlace() const = 0;
    const QuestRewardCellDataBase& RowAt(int index) const { return *_datas.at(size_t(index)); }

private:
    Task<> Reveal(Callback<> end);
    Task<> ShowRow(int index);

    Rows _datas;
    bool is_skipped = false;
};

// Rewards side by side. In the end it goes back to the first.
class MainBattleResultScrollView final : public ResultScrollViewBase {
public:
    TemplateOf<MainBattleResultHRewardCellView> _rewardCellView;
    float _endScrollAnimTime = 0.15f;

    float GetCellViewSize(RecyclingList&, int) override { return _rewardCellView->cellSize; }

protected:
    QuestRewardCellViewBase& GetCell(RecyclingList& list, const QuestRewardCellDataBase&) override {
        return list.GetCell(_rewardCellView);
    }
    void EndReveal() override { _scroller->JumpTo(0, {.seconds = _endScrollAnimTime}); }
    float RestingPlace() const override { return 0; }
};

// Rows of rewards below their title.
class QuestResultRewardScrollView final : public ResultScrollViewBase {
public:
    // So many are in a row.
    size_t _iconCount = 7;
    TemplateOf<QuestRewardTitleCellView> _titleCellView;
    TemplateOf<MainBattleResultRewardCellView> _rewardCellView;

    float GetCellViewSize(RecyclingList&, int dataIndex) override {
        return IsTitle(RowAt(dataIndex)) ? _titleCellView->cellSize : _rewardCellView->cellSize;
    }

protected:
    QuestRewardCellViewBase& GetCell(RecyclingList& list, const QuestRewardCellDataBase& row) override;
    float RestingPlace() const override { return 1; }

private:
    static bool IsTitle(const QuestRewardCellDataBase& row);
};

}
