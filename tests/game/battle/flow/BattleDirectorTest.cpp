/*
 * Tests how the battle is directed as a whole: starting, failing, giving up and losing, and the
 * shows and measurements that run beside the fighting. The cases about a battle's course use a
 * BattleField, where they register and spawn an enemy group and hand a context with the same group
 * id to StartBattle. The others use a DirectedFight, with fighters who stand still until the
 * battle is started. Much of the work runs in coroutines spread over frames, so a case makes a
 * request, plays frames, and then looks at the state, the reported results or the logged errors.
 */
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/GraphicsDevice.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleArea.h"
#include "game/battle/flow/DPSMeasurement.h"
#include "game/battle/flow/GroupBattleContext.h"
#include "game/battle/pawn/BattleActionData.h"
#include "game/battle/ui/BattleLoseResult.h"
#include "game/battle/ui/OnomatopeUI.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/ui/TipsType.h"
#include "tests/support/Arena.h"
#include "tests/support/BattleField.h"
#include "tests/support/MasterRows.h"

using namespace solvane;

namespace {

using namespace Battle::BattleContext;

// A party member and two enemies, who don't fight before `Start` is called.
struct DirectedFight : Arena {
    DirectedFight() : Arena(7) {
        // The timed parts of these tests are moved on by PlayableUpdate of this manager, so it
        // must exist before they start.
        Scene::FindOpen("Field")->Add("Events").Add<EventManager>();
        // Keep the enemies from noticing the player, which would start a battle.
        GameDataAccessor::instance()->temp->debug_parameter.player_stealth = true;
        // The status has to be filled in before AddMember, which creates the member from it.
        member_status.hp = 20000;
        member = &AddMember(1001, {0, 0, 0});
        enemies = AddEnemies({501, 501}, {0, 0, 4});
    }
    const BattleParameter& Parameter(size_t enemy) { return *enemies.at(enemy)->GetBattleParameter(); }

    Ref<PlayerController> member;
    std::vector<Ref<EnemyController>> enemies;
};

// A rule that records the calls that it receives.
struct KeptRule final : RuleComponent {
    KeptRule() : RuleComponent(BattleComponentType::Start | BattleComponentType::End, Priority::High) {}
    Task<> Enter() override {
        heard += "enter ";
        co_return;
    }
    Task<> Exit() override {
        heard += "exit ";
        co_return;
    }
    std::string heard;
};

// Fails both on entering and on leaving. Waiting for a frame first makes the exception come out of
// a resumed coroutine, and not out of the call itself.
struct BrokenRule final : RuleComponent {
    BrokenRule() : RuleComponent(BattleComponentType::Start | BattleComponentType::End, Priority::Middle) {}
    Task<> Enter() override {
        co_await NextFrame();
        throw Error("there is no gate");
    }
    Task<> Exit() override {
        co_await NextFrame();
        throw Error("there was no gate");
    }
};

struct BrokenContext final : GroupBattleContext {
    using GroupBattleContext::GroupBattleContext;
    // This is no coroutine, since it has no co_await or co_return. The exception therefore leaves
    // the call directly, before there is a task to await.
    Task<> CreateEnemyGroupAI() override { throw Error("there is no leader"); }
};

BattleSetup SetupFor(const BattleField& field) {
    BattleSetup setup;
    // The group id must equal the one under which the enemies were registered and spawned, as this
    // is how the battle finds them.
    setup.battle_enemy_group_id = field.generate_id;
    return setup;
}

}

