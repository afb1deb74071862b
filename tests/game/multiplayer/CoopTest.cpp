#include "tests/support/Coop.h"

#include "game/data/master/EnemyRows.h"
#include "game/multiplayer/core/MultiplayBossEnemyController.h"
#include "game/multiplayer/core/MultiPlayer.h"
#include "game/multiplayer/core/NetworkUtility.h"

using namespace engine;
using namespace solvane;

namespace {

using Enemies = std::vector<Ref<MultiplayEnemyController>>;
using Texts = std::vector<std::string>;

// What the rules of a co-op battle do in each game when a wave comes.
Enemies MakeWave(Coop& coop, size_t player, std::vector<int> ids) {
    Coop::Player& game = coop[player];
    SceneObject& place = Scene::FindOpen("Field")->Add("Wave");
    place.transform.SetPosition({0, 0, 4});
    const auto die = [](MasterRow<EnemyDataMasterData> row, Ref<EnemyController> enemy) {
        const auto room = MultiManager::instance()->GetRoom();
        const std::string id = enemy->GetBattleParameter()->user_id;
        room->RpcEnemyDead(id, row->enemy_id, enemy->GetOwner()->transform().Position());
        room->EnemyDead(id);
    };
    const auto made =
        game.spawner.MultiplayEnemyCreateObject(50002, {}, &place, std::move(ids), nullptr, false, die);
    REQUIRE(coop.Until([&] { return made.IsDone(); }));
    const Enemies enemies = (coop[player], made.Result());
    for (const auto& enemy : enemies) {
        const auto pawn = coop[player].Room().CreateNetworkPawn(enemy->GetBattleParameter()->user_id);
        REQUIRE(coop.Until([&] { return pawn.IsDone(); }));
        coop[player];
        pawn.Result()->SetNetworkParameter(enemy);
        enemy->BattleStart();
    }
    return enemies;
}

Texts Sorted(Texts texts) {
    std::ranges::sort(texts);
    return texts;
}

}

TEST_CASE("three games in one room hear the same of a battle") {
    Coop coop(3);
    CHECK_FALSE(coop[0].sessions.GetSessionInfo()->isVisible);
    Texts heard;
    for (size_t i = 0; i < 3; ++i) {
        MultiRoom& room = coop[i].Room();
        room.wave_list = {{1, {{1, 50002}}}};
        CHECK(room.HasStateAuthority() == (i == 0));
        CHECK(room.GetMultiPlayer("player2")->HasInputAuthority() == (i == 2));
        const auto hear = [&heard, i](std::string what) { heard.push_back(fmt::format("{} {}", i, what)); };
        room.AddBattleStartAction([=] { hear("start"); });
        room.AddNextWaveStartAction([=](float time) { hear(fmt::format("wave {:.3f}", time)); });
        room.AddEemyDeadAction([=](std::string id, int, glm::vec3) { hear(id); });
        room.AddBattlEendAtion(
            [=](BattleResult, float time, int dead) { hear(fmt::format("end {:.3f} {}", time, dead)); });
    }
    const auto hears = [&](Texts expected) {
        coop.Play(0.3);
        Texts all;
        for (int i = 0; i < 3; ++i)
            for (const std::string& text : expected)
                all.push_back(fmt::format("{} {}", i, text));
        CHECK(Sorted(std::exchange(heard, {})) == Sorted(all));
    };

    // Everybody has to have made the wave, and speaks only for himself.
    coop[0].Room().wave_count = 1;
    coop[1].Room().RpcCrateEnemyComplete("player1");
    coop.Play(0.2);
    MultiRoom& host = coop[0].Room();
    CHECK(host.wave_preparation_user_ids->at(0).empty());
    (*host.wave_preparation_user_ids)[0] = "player0";
    host.RpcClientCreateWaveEnemy(uint8_t(1));
    for (int i = 0; i < 3; ++i)
        coop[1].Room().RpcCrateEnemyComplete("player1");
    coop[1].Room().RpcCrateEnemyComplete("player2");
    coop.Play(0.2);
    CHECK(host.wave_preparation_user_ids->at(1) == "player1");
    CHECK(host.wave_preparation_user_ids->at(2).empty());
    CHECK_FALSE((coop[0], host.IsAllPlayerCreateEnemyEnd()));
    coop[2].Room().RpcCrateEnemyComplete("player2");
    coop.Play(0.2);
    CHECK((coop[0], host.IsAllPlayerCreateEnemyEnd()));
    hears({});

    // Only the host leads.
    coop[1].Room().RpcBattleStart();
    coop[1].Room().RpcBattleEnd(BattleResult::Clear, 1.0f, 0);
    coop[1].Room().ChangeTimer(5);
    hears({});
    coop[0].Room().SendBattleStart();
    hears({"start"});
    coop[0].Room().ChangeTimer(30);
    coop.Play(0.5);
    for (size_t i = 0; i < 3; ++i)
        CHECK(coop[i].Room().current_time_value == doctest::Approx(29.5).epsilon(0.01));

    // Whoever reports it, and however often.
    coop[2].Room().RpcEnemyDead("enemy_user_50002_0", 501, glm::vec3(1));
    coop[0].Room().RpcEnemyDead("enemy_user_50002_0", 501, glm::vec3(1));
    coop[1].Room().RpcEnemyDead("enemy_user_50002_9", 501, glm::vec3(1));
    hears({"enemy_user_50002_0"});
    coop[0].Room().RpcBattleEnd(BattleResult::Clear, 12.34567f, 1);
    coop.Play(0.3);
    CHECK(Sorted(heard) == Texts{"0 end 12.346 1", "1 end 12.346 1", "2 end 12.346 1"});
}

