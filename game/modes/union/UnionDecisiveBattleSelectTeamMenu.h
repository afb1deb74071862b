#pragma once

#include "game/core/MenuPage.h"
#include "game/modes/union/UnionThemes.h"

namespace solvane {

class UnionDecisiveBattleMenu;

// The cell of a union that the player may join.
class EventFullStruggleTeamSelectCell final : public Behaviour {
public:
    Ref<CustomButton> _themeButton;
    UnionLook _look;
    // The border around the chosen union. The other unions turn grey.
    Ref<SceneObject> _selectCursor;
    Ref<CanvasGroup> _group;

    void SetCursor(bool inSelected, bool inGrey);
};

// The page on which the player chooses a union for the rest of the contest.
class UnionDecisiveBattleSelectTeamMenu final : public MenuPage {
public:
    Ref<UnionDecisiveBattleMenu> _menu;
    std::vector<Ref<EventFullStruggleTeamSelectCell>> _teamDatas;
    Ref<Label> _themeText, _joinTeamText;
    // The part of the page that asks the player to confirm the chosen union, with the buttons.
    Ref<SceneObject> _SelectedObjects;
    Ref<CustomButton> _cancelButton, _OkButton;

    // Shows the page. Completes when the player has joined a union or left the page.
    Task<> Choose();

protected:
    void OnCreate() override;
    void OnShown() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    void SetData();
    void ClickTeamCell(size_t place);
    void ClickCancelButton();
    Task<> Join();

    std::vector<int> themes_;
    // The chosen union, as an index into `themes_`. Empty while no union is chosen.
    std::optional<size_t> chosenIndex_;
};

}
