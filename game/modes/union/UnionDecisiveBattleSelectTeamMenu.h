#pragma once

#include "game/core/MenuPage.h"
#include "game/modes/union/UnionThemes.h"

namespace solvane {

class UnionDecisiveBattleMenu;

// A union that the player may join.
class EventFullStruggleTeamSelectCell final : public Behaviour {
public:
    Ref<CustomButton> _themeButton;
    UnionLook _look;
    // Around the chosen one; the others go grey.
    Ref<SceneObject> _selectCursor;
    Ref<CanvasGroup> _group;

    void SetCursor(bool inSelected, bool inGrey);
};

// Where the player chooses whom he fights for, until the contest is over.
class UnionDecisiveBattleSelectTeamMenu final : public MenuPage {
public:
    Ref<UnionDecisiveBattleMenu> _menu;
    std::vector<Ref<EventFullStruggleTeamSelectCell>> _teamDatas;
    Ref<Label> _themeText, _joinTeamText;
    // Asks whether it's to be that one.
    Ref<SceneObject> _SelectedObjects;
    Ref<CustomButton> _cancelButton, _OkButton;

    // Done when he has joined one, or left.
    Task<> Choose();

protected:
    void OnCreate() override;
    void OnVisited() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    void SetData();
    void ClickTeamCell(size_t place);
    void ClickCancelButton();
    Task<> Join();

    std::vector<int> themes_;
    // Of those; none while the player has yet to choose.
    std::optional<size_t> chosen_;
};

}
