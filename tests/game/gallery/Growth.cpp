/*
 * Takes pictures of the style upgrade menu, first as it opens and then with the level-up canvas
 * set to its maximum. The player gets currency, experience and materials first, because what the
 * menu offers depends on them. Nothing is confirmed, so no materials are spent.
 */
#include "content/ui/GrowthParts.h"
#include "game/core/MenuScene.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/growth/CharacterUpgradeMenuLvUpCanvas.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/menus/styles/StyleUpgradeMenuScene.h"
#include "game/menus/styles/StyleUpgradeStatusAddItemCellCanvas.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"
#include "game/platform/GameDefine.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/TipsType.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit styleUpgrade("style-upgrade", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "StyleAwakeningMaster", "StyleLevelMaster", "CharacterMaster",
                      "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                      "PartyStyleActionMaster", "SkillSetMaster", "SkillMaster", "AbilityMaster",
                      "ItemMaster", "PieceMaster", "SkillLevelMaster", "SkillItemMaster",
                      "AbilityLevelCurrencyMaster"});
    localserver::PlayerAccount& player = NewPlayer(gallery.game);
    player.Give(int(ItemType::Currency), GameDefine::ITEM_MONEY, 123456);
    player.Give(int(ItemType::Experience), GameDefine::ITEM_STYLE_EXP, 3000);
    player.Give(int(ItemType::SkillAbilityUpgrade), 14000001, 12);
    player.Give(int(ItemType::Piece), 1001, 75);
    // The new player already owns a style and a character. at(0) throws if that ever changes,
    // instead of writing to a missing element.
    player.info.styleList.at(0).exp = 1200;
    player.info.styleList.at(0).awakening = 2;
    player.info.characterList.at(0).passiveSkillList = {{10018, 3}};
    // Marks this menu's tutorial as seen, as it would otherwise cover the menu and block the taps.
    player.info.tutorialFlagList.push_back(int(TipsType::StyleUpgradeMenu));
    Refresh(gallery.game);
    // The menu reads the style to show from this object, so fill it before the call of Open.
    const auto opening = std::make_shared<StyleUpgradeMenuSceneInitParameter>();
    opening->_styleId = 1001;
    MenuManager::instance()->Open(MenuScene::StyleUpgrade, {}, opening);
    gallery.game.Until([] { return Game::Find<StyleUpgradeMenuScene>(); });
    gallery.game.StepFrames(90);
    auto& menu = *Game::Find<StyleUpgradeMenuScene>();
    gallery.Take("menu");
    // The 40 frames let the menu react, for example by opening the canvas that the next press
    // needs.
    const auto press = [&](const Ref<CustomButton>& button) {
        gallery.game.fingers.Click(*button);
        gallery.game.StepFrames(40);
    };
    press(menu._characterUpgradeMenuLvPanel->_levelUpButton);
    // This button is on the canvas that the first press opens, so the two presses can't be
    // swapped.
    press(
        menu._characterUpgradeMenuLvPanel->_characterUpgradeMenuLvUpCanvas->_countChangeButtons->_maxButton);
    gallery.Take("level");
});