TEST_CASE("a battle that fails to start ends at once, and restores the field") {
    BattleField field;
    // Mark all tutorials as finished, so that the HUD shows all its buttons.
    GameDataAccessor::instance()->system->tutorial.push_back(int(TipsType::TutorialEnd));
    SceneObject& place = Scene::FindOpen("Field")->Add("Place");
    field.Temp().field_move_parameter.enemyDatas = {{field.generate_id, {501}}};
    field.Spawn(place);
    // A second passes before the state is described, so that changes from spawning aren't mistaken
    // for traces of the battle.
    field.Play(60);
    const auto before = field.DescribeState();
    std::vector<BattleResult> told;
    const LoggedErrors errors;
    BattleSetup setup = SetupFor(field);
    setup.BattleEndEvent = [&](BattleResult result) { told.push_back(result); };
    // StartBattle reports success, because the failure comes later. The caller learns of it
    // through a single Done, and an empty list of changes means that the field is as it was.
    CHECK(field.battle.StartBattle(Make<BrokenContext>(setup)));
    field.Play(120);
    CHECK(told == std::vector{BattleResult::Done});
    CHECK(field.Changes(before) == "");

    place.Add<FieldBattleContextDataComponent>();
    auto& starter = place.Add<BattleContextComponent2>();
    // One recording rule is added before the broken one and one after it. Both must be entered and
    // left once, although the broken rule throws on either occasion.
    auto& kept = place.Add<KeptRule>();
    place.Add<BrokenRule>();
    auto& last = place.Add<KeptRule>();
    CHECK(starter.StartBattle(starter.CreateBattleContext()));
    field.Play(10);
    CHECK(kept.heard == "enter exit ");
    CHECK(last.heard == "enter exit ");
    CHECK_FALSE(field.battle.IsBattle());
    CHECK(field.Changes(before) == "");
    // Three exceptions were thrown, one by the broken context and two by the broken rule, and each
    // gives one entry in the log.
    REQUIRE(errors.texts.size() == 3);
    CHECK(errors.texts.at(0).find("there is no leader") != std::string::npos);
    CHECK(errors.texts.at(1).find("there is no gate") != std::string::npos);

    // The next battle can start.
    CHECK(field.battle.StartBattle(Make<GroupBattleContext>(SetupFor(field))));
    CHECK(field.PlayUntil([&] { return field.battle.IsBattleState(); }));
}

TEST_CASE("a battle can't start while another battle is starting") {
    BattleField field;
    SceneObject& place = Scene::FindOpen("Field")->Add("Place");
    field.Temp().field_move_parameter.enemyDatas = {{field.generate_id, {501}}};
    field.Spawn(place);
    const auto begin = [&] { return field.battle.StartBattle(Make<GroupBattleContext>(SetupFor(field))); };
    CHECK(begin());
    // The second call comes before a single frame has passed, so the first must block others from
    // the moment it is accepted.
    CHECK_FALSE(begin());
    field.Play();
    const auto first = field.battle.battle_context();
    CHECK_FALSE(begin());
    // An enemy that notices a target must not start a battle of its own in this phase either.
    CHECK_FALSE(field.battle.TargetNotice(field.Enemies(field.generate_id).at(0)->GetOwner()));
    REQUIRE(field.PlayUntil([&] { return field.battle.IsBattleState(); }));
    CHECK(field.battle.battle_context() == first);
    // A battle that is started during another one replaces it.
    CHECK(begin());
    field.Play();
    // The old context is destroyed when it is replaced. A Ref doesn't keep its object alive and
    // becomes empty, which is what this checks.
    CHECK_FALSE(first);
}

TEST_CASE("after the player gives up a battle, the leader speaks a line before the player can move") {
    BattleField field;
    SceneObject& place = Scene::FindOpen("Field")->Add("Place");
    field.Temp().field_move_parameter.enemyDatas = {{field.generate_id, {501}}};
    field.Spawn(place);
    REQUIRE(field.battle.StartBattle(Make<GroupBattleContext>(SetupFor(field))));
    REQUIRE(field.PlayUntil([&] { return field.battle.IsBattleState(); }));
    field.battle.Retire();
    field.Play();
    const auto& leader = *field.hud.GetPlayerController();
    // Without this requirement the loop below could run zero times, and the test would pass
    // without a spoken line.
    REQUIRE(leader.IsPlayVoice(BattleReactionVoiceType::Run_Away));
    // The battle stays in its retire state for as long as the voice is heard, and movement stays
    // locked. One frame after the voice has ended, both must be over.
    while (leader.IsPlayVoice()) {
        CHECK(field.battle.IsRetireState());
        CHECK_FALSE(field.hud.IsPlayerMove);
        field.Play(5);
    }
    field.Play();
    CHECK_FALSE(field.battle.IsBattle());
    CHECK(field.hud.IsPlayerMove);
}

