#pragma once

#include "game/modes/union/UnionThemes.h"
#include "game/net/api/UnionStruggleAPI.h"
#include "game/ui/Badge.h"
#include "game/ui/ItemList.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class CommonTabBar;
class ControllerData;
class StyleIcon;

// A member of the player's union, or an opponent of the union.
struct UnionDecisiveBattleOpponentCellData {
    int favoriteStyleId = 0;
    std::string userName;
    int64_t power = 0;
    bool isMember = false, isDestroy = false;
};

class UnionDecisiveBattleOpponentCell final : public ItemCell<UnionDecisiveBattleOpponentCellData> {
public:
    Ref<StyleIcon> _favoriteIcon;
    Ref<Label> _userName, _totalPowerTitle, _totalPowerNum;
    Ref<SceneObject> _isDestroyImage;

    void Show(const UnionDecisiveBattleOpponentCellData& data) override;
};

// Shows a goal of the player's union, and the member who leads the ranking for this goal.
class UnionDecisiveBattleTheGoalCell final : public Behaviour {
public:
    Ref<Label> _goalText, _itemNum, _firstUserName, _firstAchievementsTitle, _firstAchievementsText;
    Ref<StyleIcon> _fisrtUserStyleIcon;
    // The player's own icon and name. Shown only if another member leads the ranking.
    Ref<SceneObject> _playerParent;
    Ref<StyleIcon> _styleIcon;
    Ref<Label> _userName;

    void Initialize(std::string inGoal, std::string inTitle, int inReward);
    // `inFirst` is the leader of the ranking. Null if the player himself leads, or if the leader isn't in the
    // list of the union's members.
    void SetData(const ClientAPI::BonusRankingInfo& inRanking, const ClientAPI::MemberInfo* inFirst);
};

// The tab that shows how many of the day's opponents are beaten, and the rankings in the player's union.
class UnionDecisiveBattleSituationPanel final : public Behaviour {
public:
    Ref<Label> _currentChallengeCount, _maxChallengeCount, _rewardNum;
    // Lit when all of the day's opponents are beaten.
    Ref<Image> _reward;
    // In the order of BonusRankingInfo::type, which begins at 1.
    std::vector<Ref<UnionDecisiveBattleTheGoalCell>> _challengeCell;

    void Initialize(int inThemeId, int inReward);
    void UpdateCurrentChallenge(int inCurrent, int inMaximum);
    void UpdateChallengeCell(const std::vector<ClientAPI::BonusRankingInfo>& inRankings,
                             const std::vector<ClientAPI::MemberInfo>& inMembers);
};

// The menu's first page: the unions' shares of the points, the player's opponents and the members of his
// union.
class UnionDecisiveBattleTopMenu final : public Behaviour {
public:
    enum class Tab { Opponent, WarSituation, CoopMember };
    // The display of one union's share of the points.
    struct UnionThemeTeamData {
        Ref<SceneObject> row;
        UnionLook look;
        Ref<Label> _teamScore;
        // The label that marks the union as a leader. Several unions lead if they have equally many points.
        Ref<UISimpleAnimationPlayer> _teamSuperiority;
        // The union's segment of the ring chart.
        Ref<Image> gauge;
    };

    // The smallest segment that a union gets in the ring chart, in percent, however few points it has.
    int _minFillNum = 1;
    std::vector<UnionThemeTeamData> _unionThemeTeamDataList;
    UnionLook _allyTeam;
    Ref<Label> _themeText, _fameScore, _shopPointText;
    Ref<UISimpleAnimationPlayer> _sdCharaAnimation;
    Ref<CommonTabBar> _tabBer;
    Ref<ItemList<UnionDecisiveBattleOpponentCellData>> _scroller;
    Ref<UnionDecisiveBattleSituationPanel> _situationPanel;
    Ref<Label> _explanatoryText;
    // Shown in place of the tabs' content when the player can't fight, such as before and after the contest.
    Ref<SceneObject> _intervalObject;
    Ref<Label> _intervalLabel;
    Ref<CustomButton> _teamStruggleButton, _resultButton, _eventBonusButton;
    Ref<BadgeButton> _shopButton, _missionButton;

    // Call this once, with the server's first reply.
    void Initialize(const ClientAPI::ResponseUnionStruggleGetInfo& info);
    void UpdateData(const ClientAPI::ResponseUnionStruggleGetInfo& info);
    // Shows the labels that mark the leading unions, and plays the animations.
    void PlayAnimation();
    void SetBadgeShopButton(bool inActive) { _shopButton->SetBadge({._active = inActive}, 0); }
    void SetBadgeMissionButton(bool inActive) { _missionButton->SetBadge({._active = inActive}, 0); }
    void SetupController(ControllerData& data);

private:
    void ShowAlly(const ClientAPI::ResponseUnionStruggleGetInfo& info);
    void SetPowerMap(const ClientAPI::ResponseUnionStruggleGetInfo& info, bool isInterval);
    void UpdateHoldings();
    void SelectTab(int tab);

    std::vector<UnionDecisiveBattleOpponentCellData> opponents_, members_;
    bool has_rankings_ = false;
    std::vector<size_t> leaders_;
};

}
