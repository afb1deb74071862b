#pragma once

#include "game/ui/QuestRewardScrollViewBase.h"

// Lists that reveal a battle's rewards one after the other.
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

// Base of the lists of rewards. It scrolls each row into view before the row is revealed.
class ResultScrollViewBase : public QuestRewardScrollViewBase, public IQuestResultAnimation {
public:
    float _scrollAnimTime = 0.15f;

    void Initialize(Rows inDatas);
    void PlayAnimation(Callback<> inCallback) override { Reveal(std::move(inCallback)).Forget(); }
    void SkipAnimation() override;

protected:
    // Called when the last row has been revealed, unless the player has skipped the animation.
    virtual void EndReveal() {}
    // The position to which the list jumps if the player skips the animation: 0 is the start of the list, 1
    // its end.
    virtual float RestingPlace() const = 0;

private:
    Task<> Reveal(Callback<> end);
    Task<> ShowRow(int index);

    bool is_skipped = false;
};

// A horizontal list of rewards. When all rewards have been revealed, it scrolls back to the first.
class MainBattleResultScrollView final : public ResultScrollViewBase {
public:
    TemplateOf<QuestRewardCellViewBase> _rewardCellView;
    float _endScrollAnimTime = 0.15f;
    // The scroll bar, and its handle, which marks the visible part of the list. Both are hidden until the
    // list has scrolled or all rewards are revealed. They stay hidden if all rewards fit into the view.
    Ref<Image> _scrollBarImage, _scrollBarHandle;

    void SkipAnimation() override;

protected:
    void OnFrame() override;
    const TemplateOf<QuestRewardCellViewBase>& TemplateFor(const QuestRewardCellDataBase&) const override {
        return _rewardCellView;
    }
    void EndReveal() override;
    float RestingPlace() const override { return 0; }

private:
    bool _scrollBarEnabled = false;
};

// Rows of rewards below a title.
class QuestResultRewardScrollView final : public ResultScrollViewBase {
public:
    // Icons per row.
    size_t _iconCount = 7;
    TemplateOf<QuestRewardCellViewBase> _titleCellView, _rewardCellView;

protected:
    const TemplateOf<QuestRewardCellViewBase>& TemplateFor(const QuestRewardCellDataBase& row) const override;
    float RestingPlace() const override { return 1; }
};

}
