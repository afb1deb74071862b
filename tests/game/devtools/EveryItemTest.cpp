/*
 * Uses the debug menu and the console commands as a whole and checks that the game survives them.
 * DeveloperGame lists the menu's items by their names, presses Enter on each, runs the commands
 * with prepared arguments and then lets the player walk. The same round is made in a field, in a
 * battle and in a story, and logged errors fail the test. The remaining tests follow the jumps
 * between scenes, from the field and from the title screen, and wait for each scene to be ready
 * before going on.
 */
#include "engine/input/Input.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/devtools/console/DebugCommand.h"
#include "game/devtools/debug_menu/MenuView.h"
#include "game/devtools/DebugMenu.h"
#include "game/devtools/DebugStoryEvent.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/menus/home/HomeGachaInfoWindow.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMaskOrganizer.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/FreeField.h"
#include "tests/support/MasterContent.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;
using debug_menu::Group;

namespace {

using Path = std::vector<std::string>;

// A game in a free field whose debug menu can be used by name. A Path holds the names from the top
// page down to the item, such as the scene jumps, the stories and one story's number.
struct DeveloperGame : FreeField {
    // Loads only the tables listed here and fixes the login time, so the tests don't depend on the
    // day they run. SetMenu comes last, when the tables and the player's data are in place.
    DeveloperGame() {
        UseMasterContent({"FreeModeStartingMaster", "AdventureScriptMaster", "AdventureBGImageMaster",
                          "AdventureStillMaster", "AdventureMovieMaster", "FreeTalkMaster",
                          "FreeNpcSeamlessGroupMaster", "AchievementMaster", "DailyQuestMaster",
                          "GenerateDynamicPointMaster"});
        PlayerData().res_login_utc_time = FromJapanTime({2026, 6, 1});
        // Mark this tutorial as finished. Otherwise it would interrupt the player's walks whenever a
        // character is near.
        PlayerData().tutorial.push_back(int(TipsType::FreeNpc));
        host.SetMenu(SceneManager::Scene::MAIN);
    }

    // Uses the server's present time, on which seasons and events depend.
    void LiveToday() {
        // An empty value releases the fixed clock. The login time set by the constructor is
        // replaced as well, so both follow the server, and then the complete content is loaded
        // instead of the short list.
        SetFixedGameTime({});
        PlayerData().SetResLoginUtcTime(server.Now());
        UseAllMasterContent();
    }

    // Collects the items of a page and its subpages, except for pages that lead to other scenes. These have
    // tests of their own.
    static void Collect(const Group& page, const Path& above, std::vector<Path>& items) {
        for (const auto& item : page.items()) {
            // Each item gets its own copy of the path, so names of neighbours don't mix.
            Path path = above;
            path.push_back(item->name);
            // The check comes before the descent, so everything below these two pages is left out
            // too.
            if (item->name == "シーンジャンプ" || item->name == "フリーモードへ") continue;
            // A page is not an item itself: only what lies below it is collected, and an empty
            // page adds nothing.
            if (const auto* below = dynamic_cast<const Group*>(item.get()))
                Collect(*below, path, items);
            else
                items.push_back(path);
        }
    }

    // Walks down the path, selects the last name and presses Enter as a player would. The path
    // must not be empty, and each name before the last must belong to a page.
    void Use(const Path& path) {
        host.MenuOpen();
        // Starts from the top page each time, because an item used earlier may have rebuilt the
        // menu.
        std::shared_ptr<Group> page = menu.root().shared_from_this();
        for (size_t i = 0; i + 1 < path.size(); ++i)
            page = std::static_pointer_cast<Group>(page->FindItem(path[i]));
        menu.SetCurrent(page);
        page->Select(page->FindItem(path.back()).get());
        // The menu needs frames to show the page before the key arrives, and more frames
        // afterwards to run the item.
        StepFrames(2);
        PressKey(*this, "<Keyboard>/enter");
        StepFrames(2);
        // Some items close the menu themselves and others leave it open. Closing it here lets the
        // game's time run again and gives the next item the same start.
        if (host.IsOpen()) host.MenuClose();
        StepFrames(3);
    }

