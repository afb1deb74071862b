/*
 * Plays battles in a small arena to check rule components: the area marker, the timer and enemy
 * count widgets, targeting, group AI, waves, minimum HP and party buffs. A test fills the battle
 * data, adds components to `place` and calls `Begin`, which initialises them with the data through
 * a new controller; the controller's steps then drive the battle. The rules leave their widgets
 * and group AI in the same data object, where the tests find them. Components and data outlive a
 * controller, so another `Begin` plays a next battle or a retry with whatever the previous one
 * left behind.
 */
#include "game/battle/flow/BattleArea.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/rules/BattleAreaComponent.h"
#include "game/battle/rules/BattleContextUIComponent.h"
#include "game/battle/rules/BattleTimerUIComponent.h"
#include "game/battle/rules/EnemyAllDeadClearCheckComponent.h"
#include "game/battle/rules/EnemyCountUIComponent.h"
#include "game/battle/rules/EnemyGroupAIComponent.h"
#include "game/battle/rules/EnemySetTargetComponent.h"
#include "game/battle/rules/FieldBattleSetTargetComponent.h"
#include "game/battle/rules/HPSafetyComponent.h"
#include "game/battle/rules/PartySpecialBuffComponents.h"
#include "game/battle/ui/EnemyCountUI.h"
#include "game/battle/ui/TimerUI.h"
#include "game/data/StatusEffectData.h"
#include "tests/support/Arena.h"
#include "tests/support/Coop.h"
#include "tests/support/MasterRows.h"

using namespace solvane;
using namespace solvane::Battle::BattleContext;

namespace {

// A small field with the place of a battle that has special rules, and the data of that battle.
template <class Data> struct RuledPlace : Arena {
    // The scene "Field" must already be open, because the result of the lookup is used at once.
    // The base class `Arena` is constructed before this member.
    SceneObject& place = Scene::FindOpen("Field")->Add("Place");
    Own<Data> data = Make<Data>();

    // Initialises the rules that were added to `place`, as at the beginning of a battle.
    Own<BattleContextController> Begin() {
        // Each call makes a new controller for the same components and data. A caller that needs
        // more than one step must keep the returned controller; a temporary one lasts until the
        // end of its statement.
        auto rules = Make<BattleContextController>(BattleContextController::ComponentsOf(place));
        Run(rules->Init(data));
        return rules;
    }
};

void CountLook(SceneObject& root) {
    auto& shown = root.Add<EnemyCountUI>();
    // One label serves as both the number and its unit, which is enough for tests that read just
    // the number.
    shown.count_text = shown.count_text_unit = &root.Add<Label>();
}
// The templates are registered under their keys during static initialisation, before a test runs.
// The tests put these keys into the battle data to choose which widgets a rule loads.
const AuthoredTemplate countTemplate("test/EnemyCount", CountLook);
const AuthoredTemplate timerTemplate("test/Timer", [](SceneObject& root) {
    root.Add<TimerUI>().timer_text = &root.Add<Label>();
});
// An object without any widget component, for the case in which a key leads to something that
// can't be used.
const AuthoredTemplate bareTemplate("test/Bare", [](SceneObject&) {});
// The count widget sits in a child object here, so a rule has to find it inside the battle's
// display.
const AuthoredTemplate displayTemplate("test/BattleDisplay",
                                       [](SceneObject& root) { CountLook(root.AddChild("Count")); });

}

TEST_CASE("a battle area is centred on the battle's position, unless the battle data define another centre") {
    RuledPlace<FieldBattleContextData> field;
    field.place.transform.SetPosition({1, 0, 2});
    field.place.Add<BattleAreaComponent>();
    BattleAreaData& area = field.data->battle_area_data;
    area.battle_area_pos = {-3, 0, 1};
    area.battle_area_range = 12;
    Ref<BattleArea> first;
    // The first round expects the position of `place`, (1, 0, 2), and the second expects
    // `battle_area_pos`, (-3, 0, 1), though that position is set in both rounds.
    for (bool isElsewhere : {false, true}) {
        area.override_area_pos = isElsewhere;
        auto rules = field.Begin();
        const auto shown = field.battle.battle_data_assessor->battle_area;
        CHECK(shown->object().IsActive());
        CHECK(shown->transform().Position() == (isElsewhere ? glm::vec3(-3, 0, 1) : glm::vec3(1, 0, 2)));
        CHECK(shown->transform().LocalScale().x == 12);
        field.Run(rules->Exit());
        CHECK_FALSE(shown->object().IsActive());
        // In the first round there is nothing to compare with. In the second, the area must be the
        // object from the first battle: the exit hides it, and the next battle shows it again.
        CHECK((!first || first == shown));
        first = shown;
    }
}

