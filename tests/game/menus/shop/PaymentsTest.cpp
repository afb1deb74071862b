/*
 * Pays with gems, friend points and real money while the server fails or the game ends at awkward
 * moments, and compares what was charged with what was delivered. The tables payments and mishaps
 * are crossed: a payment supplies the way to its confirmation window and the formulas that read
 * the account, a mishap supplies the fault, the reaction and the expected count. The formulas rely
 * on the starting amounts in Customer(), so both must change together. Settle() and
 * FinishPurchases() bring the game to rest before the comparison. Two further tests cover a full
 * disk and hasty key presses.
 */
#include "engine/device/PlatformServices.h"
#include "engine/files/DataFolder.h"
#include "engine/input/Input.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SceneManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/gacha/GachaMenuScene.h"
#include "game/menus/gacha/GachaPurchasePopups.h"
#include "game/menus/gacha/GachaResultUI.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/menus/shop/ShopItemDetailPopup.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/BackButton.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/ItemReceiptPopup.h"
#include "tests/support/GachaAnimation.h"
#include "tests/support/HomePlayer.h"
#include "tests/support/InterruptedRequest.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"
#include "tests/support/Possessions.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;

namespace {

constexpr int friendPoints = 7000001, gachaId = 4;

// PressesTwice and SaysNo change the answer to the first question, while TriesAgain and GivesUp
// answer the message after a failed request. EndsHisProgram stops the game once the server has
// counted the paying request, EndsItAfterwards once the client has no open request either.
enum class Then { Waits, PressesTwice, SaysNo, TriesAgain, GivesUp, EndsHisProgram, EndsItAfterwards };

// Something that the player pays for.
struct Payment {
    // The test compares this name with "a purchase" to find out whether real money is used, so
    // that row can't be renamed alone.
    const char* name;
    // Selects the goods, and returns the window that asks whether to pay.
    CommonWindow& (*choose)(HomePlayer& at);
    // The request that the server refuses if the offer has ended, and the request that pays. Often both are
    // the same request.
    const char *checking_request, *paying_request;
    // How often the player has paid, and has received the goods, according to the server. Purchases that are
    // still pending in the store count as paid, too.
    int (*paid)(const localserver::PlayerAccount& player);
    int (*received)(const localserver::PlayerAccount& player);
};

// A server fault during a payment, if any, and the player's reaction.
struct Mishap {
    const char* name;
    // Has no path in the table, because the path depends on the payment. The test fills it in on a
    // copy.
    localserver::Fault fault;
    Then then;
    // The expected number of payments: with gems or points, and with real money. The store takes real money
    // before the server is told. So such a payment counts even if the server never gets the request or
    // refuses it, and the goods are delivered later.
    int times, times_for_money;
};

// Returns the menu once its list is filled and the menu is no longer busy. A menu whose list stays
// empty fails here.
template <class Menu> Menu& Open(Game& game, MenuScene menu, MenuSceneInitParameterPtr opening = {}) {
    MenuManager::instance()->Open(menu, {}, std::move(opening));
    REQUIRE(game.Until([] { return Game::Find<Menu>() && !Game::Find<Menu>()->_list->Items().empty(); }));
    game.StepFrames(60);
    REQUIRE(game.Until([] { return !Game::Find<Menu>()->IsBusy(); }));
    return *Game::Find<Menu>();
}

// Enters the home screen, and only then loads all master tables. If the tables were loaded earlier, the home
// screen would first show news of gachas.
void ComeHome(HomePlayer& at) {
    REQUIRE(at.WaitUntilUsable(at.EnterHome()));
    UseAllMasterContent();
    Refresh(at.game);
}

CommonWindow& ChooseDraw(HomePlayer& at) {
    Game& game = at.game;
    UseAllMasterContent();
    Refresh(at.game);
    // The scene change below takes no parameter, so the gacha is selected beforehand through this
    // shared data.
    GameDataAccessor::instance()->temp->gacha_menu_paramater.gacha_id = gachaId;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Gacha);
    // The name is empty until the gacha's data is shown, so an existing scene alone doesn't count
    // as open.
    const auto is_open = [] {
        const auto* menu = Game::Find<GachaMenuScene>();
        return menu && menu->_name_label->text != "" && !menu->IsBusy();
    };
    REQUIRE(game.Until(is_open));
    game.StepFrames(60);
    game.fingers.Click(*Game::Find<GachaMenuScene>()->_one_gacha_button->_button);
    return game.WaitForWindow<GemGachaPurchasePopup>();
}

