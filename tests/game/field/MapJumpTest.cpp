/*
 * Plays through the ways a player changes fields: walking through exits, pressing a button at an
 * exit, fast travel, the map menu and the enemy list. Most tests start from a Wanderer, whose
 * constructor returns once field 1 is ready, then trigger a jump and use WaitForField to wait for
 * the arrival. They also cover what can collide with a field change, such as pop-ups, menus and
 * rank-up windows. Exits are created inactive, so a test must finish setting them up before it
 * activates them.
 */
#include "engine/physics/Physics.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/core/UIManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/MapjumpEvent.h"
#include "game/field/events/PlayerRankUpEvent.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldEvent.h"
#include "game/field/scene/MapJumpObjects.h"
#include "game/field/scene/MapMove.h"
#include "game/menus/field/EnemyListMenuScene.h"
#include "game/menus/field/MapMenuScene.h"
#include "game/ui/BackButton.h"
#include "game/ui/SuggestIcon.h"
#include "game/ui/TipsType.h"
#include "tests/support/Pad.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestWalk.h"

using namespace solvane;

namespace {

// A player who has no quests and stands in the first field.
struct Wanderer : QuestWalk {
    Wanderer() : QuestWalk({}) {
        // All buttons of the HUD are unlocked, and their tutorials are completed.
        for (TipsType tutorial : {TipsType::TutorialEnd, TipsType::TutorialFreeModeUI}) {
            // The tutorial goes into both the account and PlayerData, so that the two agree.
            account.info.tutorialFlagList.push_back(int(tutorial));
            PlayerData().tutorial.push_back(int(tutorial));
        }
        WaitForField(1);
    }

    // Arrival means more than the right field ID: the HUD must be idle, the player must exist and
    // no event may be running. The HUD is tested first because the other conditions use it. If the
    // player is already in the field, this returns after the 30 extra frames, so tests also use it
    // to show that the player stayed.
    void WaitForField(int field) {
        const auto is_there = [field] {
            const auto hud = PlayerUI::instance();
            return hud && hud->GetFieldID() == field && hud->visibility->IsWaiting() && Player() &&
                   !EventManager::instance()->CheckEvent();
        };
        if (!Until(is_there)) throw Error("the player does not come to the field {}", field);
        StepFrames(30);
    }
    static SceneObject* Player() { return PlayerUI::instance()->GetPlayerTransform(); }
    // Opens a menu over the field by clicking its button in the HUD.
    template <class Menu> Menu& Open(const Ref<CustomButton>& button) {
        fingers.Click(*button);
        return WaitForMenu<Menu>();
    }
    // Waits until the menu can be used.
    template <class Menu> Menu& WaitForMenu() {
        const auto is_open = [] {
            const auto* menu = Find<Menu>();
            // A menu without a CanvasGroup never counts as open, so waiting for one ends in the
            // error below. The word "template" is needed because the menu's type depends on the
            // template parameter.
            const auto buttons = menu ? menu->object().template Get<CanvasGroup>() : nullptr;
            return buttons && !buttons->held;
        };
        if (!Until(is_open)) throw Error("the menu doesn't open");
        return *Find<Menu>();
    }
    // Places the player directly, without walking and without advancing a frame. An exit can
    // notice the player only when the test lets frames pass afterwards.
    static void Put(glm::vec3 place) {
        PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(place);
    }

    template <class Way> static Way& Add(glm::vec3 place, int field) {
        SceneObject& way = EventManager::instance()->field_event->object().AddChild("Way");
        // The object stays inactive while its parts are added, so the caller can still set fields
        // such as map_in_parameter before activation makes the exit read them.
        way.SetActive(false);
        way.transform.SetPosition(place);
        auto& volume = way.Add<BoxCollider>();
        volume.trigger = true;
        // The box reaches one unit from its centre along each axis. An exit at z = 6 covers z from
        // 5 to 7, so a player put at z = 5.5 stands inside it.
        volume.size = {2, 2, 2};
        Way& made = way.Add<Way>();
        made.next_field_id = field;
        made.next_start_index = 1;
        return made;
    }
};

// Jump points in the small fields of QuestWalk.
constexpr const char* jumpPoints = "id,map2dId,nameId,charaPosX,charaPosY,charaPosZ,charaDirection\n"
                                   "101,1,MAP_JUMP_POINT_101,3,0,4,0\n"
                                   "201,2,MAP_JUMP_POINT_201,-4,0,6,90\n";

// Allows for small shifts of less than one unit. Height counts too: a player left hanging 2 units
// above the expected place is not there.
bool IsAt(glm::vec3 place) { return glm::distance(Wanderer::Player()->transform.Position(), place) < 1; }

}

