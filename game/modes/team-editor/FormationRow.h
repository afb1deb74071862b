#pragma once

#include "engine/core/FunctionRef.h"
#include "game/modes/team-editor/TeamData.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class ControllerData;
class EventBonusBadge;
class MenuPage;
class PageCursor;
class StyleIcon;

// A place in a formation, and the member there.
class FormationIcon final : public Behaviour {
public:
    Ref<CustomButton> _iconButton;
    Ref<StyleIcon> _icon;
    Ref<SceneObject> _empty;
    Ref<EventBonusBadge> _bonusBadge;
    // Marks the selected place.
    Ref<SceneObject> _select;

    // `style` is null for an empty place.
    void SetData(const StyleParameter* style, int event);
};

// Despite its name, shows a team's whole formation: the front row and the back row.
class FormationRow final : public Behaviour {
public:
    // One icon for each place that a row can have.
    std::vector<Ref<FormationIcon>> _frontFormationIcons, _backFormationIcons;
    // The rows with their captions.
    Ref<SceneObject> _frontRow, _backRow;
    // Called with the number of the place that the player selects. Without a listener, places can't be
    // selected.
    Callback<int> chosen;

    void SetFormation(const TeamData& team);
    // Both show a team on the last page before a battle, without the places that have no member.
    void SetFormationByFinalMenu(const TeamData& team);
    void SetFormationByFinalMenuOpponent(const OpponentTeamData& team);
    // The selected place, or -1.
    int SelectMemberIndex() const { return selectedPlace_; }
    // The button of the selected place. Null if the formation doesn't have this place.
    Ref<CustomButton> SelectedButton() const;
    void SelectIcon(int place);

    // Chooses the control in `list` (see BindInputs) that gets the focus when the player leaves the
    // formation. `last` is the control in `list` that had the focus before. Return null to keep the focus
    // where it is.
    using Next = std::function<Ref<Control>(const Ref<Control>& last)>;
    // Sets up gamepad and keyboard. The player first selects a place in the formation, and then edits the
    // place with the controls in `list`. Outside the formation, the back key usually returns the focus to the
    // selected place.
    void BindInputs(ControllerData& data, const MenuPage& page, const Behaviour& list, Next next);

    // Returns for each place of a formation whether it is in the front row.
    static std::vector<bool> IsInFront(int formation);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void PlaceIcons(int formation);
    void ShowRows();
    void HideEmptyPlaces(FunctionRef<bool(int place)> is_taken);
    void Choose(const FormationIcon& icon);
    void Press(const FormationIcon& icon);
    void MoveToNext();
    void GoBack(const Ref<CustomButton>& way_back);

    // The icon of each place. Some are missing if the formation has more places than a row has icons.
    std::vector<Ref<FormationIcon>> _formationIcons;
    int selectedPlace_ = -1;
    Ref<PageCursor> cursor_;
    Next next_;
    Ref<SceneObject> list_;
    Ref<Control> lastInList_;
    // Where the focus is.
    enum class Framed : uint8_t { Nothing, Place, List } framed_ = Framed::Nothing;
};

// Shows a team in its formation, and its total power.
class TeamFormationInfo final : public Behaviour {
public:
    Ref<Label> _partyTotalPower;
    Ref<FormationRow> _formations;

    void SetFormation(const TeamData& team);
};

}
