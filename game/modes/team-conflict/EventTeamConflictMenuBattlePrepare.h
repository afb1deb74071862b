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

// The page on which the player prepares one of five teams and chooses an opponent. If new opponents are due
// when the player presses a button, the page fetches the opponents and ignores the press.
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
    // Shows the time until the player can ask for new opponents.
    Ref<SceneObject> _opponentResetTimeImage;
    Ref<Label> _opponentResetTimeNumLabel;

    // Loads the page's data. Call this each time before showing the page.
    Task<> Initialize();

protected:
    void OnFrame() override;
    void OnShown() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    void SetupButtons();
    // Starts ActUnlessDue, unless the page is already running a task.
    void Act(std::function<Task<>()> work);
    // Runs `work`. If a new day has begun, closes the menu instead. If new opponents are due, fetches the
    // opponents instead.
    Task<> ActUnlessDue(std::function<Task<>()> work);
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

    // If true, the player can ask for other opponents once without the usual waiting time. Set when the page
    // has replaced the opponents automatically.
    bool _isUpdateOpponent = false;
    bool is_set_up_ = false;
};

}
