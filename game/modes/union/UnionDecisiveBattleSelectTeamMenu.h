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
    // Frames the chosen union. The others turn grey.
    Ref<SceneObject> _selectCursor;
    Ref<CanvasGroup> _group;

    void SetCursor(bool inSelected, bool inGrey);
};

// The page on which the player chooses a union. The choice is valid until the contest is over.
class UnionDecisiveBattleSelectTeamMenu final : public MenuPage {
public:
    Ref<UnionDecisiveBattleMenu> _menu;
    std::vector<Ref<EventFullStruggleTeamSelectCell>> _teamDatas;
    Ref<Label> _themeText, _joinTeamText;
    // Asks the player to confirm the choice.
    Ref<SceneObject> _SelectedObjects;
    Ref<CustomButton> _cancelButton, _OkButton;

    // Completes when the player has joined a union or left the page.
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
    // An index into `themes_`. Empty until the player has chosen.
    std::optional<size_t> chosen_;
};

}
