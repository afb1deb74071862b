/*
 * Declares a popup about a story battle and the scroll view inside it. The popup builds the rows
 * and hands them over, and the view decides which cell draws each of them.
 */
#pragma once

#include "game/ui/QuestRewardScrollViewBase.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// A list of mixed rows, with one cell template for each type of row.
class QuestMenuBattleInfoScrollView final : public QuestRewardScrollViewBase {
public:
    TemplateOf<QuestRewardCellViewBase> _rewardListCell, _titleCell, _chapterInfoCell, _battleChallengeCell,
        _spaceCell;

    // Replaces all rows at once, so the caller has to pass the complete list.
    void SetDatas(Rows rows);
    void MoveScroll(float delta) { _scroller->SetScrollPosition(_scroller->ScrollPosition() + delta); }

protected:
    const TemplateOf<QuestRewardCellViewBase>& TemplateFor(const QuestRewardCellDataBase& row) const override;
};

// Shows the challenges and rewards of a story battle, and asks whether the player wants to fight it.
class QuestMenuBattleInfoPopup final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    static constexpr const char* CONTROLLER_NAME = "QuestMenuBattleInfoPopup";

    Ref<Label> _titleLabel, _bodyLabel;
    Ref<CustomButton> _okButton, _cancelButton, _backgroundButton;
    Ref<QuestMenuBattleInfoScrollView> _scroll;
    // The size of the gap above each section title.
    float _spaceSize = 4;

    void Initialize(const WindowInitDataBase& data = {}) override;
    // Fills the list, apart from Initialize, which sets only the fixed texts and buttons. The row
    // at the top shares ownership of the scene.
    void Setup(std::shared_ptr<FreeSceneData> scene);

protected:
    void OnCreate() override;
    void OnController() override;
};

}
