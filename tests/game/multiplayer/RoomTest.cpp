/*
 * Checks how one player's MultiManager and MultiRoom start and end sessions, pass on battle
 * events, count time, hits and enemy deaths, and pack values for the network. Except for the
 * conversion test at the end, each test builds an OwnRoom, which has already created a session and
 * holds its room, and then calls the room's functions directly. Some effects come at once and
 * others only while the engine steps, so the number of steps before a check is part of what is
 * tested.
 */
#include "game/battle/flow/BattleManager.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/data/GameDataAccessor.h"
#include "game/multiplayer/core/MultiPlayer.h"
#include "game/multiplayer/core/NetworkPawn.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "tests/support/Coop.h"
#include "tests/support/GameState.h"

using namespace engine;
using namespace solvane;

namespace {

// One player, who is the host of a room.
struct OwnRoom : GameState {
    // The base GameState is built first, so the scene "State" can already be found when the
    // sessions are added to it.
    OwnRoom() : sessions(AddSessions(*Scene::FindOpen("State"), "host")) {
        UseMasterContent({"MultiCoopEnemyGroupMaster", "OccurrencesEnemyPointMaster"});
        engine.Step();
        // The callback keeps a pointer to this object, so the object must stay where it was built.
        sessions.CreateSession("lobby", {{"un", "Host"}}, 3,
                               [this](auto result) { results.push_back(result); });
        while (!sessions.GetRoom())
            engine.Step();
        engine.Step();
        room = sessions.GetRoom();
        // Group 50001 occurs in both waves, and the test of enemy deaths relies on these group
        // numbers.
        room->wave_list = {{1, {{101, 50001}}}, {2, {{101, 50002}, {101, 50001}}}};
    }

    std::vector<MultiManager::ResultType> results;
    MultiManager& sessions;
    Ref<MultiRoom> room;
};

using Result = MultiManager::ResultType;

}

TEST_CASE("a session that the player has ended isn't reported as a lost connection") {
    OwnRoom game;
    CHECK(game.results == std::vector{Result::Success});
    CHECK(game.sessions.GetSessionInfo()->name.size() == 6);
    CHECK(game.room->GetMultiPlayer("host")->HasInputAuthority());
    // A second session is refused while the first one exists. The refusal arrives within the call,
    // so no step is needed before the check.
    game.sessions.CreateSession("lobby", {}, 3, [&](auto result) { game.results.push_back(result); });
    CHECK(game.results.back() == Result::ErrorNotAccepted);

    game.sessions.GameStart();
    CHECK(game.room->GameState == MultiRoom::NetworkGameState::Game);
    CHECK_FALSE(game.sessions.GetSessionInfo()->isVisible);

    game.sessions.EndSession();
    // The session has ended already, so the lost connection must not matter.
    game.sessions.OnSessionLost(ShutdownReason::ConnectionLost);
    for (int i = 0; i < 3; ++i)
        game.engine.Step();
    CHECK(NetworkUtility::IsNotAlive(game.room));
    CHECK_FALSE(game.sessions.GetRoom());
    CHECK_FALSE(game.sessions.IsSessionLost());

    // The counterpart: the player hasn't ended this new session, so the same lost connection must
    // now be reported.
    game.sessions.CreateSession("lobby", {}, 3, {});
    for (int i = 0; i < 3; ++i)
        game.engine.Step();
    REQUIRE(game.sessions.GetRoom());
    game.sessions.OnSessionLost(ShutdownReason::ConnectionLost);
    game.engine.Step();
    CHECK(game.sessions.IsSessionLost());
}

