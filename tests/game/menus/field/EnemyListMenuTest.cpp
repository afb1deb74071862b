/*
 * Tests the menu that lists field enemies, counts down to their return and lets the player pay
 * gems to bring them back or travel to them. The tests write enemy ids and return times into the
 * server's account, open the menu and then move a fixed game clock, so that countdowns pass
 * without waiting. EnemyGame prepares the account and clock for the menu alone. The last test uses
 * a real field, because it checks which enemies are loaded there after travelling.
 */
#include "engine/core/Ranges.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/TempParameters.h"
#include "game/field/events/HudMenus.h"
#include "game/menus/field/EnemyListMenuScene.h"
#include "game/menus/gacha/GachaPurchasePopups.h"
#include "game/ui/BackButton.h"
#include "tests/support/FreeField.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// In milliseconds, like the return times and the game clock.
constexpr int64_t hour = 60 * 60 * 1000;

struct EnemyGame : Game {
    EnemyGame() : player(NewPlayer(*this)) {
        // `now` is declared last but has its own initializer, so it is already set when the
        // constructor's body runs.
        GoToTime(*this, now);
        UseMasterContent({"FieldMaster", "Map2DMaster", "MapJumpMaster", "MapJumpPointMaster",
                          "FieldGenerateIdMaster", "SettingMaster"});
        // Stops the clock, so that a countdown shows the same text however long the frames take.
        SetFixedGameTime(now);
        // 34 gems in total. Two kinds are stored, and the tests only look at their sum.
        player.info.stone = {.paidStone = 30, .freeStone = 4};
    }
    // The fixed time isn't part of this object and would stay in force for later tests, so it is
    // released here.
    ~EnemyGame() { SetFixedGameTime({}); }
    // Refreshes first, so tests set the absent enemies before calling this. It waits for a cell
    // and not just for the scene, because the list is filled only after the server has sent the
    // enemies.
    MainEnemyListMenuScene& Open() {
        Refresh(*this);
        MenuManager::instance()->Open(MenuScene::EnemyCooldown);
        REQUIRE(Until([] { return Find<MainEnemyListMenuScrollCellView>(); }));
        StepFrames(60);
        return *Find<MainEnemyListMenuScene>();
    }
    // Moves the cursor to the enemy first, since the cell is found by the cursor's index, and
    // gives the list two frames to lay it out.
    MainEnemyListMenuScrollCellView& CellOf(MainEnemyListMenuScene& menu, int generateId) {
        menu._list->MoveTo(generateId);
        StepFrames(2);
        return static_cast<MainEnemyListMenuScrollCellView&>(*menu._list->CellAt(menu._list->CursorIndex()));
    }
    localserver::PlayerAccount& player;
    // The beginning of a day, because a test lets an enemy return 23 hours later. The server ignores return
    // times after the end of the day.
    const int64_t now = localserver::BeginOfDay(localserver::DayOf(localserver::NowMilliseconds()) + 1);
};

}

TEST_CASE("the list of field enemies counts down the time until defeated enemies reappear") {
    EnemyGame game;
    // 180,000 milliseconds are 3 minutes, so the first enemy shows 23:03:00. The second has one
    // second left.
    game.player.field.away = {{1001, game.now + 23 * hour + 180000}, {2002, game.now + 1000}};
    auto& menu = game.Open();
    std::string enemies;
    for (const auto& enemy : menu._list->Items())
        enemies += fmt::format("{} ", enemy.generateId);
    // The list holds all enemies in order of their ids, whether they are away or not.
    CHECK(enemies == "1001 1002 2001 2002 2004 3001 3003 ");
    CHECK(game.CellOf(menu, 1001)._repopCountdownLabel->text == "23:03:00");
    CHECK(game.CellOf(menu, 1002)._repopCountdownLabel->text == "--");
    auto& back = game.CellOf(menu, 2002);
    CHECK(back._repopCountdownLabel->text == "00:00:01");
    // The button offers to revive an enemy that is away. Once the enemy is back, it offers to go
    // and meet it.
    CHECK(back._button_label->text == "復活させる");
    // Exactly the return time of enemy 2002. An enemy counts as back at that moment, not one step
    // later.
    SetFixedGameTime(game.now + 1000);
    game.StepFrames(2);
    CHECK(back._repopCountdownLabel->text == "--");
    CHECK(back._button_label->text == "会いに行く");
}