TEST_CASE("a player who walks through a field's exit arrives in the neighbouring field") {
    Wanderer game;
    auto& closed = Wanderer::Add<MapJumpEventObject>({8, 1, 8}, 1035);
    auto& way = Wanderer::Add<MapJumpEventObject>({0, 1, 6}, 2);
    // The goal lies beyond the exit, which is at z = 6, while map_in_parameter holds the place in
    // the new field where the player must end up.
    way.map_out_goal_pos = {0, 0, 9};
    way.map_in_parameter = {true, {9, 0, 5}};
    closed.object().SetActive(true);
    way.object().SetActive(true);
    // The exit to field 1035 must switch itself off during activation, before any frame is played.
    // It also leaves no marker, so the list below holds one entry and not two.
    CHECK_FALSE(closed.object().IsActive());
    CHECK(EventManager::instance()->mapjump_marker_position_list.size() == 1);
    game.StepFrames(30);
    REQUIRE(Game::Find<MapChangeIcon>());

    Wanderer::Put({0, 0, 5.5f});
    REQUIRE(game.Until([] { return Game::Find<MapMove>(); }));
    game.WaitForField(2);
    CHECK_FALSE(Game::Find<MapMove>());
    // The count covers the whole test, so an exit that sent its request twice would raise it above
    // 2.
    CHECK(game.server.api.CountRequests("/quest/fieldmove") == 2);
    // The player may still be walking in when the field counts as ready, so this waits for the
    // place instead of checking it once.
    CHECK(game.Until([] { return IsAt({9, 0, 5}); }));
}

TEST_CASE("while a pop-up is open, a field's exit doesn't take the player to the next field") {
    Wanderer game;
    Wanderer::Add<MapJumpEventObject>({0, 1, 6}, 2).object().SetActive(true);
    game.StepFrames(30);
    // Put the player into the exit. Before the field changes, press the HUD's home button, which opens a
    // question.
    Wanderer::Put({0, 0, 5.5f});
    PlayerUI::instance()->PushActionButton(ButtonActionMapping::Hume);
    const auto& question = game.WaitForWindow<CommonWindow>();
    // Gives the exit time to start a field change. The idle fade afterwards shows that it didn't.
    game.StepFrames(60);
    CHECK(UIManager::instance()->GetFadeState() == Fade::State::Idle);
    game.fingers.Click(*question._button1);
    // The player hasn't moved since the question opened, so the exit must also react to someone
    // who is already standing in it.
    game.WaitForField(2);
}

TEST_CASE("no menu opens before the new field is visible") {
    Wanderer game;
    EventData jump("map jump");
    jump.field_id = 2;
    EventManager::instance()->CreateEvent<MapjumpEvent>(jump);
    // Wait for the old player to disappear first. Otherwise the next condition could already be
    // true in the old field.
    REQUIRE(game.Until([] { return !Wanderer::Player(); }));
    REQUIRE(game.Until([] { return Wanderer::Player() && CustomButton::InputEnabled(); }));
    REQUIRE(UIManager::instance()->GetFadeState() == Fade::State::Fade);
    // This press must do nothing. If it opened a menu, an event would be running and WaitForField
    // would not finish. The same press after the arrival does start an event.
    PlayerUI::instance()->PushActionButton(ButtonActionMapping::Hume);
    game.WaitForField(2);
    PlayerUI::instance()->PushActionButton(ButtonActionMapping::Hume);
    CHECK(EventManager::instance()->CheckEvent());
}

