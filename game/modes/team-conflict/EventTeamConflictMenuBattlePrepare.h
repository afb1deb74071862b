#pragma once

#include "game/core/MenuPage.h"
#include "game/modes/team-editor/TeamEditor.h"
#include "game/net/api/StruggleRecords.h"

namespace solvane {

class CommonTabBar;
class CustomButton;
class EventTeamConflictMenu;
class EventTeamConflictMenuFinalPrepare;
class EventTeamConflictOpponentCell;
class FormationRow;

// Where the player gets one of his five teams ready, and chooses whom it fights. Now and then other opponents
// come, whatever he was about to do.
class EventTeamConflictMenuBattlePrepare final : public MenuPage {
public:
    Ref<EventTeamConflictMenu> _manager;
    Ref<EventTeamConflictMenuPartyMake> _menu;
    Ref<EventTeamConflictMenuFinalPrepare> _finalPrepare;

    Ref<CommonTabBar> _teamTabButton;
    Ref<Label> _teamName, _combatPower;
    Ref<FormationRow> _formations;
    Ref<CustomButton> _changeTeamNameButton, _partyButton, _formationButton, _abilityButton, _equipButton;

    std::vector<Ref<EventTeamConflictOpponentCell>> _opponentCell;
    Ref<CustomButton> _opponentResetButton;
    Ref<CanvasGroup> _opponentResetLook;
    // Until he can draw others by hand.
    Ref<SceneObject> _opponentResetTimeImage;
    Ref<Label> _opponentResetTimeNumLabel;

    // Before each visit.
    Task<> Initialize();

protected:
    void OnFrame() override;
    void OnVisited() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    void SetupButtons();
    // Does it unless a new day has begun or other opponents are due.
    void Act(std::function<Task<>()> work);
    Task<> ActWhenDue(std::function<Task<>()> work);
    Task<bool> DrawIfDue();
    Task<> DrawByHand();
    Task<> Draw(bool is_by_hand);
    Task<> UpdateOpponents();
    int SecondsToWait() const;

    Task<> ChooseTeam(int index);
    Task<> ChangeName();
    Task<> Edit(TeamEditor::StateMenu page);
    Task<> Challenge(ClientAPI::IoOpponentInfo opponent);
    Task<> Leave();
    void ShowTeam();
    void ShowOpponents();

    // Opponents who came by themselves can be changed at once.
    bool _isUpdateOpponent = false;
    bool is_set_up_ = false;
};

}
