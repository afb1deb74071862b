#pragma once

#include "game/core/MenuPage.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/ItemList.h"

namespace solvane {

class EditedTeam;
class TeamFormationInfo;

// A formation, and what it does for those in front and behind.
class EventTeamConflictFormationScrollViewCell final : public ItemCell<int> {
public:
    Ref<Image> _formationIcon;
    Ref<CustomRichText> _frontEffectLabel, _backEffectLabel;
    // Of the numbers.
    std::string _effectLabelColor = "#FF0000";

    void Show(const int& formation) override;

private:
    Latest icon_;
};

// Where the player chooses the formation of a team. It shows in it at once, and takes it when he decides.
class EventTeamConflictMenuPartyFormationTop final : public MenuPage {
public:
    Ref<TeamFormationInfo> _formation;
    Ref<ItemList<int>> _scroller;
    Ref<CustomButton> _okButton;

    // Until he has left.
    Task<> Open(Ref<EditedTeam> team);

protected:
    void OnCreate() override;

private:
    void ShowFormation(int formation);
    Task<> Decide();

    Ref<EditedTeam> team_;
};

}
