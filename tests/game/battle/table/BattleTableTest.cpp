/*
 * Plays whole battles of many kinds and checks that the field afterwards is as it was before. A
 * table pairs a function that starts each kind with the endings this kind can have, and
 * BattleField plays a pair to its end. The first test compares the described state after every
 * ending, and the second runs many battles in a row to find objects that pile up.
 */
#include "game/battle/flow/ArenaBattleContext.h"
#include "game/battle/flow/GroupBattleStarters.h"
#include "game/battle/flow/MarathonEventBattleContext.h"
#include "game/battle/flow/TeamConflictBattleContext.h"
#include "game/battle/flow/TimeLimitEnemyCountBattleContext.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/battle/ui/DailyQuestBattleUI.h"
#include "game/modes/training/TrainingBattleEvent.h"
#include "game/ui/TipsType.h"
#include "tests/support/BattleField.h"
#include "tests/support/Traces.h"

using namespace engine;
using namespace solvane;

namespace {

using Ending = BattleEnding;

// The battle starts because an enemy notices the player. The notice of the group's first enemy is
// enough, and the enemies must be spawned before it.
void SeePlayer(BattleField& field, SceneObject& place) {
    field.Spawn(place);
    field.battle.TargetNotice(field.Enemies(field.generate_id).at(0)->GetOwner());
}

void BeginSpot(BattleField& field, SceneObject& place) {
    field.Spawn(place);
    SceneObject& spot = AuthoredTemplate::Find("Battle/FieldBattleSpot")->Instantiate(place);
    // The spot finds its enemies through this group id, so the id must be set before
    // StartFreeBattle.
    spot.GetRequired<Battle::BattleContext::FieldBattleContextDataComponent>().data->battle_enemy_group_id =
        field.generate_id;
    field.battle.StartFreeBattle(spot.GetRequired<Battle::BattleContext::BattleContextComponent2>());
}

// Begins a battle in a mode that has its own class for the rules. The time limit is short.
template <std::derived_from<BattleContextComponent> Starter>
void BeginMode(BattleField& field, SceneObject& place) {
    auto& starter = place.Add<Starter>();
    starter.generate_id = field.generate_id;
    starter.pos_group_id = 1;
    // Only starters derived from TimeLimitStarter are given a `time_count`. The others get a timer
    // of the same length, which ends the battle as a game over. The choice must be made at compile
    // time, because a branch that doesn't fit the starter's type might not compile.
    if constexpr (std::derived_from<Starter, TimeLimitStarter>)
        starter.time_count = 10;
    else
        starter.AddBattleTimer(Make<BattleTimer>(10.0f, BattleTimer::TimerType::GameOver));
    if constexpr (std::same_as<Starter, ArenaBattleContextComponent>) {
        field.Temp().arena_enemy_list = {501, 502};
        starter.pop_num_max = 2;
    }
    if constexpr (std::same_as<Starter, MarathonEventBattleContextComponent>) {
        // The rows form a chain: quest 40001 points to enemy point group 1, and that group lists
        // enemies 501 and 502. The event data below selects the quest by the same number.
        SetMasterRows("BattleEventQuestMaster", "battleQuestId,eventEnemyPointGroupId\n40001,1\n");
        SetMasterRows("EventEnemyPointMaster", "eventEnemyPointGroupId,enemyId\n1,501\n1,502\n");
        field.Temp().battle_event_data = {1, 40001, 0};
    }
    if constexpr (std::same_as<Starter, SingleTargetBattleContextComponent>) starter.enemy_id = 501;
    // The task isn't awaited. The battle goes on while the test plays the field, so all settings
    // must be made before this line.
    starter.StartBattle({}).Forget();
}

// Unlike the other modes, this one receives both parties and the timer display from its caller, so
// the enemies must be spawned before the parties are collected.
void BeginConflict(BattleField& field, SceneObject& place) {
    field.Spawn(place);
    auto& starter = place.Add<TeamConflictBattleContextComponent>();
    starter.time_limit = 4;
    ConflictStart start;
    start.player_party = field.battle.GetGroupControllerList(ObjectGroup::Player);
    start.enemy_party = field.Enemies(field.generate_id);
    start.timer_ui = AuthoredTemplate::Find(DailyQuestBattleUI::address)
                         ->Instantiate(place)
                         .GetRequired<DailyQuestBattleUI>()
                         .timer_ui;
    // This battle usually takes place in a menu scene and doesn't restore the field's input, so do it here.
    start.end_ui_anim_end = [] {
        SolvaneActionsAssessor::instance()->SetCurrentActionMap(SolvaneActionsAssessor::ActionMapID::Main);
    };
    starter.StartBattle(std::move(start)).Forget();
}

void Train(BattleField& field, SceneObject& place) {
    field.Spawn(place);
    AuthoredTemplate::Find("Battle/TrainingSpot")->Instantiate(place);
    const auto event = field.events.CreateEvent<Battle::Training::TrainingBattleEvent>(EventData());
    event->StartEvent(field.generate_id, place, 20);
    // All targets are added before BattleStart.
    for (const auto& enemy : field.Enemies(field.generate_id))
        event->AddTarget(*enemy->GetOwner());
    event->BattleStart();
    field.events.DestroyEvent(event);
}

// Each kind of battle except co-op battles, with the ways in which it can end.
const BattleKind kinds[] = {
    {"a group in the field",
     &SeePlayer,
     {Ending::Clear, Ending::EagerClear, Ending::GameOver, Ending::Escape, Ending::Retire, Ending::Retry,
      Ending::BothSidesFall, Ending::InCutIn, Ending::WhileEnemiesLoad}},
    {"a spot of components",
     &BeginSpot,
     {Ending::Clear, Ending::EagerClear, Ending::GameOver, Ending::Retire, Ending::Retry,
      Ending::BothSidesFall, Ending::InCutIn, Ending::WhileEnemiesLoad}},
    {"a group against time",
     &BeginMode<EnemyCountBattleContextComponent>,
     {Ending::Clear, Ending::EagerClear, Ending::GameOver, Ending::TimeUp, Ending::Retire}},
    {"one enemy",
     &BeginMode<SingleTargetBattleContextComponent>,
     {Ending::Clear, Ending::EagerClear, Ending::GameOver, Ending::TimeUp, Ending::Retire}},
    {"a daily quest",
     &BeginMode<TimeLimitBattleContextComponent>,
     {Ending::Clear, Ending::EagerClear, Ending::GameOver, Ending::TimeUp, Ending::Retire}},
    {"the arena",
     &BeginMode<ArenaBattleContextComponent>,
     {Ending::Clear, Ending::EagerClear, Ending::GameOver, Ending::TimeUp, Ending::Retire}},
    {"a marathon",
     &BeginMode<MarathonEventBattleContextComponent>,
     {Ending::GameOver, Ending::TimeUp, Ending::Retire}},
    {"a team conflict",
     &BeginConflict,
     {Ending::Clear, Ending::GameOver, Ending::TimeUp, Ending::BothSidesFall, Ending::InCutIn}},
    {"training", &Train, {Ending::Retire, Ending::WhileEnemiesLoad}},
};

// Joins the texts, so that a failed comparison with an empty string shows the messages themselves
// and not just their number.
std::string Lines(const std::vector<std::string>& lines) { return fmt::format("{}", fmt::join(lines, "\n")); }

}

