/*
 * Drives a new player through the AR menus by simulated taps and takes gallery pictures on the
 * way. The path is one chain: a tap opens a scene, Until waits for that scene to exist, and
 * StepFrames lets it run on before the picture. Later taps rely on the state left by earlier ones,
 * so the steps can't be reordered.
 */
#include "engine/device/LocalDevice.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/modes/ar/ARFavorites.h"
#include "game/modes/ar/ARFunctionSelectMenuScene.h"
#include "game/modes/ar/ARIconList.h"
#include "game/modes/ar/ARMenuScene.h"
#include "game/modes/ar/ARObjectController.h"
#include "game/modes/ar/ARTemporaryState.h"
#include "game/modes/ar/CharacterSelectMenu.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

// The AR mode, from choosing a character to taking a photograph.
static const Exhibit arMenus("ar", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "CharacterMaster", "AnotherCharacterMaster", "CharacterCostumeMaster",
                      "CostumeModelMaster", "ConCharacterGroupMaster", "PartyStyleActionMaster",
                      "CharacterGalleryMaster", "ARCharacterMaster"});
    Game& game = gallery.game;
    NewPlayer(game);
    Refresh(game);
    // The permission request runs to its end before the menu opens, so it is settled by the time
    // the camera scene starts.
    game.Run(LocalDevice::RequestPermission("android.permission.CAMERA"));
    MenuManager::instance()->Open(MenuScene::CharacterSelect);
    game.Until([] { return Game::Find<CharacterSelectMenu>(); });
    game.StepFrames(60);
    gallery.Take("nobody");
    auto& people = *Game::Find<CharacterSelectMenu>();
    game.fingers.Click(*people._character_scroll_view->CellAt(0)->_button);
    game.StepFrames(120);
    gallery.Take("character");
    game.fingers.Click(*people._determination_button);
    game.Until([] { return Game::Find<ARFunctionSelectMenuScene>(); });
    game.StepFrames(120);
    gallery.Take("functions");
    auto& functions = *Game::Find<ARFunctionSelectMenuScene>();
    game.fingers.Click(*functions._favorite_change_button);
    game.StepFrames(60);
    // The first visit to the popup picks the second cell and leaves through _button2. The popup is
    // then opened again to be photographed, and that visit leaves through _button1.
    game.fingers.Click(*functions._favorite_pop->_favorite_list->CellAt(1)->_button);
    game.fingers.Click(*functions._favorite_pop->_button2);
    game.StepFrames(60);
    game.fingers.Click(*functions._favorite_change_button);
    game.StepFrames(60);
    gallery.Take("favorites");
    game.fingers.Click(*functions._favorite_pop->_button1);
    game.StepFrames(60);
    game.fingers.Click(*functions._ar_button);
    game.Until([] { return Game::Find<ARMenuScene>(); });
    game.StepFrames(420);
    gallery.Take("camera");
    auto& camera = *Game::Find<ARMenuScene>();
    // This tap aims at a point of the screen, not at a widget: on a 1000 by 500 screen it lands at
    // (450, 260).
    game.fingers.Click(glm::vec2(GraphicsDevice::Size()) * glm::vec2(0.45f, 0.52f));
    // The pose controls are used only once the object exists.
    game.Until([&] { return camera._obj_parent->IsCreated(); });
    game.StepFrames(60);
    gallery.Take("placed");
    game.fingers.Click(*camera._pose_change_button);
    game.StepFrames(30);
    game.fingers.Click(*camera._pose_icon_list->_button_list[1]._button);
    game.StepFrames(60);
    gallery.Take("pose");
    game.fingers.Click(*camera._pose_change_button);
    game.StepFrames(30);
    game.fingers.Click(*camera._screenshot_button);
    game.StepFrames(90);
    gallery.Take("photograph");
});