TEST_CASE("the quest's type decides whether a lost battle can be retried") {
    // Simulates a running quest: after a defeat, the battle searches for an event with the name "quest".
    struct RunningQuest : EventBase {
        EventType GetEventType() const override { return EventType::Playable; }
    };
    // One row of the table below. An empty told stands for the window, where the test presses the
    // retry button and so expects Retry in the end.
    struct Case {
        const char* what;
        QuestTypes type;
        bool is_running;
        // The result that BattleEndEvent receives at once. None if a window first asks the player whether to
        // try again.
        std::optional<BattleResult> told;
        // The type of quest for which a "game over" event is created, or None.
        QuestTypes game_over;
    };
    constexpr int quest = 77, other_quest = 78;
    // The same defeat leads to different ends. An event quest with points counts as cleared, and
    // daily and side quests are over and leave a "game over" event of their type. The story has no
    // running event here, and is the one case that shows the window.
    for (const Case& test :
         {Case{"points of an event", QuestTypes::Event, true, BattleResult::Clear, QuestTypes::None},
          {"a daily quest", QuestTypes::Daily, true, BattleResult::GameOver, QuestTypes::Daily},
          {"a side quest", QuestTypes::Sub, true, BattleResult::GameOver, QuestTypes::Sub},
          {"the story", QuestTypes::Main, false, {}, QuestTypes::None}}) {
        CAPTURE(test.what);
        BattleField field;
        SetMasterRows("BattleEventQuestMaster", "battleQuestId,eventEnemyPointGroupId\n77,1\n");
        // The other quest stands first in the list and has step 5. The event's expected step of 2
        // therefore proves that the battle picked the lost quest, and not just the first entry.
        PlayerData().current_quest = {{other_quest, int(QuestTypes::Multi), 5, 0},
                                      {quest, int(test.type), 2, 0}};
        // During a side quest, the current quest id remains that of the story.
        GameDataAccessor::instance()->game->quest_id = test.type == QuestTypes::Sub ? other_quest : quest;
        if (test.is_running) field.events.CreateEvent<RunningQuest>(EventData("quest", 0, int(test.type)));
        SceneObject& place = Scene::FindOpen("Field")->Add("Place");
        field.Temp().field_move_parameter.enemyDatas = {{field.generate_id, {501}}};
        field.Spawn(place);
        std::vector<BattleResult> told;
        BattleSetup setup = SetupFor(field);
        setup.BattleEndEvent = [&](BattleResult result) { told.push_back(result); };
        REQUIRE(field.battle.StartBattle(Make<GroupBattleContext>(setup)));
        REQUIRE(field.PlayUntil([&] { return field.battle.IsBattleState(); }));
        // With the HP of the whole party at 0, the battle is lost without a fight.
        for (const auto& member : GameDataAccessor::instance()->game->party)
            member->SetCurrentHp(0);
        const auto screen = [&] { return field.hud.resultParent->GetInChildren<BattleLoseResult>(); };
        REQUIRE(field.PlayUntil([&] { return !told.empty() || screen(); }));
        // The window must be there exactly when no result has been told yet.
        CHECK(bool(screen()) == !test.told);
        if (screen()) {
            // While the window opens, presses must do nothing: the player may still be tapping to attack.
            for (int press = 0; press < 3; ++press) {
                field.fingers.Click(*screen()->_retryButton);
                field.Play(20);
            }
            REQUIRE(field.PlayUntil([&] { return !screen()->IsOpening(); }));
            // The window is open now. If one of the early presses had counted, it would already be
            // closing.
            CHECK_FALSE(screen()->IsClosing());
            field.fingers.Click(*screen()->_retryButton);
            // The result comes some time after the press, so frames are played until it arrives.
            REQUIRE(field.PlayUntil([&] { return !told.empty(); }));
        }
        CHECK(told == std::vector{test.told.value_or(BattleResult::Retry)});
        const EventData* end = field.events.SearchEvent("game over");
        // A missing event is mapped to None, which lets one comparison cover both the quests that
        // create an event and those that don't.
        CHECK((end ? QuestTypes(end->quest_type) : QuestTypes::None) == test.game_over);
        if (end) CHECK(end->step == 2);
    }
}