TEST_CASE("a battle shows the remaining time and the number of enemies left") {
    RuledPlace<MultiCoopBattleContextData> field;
    auto& data = *field.data;
    data.battle_ui_data.battle_ui_menu_addressable_name = "test/BattleDisplay";
    data.timer_ui_addressable_name = "test/Timer";
    data.time_limit = 75;
    data.target_list.resize(3);
    field.place.Add<BattleTimerUIComponent>();
    field.place.Add<EnemyCountUIComponent>();
    // The display's rule is added last, yet the count widget must end up inside the display, so
    // the rules can't depend on the order in which they were added.
    field.place.Add<BattleContextUIComponent>();
    auto rules = field.Begin();
    const auto timer = data.timer_ui;
    const auto count = data.enemy_count_ui;
    CHECK(count->object().Parent() == data.ui_obj.Get());
    CHECK(count->count_text->text == "3");
    // The text starts one second below the limit: 75 seconds give 01:14 rather than 01:15. After
    // 60 updates of 1/60 second each, it must read 01:13.
    CHECK(timer->timer_text->text == "01:14");
    // The widget has to follow the list during the battle: with one of three targets gone, it must
    // change from 3 to 2.
    data.target_list.pop_back();
    for (int i = 0; i < 60; ++i) {
        field.Play();
        rules->PlayableUpdate(1.0f / 60);
    }
    CHECK(count->count_text->text == "2");
    CHECK(timer->timer_text->text == "01:13");
    field.Run(rules->Exit());
    CHECK_FALSE(count->object().IsActive());

    // The next battle uses the same widgets.
    rules = field.Begin();
    CHECK(data.timer_ui == timer);
    CHECK(data.enemy_count_ui == count);
    CHECK(count->object().IsActive());
    CHECK(timer->timer_text->text == "01:14");
    // The widgets are removed together with `place`, the object that has the battle's rules.
    SceneObject::Remove(&field.place);
    field.Play();
    CHECK_FALSE(timer);
    CHECK_FALSE(count);
}

TEST_CASE("a battle runs even if the widgets for the timer and the enemy count are missing") {
    for (const char* key : {"", "test/Bare"}) {
        RuledPlace<MultiCoopBattleContextData> field;
        field.data->timer_ui_addressable_name = field.data->enemy_count_ui_addressable_name = key;
        auto& timer = field.place.Add<BattleTimerUIComponent>();
        auto& count = field.place.Add<EnemyCountUIComponent>();
        // Counted before the battle so that the check at the end notices an object that was
        // loaded, found to have no widget, and left behind in the player's UI.
        const size_t before = PlayerUI::instance()->SafeAreaObject->Children().size();
        field.Begin()->PlayableUpdate(0);
        // A rule without its widget sets its own type to None, which takes it out of the battle's
        // steps instead of making them fail.
        CHECK(timer.ComponentType() == BattleComponentType::None);
        CHECK(count.ComponentType() == BattleComponentType::None);
        field.Play();
        CHECK(PlayerUI::instance()->SafeAreaObject->Children().size() == before);
    }
}

TEST_CASE("the enemies of a field battle target the player, and the battle is won when all are defeated") {
    RuledPlace<FieldBattleContextData> field;
    PlayerController& player = field.AddMember(1001, {0, 0, 0});
    const auto enemies = field.AddEnemies({501, 501}, {0, 0, 4});
    // The group id ties the battle to its enemies. Rules find them through this id, so it must be
    // set before `Begin`.
    field.data->battle_enemy_group_id = field.spawner.GetGenerateId(enemies.front()->GetOwner());
    field.place.Add<EnemySetTargetComponent>();
    field.place.Add<FieldBattleSetTargetComponent>();
    field.place.Add<EnemyAllDeadClearCheckComponent>();
    field.place.Add<EnemyGroupAIComponent>();
    auto rules = field.Begin();
    field.Run(rules->Enter());
    CHECK(field.data->target_list == enemies);
    for (const auto& enemy : enemies) {
        CHECK(enemy->GetTargetObj() == player.GetOwner());
        // Checked before each defeat: in the second round one enemy is already at 0 HP, and the
        // battle must still go on because the other one is alive.
        CHECK(rules->Result() == BattleResult::None);
        enemy->GetBattleParameter()->SetCurrentHp(0);
    }
    CHECK(rules->Result() == BattleResult::Clear);

    // A handle of its own, because the data's handle will refer to the new group AI after the next
    // `Begin`.
    const auto leader = field.data->enemy_group_ai;
    CHECK(leader->data().generate_id == field.data->battle_enemy_group_id);
    // Beginning the battle again removes the old group AI (`leader`) and creates a new one.
    rules = field.Begin();
    // The removal is checked after a frame has been played, here and after the exit below.
    field.Play();
    CHECK_FALSE(leader);
    CHECK(field.data->enemy_group_ai);
    // The end of the battle removes the new group AI.
    field.Run(rules->Exit());
    field.Play();
    CHECK_FALSE(field.data->enemy_group_ai);
}

