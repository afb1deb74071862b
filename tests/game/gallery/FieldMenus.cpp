/*
 * Takes pictures of the map, the enemy list, the inventory and the gift code input inside the
 * game's real menus. An exhibit loads the master tables it needs, makes a new player, opens its
 * menu through MenuManager and runs frames until an awaited object exists. Changes to the player's
 * account come before Refresh, while the map's quests are written to PlayerData after it. Menus
 * and popups are looked up with Game::Find and dereferenced directly, so those waits must come
 * first.
 */
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/field/EnemyListMenuScene.h"
#include "game/menus/field/MapMenuScene.h"
#include "game/menus/rewards/InventoryMenuScene.h"
#include "game/menus/rewards/InventoryPopups.h"
#include "game/menus/rewards/SerialCodeMenuScene.h"
#include "game/ui/CountChangeButtons.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// Shared by the map and the enemy list. The compiler can't check these strings, so each must match
// its table's name exactly, as with DinamicEnemyMaster.
constexpr auto fieldTables = {"FieldMaster",
                              "Map2DMaster",
                              "LargeMap2DMaster",
                              "MapJumpMaster",
                              "MapJumpPointMaster",
                              "MapShopMaster",
                              "MinimapRestrictionMaster",
                              "QuestStepMaster",
                              "MainStoryQuestMaster",
                              "SubQuestMaster",
                              "FieldGenerateIdMaster",
                              "DinamicEnemyGroupMaster",
                              "DinamicEnemyMaster",
                              "EnemyDataMaster",
                              "SettingMaster"};

const Exhibit map("map", [](Gallery& gallery) {
    UseMasterContent(fieldTables);
    NewPlayer(gallery.game);
    Refresh(gallery.game);
    // One main and one sub quest, both at step 1, so that the quest popup has both kinds to show.
    PlayerData().current_quest = {{1002, int(QuestTypes::Main), 1, 0}, {20001, int(QuestTypes::Sub), 1, 0}};
    auto parameter = std::make_shared<MapMenuInitParameter>();
    parameter->field_id = 1;
    parameter->marker_data_list = {{{5, 0, 12}, Minimap::MarkerID::Player},
                                   {{0, 0, 60}, Minimap::MarkerID::MapChangePoint}};
    MenuManager::instance()->Open(MenuScene::Map, {}, parameter);
    gallery.game.Until([] { return Game::Find<MapIcon>(); });
    gallery.game.StepFrames(60);
    gallery.Take("town");
    auto& menu = *Game::Find<MapMenuScene>();
    // Enable the button by hand, so that the click doesn't depend on whether the menu has enabled
    // it.
    menu._quest_info_button->interactable = true;
    menu._quest_info_button->ClickEventController();
    gallery.game.Until([] { return Game::Find<MapQuestInfoPopup>(); });
    gallery.Take("quests");
    gallery.game.fingers.Click(*Game::Find<MapQuestInfoPopup>()->_button1);
    // Wait until the popup is gone, or it would still cover the map in the next pictures.
    gallery.game.Until([] { return !Game::Find<MapQuestInfoPopup>(); });
    // The first pair fixes the element type, and the braced entry after it is converted to that
    // type.
    for (const auto& [point, name] : {std::pair(201, "harbour"), {301, "school"}}) {
        // Stop here if the list has no such point, because the next line dereferences the current
        // entry.
        REQUIRE(menu._map_list->MoveTo(point));
        menu._map_list->chosen(*menu._map_list->Current());
        gallery.game.StepFrames(60);
        gallery.Take(name);
    }
});

const Exhibit enemies("enemies", [](Gallery& gallery) {
    UseMasterContent(fieldTables);
    // Set the clock to the start of a day, so that the enemy group 2002 below, which is away for 20 hours,
    // returns on the same day. The server would ignore a return on the next day.
    const int64_t now = localserver::BeginOfDay(localserver::DayOf(localserver::NowMilliseconds()) + 1);
    SetFixedGameTime(now);
    auto& player = NewPlayer(gallery.game);
    GoToTime(gallery.game, now);
    // The times are in milliseconds: 3725000 is 1 hour, 2 minutes and 5 seconds after the fixed
    // time. Both entries must be in the account before Refresh.
    player.field.away = {{1001, now + 3725000}, {2002, now + 72000000}};
    Refresh(gallery.game);
    MenuManager::instance()->Open(MenuScene::EnemyCooldown);
    // Wait for a row and not just for the scene, so that the list isn't empty in the picture.
    gallery.game.Until([] { return Game::Find<MainEnemyListMenuScrollCellView>(); });
    gallery.game.StepFrames(60);
    gallery.Take("list");
    Game::Find<MainEnemyListMenuScene>()->_resetAllButton->ClickEventController();
    gallery.game.Until([] { return Game::Find<EnemyRepopPopup>(); });
    gallery.Take("question");
    // The fixed time is global and would outlast this exhibit, so clear it.
    SetFixedGameTime({});
});

const Exhibit inventory("inventory", [](Gallery& gallery) {
    UseMasterContent({"ItemMaster", "PieceMaster", "ExpItemMaster"});
    auto& player = NewPlayer(gallery.game);
    // Each entry holds an item's type, its id and the count to give.
    for (const auto& [type, id, count] : {std::tuple(3, 3010001, 1200),
                                          {3, 3010002, 40},
                                          {14, 14000001, 25},
                                          {16, 16000001, 310},
                                          {2, 2000001, 12},
                                          {13, 13000001, 3}})
        player.Give(type, id, count);
    Refresh(gallery.game);
    MenuManager::instance()->Open(MenuScene::Inventory);
    gallery.game.Until([] { return Game::Find<InventoryItemIconCell>(); });
    gallery.game.StepFrames(60);
    gallery.Take("items");
    auto& menu = *Game::Find<InventoryMenuScene>();
    // The list's key has the item type in the upper 32 bits and the id in the lower ones, here 14
    // and 14000001. The cast is needed because shifting a 32-bit int by 32 is undefined.
    menu._list->MoveTo(int64_t(14) << 32 | 14000001);
    menu._sale_button->interactable = true;
    menu._sale_button->ClickEventController();
    gallery.game.Until([] { return Game::Find<InventoryItemSalePopup>(); });
    // Select 3 of the 25 pieces given above. The sale is not confirmed.
    Game::Find<InventoryItemSalePopup>()->_count_buttons->SetValue(3);
    gallery.Take("sale");
});

const Exhibit codes("gift-code", [](Gallery& gallery) {
    NewPlayer(gallery.game);
    MenuManager::instance()->Open(MenuScene::SerialCode, {}, nullptr, false);
    gallery.game.Until([] { return Game::Find<SerialCodeInputPopup>(); });
    gallery.Take("input");
});

}
