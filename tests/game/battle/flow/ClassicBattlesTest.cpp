/*
 * Plays whole battles frame by frame and checks how they end. A fixture places the enemies named
 * by their ids, its starter begins the battle, and the test defeats enemies or lets time pass,
 * then compares the result and the texts on the screen. The outcomes gather in `results`, so a
 * test that fights again with the same fixture clears them and removes the old enemies before it
 * calls Start. The cases cover group battles, a single target, daily quests, the arena and a
 * marathon event.
 */
#include "engine/core/Ranges.h"
#include "game/battle/flow/ArenaBattleContext.h"
#include "game/battle/flow/EnemyCountBattleContext.h"
#include "game/battle/flow/GroupBattleStarters.h"
#include "game/battle/flow/MarathonEventBattleContext.h"
#include "game/battle/flow/TimeLimitEnemyCountBattleContext.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/DailyQuestBattleUI.h"
#include "game/battle/ui/EventQuestBattleUI.h"
#include "tests/support/PlacedBattle.h"

using namespace solvane;

TEST_CASE("a battle against a group ends when all enemies are defeated or the time is up") {
    PlacedBattle<GroupBattleContextComponent> game({501, 502});
    game.Start();
    game.Kill(501);
    game.Kill(502);
    // Killed enemies stop counting as living at once, before a frame is played. The end of the
    // battle comes later, so the two are checked apart.
    CHECK(game.Living().empty());
    game.Play();
    // The battle continues until the defeated enemies have fallen down.
    CHECK(game.battle.IsBattleState());
    CHECK(game.WaitForEnd(BattleResult::Clear));
    CHECK(game.Enemies(game.id).empty());

    // Nobody is killed in either run, so the timer's type alone decides the result: running out of
    // time is a win with Clear and a loss with GameOver.
    for (const auto& [type, result] : {std::pair(BattleTimer::TimerType::Clear, BattleResult::Clear),
                                       {BattleTimer::TimerType::GameOver, BattleResult::GameOver}}) {
        INFO(EnumName(result));
        game.results.clear();
        // Start places the enemies again, which is why the counter below shows 2 although both
        // were killed in the battle before.
        game.objects.object_generator->DestroyObject();
        game.starter.AddBattleTimer(Make<BattleTimer>(1.5f, type));
        game.Start();
        // The reference is used again after the end, so the widget must be switched off by then
        // but still exist.
        const auto& counters = game.HudWidget<DailyQuestBattleUI>();
        // The timer starts at 1.5 seconds and shows whole seconds, not rounded up to 2.
        CHECK(counters.timer_ui->timer_text->text == "00:01");
        CHECK(counters.enemy_count_ui->count_text->text == "2");
        CHECK(game.WaitForEnd(result));
        CHECK_FALSE(counters.IsActive());
    }

    // The player wins if all enemies are defeated in time, even if they fall down only after that time.
    game.results.clear();
    game.objects.object_generator->DestroyObject();
    // The same timer gave GameOver in the loop above, so a Clear here can come only from the two
    // kills.
    game.starter.AddBattleTimer(Make<BattleTimer>(1.5f, BattleTimer::TimerType::GameOver));
    game.Start();
    game.Kill(501);
    game.Kill(502);
    CHECK(game.WaitForEnd(BattleResult::Clear));

    // Without enemies in the field, the battle ends at once.
    game.results.clear();
    game.objects.object_generator->DestroyObject();
    // Destroying the enemies is not enough, because Start would place them again from this list.
    // The result is then Done, neither a win nor a loss.
    game.Temp().field_move_parameter.enemyDatas.clear();
    game.Start();
    CHECK(game.WaitForEnd(BattleResult::Done));
}

