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

// Shows a team in its formation, with a front row and a back row.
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
    int SelectMemberIndex() const { return selected_; }
    // The button of the selected place. Null if the formation doesn't have this place.
    Ref<CustomButton> SelectedButton() const;
    void SelectIcon(int place);

    // Returns the control that gets the focus when the player goes from the formation to the controls that
    // edit the selected place (`list` in Drive()). `last` is the control in `list` that last had the focus.
    // If the function returns null, the focus stays where it is.
    using Next = std::function<Ref<Control>(const Ref<Control>& last)>;
    // Sets up gamepad and keyboard. Moving the focus to a place in the formation selects the place. Pressing
    // the place moves the focus to `list`, which contains the controls that edit the selected place. From any
    // control outside the formation except the back button, the back key returns the focus to the selected
    // place instead of closing the page.
    void Drive(ControllerData& data, const MenuPage& page, const Behaviour& list, Next next);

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
    int selected_ = -1;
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
