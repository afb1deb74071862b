/*
 * Takes pictures of the gallery menu's tabs for characters, relationships and souls, and of one
 * soul's page. The souls go into the account before Refresh, while the cleared quests are written
 * straight to PlayerData after it. The tabs are then opened with real taps.
 */
#include "game/core/MenuScene.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/social/GalleryMenuScene.h"
#include "game/ui/CommonTabBar.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit galleryMenu("gallery-menu", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "CharacterMaster", "AnotherCharacterMaster", "CharacterCostumeMaster",
                      "CostumeModelMaster", "ConCharacterGroupMaster", "PartyStyleActionMaster",
                      "CharacterGalleryMaster", "CharacterProfileMaster", "CharacterRelationshipChartMaster",
                      "EquipMaster"});
    Game& game = gallery.game;
    auto& player = NewPlayer(game);
    for (int soul : {102101, 102103, 102107})
        player.Give(int(ItemType::Equip), soul, 1);
    Refresh(game);
    GameDataAccessor::instance()->badge->info.emplace();
    // Marks three main quests as cleared in the game's own data only. The account on the server
    // doesn't have them.
    for (int quest : {1001, 1002, 2001})
        PlayerData().quest_status.emplace_back(quest, int(QuestTypes::Main), int(QuestStatusType::Clear),
                                               std::vector<uint8_t>());
    MenuManager::instance()->Open(MenuScene::Gallery);
    // The scene exists before its contents do. The label with the number of souls is empty until
    // the menu is filled.
    game.Until([] {
        return Game::Find<GalleryMenuScene>() &&
               !Game::Find<GalleryMenuScene>()->_soul_num_label->text.empty();
    });
    game.StepFrames(120);
    gallery.Take("characters");
    auto& menu = *Game::Find<GalleryMenuScene>();
    const auto show = [&](GalleryMenuScene::StateEvent tab, const char* state) {
        game.fingers.Click(*menu._tab_bar->GetTabCell(int(tab))->GetButton());
        game.StepFrames(30);
        gallery.Take(state);
    };
    show(GalleryMenuScene::StateEvent::RelationshipChart, "chart");
    show(GalleryMenuScene::StateEvent::MemorySoul, "souls");
    // Needs the souls tab to be open and at least one soul in it, which the three given above
    // provide.
    game.fingers.Click(*menu._souls->CellAt(0)->_button);
    game.StepFrames(60);
    gallery.Take("soul");
});
