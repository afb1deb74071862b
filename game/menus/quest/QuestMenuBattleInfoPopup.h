#pragma once

#include "game/ui/QuestReward.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// A list whose rows are of several kinds, each of the height that its contents take.
class QuestMenuBattleInfoScrollView final : public Behaviour, public ListSource {
public:
    using Rows = std::vector<std::shared_ptr<QuestRewardCellDataBase>>;

    Ref<RecyclingList> _scroller;
    TemplateOf<QuestRewardCellViewBase> _rewardListCell, _titleCell, _chapterInfoCell, _spaceCell;
    TemplateOf<QuestBattleChallengeCellView> _battleChallengeCell;

    void SetDatas(Rows rows);
    void MoveScroll(float delta) { _scroller->SetScrollPosition(_scroller->ScrollPosition() + delta); }

    int GetNumberOfCells(RecyclingList&) override { return int(_datas.size()); }
    float GetCellViewSize(RecyclingList&, int dataIndex) override;
    ListCell& GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;

private:
    const TemplateOf<QuestRewardCellViewBase>& TemplateFor(const QuestRewardCellDataBase& row) const;

    Rows _datas;
};

// What a battle of the story is about: its challenges, and what it brings. Asks whether the player goes
// there.
class QuestMenuBattleInfoPopup final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    static constexpr const char* CONTROLLER_NAME = "QuestMenuBattleInfoPopup";

    Ref<Label> _titleLabel, _bodyLabel;
    Ref<CustomButton> _okButton, _cancelButton, _backgroundButton;
    Ref<QuestMenuBattleInfoScrollView> _scroll;
    float _spaceSize = 4;

    void Initialize(const WindowInitDataBase& data = {}) override;
    void Setup(std::shared_ptr<FreeSceneData> scene);

protected:
    void OnCreate() override;
    void OnController() override;
};

}