    void UseEverything() {
        // The list is complete before the first item is used, and it holds names rather than
        // items, so it stays valid if the menu is rebuilt on the way.
        std::vector<Path> items;
        Collect(menu.root(), {}, items);
        // Without this check, an empty list would pass the loop unnoticed.
        CHECK(items.size() > 100);
        for (const Path& path : items) {
            CAPTURE(path.front());
            CAPTURE(path.back());
            Use(path);
            // The open menu stops time, so any other value would mean that the item left the game
            // halted or at a changed speed.
            CHECK(Time::Scale() == 1);
        }
    }

    // Runs one console line and returns whether it reported success. A reported failure and a
    // missing report both come back as false.
    bool Order(const std::string& line) {
        // Stays empty until the command reports, which tells "not yet" from "failed" while
        // waiting.
        std::optional<bool> result;
        host.ComandFunc(line, [&](bool is_done) { result = is_done; });
        // Wait for the result, because some commands load something first. Give up after 60 frames, because
        // other commands never report a result.
        for (int i = 0; i < 60 && !result; ++i)
            StepFrames(1);
        return result.value_or(false);
    }

    // Runs every command with all its kinds of arguments. With arguments marked "!", the command must fail.
    // With arguments marked "?", the command never reports whether it succeeded.
    void OrderEverything(bool is_checked) {
        using Lines = std::vector<const char*>;
        // An empty text runs the command without arguments. "!99.5" for ChangeBattleTimer means
        // that the line "ChangeBattleTimer 99.5" must fail.
        const std::map<std::string_view, Lines> lines = {
            {"BattleForceDown", {"", "0", "1", "5"}},
            {"BattleForceEnd", {""}},
            {"CanvasOrderInLayerLog", {""}},
            {"ChangeBattleTimer", {"!", "!99.5"}},
            {"ChangeBloomDownScale", {"", "0"}},
            {"ChangeBloomMaxIterations", {"1", "20", ""}},
            {"ChangeFlickData", {"!1 2", "6 30.5 45 2"}},
            {"ChangeMSAA", {"!", "3", "4"}},
            {"ChangeRenderScale", {"!", "0.5", "1"}},
            {"ChangeResourceVersion", {""}},
            {"ChangeScreenResolution", {"!800", "1280 720"}},
            {"ChangeSkillSet", {"!", "!987654", "1001", "1001 1001"}},
            {"ColliderVisible", {"", "1 0", "0"}},
            {"DPSCheck", {"?30 1", "?", "?30"}},
            {"DPSTimerReset", {""}},
            {"EnabledPostEffect", {"1", ""}},
            {"EnemyInvisible", {"0"}},
            {"EnemyStautsVisible", {"?1", "?"}},
            {"ForceConnectError", {""}},
            {"ForceRareDrop", {""}},
            {"GuardGauge", {"", "1", "2"}},
            {"LimLight", {"1 0", "1", "!1", ""}},
            {"MultiplayOpen", {"", "0"}},
            {"OverrideFieldId", {"", "1", "987654", "3 1"}},
            {"PartyForceBattleMode", {"1", "0"}},
            {"PlayerDead", {""}},
            {"PlayerHP", {"!", "50 1", "50"}},
            {"PlayerInvincible", {"", "0"}},
            {"SetSkillAction", {"!", "!987654", "10011", "10011,10012"}},
            {"SkillAction", {"!", "6"}},
            {"SpawnEnemy", {"!", "501"}},
            {"SpecialGaugeMax", {"", "1", "2"}},
            {"TeamAttackGaugeMax", {""}},
            {"TrackAttributionEvent", {"!", "1", "0 480.5 JPY"}},
            {"VisibleBackground", {"0", ""}},
            {"VisibleBatcherProfiler", {"?", "?", "?0", "?1 1", "?1 0"}}};
        // The loop goes over the registered commands, not over the table. A new command without an
        // entry therefore stops the test here until arguments are added for it.
        for (const auto* command : debug_menu::command::DebugCommand::All()) {
            REQUIRE(lines.contains(command->name));
            // The words are a copy of the view, so cutting off the mark doesn't change the table.
            for (std::string_view words : lines.at(command->name)) {
                const bool fails = words.starts_with('!'), is_silent = words.starts_with('?');
                if (fails || is_silent) words.remove_prefix(1);
                // No blank is added without arguments, so the line is then just the command's
                // name.
                const std::string line =
                    fmt::format("{}{}{}", command->name, words.empty() ? "" : " ", words);
                CAPTURE(line);
                // No battle can begin during another battle, a story or an event.
                const bool is_refused = line == "SpawnEnemy 501" && !IsPeace();
                // Success is expected only if no mark and no running battle, story or event speaks
                // against it. In a quiet field "SpawnEnemy 501" must give true, and during a
                // battle false.
                CHECK(Order(line) == (!fails && !is_silent && !is_refused));
                // ChangeResourceVersion makes the downloaded data outdated. Restore the version, or the game
                // would ask for a download.
                PlayerData().version.SetDownloadedVersion(server.api.resourceVersion);
            }
            // Checking after each command names the guilty one. In a battle or a story this must
            // be off, because CheckPlayable would bring either to its end.
            if (is_checked) {
                CAPTURE(command->name);
                CheckPlayable();
            }
        }
    }

