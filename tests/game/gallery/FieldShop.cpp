#include "game/data/GameClock.h"
#include "game/data/StatusEffectType.h"
#include "game/field/shop/FieldShopMenu.h"
#include "game/field/shop/FieldShopPurchaseCheckPopup.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit fieldShop("field-shop", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseMasterContent({"ShopItemMaster", "FieldBuffItemMaster", "ItemMaster"});
    PlayerData().currency = 850;
    GameDataAccessor::instance()->game->field_buff_item_data_list = {
        {19000001, int(StatusEffectType::FieldItemAttackGain), GameNowMilliseconds() + 1700000}};
    auto& menu = gallery.AddWindow<FieldShopMenu>(FieldShopMenu::address);
    menu.Initialize({.shop_type_id = 6});
    const auto is_open = [&] { return menu.IsActive() && !menu.IsOpening(); };
    if (!game.Until(is_open)) throw Error("the shop did not open");
    game.Frames(10);
    gallery.Take("");
    game.fingers.Click(*menu.purchase_button);
    game.Frames(30);
    gallery.Take("purchase");
});
