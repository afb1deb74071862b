/*
 * Plays co-op battles in several games at once and compares what the host, player 0, and the
 * guests see. Indexing a CoopQuest selects a player's game, and the singletons and Game::Find then
 * refer to that game, so the helpers index first and look afterwards. The tests begin a quest,
 * wait with FightsWithTime until the clock runs for everybody, and then change the fight through
 * remote calls, lowered HP or a lost connection. Disturb sets how often a client receives a remote
 * call: 0 loses it, 2 delivers it twice. Most waiting is done by Until, which polls a condition
 * and returns false when its time is up.
 */
#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/coop/CoopQuestEnd.h"
#include "game/battle/ui/HPBar.h"
#include "game/battle/ui/MultiPlayBattleUI.h"
#include "game/data/master/ItemRows.h"
#include "game/field/main/CameraController.h"
#include "game/input/Joystick.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"
#include "game/multiplayer/menus/MultiQuestResultPopup.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/CoopQuest.h"

using namespace solvane;

namespace {

using Names = std::vector<std::string>;

// Dead enemies are left out, so a wave that has been beaten no longer counts. The names are sorted
// because the tests compare them with fixed lists, whatever order the group has.
Names CoopEnemies(CoopQuest& quest, size_t player) {
    // This line looks idle but selects the game. Without it, the object manager of the previously
    // selected player would be searched.
    quest[player];
    Names names;
    for (const auto& enemy :
         ObjectManager::instance()->GetObjectControllerGroup<MultiplayEnemyController>(ObjectGroup::Enemy))
        if (!enemy->GetBattleParameter()->IsDead()) names.push_back(enemy->GetBattleParameter()->user_id);
    std::ranges::sort(names);
    return names;
}

// Returns dead enemies too, and nullptr as long as the client hasn't created the enemy. Enemies
// that have no parameters yet are skipped, so the function can be polled while a wave is being
// created.
Ref<MultiplayEnemyController> FindEnemy(CoopQuest& quest, size_t player, const std::string& user_id) {
    quest[player];
    for (const auto& enemy :
         ObjectManager::instance()->GetObjectControllerGroup<MultiplayEnemyController>(ObjectGroup::Enemy))
        if (const auto* parameter = enemy->GetBattleParameter(); parameter && parameter->user_id == user_id)
            return enemy;
    return nullptr;
}

// An enemy group whose enemies carry weapons. While a weapon loads, its enemy has no BattleComponent.
constexpr int armed_enemies = 50007;

// Searches for the base class BattleController and returns the first enemy without a
// BattleComponent. Such an enemy exists just for a while, so tests wait for it with Until and then
// act at once.
Ref<BattleController> FindIncompleteEnemy(CoopQuest& quest, size_t player) {
    quest[player];
    for (const auto& enemy :
         ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy))
        if (!enemy->battle_component) return enemy;
    return nullptr;
}

// Returns true once the clock has a positive value in the room of every game. Each client has its
// own room object, so the host's clock alone wouldn't show that the guests are ready.
bool FightsWithTime(CoopQuest& quest, double seconds = 20) {
    const auto has_begun = [&] {
        for (size_t i = 0; i < quest.games.size(); ++i)
            if (quest.Room(i).current_time_value <= 0) return false;
        return true;
    };
    return quest.Until(has_begun, seconds);
}

// Whether the camera keeps the distance that is set for a battle against three enemies.
bool IsSeenFromAfar(CoopQuest& quest, size_t player) {
    // Compares the rig at index 1 with the `middle` values of the battle data. The tolerance of
    // 0.01 absorbs rounding and the last bit of a camera movement.
    FieldGame& game = quest[player];
    const auto wide = game.battle.battle_data_assessor->GetCameraRigRadius(3)->middle;
    const auto& rig = game.hud.camera_controller->free_look_camera->rigs[1];
    return std::abs(rig.height - wide.height) < 0.01f && std::abs(rig.radius - wide.radius) < 0.01f;
}

// The opacity of each enemy of the second wave. `flickers` is set if an enemy that has appeared fades out
// again.
struct Arrival {
    // Maps an enemy's user_id to the opacity at the last look. A new entry starts at 0, so the
    // first look at an enemy can't count as flickering.
    std::map<std::string, float> seen;
    bool flickers = false;

