#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/net/api/TeamStruggleAPI.h"

namespace solvane {

class EventTeamConflictMenuBattlePrepare;
class EventTeamConflictMenuTop;
class EventTeamConflictStaminaAndGem;

// The season in which teams fight each other: the player sees how he stands in it and what he can earn, and
// prepares his battles.
class EventTeamConflictMenu final : public MenuSceneBase {
public:
    // Whoever fights less in a season begins the next one a grade lower.
    static constexpr int NEED_MATCH_COUNT = 25;

    Ref<EventTeamConflictMenuTop> _topMenu;
    Ref<EventTeamConflictMenuBattlePrepare> _battlePrepare;
    Ref<EventTeamConflictStaminaAndGem> _staminaAndGem;
    Ref<Image> _menuBg, _finalMenuBg;

    // Before what the player does here. When a new day closes the menu, or the server doesn't answer, whoever
    // waits is cancelled; the player has been told.
    Task<> CheckLoginTime();
    // Sells him some. With `is_missing` it says that he has none left.
    Task<> RecoverStamina(bool is_missing);
    // Its time has passed, and places and rewards are being counted.
    static bool IsSeasonOver();
    // His place in it; 0 before his first battle.
    int64_t PlayerRank() const { return _playerRank; }

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void SetupController(ControllerData& data) override;
    void OnRemove() override;

private:
    void BindButtons();
    Task<bool> EnterSeason();
    Task<> GiveFormations();
    Task<bool> UpdateRanking();

    Task<> Welcome();
    // The same before what he does for his next battle, which there is none of when the season is over.
    Task<> CheckSeason();
    Task<> PrepareBattle();
    Task<> VisitPrepare();
    Task<> ShowRewards();
    Task<> VisitGemShop();

    bool _isBackFromReslut = false;
    int64_t _playerRank = 0;
    bool has_sprites_ = false;
};

}
