/*
 * Takes pictures of the field shop's menu and of the prompts that appear near certain places in
 * the field. The first exhibit opens the menu as a window of its own, without a field. The second
 * loads three fields in turn, finds places by their type with PlaceOf and moves the player there
 * before each picture.
 */
#include "game/data/GameClock.h"
#include "game/data/StatusEffectType.h"
#include "game/field/shop/FieldShopMenu.h"
#include "game/field/shop/FieldShopPurchaseCheckPopup.h"
#include "game/world/StaticObjectGenerator.h"
#include "tests/support/Player.h"
#include "tests/support/ShownField.h"

using namespace solvane;

static const Exhibit fieldShop("field-shop", [](Gallery& gallery) {
    Game& game = gallery.game;
    // Keep a player left by an earlier exhibit. Only the values set below matter here.
    if (PlayerData().party.empty()) NewPlayer(game);
    UseMasterContent({"ShopItemMaster", "FieldBuffItemMaster", "ItemMaster"});
    PlayerData().currency = 850;
    // Replaces the whole list, so exactly one effect is present. Its time lies 1700000 ms ahead,
    // which is 28 minutes and 20 seconds.
    GameDataAccessor::instance()->game->field_buff_item_data_list = {
        {19000001, int(StatusEffectType::FieldItemAttackGain), GameNowMilliseconds() + 1700000}};
    auto& menu = gallery.AddWindow<FieldShopMenu>(FieldShopMenu::address);
    menu.Initialize({.shop_type_id = 6});
    // The menu is already active during its opening animation, so check both.
    const auto is_open = [&] { return menu.IsActive() && !menu.IsOpening(); };
    if (!game.Until(is_open)) throw Error("the shop did not open");
    game.StepFrames(10);
    gallery.Take("");
    game.fingers.Click(*menu.purchase_button);
    game.StepFrames(30);
    gallery.Take("purchase");
});

// Returns the first place of this type and throws if there is none. The reference points into the
// loaded field, so don't keep it after the field is gone.
static const SceneObject& PlaceOf(FieldObjectType type) {
    for (const auto& place : FindAll<StaticObjectGenerator>())
        if (place->parameter.type == type) return place->object();
    throw Error("there is no {} in the field", EnumName(type));
}

// Shows, for each field, the prompt near the character who opens a game mode. In the town, also shows the
// prompt near the shop.
static const Exhibit fieldOffers("field-offers", [](Gallery& gallery) {
    UseMasterContent({"ShopItemMaster", "FieldBuffItemMaster", "ChallengeMaster", "FieldMessageMaster"});
    using enum TipsType;
    for (auto [field_id, name] : {std::pair(1, "town"), {2, "harbour"}, {3, "school"}}) {
        // Wait until the previous field is removed, which happens at the end of a frame.
        gallery.game.StepFrames(2);
        // Lives for one pass of the loop, so each field is removed before the next one loads.
        ShownField field(gallery, field_id,
                         {TutorialArenaEnd, TutorialDailyQuestEnd, TutorialTeamConflictEnd,
                          TipsType::DropItem, TipsType::FieldShop});
        gallery.game.StepFrames(60);
        field.GoTo(PlaceOf(FieldObjectType::ContentNPC), 1.9f, 0.5f);
        PlayerUI::instance()->visibility->ResetUiFadeCount();
        gallery.game.StepFrames(30);
        field.Take(fmt::format("{}-entrance", name));
        // Only field 1 goes on to the shop. For the others, PlaceOf would throw if it found none.
        if (field_id != 1) continue;
        field.GoTo(PlaceOf(FieldObjectType::Shop), 2.6f, 0.9f);
        field.Take("shop");
    }
});