TEST_CASE("only a few comic words such as BANG are on the screen at the same time") {
    DirectedFight fight;
    // Three words are requested at a time, one more than the limit, so the third has to be left
    // out.
    fight.battle.max_onomatope_count = 2;
    const auto shown = [&] {
        return PlayerUI::instance()->world_space_ui->object().GetAllInChildren<OnomatopeUI>(true).size();
    };
    const auto hit = [&] {
        for (int i = 0; i < 3; ++i)
            fight.battle.CreateOnomatopoeia(1, *fight.member->GetOwner(), Color(1));
        fight.PlayFor(0.1);
        return shown();
    };
    CHECK(hit() == 2);
    CHECK(hit() == 2);
    // After five seconds the words are gone, and their places must be free again. If the count
    // weren't lowered, the last request would show nothing.
    fight.PlayFor(5);
    CHECK(shown() == 0);
    CHECK(hit() == 2);
}

TEST_CASE("a battle's final hit starts a slow motion, which any button can end") {
    for (bool is_skipped : {false, true}) {
        DirectedFight fight;
        LastHitDirection& last_hit = *fight.battle.last_hit_direction;
        const auto show = [&] {
            // Forget lets the show run on its own, while the test plays the frames and watches the
            // effect on the game's clock.
            last_hit.Stage({fight.enemies.at(0), EnemyController::EnemyType::Normal, false}).Forget();
            fight.engine.Step(1.0 / 60);
        };
        show();
        // A second call replaces the slow motion that is already running.
        show();
        fight.engine.Step(1.0 / 60);
        CHECK(Time::Scale() < 1);
        CHECK(last_hit.is_last_hit_direction);
        const auto& data = *fight.battle.battle_data_assessor->battle_action_data_obj;
        // The time is measured with the unscaled clock, since the game's own clock runs slower
        // during the slow motion and would make the wait too long.
        const auto wait = [&](double seconds) {
            for (const double end = Time::UnscaledNow() + seconds; Time::UnscaledNow() < end;) {
                EventManager::instance()->PlayableUpdate();
                fight.engine.Step(1.0 / 60);
            }
        };
        if (is_skipped) {
            // A button is accepted only after a short time, so the press comes just after that
            // limit.
            wait(data.finish_camera_cancel_time + 0.05);
            Input::Set("<Keyboard>/space", 1);
            wait(0.05);
        } else {
            // Without a press, the slow motion lasts until the shorter of the two times has
            // passed.
            wait(std::min(data.last_hit_stop_time, data.finish_camera_time) + 0.1);
        }
        CHECK(Time::Scale() == 1);
        CHECK_FALSE(last_hit.is_last_hit_direction);
        // After the finish camera, cameras blend again.
        wait(data.finish_camera_time);
        CHECK(PlayerUI::instance()->camera_controller->brain->defaultBlend.seconds > 0);
        // The last hit of the next battle must slow the game down again, even if the player skipped the slow
        // motion of the previous battle.
        show();
        wait(0.05);
        CHECK(Time::Scale() < 1);
    }
}

