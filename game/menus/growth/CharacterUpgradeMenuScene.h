#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/growth/CharacterPanels.h"
#include "game/menus/growth/GrowthSigns.h"

namespace solvane {

class CharacterUpgradeMenuLvPanel;
class CommonTabBar;
class StylePreview;

// The menu in which the player's characters gain levels and release their potential.
class CharacterUpgradeMenuScene final : public MenuSceneBase {
public:
    enum class Tab { Status, Style, Profile };

    Ref<ItemList<MasterRow<AnotherCharacterMasterData>>> _scrollerView;
    Ref<StylePreview> _preview;
    Ref<Label> _characterNameLabel;
    Ref<CommonTabBar> _statusTabBar;
    // The panels, indexed by `Tab`.
    std::vector<Ref<SceneObject>> _statusTabPanels;
    Ref<CharacterUpgradeMenuStatusAddItemCellCanvas> _characterParameterData;
    Ref<CharacterUpgradeMenuLvPanel> _characterUpgradeMenuLvPanel;
    Ref<ItemList<CharacterUpgradeMenuStyleIconData>> _characterUpgradeMenuStyleScrollView;
    Ref<CharacterUpgradeMenuProfilePanel> _characterProfilePanel;

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override;
    void OnOpened() override;

private:
    const CharacterParameter& Character() const;
    void ShowTab(int tab);
    void Select(int anotherCharacterId);
    // EnterTab moves the cursor from the characters to the controls of the open tab. PressCancel moves it
    // back, or leaves the menu.
    void EnterTab();
    void PressCancel();
    // Shows the selected character from the current game data.
    void ShowCharacter();
    Task<> LevelUp();
    Task<> Migrate();
    Task<> CheckStyle(int styleId);
    Task<> RunTutorial();

    int _selectAnotherCharacterId = 0;
    GrowthSounds sounds_;
};

}
