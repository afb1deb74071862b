#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/net/api/TeamStruggleAPI.h"

namespace solvane {

class EventTeamConflictMenuBattlePrepare;
class EventTeamConflictMenuTop;
class EventTeamConflictStaminaAndGem;

// The menu of a season of team conflicts. Shows the player's rank and the rewards, and leads to the
// preparation of battles.
class EventTeamConflictMenu final : public MenuSceneBase {
public:
    // A player who fights fewer battles than this in a season begins the next season a grade lower.
    static constexpr int NEED_MATCH_COUNT = 25;

    Ref<EventTeamConflictMenuTop> _topMenu;
    Ref<EventTeamConflictMenuBattlePrepare> _battlePrepare;
    Ref<EventTeamConflictStaminaAndGem> _staminaAndGem;
    Ref<Image> _menuBg, _finalMenuBg;

    // Await this before each action of the player. Cancels the caller if a new day closes the menu or the
    // server doesn't answer. In both cases the player has been told.
    Task<> CheckLoginTime();
    // Asks whether the player wants to buy stamina for gems, and buys it. With `is_missing`, the question
    // also says that no stamina is left.
    Task<> RecoverStamina(bool is_missing);
    // Whether the season has ended. Until the next one begins, the server calculates ranks and rewards.
    static bool IsSeasonOver();
    // The player's rank in the season; 0 before the first battle.
    int64_t PlayerRank() const { return _playerRank; }

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void SetupController(ControllerData& data) override;
    void OnRemove() override;

private:
    void BindButtons();
    Task<bool> EnterSeason();
    Task<> SetMissingFormations();
    Task<bool> UpdateRanking();

    Task<> RunIntroduction();
    // Await this before actions that need a running season. Cancels the caller if the season is over, if a
    // new day closes the menu, or if the server doesn't answer.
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