TEST_CASE("after leaving a session that was still starting, the player can start a new session") {
    // The session is left after one frame and after two, because its start is spread over several
    // frames and each stage must be able to stop.
    for (const int frames : {1, 2}) {
        CAPTURE(frames);
        OwnRoom game;
        // The fixture's own session has to end first, or the next CreateSession would be refused
        // with ErrorNotAccepted.
        game.sessions.EndSession();
        game.engine.Step();
        game.sessions.CreateSession("lobby", {}, 3, {});
        for (int i = 0; i < frames; ++i)
            game.engine.Step();
        game.sessions.EndSession();
        for (int i = 0; i < 3; ++i)
            game.engine.Step();
        CHECK_FALSE(game.sessions.GetRoom());
        game.sessions.CreateSession("lobby", {}, 3, [&](auto result) { game.results.push_back(result); });
        for (int i = 0; i < 3; ++i)
            game.engine.Step();
        CHECK(game.sessions.GetRoom());
        CHECK(game.results.back() == Result::Success);
    }
}

TEST_CASE("battle events wait until callbacks are set, but never reach the callbacks of the next battle") {
    OwnRoom game;
    std::vector<std::string> heard;
    const auto listen = [&] {
        game.room->AddBattleStartAction([&] { heard.push_back("start"); });
        game.room->AddNextWaveStartAction([&](float time) { heard.push_back(fmt::format("wave {}", time)); });
        game.room->AddBattlEendAtion([&](BattleResult result, float time, int dead) {
            heard.push_back(fmt::format("{} {} {}", EnumName(result), time, dead));
        });
    };
    // With wave_count 1 a battle start is heard as "start", and with wave_count 2, below, as the
    // start of the next wave with the time left.
    game.room->wave_count = 1;
    game.room->SendBattleStart();
    game.room->RpcBattleEnd(BattleResult::Clear, 1.0f, 0);
    listen();
    // Setting the callbacks doesn't call them. The waiting start event is delivered in the next
    // step, while the Clear that was sent before is never heard.
    CHECK(heard.empty());
    game.engine.Step();
    CHECK(heard == std::vector<std::string>{"start"});

    game.room->ChangeTimer(30);
    CHECK(game.room->current_time_value == 30);
    game.room->wave_count = 2;
    game.room->SendBattleStart();
    game.room->RpcBattleEnd(BattleResult::GameOver, 0.0f, 3);
    // Once callbacks are set, events reach them within the call, without a step. The 30 is the
    // value that ChangeTimer has set.
    CHECK(heard == std::vector<std::string>{"start", "wave 30", "GameOver 0 3"});

    // The events of one battle must not reach the callbacks of the next.
    game.room->ResetAllCallBackEvent();
    // No callback is set at this moment, so this start event would wait for the next ones.
    // ResetParameter must drop it.
    game.room->SendBattleStart();
    game.room->ResetParameter();
    heard.clear();
    listen();
    game.engine.Step();
    CHECK(heard.empty());
}

TEST_CASE("a battle whose timer wasn't set doesn't end by timeout") {
    OwnRoom game;
    CHECK_FALSE(game.room->IsGameOver());
    game.room->ChangeTimer(0.5f);
    CHECK_FALSE(game.room->IsGameOver());
    // At 60 steps a second, 30 steps use up the 0.5 seconds, and one more leaves room for
    // rounding.
    for (int i = 0; i < 31; ++i)
        game.engine.Step();
    // The time stops at exactly 0 and doesn't become negative.
    CHECK(game.room->current_time_value == 0);
    CHECK(game.room->IsGameOver());
    game.room->ResetGameOverFlag();
    CHECK_FALSE(game.room->IsGameOver());
}

TEST_CASE("the time limit for waiting for other players restarts with each battle") {
    OwnRoom game;
    // The whole patience is spent at once, so the answer is false. Without the restart at the
    // battle's end, another half would make 1.5 times the limit and be refused too.
    CHECK_FALSE(game.room->SpendWaitingTime(BattleSession::host_patience));
    game.room->RpcBattleEnd(BattleResult::Clear, 1.0f, 0);
    CHECK(game.room->SpendWaitingTime(BattleSession::host_patience / 2));
}

