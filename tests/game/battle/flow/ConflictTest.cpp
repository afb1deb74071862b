/*
 * Lets the player's party and two enemies fight by themselves and checks how such a battle is
 * decided: by time, by defeat, or, in training, not at all. The fixture prepares both parties
 * once, and Begin starts a battle with callbacks that write each step into `happened` and keep the
 * final report in `request`. Tests set HP after Begin, then play until the last callback has come,
 * because the story and the report are complete only then.
 */
#include "engine/core/Ranges.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/flow/TrainingBattleContext.h"
#include "game/battle/flow/UnionConflictBattleContext.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/ui/DailyQuestBattleUI.h"
#include "game/net/api/UnionStruggleAPI.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

namespace {

// Updates the opponents' group AI, which is otherwise done by the battle's scene.
struct Leader : Behaviour {
    // Must be set before the first frame, as OnFrame uses it unchecked. The fixture sets it as
    // soon as it adds the component.
    Ref<EnemyGroupAI> group;
    void OnFrame() override { group->PlayableUpdate(Time::Delta()); }
};

// The player's party and two enemies, all of which fight automatically.
struct Conflict : FieldGame {
    Conflict()
        : starter(Scene::FindOpen("Field")->Add("Conflict").Add<UnionConflictBattleContextComponent>()) {
        Temp().is_auto_battle = true;
        starter.battle_move_anim_data.time_up = "Battle/Move/MoveTimeUp";
        // Increased before use, so the members stand at -1, 0, 1 and so on along the x axis.
        float side = -2;
        for (const auto& member : battle.GetGroupControllerList(ObjectGroup::Player)) {
            PawnObject& pawn = *member->GetOwner();
            pawn.SetPos({side += 1, 0, 0});
            // Read before the controller may be exchanged below, so that a new controller is
            // initialized with the values the member already has.
            const auto parameter = member->battle_component->GetBattleParameter();
            // A member that already has a PlayerController keeps it. The others get a new one, and
            // only a new one is initialized.
            auto& fighter = member.As<PlayerController>() ? static_cast<PlayerController&>(*member)
                                                          : pawn.SetController<PlayerController>();
            if (&fighter != member.Get()) Run(fighter.Initialize(parameter));
            fighter.is_auto = true;
            players.push_back(&fighter);
        }
        // AddEnemies is given just the group id and a position. Which enemies belong to the group
        // is told here, so this comes first.
        Temp().field_move_parameter.enemyDatas = {{id, {501, 502}}};
        AddEnemies(id, {0, 0, 4});
        enemies = Enemies(id);
        for (const auto& enemy : enemies)
            enemy->SetTargetObj(players.front()->GetOwner());

        const auto group = Run(battle.battle_data_assessor->GetEnemyGroupAI(id));
        // The group AI needs its settings before Leader begins to update it.
        group->Initialize(*battle.battle_data_assessor->GetEnemyGroupAISetting(id, true));
        group->object().Add<Leader>().group = group;
        timer = AuthoredTemplate::Find(DailyQuestBattleUI::address)
                    ->Instantiate(*hud.SafeAreaObject)
                    .GetRequired<DailyQuestBattleUI>()
                    .timer_ui;
    }

    // Sets the HP of each member to `hp`, of a maximum of 1000.
    static void SetHp(const std::vector<Ref<BattleController>>& party, int hp) {
        for (const auto& unit : party) {
            BattleParameter& parameter = *unit->GetBattleParameter();
            parameter.status.hp = 1000;
            // This also removes the effects that the battle gave at its start, so HasEffect must
            // be asked before SetHp.
            parameter.status_effects.clear();
            parameter.SetCurrentHp(hp);
        }
    }
    // Prevents the party's attacks from doing damage.
    static void Disarm(const std::vector<Ref<BattleController>>& party) {
        for (const auto& unit : party)
            unit->DelAuthority(BattleController::AttackAuthority);
    }
    // Can be called again on the same fixture. The record and the report are emptied first, so
    // that nothing from the last battle is mistaken for this one.
    void Begin(float time_limit) {
        happened.clear();
        request = {};
        starter.time_limit = time_limit;
        UnionConflictStart start;
        start.player_party = players;
        start.enemy_party = enemies;
        start.timer_ui = timer;
        // The callbacks hold a pointer to the fixture, so it must outlive the battle.
        start.start_anim_end = [this] { happened.push_back("start"); };
        start.battle_end_event = [this](BattleResult result) { happened.push_back(EnumName(result)); };
        start.end_ui_anim_end = [this] { happened.push_back("shown"); };
        start.end_battle_param = [this](const auto& told) { request = told; };
        const auto begun = starter.StartBattle(std::move(start));
        // Waits for three things: the starter's task, the battle state and the first callback. The
        // result of the task is read only after that.
        REQUIRE(PlayUntil([&] { return begun.IsDone() && battle.IsBattleState() && !happened.empty(); }));
        CHECK(begun.Result()->IsEnd() == false);
    }
    // Whether the leader of the player's party has the effect with this id.
    bool HasEffect(const std::string& guid) const {
        return Contains(players.front()->GetBattleParameter()->status_effects, guid,
                        &StatusEffect::skill_guid);
    }
    // "shown" is the last of the three steps, so waiting for it leaves the story complete.
    bool IsOver() const { return Contains(happened, std::string("shown")); }

    const int id = 50001;
    UnionConflictBattleContextComponent& starter;
    std::vector<Ref<BattleController>> players, enemies;
    Ref<TimerUI> timer;
    std::vector<std::string> happened;
    ClientAPI::RequestUnionStruggleEndBattle request;
};

using Story = std::vector<std::string>;

}