TEST_CASE("an enemy fights in one game and is the same in all") {
    Coop coop(2);
    for (size_t i = 0; i < 2; ++i) {
        Coop::Player& game = coop[i];
        game.Room().wave_list = {{1, {{1, 50002}}}};
        PlayerController& member = game.AddMember(1001, {0, 0, i == 0 ? 0.0f : -2.0f});
        member.GetBattleParameter()->user_id = fmt::format("player{}", i);
        member.BattleStart();
    }
    Texts dead;
    for (size_t i = 0; i < 2; ++i)
        coop[i].Room().AddEemyDeadAction(
            [&dead, i](std::string id, int, glm::vec3) { dead.push_back(fmt::format("{} {}", i, id)); });
    const Enemies here = MakeWave(coop, 0, {501}), there = MakeWave(coop, 1, {501});
    REQUIRE(here.size() == 1);
    REQUIRE(there.size() == 1);

    // It walks and strikes where it is led, and its copy goes with it.
    coop[0];
    here[0]->SetTargetObj(nullptr);
    REQUIRE(here[0]->GetTargetObj());
    here[0]->SetOrder(EnemyController::OrderType::Attack);
    std::set<std::string> states[2];
    for (int i = 0; i < 240; ++i) {
        coop.Step();
        coop[0];
        states[0].insert(here[0]->GetStateMachine()->CurrentStateName());
        coop[1];
        states[1].insert(there[0]->GetStateMachine()->CurrentStateName());
    }
    CHECK(states[0].contains("PawnAttackActionState"));
    CHECK(states[1].contains("PawnAttackActionState"));
    const glm::vec3 place = (coop[0], here[0]->GetOwner()->transform().Position());
    CHECK(glm::length(place - glm::vec3(0, place.y, 4)) > 0.5f);
    CHECK(glm::distance(place, (coop[1], there[0]->GetOwner()->transform().Position())) < 0.2f);

    // A hit in the other game costs it HP here, and everywhere; and it hates who struck.
    const int hp = (coop[0], here[0]->GetBattleParameter()->current_hp());
    coop[1];
    there[0]->SendCurrentHPCalculation(30);
    coop.Play(0.2);
    CHECK((coop[0], here[0]->GetBattleParameter()->current_hp()) == hp - 30);
    CHECK((coop[1], there[0]->GetBattleParameter()->current_hp()) == hp - 30);
    coop[1];
    there[0]->SendCurrentHPCalculation(100000);
    REQUIRE(coop.Until([&] { return dead.size() == 2; }));
    coop.Play(0.5);
    CHECK(Sorted(dead) == Texts{"0 enemy_user_50002_0", "1 enemy_user_50002_0"});
    for (size_t i = 0; i < 2; ++i) {
        coop[i];
        const auto& enemy = i == 0 ? here[0] : there[0];
        CHECK((!enemy || enemy->IsCurrentState({"PawnDeadStartActionState", "PawnDeadActionState"})));
    }
    // The next wave takes the pawn over.
    const int pawns = coop[0].Room().Pawns->size();
    MakeWave(coop, 0, {502});
    CHECK(coop[0].Room().Pawns->size() == pawns);
}

TEST_CASE("who leaves a room is told nothing, and who is left is") {
    Coop coop(3);
    coop[2].sessions.EndSession();
    REQUIRE(coop.Until([&] { return coop[0].Room().players_token->size() == 2; }));
    coop.Play(0.2);
    CHECK_FALSE(coop[2].sessions.GetRoom());
    CHECK_FALSE(coop[2].sessions.IsSessionLost());
    CHECK(coop[0].sessions.GetSessionInfo()->isVisible);
    CHECK_FALSE(coop[0].Room().GetMultiPlayer("player2"));

    coop[0].sessions.EndSession();
    REQUIRE(coop.Until([&] { return coop[1].sessions.IsSessionLost(); }));
    coop.Play(0.2);
    CHECK_FALSE(coop[1].sessions.GetRoom());
    CHECK_FALSE(coop[0].sessions.IsSessionLost());
}
