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

// Somebody of the player's union, or of one that he fights.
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

// What one can be the first of his union in, and who that is.
class UnionDecisiveBattleTheGoalCell final : public Behaviour {
public:
    Ref<Label> _goalText, _itemNum, _firstUserName, _firstAchievementsTitle, _firstAchievementsText;
    Ref<StyleIcon> _fisrtUserStyleIcon;
    // The player himself, when it's another.
    Ref<SceneObject> _playerParent;
    Ref<StyleIcon> _styleIcon;
    Ref<Label> _userName;

    void Initialize(std::string inGoal, std::string inTitle, int inReward);
    // None when the first isn't among the members.
    void SetData(const ClientAPI::BonusRankingInfo& inRanking, const ClientAPI::MemberInfo* inFirst);
};

// How the player's union does.
class UnionDecisiveBattleSituationPanel final : public Behaviour {
public:
    Ref<Label> _currentChallengeCount, _maxChallengeCount, _rewardNum;
    // Lit when all of the day's opponents are beaten.
    Ref<Image> _reward;
    // By kind of ranking.
    std::vector<Ref<UnionDecisiveBattleTheGoalCell>> _challengeCell;

    void Initialize(int inThemeId, int inReward);
    void UpdateCurrentChallenge(int inCurrent, int inMaximum);
    void UpdateChallengeCell(const std::vector<ClientAPI::BonusRankingInfo>& inRankings,
                             const std::vector<ClientAPI::MemberInfo>& inMembers);
};

// How the unions stand, whom the player can fight and who fights beside him.
class UnionDecisiveBattleTopMenu final : public Behaviour {
public:
    enum class Tab { Opponent, WarSituation, CoopMember };
    // A union on the map of powers, with its piece of the ring.
    struct UnionThemeTeamData {
        Ref<SceneObject> row;
        UnionLook look;
        Ref<Label> _teamScore;
        // On who leads.
        Ref<UISimpleAnimationPlayer> _teamSuperiority;
        Ref<Image> gauge;
    };

    // A piece of the ring is no smaller, in percent.
    int _minFillNum = 1;
    std::vector<UnionThemeTeamData> _unionThemeTeamDataList;
    UnionLook _allyTeam;
    Ref<Label> _themeText, _fameScore, _shopPointText;
    Ref<UISimpleAnimationPlayer> _sdCharaAnimation;
    Ref<CommonTabBar> _tabBer;
    Ref<ItemList<UnionDecisiveBattleOpponentCellData>> _scroller;
    Ref<UnionDecisiveBattleSituationPanel> _situationPanel;
    Ref<Label> _explanatoryText;
    // In their place before and after the battles.
    Ref<SceneObject> _intervalObject;
    Ref<Label> _intervalLabel;
    Ref<CustomButton> _teamStruggleButton, _resultButton, _eventBonusButton;
    Ref<BadgeButton> _shopButton, _missionButton;

    // Once, with the first news.
    void Initialize(const ClientAPI::ResponseUnionStruggleGetInfo& info);
    void UpdateData(const ClientAPI::ResponseUnionStruggleGetInfo& info);
    // Marks who leads.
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
