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

// One of the two who are about to fight.
class UnionDecisiveBattleFinalUserInfo final : public Behaviour {
public:
    UnionLook _look;
    Ref<Label> _userName, _partyPowerNum;
    Ref<FormationRow> _playerParty;
    Ref<VersusFigure> _figure;
    // An opponent's only.
    Ref<SceneObject> _weakAnimation;
    Ref<UnionDecisiveBattleMenuCharacterController> _characterController;

    void SetPlayerInfo(const ClientAPI::PartyFormationData& inParty);
    void SetOpponentInfo(const ClientAPI::OpponentInfo& inOpponent);

private:
    void SetInfo(int theme, std::string name, int64_t power, const std::vector<int>& styles);
};

// The player's team and his opponent's face each other, before the battle.
class UnionDecisiveBattleFinalMenu final : public MenuPage {
public:
    Ref<UnionDecisiveBattleMenu> _menu;
    Ref<UnionDecisiveBattleFinalUserInfo> _playerInfo, _enemyInfo;
    Ref<CustomButton> _startButton;
    Ref<EventTeamConflictStaminaAndGem> _staminaAndGem;
    // Comes when both are there.
    Ref<UISimpleAnimationPlayer> _vs;

    // Those whom the game's data names. Done when the player has left.
    Task<> Meet();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void SetupController(ControllerData& data) override;

private:
    Task<> StartBattle();
    bool is_vs_shown_ = false;
};

}
