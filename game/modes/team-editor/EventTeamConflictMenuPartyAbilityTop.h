#pragma once

#include "game/menus/party/AbilitySetTop.h"

namespace solvane {

class EditedTeam;
class TeamFormationInfo;
struct TeamData;

// Where the player sets the abilities of a team's members. He tries them out, and decides for all together.
class EventTeamConflictMenuPartyAbilityTop final : public AbilitySetTop {
public:
    Ref<TeamFormationInfo> _formation;
    Ref<CustomButton> _okButton, _cancelButton;
    // Shown for a place where nobody stands.
    Ref<SceneObject> _nobody;

    // Until he has left.
    Task<> Open(Ref<EditedTeam> team);

protected:
    void OnCreate() override;
    void OnVisited() override;
    void SetupController(ControllerData& data) override;
    std::vector<int> AbilityIds() const override;
    Task<bool> ChangeAbilities(std::vector<int> abilities) override;
    Task<> CheckDay() override;

private:
    // Those who have others now than before.
    std::vector<int> Changed() const;
    void ShowTeam();
    void ShowMember();
    Task<> Decide();

    Ref<EditedTeam> team_;
    // By their places, as the player would have them.
    std::vector<std::vector<int>> abilities_;
};

}