    // Must be called again and again while the wave appears, since it compares two successive
    // looks. Opacities of 0, 0.4 and 1 are fine, while 1 followed by 0.4 sets `flickers`.
    void Look(CoopQuest& quest, size_t player) {
        quest[player];
        for (const auto& enemy :
             ObjectManager::instance()->GetObjectControllerGroup<MultiplayEnemyController>(
                 ObjectGroup::Enemy)) {
            const std::string& name = enemy->GetBattleParameter()->user_id;
            if (!name.starts_with("enemy_user_50002")) continue;
            const float alpha = enemy->GetOwner()->GetMeshAlpha();
            // std::exchange stores the new opacity and returns the old one for the comparison.
            // With |= the flag stays set, and the exchange runs even if the flag is set already.
            flickers |= alpha < std::exchange(seen[name], alpha);
        }
    }
};

// Waits for a message that contains `told`, and closes it. Returns whether the player is then back in the
// lobby.
bool LeavesByMessage(CoopQuest& quest, size_t player, std::string_view told = "") {
    // A window that is still opening or already closing doesn't count, so the click below meets a
    // window that is ready for it.
    const auto isTold = [&] {
        quest[player];
        const auto* window = Game::Find<CommonWindow>();
        return window && !window->IsOpening() && !window->IsClosing();
    };
    if (!quest.Until(isTold)) return false;
    quest[player];
    // The text is checked before the click, because the reference points into the window that the
    // click closes.
    const std::string& text = Game::Find<CommonWindow>()->_bodyLabel->text;
    CHECK_FALSE(text.empty());
    CHECK(text.find(told) != std::string::npos);
    quest[player].fingers.Click(*Game::Find<CommonWindow>()->_button1);
    return quest.Until([&] { return quest.IsInLobby(player); });
}

}

// The boss and two companions form the first wave, and two enemies join them later. The test
// follows both clients from the first wave through the reinforcements and the victory to the
// lobby.
TEST_CASE("the players return to the lobby after they have defeated the boss of a co-op battle") {
    CoopQuest quest(2);
    // A remote call that arrives twice must have an effect only once.
    quest.Disturb(1, quest.Room(0).RpcClientCreateWaveEnemy, 2);
    // The disturbance is set before the battle begins, so that it already applies when the waves
    // are created. Enemies created twice would show up in the lists below.
    quest.Begin();
    REQUIRE(FightsWithTime(quest));
    const Names boss = {"enemy_user_50003_0", "enemy_user_50003_1", "enemy_user_50003_2"};
    for (size_t i = 0; i < 2; ++i)
        CHECK(CoopEnemies(quest, i) == boss);
    // The names with 50002 sort before those with 50003. Appending the boss's wave therefore keeps
    // the list in the order that CoopEnemies returns.
    Names all = {"enemy_user_50002_0", "enemy_user_50002_1"};
    std::ranges::copy(boss, std::back_inserter(all));
    Arrival arrivals[2];
    // The condition also does the sampling: each poll looks at both clients. The size is compared
    // with 2 because all_of is true for an empty map, that is, before any enemy has arrived.
    const auto are_all_seen = [&] {
        for (size_t i = 0; i < 2; ++i)
            arrivals[i].Look(quest, i);
        return std::ranges::all_of(arrivals, [](const Arrival& arrival) {
            return arrival.seen.size() == 2 &&
                   std::ranges::all_of(arrival.seen, [](const auto& one) { return one.second == 1; });
        });
    };
    CHECK(quest.Until(are_all_seen));
    for (size_t i = 0; i < 2; ++i) {
        CHECK(CoopEnemies(quest, i) == all);
        CHECK_FALSE(arrivals[i].flickers);
        CHECK(IsSeenFromAfar(quest, i));
        // The comma operator selects the game first and then searches it. This form is used
        // wherever a value from a certain client is needed in one expression.
        auto& shown = (quest[i], *Game::Find<Battle::MultiPlayBattleUI>());
        CHECK(shown.enemy_count_ui->count_text->text == "1");
        CHECK(shown.enemy_count_ui->count_text_unit->text == "人");
        // Just the minutes are compared, because the seconds go on running while the test waits.
        CHECK(shown.timer_ui->timer_text->text.starts_with("03:"));
        CHECK(std::ranges::any_of(shown.field_log->logs, [](const auto& line) {
            return line->text->text.find("増援") != std::string::npos;
        }));
    }

    // Player 1 is told twice that the battle is over. The count of end reports below shows whether
    // the second call had an effect.
    quest.Disturb(1, quest.Room(0).RpcBattleEnd, 2);
    // Weaken the boss, so that the players soon defeat it in automatic battle.
    quest[0];
    // This is the boss as it exists in the host's game. With one gauge and 60 HP left it still
    // takes some hits, so the automatic battle has something to do.
    BattleParameter& weak = *quest.Boss()->GetBattleParameter();
    weak.current_hp_gauge = 1;
    weak.SetCurrentHp(60);
    for (size_t i = 0; i < 2; ++i)
        quest[i].hud.PushActionButton(ButtonActionMapping::AutoBattle);
    // Automatic battle in co-op doesn't change the setting for battles without other players.
    CHECK_FALSE(GameDataAccessor::instance()->temp->is_auto_battle);
    CHECK(quest.Until([&] { return weak.IsDead(); }, 60));
    for (size_t i = 0; i < 2; ++i) {
        // The result has to be closed for each player separately, and only then is the return to
        // the lobby awaited.
        quest.CloseResult(i);
        REQUIRE(quest.Until([&] { return quest.IsInLobby(i); }));
        CHECK(quest.CountEndReports(i) == 1);
    }
    // The room is open for another battle.
    CHECK(quest.Room(1).GameState == MultiRoom::NetworkGameState::Lobby);
}

