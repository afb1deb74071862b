/*
 * Plays the field shop through its user interface against a local server. Customer puts a shop in
 * the field and the player in front of it; a test then opens the menu by a tap, a gamepad button
 * or a Check reaction, buys or cancels, and leaves again. Results are read from the open windows,
 * from the money, and from the attack value of the HUD's battle parameter, which changes after the
 * shop is left. A window must have finished opening before it is touched, so the steps go through
 * Open. Tutorial marks, eaten foods and the game clock are global state that the tests also write
 * directly.
 */
#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/StatusEffectType.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/field/shop/EffectIcon.h"
#include "game/field/shop/FieldShopMenu.h"
#include "game/field/shop/FieldShopPurchaseCheckPopup.h"
#include "game/field/shop/ShopEvent.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SuggestIcon.h"
#include "game/ui/TipsType.h"
#include "game/ui/TipsWindow.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

namespace {

// A player in front of the town's shop.
struct Customer : FieldGame {
    // The shop stands at z = 10 and the player stops at z = 8, near enough for the icon to appear.
    // The set-up goes on until the HUD is idle and the icon exists, so a test can touch the icon
    // at once.
    explicit Customer(int shop = 6) {
        UseMasterContent({"ShopItemMaster", "FieldBuffItemMaster", "ItemMaster"});
        // Marks the shop tip as read. Without the mark the tip window would open when the player
        // arrives. The tests about the tip take the mark away again.
        PlayerData().tutorial.push_back(int(TipsType::FieldShop));
        hud.Load();
        Run(objects.CreateObject<FieldObject>(
            std::make_shared<const FieldObjectParameter>(FieldObjectType::Shop, "", shop),
            ObjectGroup::Neutral, glm::vec3(0, 0, 10)));
        GoTo({0, 0, 8});
        PlayUntil([&] { return hud.visibility->IsWaiting() && Find<SuggestIcon>(); });
        Play(20);
    }
    // Places the player directly, without walking. The three frames let the field react to the new
    // distance from the shop.
    void GoTo(glm::vec3 place) {
        hud.GetPlayerController()->GetOwner()->SetPos(place);
        Play(3);
    }
    // Waits for a window that an earlier step has asked for; it doesn't open one itself. A window
    // that is still opening doesn't count yet. The function throws on failure because it returns a
    // reference, and without a window there is nothing to refer to.
    template <class Window> Window& Open() {
        const auto is_open = [] {
            const auto window = Find<Window>();
            return window && !window->IsOpening();
        };
        if (!PlayUntil(is_open)) throw Error("the window did not open");
        Play(2);
        return *Find<Window>();
    }
    // One tap: the pointer goes down and up at the same point, with two frames after each change
    // so that the game sees both states.
    void Touch(const Behaviour& what) {
        const glm::vec2 point = Fingers::MiddleOf(what.object());
        for (bool pressed : {true, false}) {
            Input::SetPointer({0, point, pressed});
            Play(2);
        }
    }
    // The menu's disappearance isn't enough: while an event is still running, the player isn't
    // back in the field.
    bool IsOutside() {
        return PlayUntil([&] { return !Find<FieldShopMenu>() && !events.CheckEvent(); });
    }
    int Attack() const { return hud.battle_parameter()->GetAttackBuffContainValue(); }
    static int Money() { return SystemUtility::GetItemNum(GameDefine::ITEM_MONEY); }
    // Takes the expected gain from the master data, so the attack checks follow the table and not
    // a number written here.
    static int Strength(int food) {
        return MasterDataAccessor::instance()->GetFieldBuffItemMasterData(food)->effectValue1;
    }
    static size_t Buffs() { return GameDataAccessor::instance()->game->field_buff_item_data_list.size(); }
};

}

