#pragma once

#include "game/modes/team-conflict/SeasonGrade.h"
#include "game/net/api/TeamStruggleAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class StyleIcon;

// A player in the season's ranking.
class EventTeamConflictRankingScrollViewCell final : public ItemCell<ClientAPI::IoTeamStruggleRankingInfo> {
public:
    Ref<SeasonPlace> _playerRank;
    Ref<StyleIcon> _favoriteIcon;
    Ref<Label> _userName, _currentPoint, _gradeName;
    Ref<Image> _gradeIcon;

    void Show(const ClientAPI::IoTeamStruggleRankingInfo& player) override;
};

// Shows the player's rank in the season, the best players, and the remaining time. After the season's end,
// no battle can be prepared while the server computes the final ranks.
class EventTeamConflictMenuTop final : public Behaviour {
public:
    Ref<ItemList<ClientAPI::IoTeamStruggleRankingInfo>> _scroller;
    Ref<Label> _playerGrade, _playerScesonRank, _currentConflictPoint, _playerRank, _currentMatchCount;
    // Says how many battles the player still needs to keep the grade.
    Ref<Label> _warningStatement;
    Ref<Image> _gradeIcon;
    Ref<Label> _remainingDayTime, _remainingTime;
    Ref<CustomButton> _rewardButton, _perpationButton;
    // Shown after the season's end. `_totallingObject` covers the ranking, and `_buttonTotallingBaseObject`
    // covers the button to prepare battles.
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