TEST_CASE("the next wave's enemies join a co-op battle when the host announces the wave") {
    RuledPlace<MultiCoopBattleContextData> field;
    auto& sessions = AddSessions(*Scene::FindOpen("Field"), "host");
    field.Play();
    sessions.CreateSession("lobby", {}, 3, {});
    // The session is created over several frames, and the room is needed below for the host's
    // calls, so wait until it exists.
    while (!sessions.GetRoom())
        field.Play();
    PlayerController& player = field.AddMember(1001, {0, 0, 0});
    const auto first = field.AddEnemies({501}, {0, 0, 4}).front();
    field.data->battle_enemy_group_id = field.spawner.GetGenerateId(first->GetOwner());
    field.place.Add<MultiCoopEnemyGroupAIComponent>();
    auto rules = field.Begin();
    field.Run(rules->Enter());
    CHECK(field.data->enemy_group_ai->enemy_list == std::vector{first});
    CHECK(first->IsBattle());

    const int group = field.data->battle_enemy_group_id;
    // The new enemy gets the same group id as the first, so a lookup by group returns both. Being
    // spawned alone doesn't bring it into the battle: that takes the host's call below.
    field.Run(field.spawner.CreateObject({group, 1, &field.place}, {}, true, {}));
    const auto both = field.spawner.GetCreateObjectController<EnemyController>(group);
    // The rest of the test needs the second enemy, so a wrong number ends the test here.
    REQUIRE(both.size() == 2);
    const auto second = both.back();
    CHECK_FALSE(second->IsBattle());
    sessions.GetRoom()->RpcNextWaveBattleStart(60);
    // The call isn't expected to act at once; a few frames pass before its effects are checked.
    field.PlayFor(0.1);
    CHECK(field.data->enemy_group_ai->enemy_list == both);
    CHECK(second->IsBattle());
    CHECK(second->GetTargetObj() == player.GetOwner());
    // After the battle's end, the host's call to start the next wave must be ignored.
    field.Run(rules->Exit());
    field.Play();
    // No check follows: this part fails if handling the call throws or crashes once the battle's
    // group AI has been taken down.
    sessions.GetRoom()->RpcNextWaveBattleStart(60);
    field.PlayFor(0.1);
}

TEST_CASE("a character's HP can't fall below a minimum while a safety rule applies") {
    RuledPlace<TrainingBattleContextData> field;
    PlayerController& player = field.AddMember(1001, {0, 0, 0});
    using Conditions = BattleSafetyConditions;
    constexpr int seen = 7, unseen = 8;
    // Marks tutorial 7 as seen, while 8 stays unseen. A rule with a TutorialItem condition applies
    // as long as its tutorial is unseen.
    field.System().tutorial.push_back(seen);
    // The optional keeps two cases apart: default conditions make a rule that applies, while no
    // conditions at all make a rule that is skipped. That is why `rule({}, 6)` leaves the minimum
    // at 5.
    const auto rule = [](std::optional<Conditions> conditions, int hp) {
        return BattleSafetyData{conditions, ObjectGroup::Player, hp};
    };
    struct Case {
        std::vector<BattleSafetyData> rules;
        int hp;
    };
    field.place.Add<HPSafetyComponent>();
    // Beside the plain rule for 5, the rule for 6 counts just in the fourth case, where tutorial 8
    // is unseen; there 6 replaces 5. Without rules, the minimum stays 0.
    for (const Case& test :
         {Case{{rule(Conditions(), 5)}, 5},
          {{rule(Conditions(), 5), rule({}, 6)}, 5},
          {{rule(Conditions(), 5), rule(Conditions{Conditions::ConditionsType::TutorialItem, seen}, 6)}, 5},
          {{rule(Conditions(), 5), rule(Conditions{Conditions::ConditionsType::TutorialItem, unseen}, 6)}, 6},
          {{}, 0}}) {
        // The same player goes through all cases, so a minimum from the previous case has to be
        // cleared, or it could pass for the new one.
        player.battle_component->safety_hp = 0;
        field.data->safety_data_list = test.rules;
        field.Run(field.Begin()->Enter());
        CHECK(player.battle_component->safety_hp == test.hp);
    }
}