TEST_CASE("food that the player buys in a field shop raises the party's attack for a limited time") {
    Customer game;
    // Both values are read before the purchase, because the later checks are relative to them.
    const int attack = game.Attack(), money = game.Money();
    game.Touch(*Game::Find<SuggestIcon>()->button);
    auto& menu = game.Open<FieldShopMenu>();
    CHECK(game.events.CheckEvent());
    CHECK_FALSE(game.hud.buttons->home->object().ActiveSelf());
    // The second item in the list costs less.
    game.Touch(*menu.field_shop_scroll_view->GetCellView(1)->_cell_button);
    // The menu previews the money that would be left. With 1000 in hand and the item for 200
    // selected it shows 800, although nothing has been paid yet.
    CHECK(menu.money_num_will->text == LocalizeManager::instance()->ToStringInteger(money - 200));
    // Goes back to the first item, so the purchase costs 300 and not the 200 previewed before.
    game.Touch(*menu.field_shop_scroll_view->GetCellView(0)->_cell_button);
    game.Touch(*menu.purchase_button);
    game.Touch(*game.Open<FieldShopPurchaseCheckPopup>().ok_button);
    CHECK(game.PlayUntil([&] { return !Game::Find<FieldShopPurchaseCheckPopup>(); }));
    CHECK(game.Money() == money - 300);
    // The item may be bought three times, and one purchase leaves two.
    CHECK(menu.field_shop_item_info->limit_num_text->text == "3");
    CHECK(menu.field_shop_item_info->remain_count_text->text == "2");
    CHECK(game.Buffs() == 1);
    CHECK(menu.active_effect_icon_list.at(1)->time_limit->object().IsActive());
    // The food is already in the list, but the attack stays the same as long as the menu is open.
    // The gain shows after the player has left.
    CHECK(game.Attack() == attack);
    game.Touch(*menu.back_button);
    CHECK(game.IsOutside());
    CHECK(game.Attack() == attack + game.Strength(19000001));
    // The home button is hidden until the end of the tutorial.
    CHECK_FALSE(game.hud.buttons->home->object().ActiveSelf());
    // The shop can be opened again until the player walks away.
    CHECK(Game::Find<InteractionPrompt>()->IsOffered());
    // The origin is ten units from the shop, which is out of reach, so the icon has to go.
    game.GoTo({0, 0, 0});
    CHECK_FALSE(Game::Find<SuggestIcon>());

    game.AddEnemies(2001, {0, 0, -6});
    game.Fight(2001);
    // The gain must still count after a battle has begun. This check asks for a higher attack, not
    // for an exact value.
    CHECK(game.Attack() > attack);
    game.hud.AutoBattle();
    // An enemy counts as hit as soon as its current HP is below its maximum.
    const auto is_hit = [](const auto& enemy) {
        const BattleParameter& parameter = *enemy->GetBattleParameter();
        return parameter.current_hp() < parameter.GetHp();
    };
    CHECK(game.PlayUntil([&] { return std::ranges::any_of(game.Enemies(2001), is_hit); }));
    // Moves the clock forward by 1,801,000 ms, which is 30 minutes and 1 second. The food's time
    // is over by then, and the attack falls back to the first value while the battle parameter
    // stays in use.
    SetFixedGameTime(GameNowMilliseconds() + 1801000);
    game.Play(3);
    CHECK(game.Attack() == attack);
    // The fixed time is global, so it is cleared here to keep later tests from running on a
    // stopped clock.
    SetFixedGameTime({});
}

TEST_CASE("the field shop can be used with the gamepad alone") {
    Customer game;
    Input::ConnectGamepad(true);
    game.hud.SetController();
    game.Play(2);
    const int money = game.Money();
    game.Press("<Gamepad>/buttonWest");
    auto& menu = game.Open<FieldShopMenu>();
    game.Press("<Gamepad>/dpad/down");
    // One step down leads to index 1, the cheaper item.
    CHECK(menu.field_shop_scroll_view->GetFocusIndex() == 1);
    game.Press("<Gamepad>/buttonSouth");
    game.Open<FieldShopPurchaseCheckPopup>();
    // The east button closes the topmost window. Here that is the popup, so the menu stays open
    // and no money is spent.
    game.Press("<Gamepad>/buttonEast");
    CHECK(game.PlayUntil([&] { return !Game::Find<FieldShopPurchaseCheckPopup>(); }));
    CHECK(game.Money() == money);
    // Returns to the first item, which is why 300 is paid below.
    game.Press("<Gamepad>/dpad/up");
    game.Press("<Gamepad>/buttonSouth");
    game.Open<FieldShopPurchaseCheckPopup>();
    game.Press("<Gamepad>/buttonSouth");
    CHECK(game.PlayUntil([&] { return !Game::Find<FieldShopPurchaseCheckPopup>(); }));
    CHECK(game.Money() == money - 300);
    // No popup is open now, so the same button leaves the shop itself.
    game.Press("<Gamepad>/buttonEast");
    CHECK(game.IsOutside());
    // The gamepad controls the character again.
    CHECK(SolvaneActionsAssessor::instance()->GetCurrentActionMapID() ==
          SolvaneActionsAssessor::ActionMapID::Main);
}

