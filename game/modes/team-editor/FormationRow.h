#pragma once

#include "game/modes/team-editor/TeamData.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class ControllerData;
class EventBonusBadge;
class MenuPage;
class PageCursor;
class StyleIcon;

// A place in a formation, with whoever stands there.
class FormationIcon final : public Behaviour {
public:
    Ref<CustomButton> _iconButton;
    Ref<StyleIcon> _icon;
    Ref<SceneObject> _empty;
    Ref<EventBonusBadge> _bonusBadge;
    // Shown on the place that the player works on.
    Ref<SceneObject> _select;

    // Null for nobody.
    void SetData(const StyleParameter* style, int event);
};

// A team in its formation: whoever fights in front, and those behind them.
class FormationRow final : public Behaviour {
public:
    // As many places as a row of any formation has.
    std::vector<Ref<FormationIcon>> _frontFormationIcons, _backFormationIcons;
    // With their names.
    Ref<SceneObject> _frontRow, _backRow;
    // The player chooses a place, by its number. Without a listener there is nothing to choose.
    Callback<int> chosen;

    void SetFormation(const TeamData& team);
    // Before a battle only those show who stand there, each at his place.
    void SetFormationByFinalMenu(const TeamData& team);
    void SetFormationByFinalMenuOpponent(const OpponentTeamData& team);
    // -1 for no place.
    int SelectMemberIndex() const { return selected_; }
    // None where the formation has no such place.
    Ref<CustomButton> SelectedButton() const;
    void SelectIcon(int place);

    // Gamepad and keys choose a place by moving there from another one. Who presses it, or goes on by an
    // arrow, comes into the list where he works on whoever stands there: to what `next` gives him, if there
    // is anything, when told what he was on last. The way back leads from there to the place before it leaves
    // the page.
    using Next = std::function<Ref<Control>(const Ref<Control>& last)>;
    void Drive(ControllerData& data, const MenuPage& page, const Behaviour& list, Next next);

    // By its places.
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
    void GoOn();
    void GoBack(const Ref<CustomButton>& way_back);

    // By their places; a formation may have more than there is room for.
    std::vector<Ref<FormationIcon>> _formationIcons;
    int selected_ = -1;
    Ref<PageCursor> cursor_;
    Next next_;
    Ref<SceneObject> list_;
    Ref<Control> lastInList_;
    // Where the frame is.
    enum class Framed : uint8_t { Nothing, Place, List } framed_ = Framed::Nothing;
};

// The same with the power of all together.
class TeamFormationInfo final : public Behaviour {
public:
    Ref<Label> _partyTotalPower;
    Ref<FormationRow> _formations;

    void SetFormation(const TeamData& team);
};

}
