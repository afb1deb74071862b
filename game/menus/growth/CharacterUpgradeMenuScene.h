#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/growth/CharacterPanels.h"
#include "game/menus/growth/GrowthSigns.h"

namespace solvane {

class CharacterUpgradeMenuLvPanel;
class CommonTabBar;
class StylePreview;

// The player's characters, where they rise by experience and release their potential.
class CharacterUpgradeMenuScene final : public MenuSceneBase {
public:
    enum class Tab { Status, Style, Profile };

    Ref<ItemList<MasterRow<AnotherCharacterMasterData>>> _scrollerView;
    Ref<StylePreview> _preview;
    Ref<Label> _characterNameLabel;
    Ref<CommonTabBar> _statusTabBar;
    // By the tabs.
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
    // The frame goes from the characters to what the open tab has to use, and back before anybody leaves.
    void EnterTab();
    void PressCancel();
    // As the game data has him.
    void ShowCharacter();
    Task<> LevelUp();
    Task<> Migrate();
    Task<> CheckStyle(int styleId);
    Task<> Teach();

    int _selectAnotherCharacterId = 0;
    GrowthSounds sounds_;
};

}