TEST_CASE("a double press at a field shop doesn't open two shop menus or block the player") {
    // One situation at the shop. A fault with an empty code means that the server answers
    // normally.
    struct Case {
        int shop;
        localserver::Fault fault;
    };
    // Shop 6 sells food. Shop 99 opens neither a menu nor an error window, so its event must end
    // by itself. In the third case the server refuses the request for the list.
    for (const auto& [shop, fault] :
         {Case{6, {}}, {99, {}}, {6, {.path = "/shop/field/list", .code = "1002"}}}) {
        CAPTURE(shop);
        CAPTURE(fault.code);
        Customer game(shop);
        // With this mark the home button is visible in the field, so the last check can tell
        // whether the HUD has come back completely.
        PlayerData().tutorial.push_back(int(TipsType::TutorialEnd));
        if (!fault.code.empty()) game.server.api.InjectFault(fault);
        // No frame passes between the two reactions, so the second one arrives before the first
        // could have opened a menu.
        for (int finger = 0; finger < 2; ++finger)
            game.events.Reaction(ButtonActionMapping::Check);
        const bool sells = shop == 6 && fault.code.empty();
        if (sells) {
            auto& menu = game.Open<FieldShopMenu>();
            // Gives a second menu 30 frames to appear before the menus are counted.
            game.Play(30);
            CHECK(FindAll<FieldShopMenu>(true).size() == 1);
            game.Touch(*menu.back_button);
        } else if (!fault.code.empty()) {
            // The refusal is reported in a window, and the player has to close it before the field
            // is free again.
            auto& told = game.Open<CommonWindow>();
            game.Touch(*told._button1);
        }
        CHECK(game.IsOutside());
        CHECK(game.hud.buttons->home->object().ActiveSelf());
    }
}

TEST_CASE("repeated taps buy only once, and a refused purchase can be retried") {
    Customer game;
    const int money = game.Money();
    game.events.Reaction(ButtonActionMapping::Check);
    auto& menu = game.Open<FieldShopMenu>();
    // The fault is used up by one request: the retry below succeeds although nothing clears it.
    game.server.api.InjectFault({.path = "/shop/purchase", .code = "1002"});
    game.Touch(*menu.purchase_button);
    auto& popup = game.Open<FieldShopPurchaseCheckPopup>();
    game.Touch(*popup.ok_button);
    // Closes the error message. The purchase popup stays open behind it, so the player can press
    // OK again.
    game.Touch(*game.Open<CommonWindow>()._button1);
    CHECK(game.PlayUntil([&] { return !Game::Find<CommonWindow>(); }));
    CHECK(game.Money() == money);
    // The position is taken once in advance, because the popup may already be gone during the
    // later taps.
    const glm::vec2 ok = Fingers::MiddleOf(popup.ok_button->object());
    // Even numbers press and odd numbers release, so eight rounds of one frame make four quick
    // taps. They may cost 300 once, not 1200.
    for (int tap = 0; tap < 8; ++tap) {
        Input::SetPointer({0, ok, tap % 2 == 0});
        game.Play();
    }
    CHECK(game.PlayUntil([&] { return !Game::Find<FieldShopPurchaseCheckPopup>(); }));
    CHECK(game.Money() == money - 300);
}