// Selects four pieces, which cost 4 × 100 = 400 of the 1000 points and bring 4 × 1000 = 4000 of
// the currency. The formulas in payments and the check of the remaining count depend on this
// number.
CommonWindow& ChooseExchange(HomePlayer& at) {
    Game& game = at.game;
    ComeHome(at);
    const auto& menu = Open<ShopMenuScene>(
        game, MenuScene::Shop,
        std::make_shared<ShopMenuSceneInitParameter>(ShopMenuScene::ShopType::Point, friendPoints));
    constexpr int money = 70001;
    // MoveTo() takes the ID of the goods but CellAt() takes an index, so the cursor is used to get
    // from one to the other.
    menu._list->MoveTo(money);
    game.fingers.Click(*menu._list->CellAt(menu._list->CursorIndex())->_button);
    auto& popup = game.WaitForWindow<ShopExchangePopup>();
    popup._count_buttons->SetValue(4);
    return popup;
}

// Selects the second offer, which brings 400 paid gems. The formula for received purchases divides
// by that amount.
CommonWindow& ChooseGems(HomePlayer& at) {
    Game& game = at.game;
    ComeHome(at);
    game.fingers.Click(*Open<GemShopMenuScene>(game, MenuScene::GemShop)._list->CellAt(1)->_button);
    return game.WaitForWindow<CommonWindow>();
}

// The formulas turn balances into counts. After one draw, 2700 of 3000 gems are left, and (3000 -
// 2700) / 300 = 1. After one exchange, 600 of 1000 points are left, and (1000 - 600) / 400 = 1. A
// second payment would give 2.
const Payment payments[] = {
    {"a draw", &ChooseDraw, "/gacha/draw", "/gacha/draw",
     [](auto& player) { return (3000 - player.info.stone.freeStone - player.info.stone.paidStone) / 300; },
     [](auto& player) { return int(player.purchases.draws.size()); }},
    {"an exchange", &ChooseExchange, "/shop/purchase", "/shop/purchase",
     [](auto& player) { return (1000 - player.Count(friendPoints)) / 400; },
     [](auto& player) { return player.info.currency / 4000; }},
    {"a purchase", &ChooseGems, "/billing/check", "/billing/purchase",
     [](auto& player) { return int(player.purchases.transactions.size() + Store::Pending().size()); },
     [](auto& player) { return player.info.stone.paidStone / 400; }},
};

// A cut with the body "{}" means that the server doesn't carry out the request, while a cut alone
// loses the reply to a request that it did carry out. So giving up costs nothing in the first case
// and one payment in the second. Real money has been taken by then in both cases. An ended offer
// costs no money either, because its fault hits /billing/check, before the store charges.
const Mishap mishaps[] = {
    {"nothing happens", {}, Then::Waits, 1, 1},
    {"he presses twice", {}, Then::PressesTwice, 1, 1},
    {"he says no", {}, Then::SaysNo, 0, 0},
    {"it has ended meanwhile", {.code = "1002"}, Then::Waits, 0, 0},
    {"the server is at its end", {.code = "99999"}, Then::Waits, 0, 1},
    {"nobody hears of it, and he tries again", {.cut = 0, .body = "{}"}, Then::TriesAgain, 1, 1},
    {"nobody hears of it, and he gives up", {.cut = 0, .body = "{}"}, Then::GivesUp, 0, 1},
    {"the reply is lost, and he tries again", {.cut = 0}, Then::TriesAgain, 1, 1},
    {"the reply is lost, and he gives up", {.cut = 0}, Then::GivesUp, 1, 1},
    {"his program ends before anybody hears of it", {.cut = 0, .body = "{}"}, Then::EndsHisProgram, 0, 1},
    {"his program ends before the reply comes", {.cut = 0}, Then::EndsHisProgram, 1, 1},
    {"his program ends when the reply has come", {}, Then::EndsItAfterwards, 1, 1},
};

