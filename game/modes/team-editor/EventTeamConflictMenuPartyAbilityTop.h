#pragma once

#include "game/menus/party/AbilitySetTop.h"

namespace solvane {

class EditedTeam;
class TeamFormationInfo;
struct TeamData;

// The page on which the player sets the abilities of a team's members. Changes are sent when the player
// presses OK.
class EventTeamConflictMenuPartyAbilityTop final : public AbilitySetTop {
public:
    Ref<TeamFormationInfo> _formation;
    Ref<CustomButton> _okButton, _cancelButton;
    // Shown if the selected place in the team is empty.
    Ref<SceneObject> _nobody;

    // Shows the page until the player has left it.
    Task<> Open(Ref<EditedTeam> team);

protected:
    void OnCreate() override;
    void OnShown() override;
    void SetupController(ControllerData& data) override;
    std::vector<int> AbilityIds() const override;
    Task<bool> ChangeAbilities(std::vector<int> abilities) override;
    Task<> CheckDay() override;

private:
    // Returns the indices, in the team, of the members whose abilities were changed on this page.
    std::vector<int> ChangedMembers() const;
    void ShowTeam();
    void ShowMember();
    Task<> Decide();

    Ref<EditedTeam> team_;
    // The abilities chosen on this page, for each place in the team.
    std::vector<std::vector<int>> abilities_;
};

}