TEST_CASE("the developers' command to end a battle also defeats a boss that lies on the ground with two HP "
          "gauges left") {
    PlacedBattle<GroupBattleContextComponent> game({503});
    game.Start();
    constexpr int down_anim_group = 5;
    // The reaction below names the same animation group, so its clips must be loaded before the
    // boss receives it.
    game.Run(game.battle.battle_data_assessor->LoadBattleAnimClip(down_anim_group));
    game.Enemies(game.id)[0]->ReceiveReaction({.damage_anim_group_id = down_anim_group,
                                               .reaction = AttackColliderParameter::Category::Down,
                                               .damage_facial_id = 0});
    game.Play(30);
    // The command is a flag and not a call. It is noticed in the frames that WaitForEnd plays.
    game.Temp().debug_parameter.battle_end = true;
    CHECK(game.WaitForEnd(BattleResult::Clear));
}

TEST_CASE("a battle can display the number of enemies left") {
    PlacedBattle<GroupBattleContextComponent> game({501, 502});
    // No starter is used here, so the enemies are placed by hand. The context finds them by the
    // group id in its setup.
    game.AddEnemies(game.id, {0, 0, 4});
    auto& counters = AuthoredTemplate::Find(DailyQuestBattleUI::address)
                         ->Instantiate(*game.hud.SafeAreaObject)
                         .GetRequired<DailyQuestBattleUI>();
    BattleSetup setup;
    setup.battle_enemy_group_id = game.id;
    REQUIRE(game.battle.StartBattle(Make<EnemyCountBattleContext>(setup, counters, 0)));
    // Plays on until the text matches, since the counter need not change in the frame of the kill.
    const auto shows = [&](const char* count) {
        return game.PlayUntil([&] { return counters.enemy_count_ui->count_text->text == count; });
    };
    CHECK(shows("2"));
    game.Kill(502);
    CHECK(shows("1"));
    game.Kill(501);
    CHECK(shows("0"));
    CHECK(game.PlayUntil([&] { return !game.battle.IsBattle(); }));
}

TEST_CASE("a battle against a single target ends when that enemy's HP fall to a given ratio") {
    PlacedBattle<SingleTargetBattleContextComponent> game({501, 502});
    game.starter.enemy_id = 502;
    // The ratio is a percentage, and reaching it is enough. Of 1000 HP, 301 are 30.1 percent and
    // the battle continues; 300 are exactly 30 percent and it ends.
    game.starter.end_hp_ratio = 30;
    game.Start();
    // Held by a reference of its own, because the enemy leaves the group's list when it dies but
    // is still examined afterwards.
    const Ref<BattleController> target = game.Enemies(game.id).at(1);
    const auto parameter = target->battle_component->GetBattleParameter();
    parameter->status.hp = 1000;
    parameter->SetCurrentHp(301);
    game.Play(10);
    CHECK(game.battle.IsBattleState());
    parameter->SetCurrentHp(300);
    // The enemy dies before the battle ends.
    CHECK(game.PlayUntil([&] { return target->IsCurrentState("PawnDeadActionState"); }));
    CHECK(game.battle.IsBattleState());
    CHECK(game.WaitForEnd(BattleResult::Clear));
    // The test lowered the HP to 300 only. The battle itself takes the rest, while 501 stays
    // alive.
    CHECK(parameter->current_hp() == 0);
    CHECK(game.Enemies(game.id).size() == 1);
    CHECK(game.Living() == std::vector{501});
}

