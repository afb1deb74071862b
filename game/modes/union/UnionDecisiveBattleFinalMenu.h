#pragma once

#include "game/core/MenuPage.h"
#include "game/modes/union/UnionThemes.h"
#include "game/net/api/StruggleRecords.h"

namespace solvane {

class EventTeamConflictStaminaAndGem;
class FormationRow;
class UnionDecisiveBattleMenu;
class UnionDecisiveBattleMenuCharacterController;
class VersusFigure;

// One side of the page: the player or his opponent.
class UnionDecisiveBattleFinalUserInfo final : public Behaviour {
public:
    UnionLook _look;
    Ref<Label> _userName, _partyPowerNum;
    Ref<FormationRow> _playerParty;
    Ref<VersusFigure> _figure;
    // Marks a weak opponent. Always hidden on the player's side of the page.
    Ref<SceneObject> _weakAnimation;
    // Marks an opponent whom the player has beaten before. Null on the player's side of the page.
    Ref<UnionDecisiveBattleMenuCharacterController> _beatenMark;

    void SetPlayerInfo(const ClientAPI::PartyFormationData& inParty);
    void SetOpponentInfo(const ClientAPI::OpponentInfo& inOpponent);

private:
    void SetInfo(int theme, std::string name, int64_t power, const std::vector<int>& styles);
};

// The last page before a battle. It shows the player's team and his opponent's side by side.
class UnionDecisiveBattleFinalMenu final : public MenuPage {
public:
    Ref<UnionDecisiveBattleMenu> _menu;
    Ref<UnionDecisiveBattleFinalUserInfo> _playerInfo, _enemyInfo;
    Ref<CustomButton> _startButton;
    Ref<EventTeamConflictStaminaAndGem> _staminaAndGem;
    // The "VS" between the two characters. Appears when both have loaded.
    Ref<UISimpleAnimationPlayer> _vs;

    // Shows the player's team and the opponent's team, which meet in the next battle. Completes when the
    // player has left the page.
    Task<> ShowTeams();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void SetupController(ControllerData& data) override;

private:
    Task<> StartBattle();
    bool is_vs_shown_ = false;
};

}