TEST_CASE("after a co-op event quest times out, players who can't afford another attempt leave the room") {
    CoopQuest quest(2, "Battle/EventMultiCoopBattle", 60011);
    for (size_t i = 0; i < 2; ++i) {
        // The items are taken from the account on the server before the battle begins. What
        // remains must still pay for this attempt, but not for another one.
        auto& server = quest[i].server;
        server.accounts.GetBySession(PlayerData().web.session_token)
            .Take(int(ItemType::QuestConsump), 1000003, 95);
    }
    quest.Begin();
    REQUIRE(FightsWithTime(quest));
    // The host's remote call reports the death directly, so nobody has to fight. It comes before
    // the timer is shortened, because the enemy must be counted by the time the quest is lost.
    quest.Room(0).RpcEnemyDead("enemy_user_50003_1", 501, glm::vec3(0));
    quest.Room(0).ChangeTimer(0.5f);
    for (size_t i = 0; i < 2; ++i) {
        // Selects the game and searches anew at each call. The lambda can thus serve both as the
        // condition to wait for and as access to the popup.
        const auto isShown = [&] { return (quest[i], Game::Find<EventMultiQuestResultPopup>()); };
        REQUIRE(quest.Until([&] { return bool(isShown()); }));
        // The result covers the screen, and no controls may shine through.
        CHECK(quest.Until([&] { return !quest[i].hud.joystick_camera->object().IsActive(); }, 1));
        CHECK_FALSE(EventManager::instance()->SearchEvent("ChainEvent"));
        CHECK(isShown()->_timeView->_label->text == "時間切れ");
        CHECK(isShown()->_knockDownView->_label->text == "×1");
        // The 3 points belong to the one defeated enemy.
        CHECK(quest.Place<Battle::BattleContext::IEnemyPointComponent>(i).GetEnemyPoint() == 3);
        // The defeated enemy counts for missions, although the quest is lost.
        constexpr int beatOpponents = 100102;
        // The account is read from the server of player i, with the session token of the game that
        // was just selected.
        const auto& account = quest[i].server.accounts.GetBySession(PlayerData().web.session_token);
        CHECK(MissionProgress(account, beatOpponents) == 1);
        quest.CloseResult(i);
        CHECK(LeavesByMessage(quest, i));
        CHECK(quest.CountEndReports(i) == 1);
        // Here the player has left the room as well, whereas after the victory in the first test
        // the room stays open.
        CHECK_FALSE((quest[i], MultiManager::instance()->GetRoom()));
    }
}