TEST_CASE("a daily quest's enemies come one after the other, and the timer stops in between") {
    PlacedBattle<TimeLimitBattleContextComponent> game({501, 999, 502});
    // With this flag, 501 is alone in the field at first, though the counter already includes 502.
    game.starter.wave_flag = true;
    game.starter.time_count = 60;
    game.Start();
    auto& counters = game.HudWidget<DailyQuestBattleUI>();
    game.Play();
    CHECK(game.Living() == std::vector{501});
    // The list of enemies also names 999. There is no such enemy, so only two are counted.
    CHECK(counters.enemy_count_ui->count_text->text == "2");
    CHECK_FALSE(game.battle.IsLastHitStop(EnemyController::EnemyType::Normal));
    game.Kill(501);
    // Read right after the kill with no frame in between, so that the exact comparison below shows
    // that the timer stood still until 502 arrived.
    const float left = counters.timer_ui->GetTimerCount();
    bool is_decided = false;
    REQUIRE(game.PlayUntil([&] {
        // Collected in every frame, because a battle that is decided only briefly between the two
        // enemies would otherwise go unnoticed.
        is_decided |= game.battle.IsDecided();
        return game.Living() == std::vector{502};
    }));
    CHECK_FALSE(is_decided);
    CHECK(counters.timer_ui->GetTimerCount() == left);
    // The timer must run again once the second enemy is there, here by more than half a second.
    CHECK(game.PlayUntil([&] { return counters.timer_ui->GetTimerCount() < left - 0.5f; }));
    CHECK(game.Enemies(game.id).at(0)->IsBattle());
    CHECK(counters.enemy_count_ui->count_text->text == "1");

    game.battle.PauseTimeLimit();
    const float paused = counters.timer_ui->GetTimerCount();
    game.Play(30);
    CHECK(counters.timer_ui->GetTimerCount() == paused);
    game.battle.UnPauseTimeLimit();
    game.Kill(502);
    CHECK(game.WaitForEnd(BattleResult::Clear));
    CHECK(counters.enemy_count_ui->count_text->text == "0");
}

TEST_CASE("a daily quest is lost when its time is up") {
    PlacedBattle<TimeLimitBattleContextComponent> game({501});
    // Nobody attacks the enemy. Unlike the group battle, this one needs no added BattleTimer to be
    // lost.
    game.starter.time_count = 1;
    game.Start();
    CHECK(game.WaitForEnd(BattleResult::GameOver));
}

TEST_CASE("if no enemies are defined for a daily quest, the battle uses other enemies of the field") {
    PlacedBattle<TimeLimitBattleContextComponent> game({501});
    // No enemies are listed under this id; 501 belongs to `game.id`.
    game.starter.generate_id = game.id + 1;
    game.starter.time_count = 60;
    game.Start();
    // A battle that found no enemies could have ended already, so this must hold before 501 is
    // killed.
    REQUIRE(game.results.empty());
    game.Kill(501);
    CHECK(game.WaitForEnd(BattleResult::Clear));
}

TEST_CASE("in the arena, new enemies replace defeated enemies until the battle has no enemies left") {
    LoggedErrors errors;
    PlacedBattle<ArenaBattleContextComponent> game;
    // Four of the seven entries count: 999 is unknown and is skipped with an error, and the 0 ends
    // the list, so 503 is never reached.
    game.Temp().arena_enemy_list = {501, 502, 999, 501, 502, 0, 503};
    game.starter.pop_num_max = 2;
    game.starter.time_count = 60;
    // Called directly instead of through Start, so that the frames before the battle state can be
    // examined.
    const Task<> start =
        game.starter.StartBattle([&](BattleResult result) { game.results.push_back(result); });
    // The number of enemies is shown before the battle begins.
    REQUIRE(game.PlayUntil([] { return Game::Find<EnemyCountUI>(); }));
    CHECK(Game::Find<EnemyCountUI>()->count_text->text == "4");
    REQUIRE(game.PlayUntil([&] { return game.battle.IsBattleState(); }));
    CHECK(Contains(errors.texts, "ArenaBattleContextComponent (Starter): there is no enemy 999"));
    auto& counters = game.HudWidget<DailyQuestBattleUI>();
    game.Play();
    CHECK(counters.enemy_count_ui->count_text->text == "4");
    CHECK(game.Living() == std::vector{501, 502});
    game.Kill(501);
    // At most two enemies are present at a time. The third entry, another 501, takes the free
    // place and is listed behind 502.
    CHECK(game.PlayUntil([&] { return game.Living() == std::vector{502, 501}; }));
    CHECK(game.PlayUntil([&] { return game.Enemies(game.id).at(1)->IsBattle(); }));
    CHECK(counters.enemy_count_ui->count_text->text == "3");
    game.battle.Retry();
    // Remove the enemies of the first try. The second try creates new ones.
    game.objects.object_generator->DestroyObject(game.id);
    CHECK(game.WaitForEnd(BattleResult::Retry));
    game.results.clear();
    game.Start();
    // The second try uses the same widgets as the first, and has all four enemies again.
    CHECK(game.hud.SafeAreaObject->GetAllInChildren<DailyQuestBattleUI>(true).size() == 1);
    game.Play();
    CHECK(counters.enemy_count_ui->count_text->text == "4");
    int fallen = 0;
    for (int enemy_id : {501, 502, 501, 502}) {
        REQUIRE(game.PlayUntil([&] { return std::ranges::count(game.Living(), enemy_id); }));
        CHECK_FALSE(game.battle.battle_context()->IsEnd());
        // Play one frame first, so that the next enemy may already be arriving when this enemy falls.
        // IsLastEnemy must be right in this case, too.
        game.Play();
        game.Kill(enemy_id);
        // True for the fourth kill only. After the third, one 502 is still to be defeated, whether
        // or not it has already arrived.
        CHECK(game.battle.battle_context()->IsLastEnemy() == (++fallen == 4));
    }
    CHECK(game.WaitForEnd(BattleResult::Clear));
    CHECK(game.Temp().is_arena_battle_played);
}

