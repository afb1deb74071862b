/*
 * Photographs the multiplayer screens: the lobby from the quest list to a room with two members, a
 * test session, and the selection menu. BeginAnew gives the first two a fresh player with full
 * content, and ShownPage holds the clicks back until a page accepts input. The second member of
 * the room is spawned locally in the host's own session, so no other client has to join.
 */
#include "game/data/GameDataAccessor.h"
#include "game/devtools/multiplayer/MultiplayCreateTeam.h"
#include "game/devtools/multiplayer/MultiplayGame.h"
#include "game/devtools/multiplayer/MultiplayQuestList.h"
#include "game/devtools/multiplayer/MultiplaySelectMenuScene.h"
#include "game/devtools/multiplayer/MultiplayStageDetail.h"
#include "game/devtools/multiplayer/MultiTestScene.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/menus/RoomPopups.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

// Creates a new player past the tutorials. The downloaded version is set to the one the server
// reports, so that the two agree.
static void BeginAnew(Gallery& gallery) {
    UseAllMasterContent();
    CompleteTutorials(NewPlayer(gallery.game));
    Refresh(gallery.game);
    PlayerData().version.SetDownloadedVersion(gallery.game.server.api.resourceVersion);
}

// Waits until a page of this class can be used.
template <class Page> static Page& ShownPage(Gallery& gallery) {
    const auto is_there = [] {
        // The page must exist, must not be busy, and input must be enabled in general. A click
        // before that could be lost.
        const auto* page = Game::Find<Page>();
        return page && !page->IsBusy() && CustomButton::InputEnabled();
    };
    REQUIRE(gallery.game.Until(is_there));
    // These extra frames let the page settle. It is looked up again afterwards instead of being
    // kept from the wait.
    gallery.game.StepFrames(40);
    return *Game::Find<Page>();
}

static const Exhibit lobby("multiplay-lobby", [](Gallery& gallery) {
    Game& game = gallery.game;
    BeginAnew(gallery);
    const ShownScene shown(gallery, "Assets/Scenes/Multiplay");
    auto& quests = ShownPage<MultiplayQuestList>(gallery);
    game.StepFrames(60);
    gallery.Take("quests");
    game.fingers.Click(*quests.quest_list->CellAt(0)->_button);
    auto& rooms = ShownPage<MultiplayStageDetail>(gallery);
    gallery.Take("no-room");
    // Creating a team first opens a window with conditions. Its second button confirms them, and
    // only then does the team page appear, on which the session below depends.
    game.fingers.Click(*rooms.create_team);
    game.fingers.Click(*game.WaitForWindow<MultiplayConditionSetting>()._button2);
    ShownPage<MultiplayCreateTeam>(gallery);
    MultiplayGame& session = *MultiplayGame::Current();
    auto& guest = session.runner().Spawn<MultiplayPlayer>(session.player_prefub);
    // The guest starts as a copy of the host's own entry, so all fields not set below hold usable
    // values. A different id, name and style make it another player.
    auto brought = session.Members().front();
    brought.user_id = "guest";
    brought.user_name = "みなと";
    brought.style_id = 2001;
    guest.network_player_parameter = {brought};
    // The guest is marked as ready and then put into slot 1 of the session's players, next to the
    // host. The 60 frames after that let the page show it.
    guest.preparation_state = true;
    (*session.Players)[1] = &guest;
    game.StepFrames(60);
    gallery.Take("room");
});

static const Exhibit sessions("multi-test", [](Gallery& gallery) {
    Game& game = gallery.game;
    BeginAnew(gallery);
    const ShownScene shown(gallery, "Assets/Scenes/MultiTest");
    game.StepFrames(10);
    Game::Find<MultiTestScene>()->PushCreateSession();
    // The session is created over several frames, so the picture has to wait for the room.
    REQUIRE(game.Until([] { return MultiManager::instance()->GetRoom(); }));
    game.StepFrames(10);
    gallery.Take("session");
});

static const Exhibit selectMenu("multiplay-select", [](Gallery& gallery) {
    // All buttons of this menu lead to other scenes, so the test that presses every button skips it.
    if (gallery.visit) return;
    const ShownScene shown(gallery, "Assets/Scenes/Menu/MultiplaySelectMenu");
    // Called only for its wait, so the returned page isn't needed.
    ShownPage<MultiplaySelectMenuScene>(gallery);
    gallery.Take("menu");
});