TEST_CASE("at a battle's final hit, the camera shows both the attacker and the defeated enemy") {
    // The distances range from fighters who nearly touch to a wide gap, since one camera position
    // has to serve both people.
    for (const float distance : {1.0f, 3.5f, 4.4f}) {
        CAPTURE(distance);
        DirectedFight fight;
        const auto place = [](const BattleController& fighter) {
            // The point lies one unit above the fighter's position, so that the body and not the
            // feet must be in the picture.
            return fighter.GetPawnTransform()->Position() + glm::vec3(0, 1, 0);
        };
        fight.enemies.at(0)->GetOwner()->SetPos({0, 0, distance});
        fight.Play();
        LastHitDirection& last_hit = *fight.battle.last_hit_direction;
        last_hit.Stage({fight.enemies.at(0), EnemyController::EnemyType::Normal, true}).Forget();
        for (int frame = 0; frame < 5; ++frame)
            fight.engine.Step(1.0 / 60);
        for (const glm::vec3 fighter : {place(*fight.member), place(*fight.enemies.at(0))}) {
            const glm::vec3 seen = fight.camera.WorldToScreen(fighter);
            // A point behind the camera can also be projected to a place on the screen, so the
            // depth is checked first. The next check leaves a margin of 5 % on either side: at a
            // width of 1000, x must lie between 50 and 950.
            CHECK(seen.z > 0);
            CHECK(std::abs(seen.x / float(GraphicsDevice::Size().x) - 0.5f) < 0.45f);
        }
    }
}

TEST_CASE("only the living enemy with the fewest HP has the HPLowest condition") {
    DirectedFight fight;
    using enum skill::SkillEffectCondition;
    // Gives one character for each enemy, with x for the marked one. No frame is played between
    // the change of HP and the question, so the answer has to be up to date at once.
    const auto marked = [&] {
        std::string marks;
        for (const auto& enemy : fight.enemies)
            marks += enemy->GetOccurConditionData(HPLowest) ? "x" : "-";
        return marks;
    };
    const auto update = [&](int first, int second) {
        fight.enemies[0]->GetBattleParameter()->SetCurrentHp(first);
        fight.enemies[1]->GetBattleParameter()->SetCurrentHp(second);
        return marked();
    };
    fight.Start();
    // With equal HP and nobody marked so far, the first enemy gets the mark.
    CHECK(update(100, 100) == "x-");
    CHECK(update(100, 50) == "-x");
    // On a tie the mark stays where it was. The second enemy had the fewest HP before, and keeps
    // the mark at 50 to 50.
    CHECK(update(50, 50) == "-x");
    // An enemy with 0 HP is dead and doesn't count, so the mark goes to the living one with 70.
    CHECK(update(70, 0) == "x-");
    fight.End();
    // Another battle begins with the same enemies, and the mark from the previous one must not
    // survive.
    const PlainBattle next(fight.battle);
    CHECK(marked() == "--");
}

TEST_CASE("in a team attack, the partner appears at a free place beside the attacker") {
    DirectedFight fight;
    fight.Play();
    // Returns the partner's place relative to the attacker, which lets the checks speak of a
    // direction and a distance.
    const auto away = [&] {
        return fight.battle.GetTeamAttackPartnerPosition(*fight.member, 2) -
               fight.member->GetPawnTransform()->Position();
    };
    const auto beside = away();
    CHECK(glm::length(beside) == doctest::Approx(1).epsilon(0.01));
    // Put an obstacle where the partner would stand.
    SceneObject& wall = Scene::FindOpen("Field")->Add("Wall");
    wall.transform.SetPosition(fight.member->GetPawnTransform()->Position() + beside);
    auto& mesh = wall.Add<MeshCollider>();
    const MeshData form = forms::Cylinder(0.1f, 4);
    mesh.vertices = form.vertices;
    mesh.triangles = form.triangles;
    // A frame is played so that the physics know the new collider before the place is searched
    // again.
    fight.Play();
    // The partner moves well clear of the thin cylinder, but stays at the same distance of 1 from
    // the attacker.
    CHECK(glm::distance(away(), beside) > 0.3f);
    CHECK(glm::length(away()) == doctest::Approx(1).epsilon(0.01));
    SceneObject::RemoveNow(&wall);
    // The partner must stand neither inside a thick wall nor behind a thin one.
    for (const auto& [thick, distance] : {std::pair(0.6f, 0.8f), {0.1f, 0.4f}}) {
        CAPTURE(thick);
        SceneObject& end = Scene::FindOpen("Field")->Add("End");
        end.layer = Layers::Number(GameDefine::WAll_02_LAYER);
        end.transform.SetPosition(fight.member->GetPawnTransform()->Position() + beside * distance);
        end.Add<BoxCollider>().size = {thick, 4, 6};
        fight.Play();
        // A dot product close to 0 or below means that the partner is no longer on the wall's
        // side.
        CHECK(glm::dot(away(), beside) < 0.1f);
        SceneObject::RemoveNow(&end);
    }

    // The leader is at the area's edge, so there is room only towards the middle.
    const auto area = fight.battle.battle_data_assessor->GetBattleArea();
    area->object().SetActive(true);
    area->transform().SetPosition({0, 0, 9.9f});
    CHECK(away().z > 0);
    // The attacker is now far outside the area, with no place beside it that lies within. The
    // partner then appears at the area's centre.
    area->transform().SetPosition({0, 0, 40});
    CHECK(glm::distance(away(), glm::vec3(0, 0, 40)) < 0.1f);
}

