#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/growth/GrowthSigns.h"
#include "game/menus/styles/StyleSkills.h"

namespace solvane {

class CharacterUpgradeMenuLvPanel;
class StylePreview;
class StyleUpgradeMenuSkillScrollView;
class StyleUpgradeStatusAddItemCellCanvas;

// The menu in which the player strengthens a style: raises its level, awakens it (raises its highest possible
// level), and learns or upgrades its abilities.
class StyleUpgradeMenuScene final : public MenuSceneBase {
public:
    Ref<Image> _rarityImage;
    Ref<Label> _styleNameLabel, _characterNameLabel;
    Ref<StylePreview> _preview;
    Ref<CharacterUpgradeMenuLvPanel> _characterUpgradeMenuLvPanel;
    Ref<StyleUpgradeStatusAddItemCellCanvas> _statusParameterCanvas;
    Ref<StyleUpgradeMenuSkillScrollView> _styleUpgradeMenuSkillScrollView;

protected:
    Task<> Begin() override;
    void OnOpened() override;

private:
    const StyleParameter& Style() const;
    // Updates the menu from the game data.
    void Show();
    Task<> UpgradeStyle();
    Task<> MigrateStyle();
    // Opens the pop-up in which the player learns or upgrades the skill. If neither is possible, shows the
    // skill's details.
    Task<> OpenSkill(StyleSkill skill);

    int _styleId = 0;
    GrowthSounds sounds_;
};

}
