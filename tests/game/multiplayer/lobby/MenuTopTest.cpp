/*
 * Walks players through the pages of the co-op lobby by pressing buttons, keys and a gamepad, and
 * checks which page, window or cursor position results. Each test builds its own CoopLobby and
 * addresses its games by an index from 0. Lobby.At selects the game that Game::Find and the
 * instance() singletons refer to, so it has to come before direct access to them when several
 * games run. Pages and data arrive some frames after a press, so the tests wait with
 * WaitForScreen, WaitForWindow or Until before they look.
 */
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/menus/gacha/GachaMenuScene.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/modes/marathon/EventMarathonTicketInfo.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/MultiCoopStamina.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/lobby/RoomSearch.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/multiplayer/menus/RoomPopups.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/BannerList.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/EventBannerListCtrl.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsWindow.h"
#include "tests/support/CoopLobby.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

TEST_CASE("the gacha menu and the shop lead back to the co-op lobby if they were opened there") {
    CoopLobby lobby(1, 602);
    // Tell the game the server's time, as the title screen does after the login.
    PlayerData().SetResLoginUtcTime(localserver::NowMilliseconds());
    GameDataAccessor::instance()->badge->info.emplace();
    // Runs a fixed 60 frames, unlike Until, which stops as soon as its condition holds. The page
    // gets time to finish opening before its state is read and its back button is pressed.
    const auto open = [&] {
        for (int frame = 0; frame < 60; ++frame)
            lobby.Step();
    };
    // Press the first banner before the carousel shows the next one.
    const auto& banners = lobby.WaitForScreen<MenuTopMain>(0).event_banner_list_ctrl->_bannerList->object();
    // Looks the cell up anew at each call, because the list has no cells until the banners have
    // loaded.
    const auto banner = [&] { return banners.GetInChildren<BannerListCellView>(); };
    REQUIRE(lobby.Until([&] { return bool(banner()); }));
    lobby.Press(0, *banner()->GetButton());
    // The scene may not exist yet, and its list has no current entry at first, so both are tested
    // in this order.
    const auto has_gachas = [] {
        return Game::Find<GachaMenuScene>() && Game::Find<GachaMenuScene>()->_banner_list->Current();
    };
    REQUIRE(lobby.Until(has_gachas));
    open();
    const auto& gachas = lobby.WaitForScreen<GachaMenuScene>(0);
    // It isn't enough that the menu opens: it has to show the gacha that belongs to the pressed
    // banner.
    CHECK(gachas._banner_list->Current()->Id() == 4);
    lobby.Press(0, *gachas._backButton->_button);

    lobby.Press(0, *lobby.WaitForScreen<MenuTopMain>(0).shop_button);
    const auto has_goods = [] {
        return Game::Find<ShopMenuScene>() && !Game::Find<ShopMenuScene>()->_list->Items().empty();
    };
    REQUIRE(lobby.Until(has_goods));
    open();
    const auto& shop = lobby.WaitForScreen<ShopMenuScene>(0);
    // The tab bar only knows a position, which the tabs table turns into a shop type. Opened from
    // the lobby, the shop has to start with the event goods.
    CHECK(ShopMenuScene::tabs[shop._tab_bar->GetIndex()] == ShopMenuScene::ShopType::Event);
    lobby.Press(0, *shop._backButton->_button);
    lobby.WaitForScreen<MenuTopMain>(0);
}

TEST_CASE(
    "if the server no longer lists an event, the player sees a message and returns to the home screen") {
    CoopLobby lobby(1);
    const auto& top = lobby.WaitForScreen<MenuTopMain>(0);
    // Replaced after the page has loaded, so that the lobby opens normally and only the press
    // below works with an event that the server doesn't list.
    GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id = 9999;
    lobby.Press(0, *top.solo_play_button);
    CHECK(lobby.WaitForWindow<CommonWindow>(0)._bodyLabel->text == "このイベントは終了しました。");
    lobby.Answer(0);
    CHECK(lobby.Until([] {
        return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
               SceneManager::Scene::Home;
    }));
}

TEST_CASE("tips and shop don't open in the co-op lobby while stages or rooms load") {
    CoopLobby lobby(1);
    auto& server = lobby.Server().api;
    // Both buttons are looked up once here and pressed again on later pages, so they have to
    // outlive the change of page.
    const auto& tips = *lobby.WaitForScreen<MenuTopMain>(0)._tipsButton->_button;
    const auto& gems = *lobby.Scene(0).stamina_info->ticket_info->_diaButton;
    // Presses `way`, which sends the request `asked`, and then tries both buttons while the reply
    // is held back. The final check watches for 1, less than the delay of 2, so it ends before the
    // page has loaded.
    const auto press_early = [&](const Behaviour& way, const char* asked) {
        // Earlier requests to the same path count too, so only an increase shows that this press
        // has sent one.
        const size_t before = server.CountRequests(asked);
        server.InjectFault({.path = asked, .delay = 2});
        lobby.Press(0, way);
        // Without this wait, the presses below could come before loading has begun.
        REQUIRE(lobby.Until([&] { return server.CountRequests(asked) > before; }));
        lobby.Press(0, tips);
        lobby.Press(0, gems);
        CHECK_FALSE(
            lobby.Until([] { return Game::Find<TipsWindow>() || Game::Find<GemShopMenuScene>(); }, 1));
    };
    // The order matters: this call leads to the list of stages, where the next one presses the
    // first stage.
    press_early(*lobby.WaitForScreen<MenuTopMain>(0).multi_play_button, "/coop/questList");
    press_early(*lobby.WaitForScreen<StageSelectMain>(0).stage_list->CellAt(0)->_button,
                "/coop/getPhotonAuthkey");
    // The tips button works only after the rooms have loaded.
    lobby.WaitForScreen<StageInfoMain>(0);
    lobby.Press(0, tips);
    lobby.WaitForWindow<TipsWindow>(0);
}

