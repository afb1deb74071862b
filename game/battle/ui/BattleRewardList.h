#pragma once

#include "game/ui/QuestReward.h"

// The rewards of a battle, which are revealed one after the other.
namespace solvane {

struct MainBattleResultHRewardCellViewCellData final : QuestRewardCellDataBase {
    std::shared_ptr<QuestRewardIcon::Data> data;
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

// Brings each reward into sight before it is revealed, and goes back to the first.
class MainBattleResultScrollView final : public Behaviour, public ListSource, public IQuestResultAnimation {
public:
    using Rows = std::vector<std::shared_ptr<MainBattleResultHRewardCellViewCellData>>;

    Ref<RecyclingList> _scroller;
    TemplateOf<MainBattleResultHRewardCellView> _rewardCellView;
    float _scrollAnimTime = 0.15f, _endScrollAnimTime = 0.15f;

    void Initialize(Rows inDatas);
    int GetNumberOfCells(RecyclingList&) override { return int(_datas.size()); }
    float GetCellViewSize(RecyclingList&, int) override { return _rewardCellView->cellSize; }
    ListCell& GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;
    void PlayAnimation(Callback<> inCallback) override { Reveal(std::move(inCallback)).Forget(); }
    void SkipAnimation() override;

private:
    Task<> Reveal(Callback<> end);
    Task<> ShowRow(int index);
    MainBattleResultHRewardCellView* CellOf(int index) const;

    Rows _datas;
    bool is_skipped = false;
};

}