TEST_CASE("in a marathon event, every defeated enemy gives the player more time") {
    PlacedBattle<MarathonEventBattleContextComponent> game;
    // The quest id 40001 links these rows, the bonus rows and the event data below, so all are set
    // before Start.
    SetMasterRows("BattleEventQuestMaster", "battleQuestId,eventEnemyPointGroupId,timeLimit,bossLimit\n"
                                            "40001,1,30,1\n");
    // The rows are deliberately out of order: `index` decides that 501 comes before 502. Enemy 503
    // is the boss, with `enemyType` 1.
    SetMasterRows("EventEnemyPointMaster",
                  "eventEnemyPointGroupId,index,enemyId,point,additionalTime,enemyType\n"
                  "1,3,503,100,0,1\n1,2,502,20,0,0\n1,1,501,10,5,0\n");
    SetMasterRows("MarathonEventAdditionalTimeMaster", "marathonEventAreaId,enemyCount,additionalTime\n"
                                                       "40001,2,15\n");
    game.Temp().battle_event_data = {1, 40001, 0};
    // The entry 7 stands for an earlier battle. It must be gone at the end, when the list holds
    // just the three kills of this one.
    game.Temp().battle_event_enemy_kill_list = {7};
    GameDataAccessor::instance()->game->quest_id = 40001;
    game.Start();
    auto& counters = game.HudWidget<EventQuestBattleUI>();
    CHECK(game.Living() == std::vector{501, 502, 501, 503});
    // Adds both counters, so the sum is right whether or not the extra seconds have already moved
    // into the main timer.
    const auto time = [&] {
        return counters.timer_ui->GetTimerCount() + counters.timer_ui->GetAdditionalTimerCount();
    };
    const float begin = time();
    // Each enemy adds 5 seconds. The second defeated enemy also adds a bonus of 15 seconds.
    game.Kill(501);
    game.Kill(501);
    CHECK(time() == doctest::Approx(begin + 25));
    // The normal enemies keep alternating: after 501, 502, 501 come 502 and 501. A defeated boss
    // is replaced by a boss, as the next step shows.
    REQUIRE(game.PlayUntil([&] { return game.Living() == std::vector{502, 503, 502, 501}; }));
    // This counter goes up with the defeated enemies, unlike the daily quest's, which counts those
    // left.
    CHECK(counters.enemy_count_ui->count_text->text == "2");
    game.Kill(503);
    REQUIRE(game.PlayUntil([&] { return game.Living() == std::vector{502, 502, 501, 503}; }));
    CHECK(game.Temp().battle_event_enemy_kill_list == std::vector{501, 501, 503});

    // Lets the time run out with four enemies still alive. In this event that is a win.
    counters.timer_ui->SetTimerCount(0.1f);
    CHECK(game.WaitForEnd(BattleResult::Clear));
    CHECK_FALSE(game.battle.not_last_hit_stop);
}
