#pragma once

#include "game/net/api/TeamStruggleAPI.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/ItemList.h"

namespace solvane {

class ItemIcon;

// Shows the player's result and rewards of the previous season, and the player's grade in the new season.
class EarnRewardsPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Event/EventTeamConflict/EarnRewardsPopup";

    Ref<Image> _gradeIcon;
    Ref<Label> _playerGrade, _playerRank;
    Ref<Label> _previousSeasonWarningLabel;
    Ref<SceneObject> _noRewardLabel;
    // The icons of the rewards. Icons without a reward are hidden.
    std::vector<Ref<ItemIcon>> _rewards;
    // The colour of the new grade's name in the text.
    Color _redText = {1, 0, 0, 1};

    using CommonWindow::Initialize;
    void Initialize(const ClientAPI::IoTeamStruggleResult& result);

protected:
    void FinishOpen() override;

private:
    void SetNewSeason(const ClientAPI::IoTeamStruggleResult& result);
};

// Shows the rewards that a grade brings at the end of the season.
class EventTeamConflictRewardListScrollViewCell final : public ItemCell<int> {
public:
    Ref<Image> _gradeIcon;
    Ref<Label> _gradeName, _conditionsPoint;
    Ref<SceneObject> _noRewardText;
    std::vector<Ref<ItemIcon>> _itemData;

    void Show(const int& grade) override;
};

// Lists the rewards of all grades, the highest first.
class EventTeamConflictRewardListPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Event/EventTeamConflict/RewardListPopup";

    Ref<ItemList<int>> _rewardList;

    using CommonWindow::Initialize;
    void Initialize(const WindowInitDataBase& data);
    void Open() override;
};

}
