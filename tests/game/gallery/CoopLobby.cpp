/*
 * Walks through the co-op screens as a player would and takes a picture at each stop: top page,
 * stages, rooms, search and team. The main exhibit drives one running scene, so its steps build on
 * each other, and ShownPage is the wait between a click and the use of the page it leads to.
 * Banners, listed rooms and the second team member are put straight into the screens or the room
 * object. Two short exhibits at the end open a single popup each through ShowPopup.
 */
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/RoomSearch.h"
#include "game/multiplayer/lobby/StageInfoMain.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/ui/BannerList.h"
#include "game/ui/EventBannerListCtrl.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

// Waits until this screen can be used.
template <class Screen> static Screen& ShownPage(Gallery& gallery) {
    // Existing is not enough: the page must also have finished its work and buttons must accept
    // input, or the next click could be lost.
    const auto is_there = [] {
        const auto* page = Game::Find<Screen>();
        return page && !page->IsBusy() && CustomButton::InputEnabled();
    };
    REQUIRE(gallery.game.Until(is_there));
    gallery.game.StepFrames(40);
    return *Game::Find<Screen>();
}

static SessionInfo SomeRoom(const char* number, const char* host, int condition, std::vector<int> styles,
                            const char* password = "") {
    // Pads the list with zeros, because s0 to s2 are read by index below: {3001} becomes 3001, 0,
    // 0. A fourth style would be cut off.
    styles.resize(3);
    return {.name = number,
            .properties = {{"cd", condition},
                           {"un", host},
                           {"s0", styles[0]},
                           {"s1", styles[1]},
                           {"s2", styles[2]},
                           {"po", 2480},
                           {"pw", password}}};
}

namespace {
// Ties the menu light to a scope. The lobby exhibit declares it before its ShownScene, so it is
// destroyed after that object, and the light goes back to TITLE2 last.
struct MenuLight {
    MenuLight() { Light(SceneManager::Scene::MULTI_COOP); }
    ~MenuLight() { Light(SceneManager::Scene::TITLE2); }
    static void Light(SceneManager::Scene scene) {
        MenuLightController::instance()->SetRootSceneLightEnabled(scene);
    }
};
}

static const Exhibit lobby("coop-lobby", [](Gallery& gallery) {
    Game& game = gallery.game;
    auto& account = NewPlayer(game);
    account.info.userData.userName = "さくら町の一番星ハル";
    CompleteTutorials(account);
    Refresh(game);
    PlayerData().res_login_utc_time = FromJapanTime({2026, 12, 24, 18});
    UseAllMasterContent();
    PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
    GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id = 602;
    const MenuLight light;
    const ShownScene shown(gallery, "Assets/Scenes/MultiCoop");
    auto& top = ShownPage<MenuTopMain>(gallery);
    game.StepFrames(60);
    gallery.Take("top");
    // Forget drops the result of Initialize, so nothing here waits for the banners; the 60 frames
    // below give them time to appear.
    top.event_banner_list_ctrl->_bannerList
        ->Initialize({{.banner_image_id = "GachaBanner_4", .name_id = "BANNER_NAME_1"},
                      {.banner_image_id = "Banner_Help_1", .name_id = "BANNER_NAME_4"}},
                     {})
        .Forget();
    game.StepFrames(60);
    gallery.Take("banners");
    game.fingers.Click(*top.multi_play_button);
    auto& stages = ShownPage<StageSelectMain>(gallery);
    gallery.Take("stages");
    game.fingers.Click(*stages.stage_list->CellAt(0)->_button);
    auto& rooms = ShownPage<StageInfoMain>(gallery);
    gallery.Take("no-room");
    // The three rooms differ in condition (0, 90000 and 500) and in styles (two, one and three),
    // and the last one alone has a password.
    rooms.scroll_view->Set({SomeRoom("4f2a91", "さくら町の一番星ハル", 0, {1001, 2001}),
                            SomeRoom("b07c3e", "みなと", 90000, {3001}),
                            SomeRoom("19d5aa", "そら", 500, {2002, 1002, 4001}, "*")});
    game.StepFrames(10);
    gallery.Take("rooms");
    game.fingers.Click(*rooms.search_room_button);
    auto& search = game.WaitForWindow<MultiCoopSearchRoomWindow>();
    // This is the number of the first room above, but that room was put just into the list view,
    // so the search ends without a hit.
    search.passward_input_field->SetText("4f2a91");
    game.fingers.Click(*search._button2);
    ShownPage<StageInfoMain>(gallery);
    gallery.Take("not-found");
    game.fingers.Click(*rooms.create_team_button);
    game.fingers.Click(*game.WaitForWindow<MultiplayConditionSetting>()._button2);
    ShownPage<CreateTeamMain>(gallery);
    MultiRoom& room = *MultiManager::instance()->GetRoom();
    // A copy of the first member, so the changes below leave the original alone and the fields not
    // set here keep its values.
    auto guest = (*room.Party)[0];
    guest.user_id = "guest";
    guest.user_name = "みなと";
    // Choose a style with a bonus in this event, so that the picture shows the bonus badges.
    guest.style_id = 4001;
    room.AddParty(guest);
    // Finds the guest by the user id set above, so it has to follow AddParty.
    room.SetReady("guest", true);
    game.StepFrames(60);
    gallery.Take("team");
});

template <class Popup> static void ShowPopup(Gallery& gallery) {
    LoadTexts(gallery, {"Multiplay"});
    auto& popup = gallery.AddWindow<Popup>(Popup::address);
    popup.Initialize(WindowInitDataBase());
    popup.Open();
}
static const Exhibit search("coop-search", &ShowPopup<MultiCoopSearchRoomWindow>);
static const Exhibit channels("coop-channels", &ShowPopup<MultiCoopChannelMenu>);
