/*
 * Opens the style and costume menus with an account that owns plenty, presses their buttons as a
 * player would, and takes a picture after each step. Each exhibit starts with RichPlayer, because
 * the menus need the master tables and the account that it sets up. Open and Press let frames pass
 * before they return, so a picture can follow them directly.
 */
#include "game/core/MenuScene.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/styles/CostumeMenuScene.h"
#include "game/menus/styles/CostumePages.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/menus/styles/StyleDetailMenuScene.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/ui/BackButton.h"
#include "game/ui/TipsType.h"
#include "game/world/CostumeCameraController.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// Creates a player who owns all costumes and all character styles.
void RichPlayer(Gallery& gallery) {
    UseMasterContent({"StyleMaster", "StyleAwakeningMaster", "StyleLevelMaster", "CharacterMaster",
                      "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                      "ConCharacterGroupMaster", "PartyStyleActionMaster", "SkillSetMaster", "SkillMaster",
                      "AbilityMaster", "PotentialReleaseMaster"});
    localserver::PlayerAccount& player = NewPlayer(gallery.game);
    // Four styles are named by hand, among them 4001, which the style details show. The costumes
    // come from the table instead, so a new row there needs no change here.
    for (const int style : {1002, 2002, 3001, 4001})
        player.Give(int(ItemType::Style), style, 1);
    for (const std::string& costume : MasterColumn("CharacterCostumeMaster.costumeId"))
        player.Give(int(ItemType::Costume), std::stoi(costume), 1);
    Refresh(gallery.game);
}

// `Menu` must be the component that `scene` creates, because the wait ends only when one is found.
// The parameter is taken by value, so a caller who passes a shared pointer can go on using it.
template <class Menu> Menu& Open(Gallery& gallery, MenuScene scene, MenuSceneInitParameterPtr opening = {}) {
    MenuManager::instance()->Open(scene, {}, std::move(opening));
    gallery.game.Until([] { return Game::Find<Menu>(); });
    gallery.game.StepFrames(90);
    return *Game::Find<Menu>();
}

void Press(Gallery& gallery, const Ref<CustomButton>& button) {
    gallery.game.fingers.Click(*button);
    gallery.game.StepFrames(40);
}

}

static const Exhibit styleList("style-list", [](Gallery& gallery) {
    RichPlayer(gallery);
    auto& menu = Open<StyleMenuScene>(gallery, MenuScene::Style);
    gallery.Take("list");
    Press(gallery, menu._scroll_view->CellAt(3)->_button);
    // Press has already waited 40 frames, so this picture is taken 100 frames after the click.
    gallery.game.StepFrames(60);
    gallery.Take("another");
});

static const Exhibit styleTutorial("style-tutorial", [](Gallery& gallery) {
    if (gallery.visit) return;
    RichPlayer(gallery);
    // Added after RichPlayer, which creates the account, and before the menu opens, so that the
    // menu starts with this entry present.
    PlayerData().tutorial.push_back(int(TipsType::TutorialStyleUpgradeOpen));
    Open<StyleMenuScene>(gallery, MenuScene::Style);
    gallery.Take("choose");
    PlayerData().tutorial.clear();
});

static const Exhibit styleDetails("style-details", [](Gallery& gallery) {
    RichPlayer(gallery);
    auto& menu = Open<StyleDetailMenuScene>(gallery, MenuScene::StyleDetail,
                                            std::make_shared<StyleDetailMenuScene::InitParameter>(4001));
    gallery.Take("beginning");
    Press(gallery, menu._upgrade_info._max_upgrade_button);
    gallery.Take("strongest");
});

static const Exhibit costumes("costumes", [](Gallery& gallery) {
    RichPlayer(gallery);
    const auto opening = std::make_shared<CostumeMenuSceneInitParameter>();
    opening->_styleId = 1001;
    auto& menu = Open<CostumeMenuScene>(gallery, MenuScene::Costume, opening);
    gallery.Take("kinds");
    Press(gallery, menu._styleButton);
    gallery.Take("whole");
    Press(gallery, menu._costumeSelectTop->_backButton->GetButton());
    Press(gallery, menu._categoryButton);
    gallery.Take("categories");
    Press(gallery, menu._costumeCategorySelect->_buttons[0].second);
    Press(gallery, menu._costumeSelectTop->_costumeSelectList->CellAt(0)->_button);
    gallery.Take("head");
    Press(gallery, menu._costumeSelectTop->_viewModeButton);
    gallery.Take("alone");
    // Both values stay set for 30 frames and go back to 0 before the picture, so that the camera
    // is no longer being moved.
    menu._cameraController->SetRotateValue(-1);
    menu._cameraController->SetAddScaleValue(1);
    gallery.game.StepFrames(30);
    menu._cameraController->SetRotateValue(0);
    menu._cameraController->SetAddScaleValue(0);
    gallery.Take("near");
    // Unloading runs on in the background. Wait until the old menu is gone, or Open would find it
    // at once and return it instead of the new one.
    MenuManager::instance()->UnLoadAllScene().Forget();
    gallery.game.Until([] { return !Game::Find<CostumeMenuScene>(); });
    const auto for_pictures = std::make_shared<CostumeMenuSceneInitParameter>(*opening);
    for_pictures->_from_ar = true;
    Open<CostumeMenuScene>(gallery, MenuScene::Costume, for_pictures);
    gallery.Take("for-pictures");
});
