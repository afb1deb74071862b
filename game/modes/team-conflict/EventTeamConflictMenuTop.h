#pragma once

#include "game/modes/team-conflict/SeasonGrade.h"
#include "game/net/api/TeamStruggleAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class StyleIcon;

// One of the season's best.
class EventTeamConflictRankingScrollViewCell final : public ItemCell<ClientAPI::IoTeamStruggleRankingInfo> {
public:
    Ref<SeasonPlace> _playerRank;
    Ref<StyleIcon> _favoriteIcon;
    Ref<Label> _userName, _currentPoint, _gradeName;
    Ref<Image> _gradeIcon;

    void Show(const ClientAPI::IoTeamStruggleRankingInfo& player) override;
};

// How the player stands in the season, who is ahead, and how long it goes on. Once its time has passed,
// places are being counted: nobody prepares a battle then.
class EventTeamConflictMenuTop final : public Behaviour {
public:
    Ref<ItemList<ClientAPI::IoTeamStruggleRankingInfo>> _scroller;
    Ref<Label> _playerGrade, _playerScesonRank, _currentConflictPoint, _playerRank, _currentMatchCount;
    // How many battles he still owes the season.
    Ref<Label> _warningStatement;
    Ref<Image> _gradeIcon;
    Ref<Label> _remainingDayTime, _remainingTime;
    Ref<CustomButton> _rewardButton, _perpationButton;
    // Over the ranking and the way on, once the season is over.
    Ref<SceneObject> _totallingObject, _buttonTotallingBaseObject;

    void Initialize(const ClientAPI::ResponceTeamStruggleGetRanking& season);

protected:
    void OnFrame() override;

private:
    void UpdateTimer();

    int64_t _remainTime = 0;
    int64_t shown_minutes_ = -1;
};

}