TEST_CASE("if the player retries a battle after running out of time, the timer is shown again") {
    RuledPlace<MultiCoopBattleContextData> field;
    field.data->timer_ui_addressable_name = "test/Timer";
    field.place.Add<BattleTimerUIComponent>();
    // No time limit is set yet, so this battle has no time left and its timer is hidden. The
    // second `Begin` follows without an exit and must show the timer again; 10 seconds appear as
    // 00:09.
    field.Begin();
    CHECK_FALSE(field.data->timer_ui->object().IsActive());
    field.data->time_limit = 10;
    field.Begin();
    CHECK(field.data->timer_ui->object().IsActive());
    CHECK(field.data->timer_ui->timer_text->text == "00:09");
}

TEST_CASE("the party gets special buffs in event quests, in co-op quests and in certain quest steps") {
    RuledPlace<MultiCoopBattleContextData> field;
    PlayerController& member = field.AddMember(1001, {0, 0, 0});
    BattleParameter& leader = *member.GetBattleParameter();
    // The guid of a buff from this table joins type and row id: row 1 of type 101 gives 101_1. Row
    // 1 belongs to event 40001, rows 2 and 3 to 70001.
    SetMasterRows("EventSpecialEffectMaster",
                  "eventSpecialEffectId,eventQuestId,type,targetId,effectValue,statusEffectId,openDate\n"
                  "1,40001,101,1001,1000,2,2020-01-01 00:00:00\n"
                  "2,70001,101,1001,1000,2,2020-01-01 00:00:00\n"
                  "3,70001,101,1001,1000,2,2999-01-01 00:00:00\n");
    // This row asks for quest 40001, step 2 and enemy group 500, and names the leader's own
    // character. The three Main cases change one thing at a time: step 1 fails, group 501 fails,
    // and step 2 with group 500 gives 0_0_1.
    SetMasterRows("BonusBuffMaster",
                  "id,statusEffectId,minEffectValue,maxEffectValue,target,probability,condition,"
                  "timing,occurType,numType,characterId,questId,stepId,generateId\n"
                  "1,2,2000,2000,2,100,1,4,3,1," +
                      std::to_string(leader.character_id) + ",40001,2,500\n");
    field.place.Add<EventPartySpecialBuffComponent>();
    field.place.Add<MultiCoopPartySpecialBuffComponent>();
    field.place.Add<PartySpecialBuffComponent>();
    const auto game = GameDataAccessor::instance();
    // Both ids stay set for all cases, so the quest type, step, enemy group and online flag of a
    // case decide which of the three rules adds buffs.
    game->game->quest_id = 40001;
    game->temp->selected_multi_coop_quest_group_id = 70001;
    struct Case {
        QuestTypes type;
        int step;
        int enemies;
        bool isOnline;
        std::string buffs;
    };
    for (const Case& test : {Case{QuestTypes::Event, 1, 500, false, "101_1 "},
                             {QuestTypes::Main, 1, 500, false, ""},
                             {QuestTypes::Main, 2, 501, false, ""},
                             {QuestTypes::Main, 2, 500, false, "0_0_1 "},
                             {QuestTypes::Multi, 1, 500, true, "101_1 101_2 101_3 "}}) {
        // The leader keeps its effects from one battle to the next, so they are cleared before
        // each case.
        leader.status_effects.clear();
        field.System().current_quest = {{40001, int(test.type), test.step, 0}};
        field.data->battle_enemy_group_id = test.enemies;
        game->game->multiplay2 = test.isOnline;
        field.Run(field.Begin()->Enter());
        std::string buffs;
        for (const auto& effect : leader.status_effects)
            buffs += effect->skill_guid + " ";
        CHECK(buffs == test.buffs);
    }
    // The icon for a co-op quest's points is that of the item in MultiCoopQuestGroupMaster.
    SetMasterRows("MultiCoopQuestGroupMaster", "mcqgId,itemId\n70001,4000002\n");
    auto looks = std::make_shared<StatusEffectData>();
    // The entry has a type but no icon name. The name is completed from the co-op group selected
    // above: 70001 leads to item 4000002.
    looks->data.emplace_back().type = StatusEffectType::EventPointGain;
    member.GetStateMachine()->status_effect_data = looks;
    const auto points = member.GetStatusEffectDirectData(StatusEffectType::EventPointGain, 0);
    CHECK(points->stand_icon_addressable_name == "Icon_EventPt_4000002");
}