TEST_CASE("the player can pay gems to make defeated enemies reappear early") {
    EnemyGame game;
    game.player.field.away = {{1001, game.now + hour}, {2002, game.now + 2 * hour}};
    auto& menu = game.Open();
    const auto gems = [&] { return game.player.info.stone.paidStone + game.player.info.stone.freeStone; };
    const int before = gems();
    // The test runs once for each subcase, with the setup above and the checks at the end. A
    // subcase sets this only if the payment should succeed.
    bool is_back = false;
    SUBCASE("if the player pays, all defeated enemies reappear immediately") {
        game.fingers.Click(*menu._resetAllButton);
        game.fingers.Click(*game.WaitForWindow<EnemyRepopPopup>()._button2);
        auto& result = game.WaitForWindow<EnemyRepopResultPopup>();
        // The result needs no decision, so only the first button is there to close the window.
        CHECK_FALSE(result._button2->IsActive());
        game.fingers.Click(*result._button1);
        is_back = true;
    }
    SUBCASE("if the player declines to pay, the enemies stay away") {
        game.fingers.Click(*menu._resetAllButton);
        game.fingers.Click(*game.WaitForWindow<EnemyRepopPopup>()._button1);
    }
    SUBCASE("if an enemy reappears before the player confirms the payment, the player keeps the gems") {
        game.fingers.Click(*game.CellOf(menu, 1001)._button);
        auto& question = game.WaitForWindow<EnemyRepopPopup>();
        // The clock reaches the return time while the question is still open. The menu has to
        // check again when the player confirms, and show a message instead of paying.
        SetFixedGameTime(game.now + hour);
        game.fingers.Click(*question._button2);
        auto& news = game.WaitForWindow<CommonWindow>();
        CHECK(news._titleLabel->text == "敵の復活");
        CHECK_FALSE(news._button1->IsActive());
        game.fingers.Click(*news._button2);
    }
    SUBCASE("if all enemies have reappeared, the menu says so and doesn't ask for gems") {
        // Both return times have passed by now, the later one exactly.
        SetFixedGameTime(game.now + 2 * hour);
        game.fingers.Click(*menu._resetAllButton);
        auto& news = game.WaitForWindow<CommonWindow>();
        CHECK(news._bodyLabel->text == "敵はもう復活しています。");
        game.fingers.Click(*news._button2);
    }
    SUBCASE("if the server refuses the payment, the player keeps the gems") {
        // The question appears as usual and the refusal comes only after the player confirms, so
        // two windows have to be answered.
        game.server.api.InjectFault({.path = "/quest/resetReceiveDate", .code = "1002"});
        game.fingers.Click(*game.CellOf(menu, 1001)._button);
        game.fingers.Click(*game.WaitForWindow<EnemyRepopPopup>()._button2);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    }
    SUBCASE("if the player has too few gems, the enemies stay away") {
        // The server's record is emptied and then refreshed, because the game decides from its own
        // copy whether the gems are enough.
        game.player.info.stone = {};
        Refresh(game);
        game.fingers.Click(*menu._resetAllButton);
        game.fingers.Click(*game.WaitForWindow<EnemyRepopPopup>()._button2);
        game.fingers.Click(*game.WaitForWindow<GemPurchasePopup>()._button1);
        // Gives the 34 gems back, all of one kind, since the checks below compare only the sum
        // with `before`.
        game.player.info.stone = {.paidStone = before};
    }
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    // Moving the clock doesn't remove entries from the account. Only the payment empties it, so
    // this also holds for the subcases in which enemies return by themselves.
    CHECK(game.player.field.away.empty() == is_back);
    CHECK((gems() < before) == is_back);
    // With nobody left to bring back, the button must be disabled. In the other subcases it stays
    // usable.
    CHECK(menu._resetAllButton->interactable != is_back);
    game.StepFrames(10);
    game.fingers.Click(*menu._backButton->_button);
    CHECK(game.Until([] { return !Game::Find<MainEnemyListMenuScene>(); }));
}

TEST_CASE("the enemy list closes if the enemies can't be loaded from the server") {
    EnemyGame game;
    // Has to be set before the menu opens, because opening it sends this request. Open can't be
    // used here, since it requires a cell that never appears after the error.
    game.server.api.InjectFault({.path = "/quest/getRepopEnemy", .code = "1002"});
    Refresh(game);
    MenuManager::instance()->Open(MenuScene::EnemyCooldown);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    CHECK(game.Until([] { return !Game::Find<MainEnemyListMenuScene>(); }));
}

TEST_CASE("from the enemy list, the player can travel to a defeated enemy that has reappeared") {
    static constexpr int gang = 2002;
    FreeField game(2);
    UseMasterContent({"MapJumpPointMaster", "FieldGenerateIdMaster", "SettingMaster"});
    // The absent enemies in the server's record of the player who is logged in. Changes to it take
    // effect when the game next asks the server.
    auto& away = game.server.accounts.GetBySession(PlayerData().web.session_token).field.away;
    // Let the enemy group `gang` return in five minutes. A longer time might end on the next day, and the
    // server would then treat the enemies as already back.
    const int64_t now = localserver::NowMilliseconds(), back = now + hour / 12;
    SetFixedGameTime(now);
    away = {{gang, back}};
    // Leaves the field with the given action, waits for the next one and tells whether `gang` is
    // among its enemies. The old player object has to disappear first, or the wait for the field
    // could end while the old field is still there.
    const auto comes_anew = [&](FunctionRef<void()> leave) {
        const Ref<SceneObject> before = PlayerUI::instance()->GetPlayerTransform();
        leave();
        REQUIRE(game.Until([&] { return !before; }, 10));
        WaitForField(game);
        const auto& groups = GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas;
        return Contains(groups, gang, &ClientAPI::EnemyDataAPI::generateId);
    };
    // Loads the field again while the enemies are away. This shows that they are really missing,
    // so that finding them later means something.
    REQUIRE_FALSE(comes_anew([] { SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN); }));
    OpenHudMenu(PlayerUI::MenuButtonID::EnemyCooldown);
    REQUIRE(game.Until([] { return Game::Find<MainEnemyListMenuScrollCellView>(); }));
    game.StepFrames(60);
    auto& list = *Game::Find<MainEnemyListMenuScene>()->_list;
    list.MoveTo(gang);
    // Both sides have to agree that the enemies are back. The server decides by its record which
    // ones it sends, and the game decides by its clock whether the button offers to travel.
    away.clear();
    SetFixedGameTime(back);
    game.StepFrames(2);
    CHECK(comes_anew([&] { game.fingers.Click(*list.CellAt(list.CursorIndex())->_button); }));
    // This test doesn't use EnemyGame, whose destructor would do this, so it releases the clock
    // itself.
    SetFixedGameTime({});
}