TEST_CASE("the cursor doesn't move when the banners of the co-op lobby finish loading") {
    CoopLobby lobby(1, 602);
    PlayerData().SetResLoginUtcTime(localserver::NowMilliseconds());
    GameDataAccessor::instance()->badge->info.emplace();
    // Holds the banners back, so that the cursor can be placed while the list is still empty.
    lobby.Server().api.InjectFault({.path = "/gacha/list", .delay = 2});
    auto& top = lobby.WaitForScreen<MenuTopMain>(0);
    Game& game = lobby.At(0);
    // Takes a direction and completes the name of the key: "up" becomes "<Keyboard>/upArrow".
    // MoveFocusTo uses it to steer the cursor.
    const auto press = [&](const char* way) {
        PressKey(game, fmt::format("<Keyboard>/{}Arrow", way).c_str());
    };
    auto& cursor = top.object().GetRequired<PageCursor>();
    press("up");
    REQUIRE(MoveFocusTo(&cursor, top.shop_button->object(), press));
    const auto& banners = top.event_banner_list_ctrl->_bannerList->object();
    // If the banners were already there, the test would pass without showing anything about their
    // arrival.
    REQUIRE_FALSE(banners.GetInChildren<BannerListCellView>());
    REQUIRE(lobby.Until([&] { return bool(banners.GetInChildren<BannerListCellView>()); }));
    // The focus could also change shortly after the cells appear, so some more frames pass before
    // the check.
    game.StepFrames(5);
    CHECK(cursor.Focused() == &top.shop_button->object());
    // The cursor is still on the shop button, yet this key has to open the gacha menu.
    PressKey(game, "<Keyboard>/n");
    CHECK(lobby.Until([] { return Game::Find<GachaMenuScene>() != nullptr; }));
}

TEST_CASE("an event's picture that failed to load is loaded again on return to the lobby's first page") {
    CoopLobby lobby(1);
    auto& top = lobby.WaitForScreen<MenuTopMain>(0);
    // The real picture has to arrive first. Otherwise it could load after the simulated failure
    // and hide a missing reload.
    REQUIRE(lobby.Until([&] { return top.top_image->Enabled(); }));
    // Simulate a picture that has failed to load.
    top.top_image->sprite = {};
    top.top_image->SetEnabled(false);
    lobby.Press(0, *top.multi_play_button);
    lobby.Press(0, *lobby.WaitForScreen<StageSelectMain>(0)._backButton->GetButton());
    lobby.WaitForScreen<MenuTopMain>(0);
    CHECK(lobby.Until([&] { return top.top_image->Enabled() && top.top_image->sprite; }));
}

TEST_CASE("arrow keys move the cursor from the room list's last button back to the first room") {
    CoopLobby lobby(1);
    auto& page = lobby.ChooseStage(0);
    // Fills the list directly, without rooms on the server. The names serve as the expected places
    // below.
    page.scroll_view->Set({{.name = "a"}, {.name = "b"}, {.name = "c"}});
    PressKey(lobby.At(0), "<Keyboard>/downArrow");
    const PageCursor& cursor = page.object().GetRequired<PageCursor>();
    // Wherever the key press above has moved the cursor, the steps below start from room "a".
    page.scroll_view->MoveCursor(0);
    // Each step continues from the place of the one before. Going up from "a" wraps round to
    // "Looks" and passes "Ways" to reach "c"; going down takes the same way back to "a".
    for (const auto& [key, place] : {std::pair("up", "Looks"),
                                     {"up", "Ways"},
                                     {"up", "c"},
                                     {"down", "Ways"},
                                     {"down", "Looks"},
                                     {"down", "a"}}) {
        PressKey(lobby.At(0), fmt::format("<Keyboard>/{}Arrow", key).c_str());
        // A room is recognised by the list among its parents and is compared by its own name. A
        // button is compared by the name of its parent object.
        const bool is_room = bool(cursor.Focused()->GetInParents<ItemListBase>());
        CHECK((is_room ? page.scroll_view->Current()->name : cursor.Focused()->Parent()->name) == place);
    }
}