    // True only if nothing holds the player: no battle, no story, no event, the field's display is
    // at rest and the player's character can move freely. It needs a loaded field, as it uses
    // PlayerUI without asking whether it exists.
    bool IsPeace() const {
        return !BattleManager::instance()->IsBattle() && !AdventureManager::instance() &&
               !EventManager::instance()->CheckEvent() && PlayerUI::instance()->visibility->IsWaiting() &&
               PlayerUI::instance()->GetPlayerController()->IsLocomotionState();
    }
    // Brings whatever is running to its end and then proves that the player can walk. The battle
    // and story tests rely on the first half to finish what they began.
    void CheckPlayable() {
        // The effects of a command may begin only some frames later.
        StepFrames(10);
        // Called again and again while waiting. During a battle it asks for the battle's end, and
        // it plays on through stories and events. Outside a battle it resets the request, so it
        // can't end the next battle at once.
        const auto is_free = [&] {
            GameDataAccessor::instance()->temp->debug_parameter.battle_end =
                BattleManager::instance()->IsBattleState();
            if (!IsPeace()) PlayQuest(*this, 0);
            return IsPeace();
        };
        REQUIRE(Until(is_free, 120));
        // Move the player away from characters that the commands have created.
        GoTo({0, 0, 12});
        StepFrames(2);
        // Taken after the move has settled, or the jump itself could count as walking.
        const glm::vec3 before = PlayersPlace();
        // A character may stand in the player's way, so try all directions.
        for (const char* key : {"<Keyboard>/w", "<Keyboard>/d", "<Keyboard>/s", "<Keyboard>/a"}) {
            engine::Input::Set(key, 1);
            StepFrames(60);
            engine::Input::Set(key, 0);
            // One free direction is enough. The distance is measured from the first place, not
            // from where the previous key led.
            if (glm::distance(PlayersPlace(), before) > 1) return;
        }
        // Reached only if all four directions failed. It marks the test as failed but lets it go
        // on, so later commands are still tried.
        FAIL_CHECK("the player can't walk");
    }

    // Must stay before the menu, which is initialised from it.
    DebugMenu& host = *DebugMenu::instance();
    debug_menu::view::Menu& menu = *host.menu_;
};

}

TEST_CASE("after all debug menu items and commands were used in a field, the player can still walk") {
    DeveloperGame game;
    LoggedErrors errors;
    // Commands come first, with a check after each. The menu's items follow in one run and are
    // checked together at the end.
    game.OrderEverything(true);
    game.UseEverything();
    game.CheckPlayable();
    // This message is expected: some items and commands create what exists already.
    std::erase_if(errors.texts,
                  [](const std::string& text) { return text.starts_with("すでに生成している"); });
    CHECK(errors.texts.empty());
}

TEST_CASE("after all debug menu items and commands were used in a battle, the battle can still be won") {
    DeveloperGame game;
    LoggedErrors errors;
    REQUIRE(game.Order("SpawnEnemy 501,502 4"));
    // The command only starts the battle. The refusal below can be tested only once the fight is
    // really on.
    REQUIRE(game.Until([] { return BattleManager::instance()->IsBattleState(); }));
    CHECK_FALSE(game.Order("SpawnEnemy 501"));
    game.OrderEverything(false);
    // This ends the battle, so the menu's items need a second one below.
    game.CheckPlayable();
    // SpawnEnemy is refused until the previous battle's event has ended, so repeat the command.
    REQUIRE(game.Until([&] { return game.Order("SpawnEnemy 501,502 4"); }));
    REQUIRE(game.Until([] { return BattleManager::instance()->IsBattleState(); }));
    game.UseEverything();
    game.CheckPlayable();
    std::erase_if(errors.texts,
                  [](const std::string& text) { return text.starts_with("すでに生成している"); });
    CHECK(errors.texts.empty());
}