TEST_CASE("if the player's rank rises while a field is loading, a window announces the new rank") {
    Wanderer game;
    UseMasterContent({"PlayerRankMaster"});
    const Ref<PlayerUI> before = PlayerUI::instance();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    // A new HUD means that the field is being rebuilt but isn't ready yet, which is the moment
    // this test needs. The first half of the condition keeps a missing HUD from counting as a new
    // one.
    REQUIRE(game.Until([&] { return PlayerUI::instance() && PlayerUI::instance() != before; }));
    // Forget lets the event run by itself, so that the test can go on and click the window the
    // event opens.
    PlayerRankUpEvent::Create({90, 110}).Forget();
    game.WaitForWindow<PlayerRankUp>();
    // While the field is being built, some clicks are ignored, so click until the window closes.
    REQUIRE(game.Until([&] {
        const auto* news = Game::Find<PlayerRankUp>();
        if (news) game.fingers.Click(*news->_screenButton);
        return !news;
    }));
    game.WaitForField(1);
}

TEST_CASE("if the game returns to the title screen while a field loads, the field's exits stay inactive") {
    const Playground field;
    // This has to exist before the exit is added, to catch the errors logged while the exit
    // starts.
    const LoggedErrors errors;
    CHECK_FALSE(Scene::FindOpen("Field")->Add("Exit").Add<MapJumpEventObject>().IsActive());
    CHECK(errors.texts == std::vector<std::string>());
}

TEST_CASE("at an exit with an icon, the player presses the interaction button to leave the field") {
    Wanderer game;
    auto& way = Wanderer::Add<MapJumpPointObject>({0, 1, 6}, 3);
    way.icon_addresable_name = "UI/Suggest/CheckPointIcon";
    way.object().SetActive(true);
    Wanderer::Put({0, 0, 5.5f});
    // The exit must notice the player before the button is pressed, so some frames have to pass
    // first.
    game.StepFrames(30);
    EventManager::instance()->Reaction(ButtonActionMapping::Check);
    game.WaitForField(3);
    // The exit was given no arrival place of its own, only field 3 and start index 1.
    CHECK(IsAt({5, 0, 5}));
}

TEST_CASE("a gamepad can close a rank-up window that appeared while the field was loading") {
    Wanderer game;
    UseMasterContent({"PlayerRankMaster"});
    Pad pad(game);
    const Ref<PlayerUI> before = PlayerUI::instance();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    REQUIRE(game.Until([&] { return PlayerUI::instance() && PlayerUI::instance() != before; }));
    PlayerRankUpEvent::Create({90, 110}).Forget();
    const Ref<PlayerRankUp> popup = &game.WaitForWindow<PlayerRankUp>();
    // The window is left open until the player exists and the fade has ended, so the press below
    // meets a window that has outlasted the loading.
    REQUIRE(game.Until(
        [] { return Wanderer::Player() && UIManager::instance()->GetFadeState() == Fade::State::Idle; }));
    game.StepFrames(60);
    pad.Press("buttonSouth");
    // The reference becomes empty when the window is destroyed.
    CHECK(game.Until([&] { return !popup; }));
    game.WaitForField(1);
    // Closing the window must also hand the gamepad back to the field's controls.
    CHECK(SolvaneActionsAssessor::instance()->GetCurrentActionMapID() ==
          SolvaneActionsAssessor::ActionMapID::Main);
}

TEST_CASE(
    "after fast travel from the map, the player stands at the destination and faces the set direction") {
    Wanderer game;
    EventData jump("map jump");
    jump.field_id = 1;
    jump.position_x = 4;
    // This height is above the ground, but the player must stand on the ground.
    jump.position_y = 2;
    jump.position_z = -3;
    jump.rotation = 90;
    jump.map_warp_2d = true;
    EventManager::instance()->CreateEvent<MapjumpEvent>(jump);
    // The destination is the field the player is already in, so these frames let the jump begin
    // before WaitForField looks for the arrival.
    game.StepFrames(5);
    game.WaitForField(1);
    CHECK(IsAt({4, 0, -3}));
    // A rotation of 90 degrees turns the player from +z to +x. For directions of length 1, a
    // distance of 0.1 allows an error of nearly 6 degrees.
    CHECK(glm::distance(Wanderer::Player()->transform.Forward(), glm::vec3(1, 0, 0)) < 0.1f);
}