TEST_CASE("when the time of a battle between two parties is up, the party with more HP left wins") {
    Conflict game;
    // Without attacks the HP stay as the test sets them, and the time alone ends the battle.
    game.Disarm(game.players);
    game.Disarm(game.enemies);
    PlayerData().union_struggle_data.themeId = 7;
    PlayerData().union_struggle_data.eventId = 60001;
    const int style = game.players.front()->GetBattleParameter()->style_id;
    // An effect's id is built from the type and the row's id. Row 7 belongs to the current event
    // 60001 and gives "101_7"; row 8 belongs to another event and must not be applied.
    SetMasterRows("EventSpecialEffectMaster",
                  fmt::format("eventSpecialEffectId,eventQuestId,type,targetId,effectValue,statusEffectId,"
                              "openDate\n"
                              "7,60001,101,{0},2500,2,2999-01-01 00:00:00\n"
                              "8,60002,101,{0},2500,2,2020-01-01 00:00:00\n",
                              style));
    struct Case {
        int player_hp, enemy_hp;
        std::string result;
    };
    // The parties are compared by rounded percentages of their HP. 554 and 546 of 1000 both become
    // 55, a draw that is reported as Escape. 556 becomes 56 and beats 55, and 30 loses to 31.
    for (const Case& test : {Case{554, 546, "Escape"}, {556, 554, "Clear"}, {300, 310, "GameOver"}}) {
        INFO(test.result);
        game.Begin(1.5f);
        CHECK(game.HasEffect("101_7"));
        CHECK_FALSE(game.HasEffect("101_8"));
        game.SetHp(game.players, test.player_hp);
        game.SetHp(game.enemies, test.enemy_hp);
        CHECK(game.PlayUntil([&] { return game.IsOver(); }, 10));
        CHECK(game.happened == Story{"start", test.result, "shown"});
        CHECK(game.request.themaId == 7);
        CHECK(game.request.destroyNum == 0);
        // The same rounding as in the comparison: 554 gives 55 + 0, and 556 gives 55 + 1.
        CHECK(game.request.remainingHp == test.player_hp / 10 + (test.player_hp % 10 >= 5));
        // The limit of 1.5 seconds is reported in whole seconds.
        CHECK(game.request.battleTimeSeconds == 1);
    }
    // Both parties are defeated at the same time.
    game.Begin(60);
    game.SetHp(game.players, 0);
    game.SetHp(game.enemies, 0);
    CHECK(game.PlayUntil([&] { return game.IsOver(); }, 10));
    CHECK(game.happened == Story{"start", "Escape", "shown"});
    // A draw by defeat still reports both fallen enemies, whereas running out of time reports
    // none.
    CHECK(game.request.destroyNum == 2);
}

TEST_CASE("a battle between two parties ends when one of them is defeated") {
    for (const bool wins : {true, false}) {
        CAPTURE(wins);
        // Made anew for each run, because the first one leaves a defeated party behind.
        Conflict game;
        game.Begin(120);
        // The losers begin with a tenth of the winners' HP and cannot attack, so the outcome is
        // certain although the fight itself is automatic.
        game.SetHp(game.players, wins ? 1000 : 100);
        game.SetHp(game.enemies, wins ? 100 : 1000);
        CHECK(game.PlayUntil(
            [&] {
                // Disarm the losers in every frame: a member that becomes the leader gets a new controller,
                // which can attack again.
                game.Disarm(
                    game.battle.GetGroupControllerList(wins ? ObjectGroup::Enemy : ObjectGroup::Player));
                return game.IsOver();
            },
            100));
        CHECK(game.happened == Story{"start", wins ? "Clear" : "GameOver", "shown"});
        // The report gives a win as 1 and a defeat as 2.
        CHECK(game.request.result == (wins ? 1 : 2));
        if (wins) CHECK(game.request.destroyNum == 2);
        CHECK(game.request.battleTimeSeconds > 0);
    }
}

TEST_CASE("training continues although the player or the enemies lose all HP") {
    Conflict game;
    auto context = Make<TrainingBattleContext>(BattleSetup());
    // Taken before the context is moved into the battle, because `context` is empty after that.
    const Ref<TrainingBattleContext> training = context;
    training->AddTarget(game.enemies.at(0)->GetOwner());
    REQUIRE(game.battle.StartBattle(std::move(context)));
    REQUIRE(game.PlayUntil([&] { return game.battle.IsBattleState(); }));
    CHECK(game.enemies.at(0)->IsBattle());
    // Only targets take part. The second enemy stands in the field but was not added.
    CHECK_FALSE(game.enemies.at(1)->IsBattle());
    CHECK(training->CurrentEnemyCount() == 1);

    training->AddTarget(game.enemies.at(1)->GetOwner());
    // A target added during the battle is brought into the fight by this call.
    training->ReStart();
    CHECK(game.enemies.at(1)->IsBattle());
    // Reports the player's death without a real one: the HP must stay above 0, and from then on
    // `safety_hp` is 1.
    training->PlayerDead();
    CHECK(game.players.at(0)->GetBattleParameter()->current_hp() > 0);
    CHECK(game.players.at(0)->battle_component->safety_hp == 1);

    training->DebugBattleEnd();
    CHECK(training->CurrentEnemyCount() == 0);
    // No enemy is counted any more, yet the battle must still be running after these frames. Any
    // other battle here would have ended.
    game.Play(60);
    CHECK(game.battle.IsBattleState());
}