// Creates a player with known balances in the given folder. The result is a pointer so that the
// test can end this game and start another one on the same folder.
std::unique_ptr<HomePlayer> Customer(const KeptFolder& folder) {
    auto at = std::make_unique<HomePlayer>(EngineOptions{.dataFolder = folder.path});
    at->player.info.stone = {.paidStone = 0, .freeStone = 3000};
    at->player.info.currency = 0;
    at->player.Give(int(ItemType::FriendPoint), friendPoints, 1000);
    // With a birth month on record, the gem shop doesn't ask for the age first, and an adult has
    // no child's spending limit in the way.
    at->player.purchases.birthMonth = "199004";
    at->MarkHomeVisited();
    Refresh(at->game);
    SaveDataManager::instance()->Save();
    return at;
}

// Closes all messages and results until the game is idle.
void Settle(Game& game) {
    // Windows are left alone during their opening and closing animations.
    const auto can_be_read = [](const auto* window) {
        return window && !window->IsOpening() && !window->IsClosing();
    };
    REQUIRE(game.Until([&] {
        if (!GachaAnimation::PressSkipUnlessClosed(game)) return false;
        // The second button, if shown, confirms or tries again, so a failed request is repeated
        // here rather than given up. The poll ends after the click, since the page can't count as
        // idle while a message is closing.
        if (const auto* told = Game::Find<CommonWindow>(); can_be_read(told)) {
            game.fingers.Click(told->_button2->IsActive() ? *told->_button2 : *told->_button1);
            return false;
        }
        if (const auto* receipt = Game::Find<ItemReceiptPopup>(); can_be_read(receipt))
            game.fingers.Click(*receipt->_button);
        // The result ignores presses until the player has paused.
        if (const auto* result = Game::Find<GachaResultUI>();
            result && !result->IsBusy() && CustomButton::InputEnabled())
            game.fingers.Click(*result->_gacha_result_ok_button);
        // A screen without any menu page counts as idle, too.
        const auto* page = Game::Find<MenuPage>();
        return !page || !page->IsBusy();
    }));
    game.StepFrames(30);
}

// Opens the gem shop again, which delivers pending purchases.
void FinishPurchases(Game& game) {
    if (Store::Pending().empty()) return;
    // Purchases are delivered while the shop opens, so a shop that is already open has to be
    // closed first.
    if (const auto* open = Game::Find<GemShopMenuScene>()) {
        game.fingers.Click(*open->_backButton->_button);
        REQUIRE(game.Until([] { return !Game::Find<GemShopMenuScene>(); }));
    }
    MenuManager::instance()->Open(MenuScene::GemShop);
    REQUIRE(game.Until([] { return Game::Find<ItemReceiptPopup>() || Store::Pending().empty(); }));
    Settle(game);
}

}