TEST_CASE("all players get the points for every enemy of a co-op event quest, whoever defeats the last one") {
    CoopQuest quest(3, "Battle/EventMultiCoopBattle", 60011);
    quest.Begin();
    REQUIRE(FightsWithTime(quest));
    // Each player defeats one of the enemies. The last one is the boss, whose defeat ends the battle.
    const Names enemies = {"enemy_user_50003_1", "enemy_user_50003_2", "enemy_user_50003_0"};
    // Player 0 defeats the first enemy in the list, player 1 the second and player 2 the boss. The
    // boss has to come last, since its defeat would end the battle before the others are counted.
    for (size_t player = 0; player < 3; ++player) {
        // The HP are lowered in all three games, so that no client keeps a copy of the enemy with
        // more HP and one hit is enough.
        for (size_t i = 0; i < 3; ++i) {
            BattleParameter& weak = *FindEnemy(quest, i, enemies[player])->GetBattleParameter();
            weak.current_hp_gauge = 1;
            weak.SetCurrentHp(1);
        }
        // Each poll is one attempt to hit. It returns true when the enemy is dead or gone, and
        // otherwise attacks and lets the game run on before the next poll.
        const auto strikes = [&] {
            const auto enemy = FindEnemy(quest, player, enemies[player]);
            if (!enemy || enemy->GetBattleParameter()->IsDead()) return true;
            PlayerUI& hud = quest[player].hud;
            PawnObject& own = *hud.GetPlayerTransform()->Get<PawnObject>();
            // The enemy may have moved since the last attempt, so the player is put 1 unit in
            // front of it on the z axis again. The identity rotation then makes the player look
            // along +z, straight at the enemy.
            own.SetPos(enemy->GetOwner()->transform().Position() - glm::vec3(0, 0, 1));
            own.transform().SetRotation({1, 0, 0, 0});
            hud.PushActionButton(ButtonActionMapping::AttackStarted);
            // Gives the attack 20 steps to land. Without them the next attempt would move the
            // player in the middle of the blow.
            for (int frames = 20; frames > 0; --frames)
                quest.Step();
            return false;
        };
        REQUIRE(quest.Until(strikes));
    }
    for (size_t i = 0; i < 3; ++i) {
        const auto isShown = [&] { return (quest[i], Game::Find<EventMultiQuestResultPopup>()); };
        REQUIRE(quest.Until([&] { return bool(isShown()); }));
        // Each player has defeated one enemy, yet every popup must show all three.
        CHECK(isShown()->_knockDownView->_label->text == "×3");
        // 3 points for each of the two weaker enemies, 25 for the boss and 60 for the time.
        CHECK(isShown()->_pointView->_label->text.find("91") != std::string::npos);
    }
}

TEST_CASE("when a co-op battle is won, defeated characters get up on all clients") {
    CoopQuest quest(2);
    quest.Begin();
    REQUIRE(FightsWithTime(quest));
    // Finds the same character, the one of "player1", in the given game. The character must be in
    // the party there, because the result of the search is dereferenced directly.
    const auto fallen = [&](size_t game) {
        quest[game];
        const auto party = BattleManager::instance()->GetGroupControllerList(ObjectGroup::Player);
        return *std::ranges::find_if(
            party, [](const auto& one) { return one->GetBattleParameter()->user_id == "player1"; });
    };
    // Falling and lying are two states, and both count, so there is no gap between them.
    const auto lies = [&](size_t game) {
        return fallen(game)->IsCurrentState({"PawnDeadStartActionState", "PawnDeadActionState"});
    };
    // The HP are set in game 1 alone. That the character then lies in game 0 too shows that the
    // defeat has reached the other client.
    fallen(1)->GetBattleParameter()->SetCurrentHp(0);
    REQUIRE(quest.Until([&] { return lies(0) && lies(1); }));
    quest.BeatBoss();
    CHECK(quest.Until([&] { return !lies(1); }));
    CHECK(quest.Until([&] { return !lies(0); }, 1));
}

