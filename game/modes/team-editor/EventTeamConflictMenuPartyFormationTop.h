#pragma once

#include "game/core/MenuPage.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/ItemList.h"

namespace solvane {

class EditedTeam;
class TeamFormationInfo;

// A formation, and its effects on the front row and the back row.
class EventTeamConflictFormationScrollViewCell final : public ItemCell<int> {
public:
    Ref<Image> _formationIcon;
    Ref<CustomRichText> _frontEffectLabel, _backEffectLabel;
    // The colour of numbers in the descriptions of the formation's effects.
    std::string _effectLabelColor = "#FF0000";

    void Show(const int& formation) override;

private:
    LatestRequest iconRequest_;
};

// The page on which the player chooses the formation of a team. A choice is shown at once, and sent when the
// player presses OK.
class EventTeamConflictMenuPartyFormationTop final : public MenuPage {
public:
    Ref<TeamFormationInfo> _formation;
    Ref<ItemList<int>> _scroller;
    Ref<CustomButton> _okButton;

    // Shows the page until the player has left it.
    Task<> Open(Ref<EditedTeam> team);

protected:
    void OnCreate() override;

private:
    void ShowFormation(int formation);
    Task<> Decide();

    Ref<EditedTeam> team_;
};

}