// Each of the 3 × 12 = 36 combinations gets its own folder, game and account, so no run can
// influence the next.
TEST_CASE("gacha draws, exchanges and purchases are paid and received once, or not at all") {
    for (const Payment& payment : payments)
        for (const Mishap& mishap : mishaps) {
            CAPTURE(payment.name);
            CAPTURE(mishap.name);
            const bool is_money = std::string_view(payment.name) == "a purchase";
            // Declared before the games that use it, so it is destroyed after them.
            const KeptFolder folder;
            auto at = Customer(folder);
            // The reference becomes empty when the window is destroyed, which the wait further
            // below relies on.
            const Ref<CommonWindow> question = &payment.choose(*at);
            auto fault = mishap.fault;
            // Only the ended offer is refused at the check. For gems from the shop this is an
            // earlier request than the one that pays.
            fault.path = fault.code == "1002" ? payment.checking_request : payment.paying_request;
            auto& server = at->game.server.api;
            // Injected after the goods were chosen, right before the answer that leads to the
            // payment. A cut of 0 is a real fault, hence the comparison with >=.
            if (fault.cut >= 0 || !fault.code.empty()) server.InjectFault(fault);
            const auto button = mishap.then == Then::SaysNo ? question->_button1 : question->_button2;
            at->game.fingers.Click(*button);
            if (mishap.then == Then::PressesTwice) at->game.fingers.Click(*button);
            std::unique_ptr<Game> later;
            if (mishap.then == Then::EndsHisProgram || mishap.then == Then::EndsItAfterwards) {
                // When real money is used, the store has already charged the player by the time
                // this request arrives.
                REQUIRE(at->game.Until([&] { return server.CountRequests(payment.paying_request) > 0; }));
                const auto client = ClientAPI::ClientAPIManager::instance();
                if (mishap.then == Then::EndsItAfterwards)
                    REQUIRE(at->game.Until([&] { return !client->isRequestExist(); }));
                {
                    // No request may change the accounts while they are saved. The inner block
                    // releases the lock before the game and its server are destroyed.
                    const auto held = at->game.server.api.LockCalls();
                    at->game.server.accounts.Save();
                }
                // The first game must have ended before another one starts on the same folder.
                at.reset();
                later = ComeBack(folder);
            } else if (mishap.then == Then::TriesAgain || mishap.then == Then::GivesUp) {
                // The question is a CommonWindow itself, so without this wait the next line could
                // return the question instead of the error message.
                REQUIRE(at->game.Until([&] { return !question || !question->IsActive(); }));
                const auto& told = at->game.WaitForWindow<CommonWindow>();
                // Counted before the click, so that a quick request after giving up isn't missed.
                const size_t known = server.CountRequests("/user/getInfo");
                at->game.fingers.Click(mishap.then == Then::TriesAgain ? *told._button2 : *told._button1);
                // Giving up leads to the title, where the game requests the player's data again.
                if (mishap.then == Then::GivesUp)
                    REQUIRE(at->game.Until([&] {
                        return TitlePlayer::IsAtTitle() && server.CountRequests("/user/getInfo") > known &&
                               !ClientAPI::ClientAPIManager::instance()->isRequestExist();
                    }));
            }
            Game& game = later ? *later : at->game;
            if (!later) Settle(game);
            FinishPurchases(game);
            const int times = is_money ? mishap.times_for_money : mishap.times;
            // Looked up afresh, because a restarted game has its own server with the saved
            // accounts, and the first player was destroyed with the first game.
            const auto& player = game.server.accounts.GetBySession(PlayerData().web.session_token);
            CHECK(payment.paid(player) == times);
            CHECK(payment.received(player) == times);
            CHECK(Store::Pending().empty());
            CHECK(PlayerData()._verified_product_transaction_id_list.size() ==
                  player.purchases.transactions.size());
            // The limit is 10 pieces and one exchange takes 4, so 6 remain after a payment and 10
            // without one. The check applies only while the exchange shop is still open.
            if (const auto* shop = Game::Find<ShopMenuScene>())
                CHECK(shop->_list->Current()->data.remainCount == 10 - 4 * times);
            // Game and server agree on what the player owns.
            const std::string held = Possessions();
            // Replaces the game's data with the server's. The text taken before must be equal to
            // the text afterwards.
            Refresh(game);
            CHECK(held == Possessions());
        }
}