TEST_CASE("the developers' DPS check measures the damage to one enemy until its defeat") {
    DirectedFight fight;
    fight.battle.CreateDPSCheckEvent<Battle::DPSOneEnemyEvent>(60);
    const auto event = fight.battle.GetDPSEvet();
    // There is only one DPS check at a time, so the second call changes nothing.
    fight.battle.CreateDPSCheckEvent<Battle::DPSCheckEvent>(60);
    CHECK(fight.battle.GetDPSEvet() == event);
    // Reports damage without a real attack, so the numbers are exact and the enemies' HP don't
    // change.
    const auto hit = [&](size_t enemy, int damage) {
        fight.battle.AddDamageReport(fight.enemies[enemy]->battle_component->GetBattleParameter(),
                                     ObjectGroup::Enemy, 501, damage);
    };
    const auto wait = [&](int seconds) {
        for (int i = 0; i < seconds * 60; ++i) {
            EventManager::instance()->PlayableUpdate();
            fight.engine.Step(1.0 / 60);
        }
    };
    // The first enemy that is hit becomes the one that is measured. The 5000 for the other enemy
    // are left out, and the sum is 300 + 100 = 400.
    hit(0, 300);
    hit(1, 5000);
    wait(2);
    hit(0, 100);
    wait(64);
    CHECK(event->GetLogText().starts_with("計測開始\n\rDPS:"));
    CHECK(event->GetLogText().ends_with("\n\r合計ダメージ:400\n\r計測時間:01:05"));
    fight.enemies[0]->GetBattleParameter()->SetCurrentHp(0);
    wait(1);
    // The measurement ended with the enemy's defeat, so this damage must not be added to the 400.
    hit(0, 100);
    CHECK(event->GetLogText().starts_with("計測終了"));
    CHECK(event->GetLogText().find("合計ダメージ:400") != std::string::npos);
    CHECK(event->GetHistoryText().starts_with("単体DPS計測\n\r操作スタイル名:"));
    hit(1, 10);
    CHECK(event->GetLogText().starts_with("計測終了"));
    // A finished measurement ignores new hits until it is reset. After that, the next enemy to be
    // hit is measured, and the sum starts again from 0.
    fight.battle.ResetDPSReset();
    hit(1, 10);
    wait(1);
    // The line break after the number keeps a sum such as 100 or 1010 from matching.
    CHECK(event->GetLogText().find("合計ダメージ:10\n") != std::string::npos);
}

TEST_CASE("an enemy's attack after the end of the battle causes no errors") {
    DirectedFight fight;
    const LoggedErrors errors;
    fight.Start();
    // Fights until there are 12 records, but for 60 seconds at most, so that a fight without
    // attacks can't hang the test.
    for (int i = 0; i < 600 && fight.record.size() < 12; ++i)
        fight.Fight(0.1);
    fight.End();
    // Ten more seconds give attacks that were under way at the end of the battle time to finish.
    fight.Fight(10);
    CHECK(errors.texts == std::vector<std::string>());
}