TEST_CASE("after all debug menu items and commands were used in a story, the story still plays to its end") {
    DeveloperGame game;
    LoggedErrors errors;
    game.Use({"シーンジャンプ", "ストーリー", "90001"});
    // The story's manager doesn't exist until the story has loaded, so its existence is checked
    // before its state.
    REQUIRE(
        game.Until([] { return AdventureManager::instance() && AdventureManager::instance()->IsUpdate(); }));
    // SpawnEnemy is expected to be refused here, because a story is running.
    game.OrderEverything(false);
    game.UseEverything();
    game.CheckPlayable();
    std::erase_if(errors.texts,
                  [](const std::string& text) { return text.starts_with("すでに生成している"); });
    CHECK(errors.texts.empty());
}

TEST_CASE("the debug menu can open every scene, and can return to the field from every scene") {
    DeveloperGame game;
    game.LiveToday();
    LoggedErrors errors;
    const auto jumps = std::static_pointer_cast<Group>(game.menu.root().FindItem("シーンジャンプ"));
    // The names are copied before the first jump, since changes of scene can replace the menu's
    // items. The stories are left out: they form a page of their own, not a jump.
    std::vector<std::string> names;
    for (const auto& item : jumps->items())
        if (item->name != "ストーリー") names.push_back(item->name);
    for (const std::string& name : names) {
        CAPTURE(name);
        // This handle becomes empty when the object is destroyed, which shows that the old field
        // is really gone. Asking for the instance again could already find a new one.
        const auto before = PlayerUI::instance();
        game.Use({"シーンジャンプ", name});
        REQUIRE(game.Until([&] { return !before; }));
        // Gives the new scene time to load and to log its errors before it is judged.
        game.StepFrames(90);
        CHECK(engine::Scene::All().size() > 1);
        // The screen must not stay covered after the jump.
        CHECK(game.Until([] { return UIManager::instance()->GetFadeState() == Fade::State::Idle; }));
        game.Use({"フリーモードへ", "フリーモードへ"});
        // The next jump starts from a field and reads PlayerUI there, so the field must be
        // complete first.
        WaitForField(game);
    }
    CHECK(errors.texts.empty());
}

TEST_CASE("the debug menu opens the co-op lobby with an open event") {
    DeveloperGame game;
    game.LiveToday();
    game.Use({"シーンジャンプ", "マルチプレイ"});
    // The lobby may be missing or still busy in the first frames, so both are asked in each frame.
    REQUIRE(game.Until([] { return Game::Find<MenuTopMain>() && !Game::Find<MenuTopMain>()->IsBusy(); }));
    // Uses the quest group that the jump itself selected. A group without a schedule gives null,
    // which the next check catches before the event is read.
    const auto event = MasterDataAccessor::instance()->GetEventQuestScheduleMasterData(
        GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id);
    REQUIRE(event);
    CHECK(event->eventQuestType == EventQuestType::MulitiCoop);
}

TEST_CASE("the debug menu can start every kind of automatic battle between two teams") {
    DeveloperGame game;
    game.LiveToday();
    // The test runs once for each SUBCASE, each time with a new game, so exactly one of the two
    // names is used in a run.
    const char* name = "";
    SUBCASE("the player chooses a battle of the team conflict") { name = "チーム抗争"; }
    SUBCASE("the player chooses a battle of the union contest") { name = "連合決戦"; }
    CAPTURE(name);
    game.Use({"シーンジャンプ", name});
    // Waits until the field is gone, so that the battle found below can't be one of the field's.
    REQUIRE(game.Until([] { return !PlayerUI::instance(); }));
    // The battle appears before its characters do. Both sides must have at least one.
    CHECK(game.Until([] {
        const auto battle = BattleManager::instance();
        return battle && !battle->GetGroupControllerList(ObjectGroup::Player).empty() &&
               !battle->GetGroupControllerList(ObjectGroup::Enemy).empty();
    }));
}