TEST_CASE("the pause menu doesn't open after a co-op battle's time has run out") {
    CoopQuest quest(2);
    quest.Begin();
    REQUIRE(FightsWithTime(quest));
    const auto is_paused = [&](size_t i) { return bool(quest[i].events.SearchEvent("open pause menu")); };
    for (size_t i = 0; i < 2; ++i) {
        // A full gauge allows the special attack, which hides the HUD. The pause button is pressed
        // during that time, so the request is still pending when the clock runs out.
        quest[i].hud.battle_parameter()->special_gauge = 100;
        quest[i].hud.PushActionButton(ButtonActionMapping::Special);
        REQUIRE(quest.Until([&] { return !quest[i].hud.IsCanvasEnabled(); }));
        quest[i].hud.PushMenuButton(PlayerUI::MenuButtonID::Pause);
        CHECK(is_paused(i));
    }
    quest.Room(0).ChangeTimer(0.1f);
    for (size_t i = 0; i < 2; ++i) {
        REQUIRE(quest.Until([&] { return (quest[i], Game::Find<MultiQuestResultPopup>()) != nullptr; }));
        // The pending request must disappear once the result is shown. A new press of the button
        // during the result must not leave a request behind either.
        CHECK(quest.Until([&] { return !is_paused(i); }));
        quest[i].hud.PushMenuButton(PlayerUI::MenuButtonID::Pause);
        CHECK(quest.Until([&] { return !is_paused(i); }));
        quest.CloseResult(i);
        CHECK(quest.Until([&] { return quest.IsInLobby(i); }));
    }
}

TEST_CASE("a co-op battle continues when a guest leaves, but ends when the host leaves") {
    CoopQuest quest(3);
    quest.Begin(4);
    REQUIRE(FightsWithTime(quest));
    quest[2];
    MultiManager::instance()->EndSession();
    // The host has to notice that the guest is gone before the test goes on. Otherwise the next
    // wave might appear while the host still counts three players.
    REQUIRE(quest.Until([&] { return quest.Room(0).players_token->size() == 2; }));
    // Five enemies are the three of the first wave and the two of the second. Their arrival at the
    // remaining guest shows that the battle goes on.
    const auto hasNextWave = [&] { return CoopEnemies(quest, 1).size() == 5; };
    CHECK(quest.Until(hasNextWave));
    quest[0];
    MultiManager::instance()->EndSession();
    CHECK(LeavesByMessage(quest, 1, "解散"));
    quest[2];
    // Player 2 had left before the host did, so the end of the room must not bring up a message
    // there.
    CHECK_FALSE(Game::Find<CommonWindow>());
}

TEST_CASE("a client that loses the connection in a co-op battle shows a connection error") {
    CoopQuest quest(2);
    quest.Begin();
    REQUIRE(FightsWithTime(quest));
    quest[1];
    // The loss is reported to client 1 directly, without a real network failure. The host's room
    // must stay in the battle.
    MultiManager::instance()->OnSessionLost(ShutdownReason::ConnectionLost);
    CHECK(LeavesByMessage(quest, 1, "通信が途切れました"));
    CHECK(quest.Room(0).GameState == MultiRoom::NetworkGameState::Game);
}

TEST_CASE(
    "a client that isn't told of a co-op battle's end shows an error message and returns to the lobby") {
    CoopQuest quest(2);
    quest.Begin();
    REQUIRE(FightsWithTime(quest));
    // The call that ends the battle never arrives at client 1. Player 0 still gets the normal
    // result, which is closed further below.
    quest.Disturb(1, quest.Room(0).RpcBattleEnd, 0);
    quest.BeatBoss();
    CHECK(LeavesByMessage(quest, 1));
    quest.CloseResult(0);
    CHECK(quest.Until([&] { return quest.IsInLobby(0); }));
}