TEST_CASE("if the player eats two foods that raise the attack, only the second food has an effect") {
    Customer game;
    const int attack = game.Attack();
    // A reference to the game's own list: the assignment below changes the game's state, and the
    // size check at the end sees the purchases.
    auto& buffs = GameDataAccessor::instance()->game->field_buff_item_data_list;
    const int64_t now = GameNowMilliseconds();
    // The player has already eaten an attack food, and a defence food whose effect has ended.
    buffs = {{19000001, int(StatusEffectType::FieldItemAttackGain), now + 60000},
             {19000003, int(StatusEffectType::FieldItemDefenseGain), now - 1}};
    // Read after the ended defence food is in the list. The comparison after the first purchase
    // shows that eating something else doesn't bring its effect back.
    const int defense = game.hud.battle_parameter()->GetDefBuffContainValue();
    // Makes a whole visit to the shop and returns whether the selected item could be bought once
    // more. The button is read before the menu closes, because the menu can't be used after that.
    const auto buy = [&](int index) {
        game.events.Reaction(ButtonActionMapping::Check);
        auto& menu = game.Open<FieldShopMenu>();
        game.Touch(*menu.field_shop_scroll_view->GetCellView(index)->_cell_button);
        game.Touch(*menu.purchase_button);
        game.Touch(*game.Open<FieldShopPurchaseCheckPopup>().ok_button);
        CHECK(game.PlayUntil([&] { return !Game::Find<FieldShopPurchaseCheckPopup>(); }));
        const bool can_buy_more = menu.purchase_button->interactable;
        game.Touch(*menu.back_button);
        CHECK(game.IsOutside());
        game.Play(3);
        return can_buy_more;
    };
    CHECK(buy(0));
    // The same food was already active, and its strength counts once. If it were 10, the attack
    // would be 10 above the start, not 20.
    CHECK(game.Attack() == attack + game.Strength(19000001));
    CHECK(game.hud.battle_parameter()->GetDefBuffContainValue() == defense);
    // This food can be bought only once a day.
    CHECK_FALSE(buy(3));
    // The list began with two entries, and two purchases haven't made it longer.
    CHECK(buffs.size() == 2);
    // The gain is that of the second food alone, not the sum of both.
    CHECK(game.Attack() == attack + game.Strength(19000004));
}

TEST_CASE("a tip explains field shops at the first visit only") {
    Customer game;
    // The mark is removed after the set-up, so the tip can't open while the set-up still waits for
    // the icon.
    std::erase(PlayerData().tutorial, int(TipsType::FieldShop));
    for (bool is_first : {true, false}) {
        // The tip is tied to the arrival at the shop, so the player has to leave and come back in
        // both rounds.
        game.GoTo({0, 0, 0});
        game.GoTo({0, 0, 8});
        // Sixty frames are enough for the tip in the first round. In the second round the same
        // wait shows that it stays away.
        game.Play(60);
        CHECK(bool(Game::Find<TipsWindow>()) == is_first);
        if (is_first) game.Touch(*game.Open<TipsWindow>()._close_button);
        CHECK(game.PlayUntil([] { return !Game::Find<TipsWindow>(); }));
    }
}

TEST_CASE("a tip about shops never opens during a battle, and no battle starts while the tip is open") {
    Customer game;
    game.GoTo({0, 0, 0});
    const int gang = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
    game.AddEnemies(gang, {0, 0, -6});
    // Removed while the player is away from the shop, so the next arrival is the one that could
    // open the tip.
    std::erase(PlayerData().tutorial, int(TipsType::FieldShop));
    game.Fight(gang);
    game.GoTo({0, 0, 8});
    game.Play(60);
    CHECK_FALSE(Game::Find<TipsWindow>());
    // Ends the battle without a fight to the end. The tip can be tested again only after the
    // battle, its enemies and its event are gone.
    game.Temp().debug_parameter.battle_end = true;
    REQUIRE(game.PlayUntil([&] { return !game.battle.IsBattle() && game.Enemies(gang).empty(); }));
    CHECK(game.PlayUntil([&] { return !game.events.SearchEvent("field_battle"); }));

    const int other = game.Temp().field_move_parameter.enemyDatas.at(1).generateId;
    game.AddEnemies(other, {0, 0, -6});
    // Tells the battle that an enemy of the second group has noticed the player, and returns
    // whether this is accepted. The enemy is looked up at each call.
    const auto notice = [&] { return game.battle.TargetNotice(game.Enemies(other).at(0)->GetOwner()); };
    game.GoTo({0, 0, 0});
    game.GoTo({0, 0, 8});
    auto& tips = game.Open<TipsWindow>();
    // The tip is open, so the notice is refused. The same call succeeds after the tip is closed,
    // which shows that the tip was the reason.
    CHECK_FALSE(notice());
    game.Touch(*tips._close_button);
    CHECK(game.PlayUntil([] { return !Game::Find<TipsWindow>(); }));
    game.Play(3);
    CHECK(notice());
}