TEST_CASE("the players in a room share one chain of hits") {
    OwnRoom game;
    auto& battle = game.sessions.object().Add<BattleManager>();
    Battle::BattleUtility::AddChainCount();
    CHECK(battle.chain_count == 1);
    // From here on, hits count in the room and no longer in the BattleManager. The room starts its
    // own chain, so it reaches 1, not 2, and the local count stays at 1.
    GameDataAccessor::instance()->game->multiplay2 = true;
    Battle::BattleUtility::AddChainCount();
    CHECK(game.room->chain_count == 1);
    CHECK(battle.chain_count == 1);
    game.sessions.EndSession();
    game.engine.Step();
    // The co-op flag is still set, but the room is gone. A hit that lands this late must do no
    // harm.
    CHECK_NOTHROW(Battle::BattleUtility::AddChainCount());
}

TEST_CASE("an enemy's death in a co-op wave counts only once, even if the death is reported several times") {
    OwnRoom game;
    std::vector<std::string> dead;
    game.room->AddEemyDeadAction([&](std::string id, int, glm::vec3) { dead.push_back(id); });
    // Only the first and the fifth report count. The others are a repeated id, index 4 of group
    // 50002, a wrong enemy number for "enemy_user_50001_0", a group that is in no wave, and a
    // player. The refused report with 502 must not use up the id, because the correct one with 501
    // follows it.
    const std::pair<const char*, int> reports[] = {{"enemy_user_50002_3", 501},
                                                   {"enemy_user_50002_3", 501},
                                                   {"enemy_user_50002_4", 501},
                                                   {"enemy_user_50001_0", 502},
                                                   {"enemy_user_50001_0", 501},
                                                   {"enemy_user_1200_0", 501},
                                                   {"host", 501}};
    for (const auto& [id, enemy] : reports)
        game.room->RpcEnemyDead(id, enemy, glm::vec3(0));
    CHECK(dead == std::vector<std::string>{"enemy_user_50002_3", "enemy_user_50001_0"});

    // A later wave may contain the same group of enemies again, and then their deaths count.
    REQUIRE(game.room->CreateNetworkPawn("enemy_user_50001_0").IsDone());
    // The new pawn has the id of an enemy that died before, and creating it lets this id count
    // again: two deaths become three.
    game.room->RpcEnemyDead("enemy_user_50001_0", 501, glm::vec3(0));
    CHECK(dead.size() == 3);
}

TEST_CASE("the number of enemies in a wave is limited by the number of positions") {
    const OwnRoom game;
    ClientAPI::MultiCoopWaveData wave{1, {{101, 50003}, {101, 50002}}};
    const std::vector<int> all = {503, 501, 501, 501, 502};
    CHECK(MultiRoom::EnemiesOf(wave) == all);
    // The first two groups stay and 2998 more follow, but the five enemies found before already
    // fill the wave, so the result doesn't change.
    wave.enemyList.resize(3000, {101, 50001});
    CHECK(MultiRoom::EnemiesOf(wave) == all);
}

TEST_CASE("status effects and rotations are the same after encoding and decoding for the network") {
    using Param = NetworkUtility::StatusEffectParam;
    const Param param{3, StatusEffect::Ability, ObjectGroup::Enemy, EnemyController::EnemyType::Boss};
    // The number itself is checked besides the round trip, because a change made to both
    // directions alike would pass the round trip unnoticed.
    CHECK(NetworkUtility::SerializeStatusEffectData(param) == 1681);
    CHECK(NetworkUtility::DeserializeStatusEffectParam(1681) == param);

    for (glm::vec3 angles : {glm::vec3(0, 0, 0), glm::vec3(0, 270, 0), glm::vec3(90, 30, 0),
                             glm::vec3(270, 200, 0), glm::vec3(20, 100, 300), glm::vec3(340, 359, 180)}) {
        const glm::vec3 read = NetworkUtility::ToEulerAngles(FromDegrees(angles));
        CAPTURE(angles.y);
        // This is a plain distance without wrapping at 360, so the angles must come back in the
        // same range: 340 may not become -20.
        CHECK(glm::distance(read, angles) < 0.1f);
    }
}