TEST_CASE("after the rooms are reloaded, the cursor isn't on a room, so that none is joined by mistake") {
    CoopLobby lobby(3);
    for (const size_t host : {0, 1}) {
        lobby.ChooseStage(host);
        // Use up a random number: both games have the same seed, and would give their rooms the same number.
        if (host == 1) Random::Below(2);
        // Both rooms have the same password, so the one entered later is wrong for either of them.
        lobby.OpenRoom(host, "", "0417");
    }
    // Selects the third game, so that the gamepad is connected there.
    lobby.At(2);
    Input::ConnectGamepad(true);
    auto& page = lobby.ChooseStage(2);
    const PageCursor& cursor = page.object().GetRequired<PageCursor>();
    const auto press = [&](const char* button) {
        PressKey(lobby.At(2), fmt::format("<Gamepad>/{}", button).c_str());
        lobby.Step();
    };
    // The list keeps its own index apart from the page's focus. Index 0 therefore doesn't mean
    // that a room is focused: the focus has to be on the search button.
    const auto check = [&] {
        lobby.WaitForScreen<StageInfoMain>(2);
        CHECK(page.scroll_view->Items().size() == 2);
        CHECK(page.scroll_view->CursorIndex() == 0);
        CHECK(cursor.Focused() == &page.search_room_button->object());
    };
    // Moves away from the place that check expects, so that the next check proves that the cursor
    // was reset. Index 1 is the last of the two rooms.
    const auto go_to_last_room = [&] {
        press("dpad/down");
        press("dpad/down");
        CHECK(page.scroll_view->CursorIndex() == 1);
    };
    check();
    go_to_last_room();
    // This button reloads the rooms.
    press("buttonNorth");
    check();
    go_to_last_room();
    press("buttonSouth");
    // The password is wrong, so the rooms are shown again.
    auto& question = lobby.WaitForWindow<MultiplayInputPassward>(2);
    question.passward_input_field->SetText("0418");
    lobby.Press(2, *question._button2);
    check();
    // The same button asked for a room's password before. Now it has to open the search, because
    // no room has the focus.
    press("buttonSouth");
    lobby.WaitForWindow<MultiCoopSearchRoomWindow>(2);
}

TEST_CASE("arrow keys move the cursor from a co-op room's last button back to the first button") {
    CoopLobby lobby(2);
    lobby.ChooseStage(0);
    lobby.OpenRoom(0);
    lobby.ChooseStage(1);
    lobby.JoinRoom(1);
    auto& room = lobby.WaitForScreen<CreateTeamMain>(0);
    // The button to remove the other member becomes active only some time after that member has
    // joined, and the cursor's path below includes it.
    REQUIRE(lobby.Until([&] { return (lobby.At(0), room.teams[1]->expulsion_button->IsActive()); }));
    const PageCursor& cursor = room.object().GetRequired<PageCursor>();
    const auto press = [&](const char* key) {
        PressKey(lobby.At(0), fmt::format("<Keyboard>/{}Arrow", key).c_str());
    };
    const Ref<CustomButton> copy = room.room_copy_button, ready = room.preparation_button,
                            change = room.teams[0]->change_button,
                            profile = room.teams[1]->user_detail_button,
                            removal = room.teams[1]->expulsion_button;
    press("up");
    CHECK(cursor.Focused() == &ready->object());
    // The steps build on each other. The two directions aren't mirror images: left from `copy`
    // leads to `profile`, but right from `profile` passes `removal` before it gets to `copy`.
    for (const auto& [key, button] : {std::pair("right", change),
                                      {"right", profile},
                                      {"left", change},
                                      {"left", ready},
                                      {"left", copy},
                                      {"left", profile},
                                      {"right", removal},
                                      {"right", copy},
                                      {"down", ready},
                                      {"up", copy},
                                      {"up", change},
                                      {"down", copy}}) {
        press(key);
        CHECK(cursor.Focused() == &button->object());
    }

    for (const size_t member : {0, 1})
        lobby.Press(member, *lobby.Scene(member).create_team_main->preparation_button);
    const Ref<CustomButton> start = room.gamestart_button;
    REQUIRE(lobby.Until([&] { return (lobby.At(0), start->IsActiveAndInteractable()); }));
    // The cursor continues from `copy`, where the first table ended. Now that the battle can be
    // started, left from `copy` reaches `start`, which was passed over before.
    for (const auto& [key, button] :
         {std::pair("right", change), {"left", ready}, {"left", copy}, {"left", start}, {"left", removal}}) {
        press(key);
        CHECK(cursor.Focused() == &button->object());
    }
}

TEST_CASE("the first stage is selected whenever the player returns to the list of stages") {
    CoopLobby lobby(1);
    // Unlock the second stage by a victory in the first stage.
    lobby.Account(0).coop.history = {{60001, 1, true, 65, SystemUtility::GetUnixTime(), "team"}};
    lobby.Press(0, *lobby.WaitForScreen<MenuTopMain>(0).multi_play_button);
    // Opens the stage at index 1, so that a remembered position would differ from the index 0
    // expected below.
    lobby.Press(0, *lobby.WaitForScreen<StageSelectMain>(0).stage_list->CellAt(1)->_button);
    lobby.Press(0, *lobby.WaitForScreen<StageInfoMain>(0)._backButton->GetButton());
    CHECK(lobby.WaitForScreen<StageSelectMain>(0).stage_list->CursorIndex() == 0);
}