TEST_CASE("all clients begin the fight against a new wave when the host does") {
    // A client fights when both enemies of the second wave exist, are in battle and show their HP
    // bars. Enemies that are not created yet count as not fighting.
    const auto fights = [](CoopQuest& quest, size_t player) {
        return std::ranges::all_of(Names{"enemy_user_50002_0", "enemy_user_50002_1"}, [&](const auto& name) {
            const auto enemy = FindEnemy(quest, player, name);
            return enemy && enemy->IsBattle() && enemy->hp_bar->IsActive();
        });
    };
    for (const bool is_host_patient : {true, false}) {
        CAPTURE(is_host_patient);
        CoopQuest quest(2);
        quest.Begin();
        REQUIRE(FightsWithTime(quest));
        if (is_host_patient) {
            // The host waits for the guest, although the guest has created the enemies.
            quest.Disturb(0, quest.Room(0).RpcCrateEnemyComplete, 0);
            REQUIRE(quest.Until([&] { return CoopEnemies(quest, 1).size() == 5; }));
            // Until is expected to fail here: for 3 seconds neither client may begin, although the
            // guest has all five enemies.
            CHECK_FALSE(quest.Until([&] { return fights(quest, 0) || fights(quest, 1); }, 3));
        }
        // The host doesn't wait any longer. If it hasn't waited at all, it begins the wave while the guest is
        // still creating the enemies.
        quest.Room(0).SpendWaitingTime(BattleSession::host_patience);
        CHECK(quest.Until([&] { return fights(quest, 0) && fights(quest, 1); }));
    }
}

TEST_CASE("players leave a co-op battle that ends while an enemy is being created") {
    CoopQuest quest(2);
    quest.Begin(2, armed_enemies);
    REQUIRE(FightsWithTime(quest));
    // Catches the moment at which the host has an enemy that isn't complete. Ending the battle
    // later would miss the case that is tested.
    REQUIRE(quest.Until([&] { return bool(FindIncompleteEnemy(quest, 0)); }));
    quest.Room(0).RpcBattleEnd(BattleResult::Clear, 100, 0);
    for (size_t i = 0; i < 2; ++i) {
        quest.CloseResult(i);
        CHECK(quest.Until([&] { return quest.IsInLobby(i); }));
    }
}

TEST_CASE("a client creates the next wave of a co-op battle, even if it couldn't create the previous one") {
    CoopQuest quest(2);
    quest.Begin(2, armed_enemies);
    // Each client gets the additional wave in its own list. The number 50002 returns in the name
    // of the enemy that is awaited at the end.
    for (size_t i = 0; i < 2; ++i)
        quest.Room(i).wave_list.push_back({3, {{202, 50002}}});
    REQUIRE(FightsWithTime(quest));
    REQUIRE(quest.Until([&] { return bool(FindIncompleteEnemy(quest, 1)); }));
    // The enemy is deleted while it is being created, so client 1 can't complete this wave.
    // FindIncompleteEnemy has selected game 1, so the next line deletes it from that client's
    // objects.
    const Ref<FieldObject> enemy = FindIncompleteEnemy(quest, 1)->GetOwner();
    ObjectManager::instance()->DeleteObject(enemy, ObjectGroup::Enemy);
    // The host doesn't wait for this client any longer.
    quest.Room(0).SpendWaitingTime(BattleSession::host_patience);
    CHECK(quest.Until([&] { return bool(FindEnemy(quest, 0, "enemy_user_50002_0")); }));
    CHECK(quest.Until([&] { return bool(FindEnemy(quest, 1, "enemy_user_50002_0")); }));
}

TEST_CASE("a message is shown while a co-op battle waits for the other clients") {
    CoopQuest quest(2);
    // The host never hears that the guest is ready, so the waiting lasts long enough to be
    // observed on both clients.
    quest.Disturb(0, quest.Room(0).RpcCrateEnemyComplete, 0);
    quest.Begin();
    for (size_t i = 0; i < 2; ++i)
        CHECK(quest.Until([&] {
            // The battle UI may not exist yet in the first polls, hence the check for null.
            const auto* shown = (quest[i], Game::Find<Battle::MultiPlayBattleUI>());
            return shown && shown->waiting->IsActive() && shown->counters->alpha == 0;
        }));
    // The battle begins only when the host gives up waiting, so the limit is the session's
    // patience instead of the usual 20 seconds.
    REQUIRE(FightsWithTime(quest, BattleSession::patience));
    for (size_t i = 0; i < 2; ++i) {
        const auto& shown = (quest[i], *Game::Find<Battle::MultiPlayBattleUI>());
        CHECK_FALSE(shown.waiting->IsActive());
        CHECK(shown.counters->alpha == 1);
    }
}
