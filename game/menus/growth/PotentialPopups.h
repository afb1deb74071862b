#pragma once

#include "engine/async/ExclusiveTask.h"
#include "engine/scene/Template.h"
#include "game/ui/WindowBase.h"

namespace engine {
class ScrollView;
}

namespace solvane {

class StyleUpgradeItemIcons;
struct CharacterParameter;

// Asks whether to unlock the next step of a character's potential. If the player agrees, the server unlocks
// the step, and the game data is updated before the task completes.
Task<> ReleasePotential(Ref<SceneObject> popups, int anotherCharacterId);

// Shows the bonus and the cost of the next step of a character's potential. Names in the code call such a
// step "migration".
class CharacterMigratePopup final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    static constexpr const char* address = "CharacterUpgradeMenu/CharacterMigratePopup";

    Ref<CustomButton> _okButton, _cancelButton, _backgroundButton, _bounsButton;
    Ref<Label> _nextCountLabel, _maxCountLabel, _bounsLabel;
    Ref<StyleUpgradeItemIcons> _needItems;

    void SetData(const CharacterParameter& character);

protected:
    void OnCreate() override;
    void OnController() override;

private:
    Task<> ShowBonuses();

    ExclusiveTask bonusesTask_;
    int _characterId = 0;
};

class CharacterMigrateBounsCell final : public Behaviour {
public:
    Ref<Label> _mirgateCountLabel, _mirgateBounsLabel;

    void SetText(int index, std::string text);
};

// Lists the bonuses of all steps of a character's potential.
class CharacterMigrateBounsPopUp final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    static constexpr const char* address = "CharacterUpgradeMenu/CharacterMigrateBounsPopUp";

    Ref<CustomButton> _backButton, _backgroundButton;
    Ref<ScrollView> _scroll;
    TemplateOf<CharacterMigrateBounsCell> _cellTemplate;

    void SetData(int characterId);

protected:
    void OnCreate() override;
    void OnController() override;
};

}