TEST_CASE("after a battle of any kind and any outcome, the field is the same as before the battle") {
    for (const BattleKind& kind : kinds) {
        CAPTURE(kind.name);
        BattleField field;
        // A player who has finished all tutorials has all buttons.
        GameDataAccessor::instance()->system->tutorial.push_back(int(TipsType::TutorialEnd));
        // Taken once per kind, after the tutorial entry is added. All endings of a kind share one
        // field, so each battle starts from what the previous one left behind, and a leftover also
        // shows up in the checks after it.
        const std::set<std::string> before = field.DescribeState();
        for (BattleEnding ending : kind.endings) {
            CAPTURE(EnumName(ending));
            // A new collector for each ending ties an error to the battle that caused it.
            const LoggedErrors errors;
            CHECK(field.Play(kind, ending));
            CHECK(field.Changes(before) == "");
            CHECK(Lines(errors.texts) == "");
        }
    }
}

TEST_CASE("after a hundred battles in a row, no objects are left over and all settings are unchanged") {
    BattleField field;
    const BattleEnding endings[] = {Ending::Clear, Ending::Retire, Ending::GameOver};
    const auto fight = [&](int number) {
        // Neighbouring numbers alternate between the first two kinds, and the ending changes after
        // every second battle. Numbers 0 and 1 end with Clear, 2 and 3 with Retire, 4 and 5 with
        // GameOver, and 6 starts over. Six battles therefore cover each pair once, which is the
        // length of the warm-up below. The first two entries of `kinds` must support all three
        // endings.
        const BattleKind& kind = kinds[size_t(number) % 2];
        CHECK(field.Play(kind, endings[size_t(number) / 2 % std::size(endings)]));
    };
    // The first battles create some objects that are kept for later battles. These are no leaks.
    for (int i = 0; i < 6; ++i)
        fight(i);
    field.Play(5 * 60);
    const auto state = field.DescribeState();
    // Must come after the warm-up, or the objects kept for later battles would count as leftovers.
    const Traces before;
    for (int i = 0; i < 100; ++i)
        fight(i);
    CHECK(field.Changes(state) == "");
    // Waits as long as before the first snapshot, so that both are taken under the same
    // conditions.
    field.Play(5 * 60);
    CHECK(Lines(Traces().MoreThan(before)) == "");
}