TEST_CASE("the map menu moves the player only if the player chooses a place and confirms") {
    // doctest runs the test from the top for each SUBCASE, so the three cases don't share a player
    // or a menu.
    Wanderer game;
    SetMasterRows("MapJumpPointMaster", jumpPoints);
    Wanderer::Put({1, 0, 2});
    game.StepFrames(5);
    // Without the written return type, the lambda would return the menu by value and not by
    // reference.
    const auto open = [&]() -> MapMenuScene& {
        return game.Open<MapMenuScene>(PlayerUI::instance()->buttons->minimap);
    };
    SUBCASE("if the player closes the menu after choosing a place, the player stays in the field") {
        MapMenuScene& menu = open();
        game.fingers.Click(*menu._map_list->CellAt(1)->_button);
        game.fingers.Click(*menu._backButton->_button);
        REQUIRE(game.Until([] { return !Game::Find<MapMenuScene>(); }));
        game.WaitForField(1);
        // This place is no jump point. The nearest one in field 1, at {3, 0, 4}, is about 2.8
        // units away, so a jump to it would fail the check.
        CHECK(IsAt({1, 0, 2}));
    }
    SUBCASE("if the player confirms a place in another field, the player arrives at that place") {
        MapMenuScene& menu = open();
        CHECK(menu._map_list->Current()->is_player);
        game.fingers.Click(*menu._map_list->CellAt(1)->_button);
        game.fingers.Click(*menu._move_button);
        game.WaitForField(2);
        // These are the coordinates of jump point 201, which lies in field 2.
        CHECK(IsAt({-4, 0, 6}));
    }
    SUBCASE("when the map menu opens at the field's edge, the player can close the menu and stay") {
        // An exit whose next field is 0 opens the map menu instead of leading to a neighbouring
        // field.
        auto& way = Wanderer::Add<MapJumpEventObject>({0, 1, 8}, 0);
        way.object().SetActive(true);
        // The second round shows that the exit still works after the menu was closed once.
        for (int i = 0; i < 2; ++i) {
            Wanderer::Put({0, 0, 8});
            game.fingers.Click(*game.WaitForMenu<MapMenuScene>()._backButton->_button);
            REQUIRE(game.Until([] { return !Game::Find<MapMenuScene>(); }));
            game.WaitForField(1);
            // The exit covers z from 7 to 9, so the player has to leave it here for the next round
            // to be a new entry.
            Wanderer::Put({0, 0, 0});
            game.StepFrames(10);
        }
    }
}

TEST_CASE("the player can pay gems to bring back a defeated enemy, and then travel to the enemy's place") {
    Wanderer game;
    SetMasterRows("MapJumpPointMaster", jumpPoints);
    UseMasterContent({"SettingMaster"});
    game.account.info.stone = {.paidStone = 100, .freeStone = 4};
    // The enemy stays away for five minutes (300000 ms), long enough not to return by itself
    // during the test.
    game.account.field.away = {{2002, localserver::NowMilliseconds() + 300000}};
    // The account was changed after the game had started, so the client has to fetch the gems and
    // the defeated enemy.
    Refresh(game);
    const auto open = [&]() -> MainEnemyListMenuScene& {
        return game.Open<MainEnemyListMenuScene>(PlayerUI::instance()->buttons->enemy);
    };
    // If the player only looks at the list, the field isn't loaded again.
    const Ref<SceneObject> player = Wanderer::Player();
    game.fingers.Click(*open()._backButton->_button);
    REQUIRE(game.Until([] { return !Game::Find<MainEnemyListMenuScene>(); }));
    game.WaitForField(1);
    CHECK(player);
    auto& menu = open();
    const auto& enemies = menu._list->Items();
    const auto gone = std::ranges::find_if(enemies, [](const auto& enemy) { return enemy.IsWaiting(); });
    REQUIRE(gone != enemies.end());
    CHECK(gone->generateId == 2002);
    // Moves the list's cursor to the enemy, so that CursorIndex below gives the cell to click.
    menu._list->MoveTo(2002);
    game.StepFrames(5);
    game.fingers.Click(*menu._list->CellAt(menu._list->CursorIndex())->_button);
    game.fingers.Click(*game.WaitForWindow<EnemyRepopPopup>()._button2);
    auto& result = game.WaitForWindow<EnemyRepopResultPopup>();
    CHECK(game.account.field.away.empty());
    // The 4 free gems are spent first. The paid ones are compared with the account, so the test
    // doesn't depend on the price.
    CHECK(PlayerData().free_stone == 0);
    CHECK(PlayerData().paid_stone == game.account.info.stone.paidStone);
    game.fingers.Click(*result._button2);
    game.WaitForField(2);
    // The player arrives at jump point 201 in field 2.
    CHECK(IsAt({-4, 0, 6}));
}