TEST_CASE("the debug menu logs the player in before opening the home screen from the title screen") {
    TitlePlayer game;
    game.WaitForTitle();
    const LoggedErrors errors;
    const auto& menu = DebugMenu::instance()->menu_->root();
    const auto jumps = std::static_pointer_cast<Group>(menu.FindItem("シーンジャンプ"));
    // Takes the item's name from the list of scenes, so the test still finds the jump if that name
    // changes. Home must be in the list.
    const auto name = std::ranges::find(SceneManager::instance()->GetSceneDesigns(),
                                        SceneManager::Scene::Home, &SceneManager::SceneDesign::scene_)
                          ->name_;
    std::static_pointer_cast<debug_menu::Func>(jumps->FindItem(name))->OnDecide();
    // The home shows what every player sees first on a new day: the gachas, and then the login bonus.
    CHECK(game.Until([&] {
        // The window appears some time after the jump and must be skipped before the login bonus
        // can follow, so it is looked for in each frame.
        if (const auto* gachas = Game::Find<HomeGachaInfoWindow>()) game.fingers.Click(*gachas->_skip_button);
        return Game::Find<LoginBonusMenuScene>();
    }));
    CHECK(errors.texts.empty());
}

TEST_CASE(
    "when the debug menu jumps from the title screen to a battle, the game still gets the server's time") {
    TitlePlayer game;
    game.WaitForTitle();
    const auto& menu = DebugMenu::instance()->menu_->root();
    const auto jumps = std::static_pointer_cast<Group>(menu.FindItem("シーンジャンプ"));
    // At the title, the list has no jump into the field.
    CHECK_FALSE(jumps->FindItem("メイン"));
    std::static_pointer_cast<debug_menu::Func>(jumps->FindItem("連合決戦"))->OnDecide();
    CHECK(game.Until([] {
        const auto battle = BattleManager::instance();
        return battle && !battle->GetGroupControllerList(ObjectGroup::Enemy).empty();
    }));
    // The times are in milliseconds, so the game may differ from the server by less than a minute.
    CHECK(std::abs(PlayerData().GetNowTime() - game.server.Now()) < 60000);
}

TEST_CASE("if no quest is in progress, the debug menu's jump to the field starts free mode") {
    TitlePlayer game;
    game.WaitForTitle();
    // The title's list has no jump to the field, so the gacha scene comes first and the field is
    // reached from there.
    for (const char* name : {"ガチャ", "メイン"}) {
        std::shared_ptr<debug_menu::Func> jump;
        // The list changes with the scene. The search is repeated until the item exists and the
        // screen has stopped fading, and only then is the jump made.
        REQUIRE(game.Until([&] {
            const auto jumps = std::static_pointer_cast<Group>(
                DebugMenu::instance()->menu_->root().FindItem("シーンジャンプ"));
            jump = std::static_pointer_cast<debug_menu::Func>(jumps->FindItem(name));
            return jump && UIManager::instance()->GetFadeState() == Fade::State::Idle;
        }));
        jump->OnDecide();
    }
    WaitForField(game);
}

TEST_CASE("after the debug menu on the title screen has opened a field, the player can walk") {
    TitlePlayer game;
    game.WaitForTitle();
    const auto page =
        std::static_pointer_cast<Group>(DebugMenu::instance()->menu_->root().FindItem("フリーモードへ"));
    // Takes the page's first item, whatever its name is. It must be one that calls a function.
    std::static_pointer_cast<debug_menu::Func>(page->items().at(0))->OnDecide();
    WaitForField(game);
    // A tutorial explains the field first.
    const auto* guide = Game::Find<TutorialMaskOrganizer>();
    // The mask must be seen before the click, or the click would come too early to dismiss it.
    REQUIRE(game.Until([&] { return guide->Mask(); }));
    game.fingers.Click({100, 100});
    REQUIRE(game.Until([&] { return !guide->Mask(); }));
    // Measured only after the mask has gone, because the walk starts here. One second of walking
    // must cover more than one unit.
    const glm::vec3 before = PlayersPlace();
    Input::Set("<Keyboard>/w", 1);
    game.StepFrames(60);
    CHECK(glm::distance(before, PlayersPlace()) > 1);
}