// Buys gems, blocks all further saving, and then starts the game three times on the folder that is
// left behind.
TEST_CASE("with a full disk, a purchase is received once, and the game can still be played") {
    const KeptFolder folder;
    const std::string list = "store_pending.json";
    std::vector<std::string> full;
    {
        const auto at = Customer(folder);
        Game& game = at->game;
        game.fingers.Click(*ChooseGems(*at)._button2);
        const auto& menu = *Game::Find<GemShopMenuScene>();
        // The store must have recorded the purchase before the disk is made full, or there would
        // be nothing to deliver later.
        REQUIRE(game.Until([] { return !Store::Pending().empty(); }));
        // Simulate a full disk: folders with the names of the temporary files keep the game from writing
        // these files. The game can't even record that the purchase was received.
        full = {list + ".writing", SaveDataManager::instance()->SAVE_FILE_NAME() + ".writing"};
        // The inner folder keeps the blocking folder from being empty, so simply removing that
        // name fails.
        for (const std::string& file : full)
            DataFolder::CreateFolder(file + "/inside");
        game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
        CHECK(game.Until([&] { return !menu.IsBusy(); }));
        // The store can't record another purchase on the full disk, so the purchase must fail before any
        // money is taken.
        game.fingers.Click(*menu._list->CellAt(1)->_button);
        const Ref<CommonWindow> question = &game.WaitForWindow<CommonWindow>();
        game.fingers.Click(*question->_button2);
        REQUIRE(game.Until([&] { return !question || !question->IsActive(); }));
        CHECK(game.WaitForWindow<CommonWindow>()._bodyLabel->text ==
              LocalizeManager::instance()->GetLocalizedString("GemShopMenuText", "PAYMENT_FAILED"));
        // The first purchase is still listed, because its delivery couldn't be recorded. The
        // failed second one must not have been added.
        CHECK(Store::Pending().size() == 1);
        // Declared after the game, so the lock is released before the end of this block destroys
        // the game.
        const auto held = game.server.api.LockCalls();
        game.server.accounts.Save();
    }
    enum class Disk { Full, HasRoom, Damaged };
    // The order matters, since each start finds the files that the previous one left: first
    // blocked, then writable, and finally with an unreadable list.
    for (const Disk disk : {Disk::Full, Disk::HasRoom, Disk::Damaged}) {
        CAPTURE(int(disk));
        if (disk == Disk::HasRoom)
            for (const std::string& file : full)
                std::filesystem::remove_all(folder.path / file);
        // A single brace isn't valid JSON, so the store can't read its list. The game must start
        // nevertheless.
        if (disk == Disk::Damaged) WriteFile(folder.path / list, "{");
        const auto game = ComeBack(folder);
        PlayerData().is_view_info = true;
        SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
        CHECK(game->Until([] { return Game::Find<HomeScene>() && Game::Find<HomeScene>()->IsIdle(); }));
        // Stays at 400 in all three starts. A second delivery of the pending purchase would make
        // it 800.
        CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_PAID_GEM) == 400);
        CHECK(Store::Pending().empty() == (disk != Disk::Full));
    }
}

TEST_CASE("repeated presses in the gem shop buy nothing while the confirmation pop-up is still opening") {
    const KeptFolder folder;
    const auto at = Customer(folder);
    Game& game = at->game;
    ComeHome(*at);
    const auto& menu = Open<GemShopMenuScene>(game, MenuScene::GemShop);
    // Presses and releases the key for 6 frames each, so the twelve presses below take 12 × 2 × 6
    // = 144 frames.
    const auto press = [&] {
        for (const float value : {1.0f, 0.0f}) {
            Input::Set("<Keyboard>/enter", value);
            game.StepFrames(6);
        }
    };
    const auto asked = [&] { return game.server.api.CountRequests("/billing/check"); };
    game.fingers.Click(*menu._list->CellAt(1)->_button);
    for (int time = 0; time < 12; ++time)
        press();
    CHECK(asked() == 0);
    CHECK(Game::Find<CommonWindow>());
    game.WaitForWindow<CommonWindow>();
    // The same key must work once the pop-up is ready. This shows that the count of 0 above wasn't
    // caused by a key without effect.
    press();
    CHECK(game.Until([&] { return asked() == 1; }));
    Settle(game);
}
