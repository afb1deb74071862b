/*
 * Runs two or three players' games of one co-op battle side by side and checks that they agree on
 * deaths, HP, positions, effects and who is in the session. Player 0 is the host. The games share
 * process-wide singletons and scenes, so indexing `coop` also selects that player's game. That is
 * why bare `coop[i];` statements and comma expressions such as `(coop[0], x)` come before reads. A
 * typical test sets up characters and a wave, acts in one game, lets time pass with `Play`, `Step`
 * or `Until`, and then reads the result in another game. Later helpers compare whole fights or
 * send messages that a well-behaved client wouldn't send.
 */
#include "tests/support/Coop.h"

#include "engine/network/Transport.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/battle/ui/ChainEvent.h"
#include "game/battle/ui/HPBar.h"
#include "game/battle/ui/RevivalTimerUI.h"
#include "game/battle/ui/TargetIndicator.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/TempParameters.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/core/MultiplayBossEnemyController.h"
#include "game/multiplayer/core/MultiplayEnemyGroupAI.h"
#include "game/multiplayer/core/MultiPlayer.h"
#include "game/multiplayer/core/NetworkUtility.h"

using namespace engine;
using namespace solvane;

namespace {

using Enemies = std::vector<Ref<MultiplayEnemyController>>;
using Texts = std::vector<std::string>;

// Creates a wave's enemies in one player's game, as the rules of a co-op battle do.
Enemies MakeWave(Coop& coop, size_t player, std::vector<int> ids) {
    // The player's game must be selected before `Scene::FindOpen`, or the wave would be placed in
    // another player's Field scene.
    Coop::Player& game = coop[player];
    SceneObject& place = Scene::FindOpen("Field")->Add("Wave");
    // The tests rely on this spot: the test of a host-controlled enemy measures from (0, y, 4) how
    // far the enemy has walked.
    place.transform.SetPosition({0, 0, 4});
    // Looks up the room at the moment of death rather than when the wave is made, so the report
    // goes to the room of the game that is selected at that time. The user ID tells the room which
    // enemy died.
    const auto die = [](MasterRow<EnemyDataMasterData> row, Ref<EnemyController> enemy) {
        const auto room = MultiManager::instance()->GetRoom();
        const std::string id = enemy->GetBattleParameter()->user_id;
        room->RpcEnemyDead(id, row->enemy_id, enemy->GetOwner()->transform().Position());
        room->EnemyDead(id);
    };
    // The group number 50002 comes back in the user IDs: the first enemy of this group is
    // `enemy_user_50002_0`, in whichever game it is created. The tests also enter this number in
    // `wave_list`.
    const auto made =
        game.spawner.MultiplayEnemyCreateObject(50002, {}, &place, std::move(ids), nullptr, false, die);
    // Creation is asynchronous, so the games must run until it has finished. `REQUIRE` ends the
    // test on a timeout, because there would be no result to read below.
    REQUIRE(coop.Until([&] { return made.IsDone(); }));
    // Waiting has run the other games too, so this player's game is selected again before the
    // result is read.
    const Enemies enemies = (coop[player], made.Result());
    for (const auto& enemy : enemies) {
        // The network pawn is requested by user ID. A later wave with the same ID can therefore
        // get an existing pawn instead of a new one, which one of the tests checks.
        const auto pawn = coop[player].Room().CreateNetworkPawn(enemy->GetBattleParameter()->user_id);
        REQUIRE(coop.Until([&] { return pawn.IsDone(); }));
        // Selects the game again after the wait. The order matters from here on: the pawn must
        // exist before it is linked to the enemy, and the battle starts for the enemy after that.
        coop[player];
        pawn.Result()->SetNetworkParameter(enemy);
        enemy->BattleStart();
    }
    return enemies;
}

// Messages reach the games in no fixed order, so lists are sorted before they are compared.
// Duplicates stay in the list, so an event that is heard twice still makes a comparison fail.
Texts Sorted(Texts texts) {
    std::ranges::sort(texts);
    return texts;
}

}

TEST_CASE(
    "the host's battle events reach all players in the room, while battle events from clients are ignored") {
    Coop coop(3);
    // With three players in the room the session is hidden. The test about leaving players sees it
    // become visible once one of the three has gone.
    CHECK_FALSE(coop[0].sessions.GetSessionInfo()->isVisible);
    Texts heard;
    for (size_t i = 0; i < 3; ++i) {
        MultiRoom& room = coop[i].Room();
        room.wave_list = {{1, {{101, 50002}}}};
        // The host has authority over the room, while input authority over a `MultiPlayer` belongs
        // to the player it stands for. Game 2 is therefore the one that may give input for
        // "player2".
        CHECK(room.HasStateAuthority() == (i == 0));
        CHECK(room.GetMultiPlayer("player2")->HasInputAuthority() == (i == 2));
        // The callbacks below copy `hear`, and with it the index `i`, so they stay valid after
        // this loop iteration. `heard` is captured by reference, so all three games write to one
        // list.
        const auto hear = [&heard, i](std::string what) { heard.push_back(fmt::format("{} {}", i, what)); };
        room.AddBattleStartAction([=] { hear("start"); });
        // This test never expects a wave text, so a wave start that reaches any game makes the
        // next comparison fail.
        room.AddNextWaveStartAction([=](float time) { hear(fmt::format("wave {:.3f}", time)); });
        room.AddEemyDeadAction([=](std::string id, int, glm::vec3) { hear(id); });
        room.AddBattlEendAtion(
            [=](BattleResult, float time, int dead) { hear(fmt::format("end {:.3f} {}", time, dead)); });
    }
    // Lets messages arrive, then expects each text exactly once from each of the three games. For
    // example, `hears({"start"})` wants "0 start", "1 start" and "2 start", and `hears({})` wants
    // silence. `std::exchange` empties the list, so the next call judges new events only.
    const auto hears = [&](Texts expected) {
        coop.Play(0.3);
        Texts all;
        for (int i = 0; i < 3; ++i)
            for (const std::string& text : expected)
                all.push_back(fmt::format("{} {}", i, text));
        CHECK(Sorted(std::exchange(heard, {})) == Sorted(all));
    };

    // The wave is ready only when all players have created its enemies.
    coop[0].Room().wave_count = 1;
    // This report comes before the host has asked for the wave's enemies, so it must not fill a
    // slot. The check below finds slot 0 still empty.
    coop[1].Room().RpcCrateEnemyComplete("player1");
    coop.Play(0.2);
    MultiRoom& host = coop[0].Room();
    CHECK(host.wave_preparation_user_ids->at(0).empty());
    (*host.wave_preparation_user_ids)[0] = "player0";
    // From here on the host accepts reports for wave 1. The host's own slot has been filled by
    // hand just before.
    host.RpcClientCreateWaveEnemy(uint8_t(1));
    for (int i = 0; i < 3; ++i)
        coop[1].Room().RpcCrateEnemyComplete("player1");
    // The three equal reports must take one slot: slot 1 holds "player1" and slot 2 stays free. If
    // repeats were counted, one client could make the wave look ready without player2.
    coop.Play(0.2);
    CHECK(host.wave_preparation_user_ids->at(1) == "player1");
    CHECK(host.wave_preparation_user_ids->at(2).empty());
    // Two of three slots are filled here, so the wave isn't ready until player2 reports as well.
    CHECK_FALSE((coop[0], host.IsAllPlayerCreateEnemyEnd()));
    coop[2].Room().RpcCrateEnemyComplete("player2");
    coop.Play(0.2);
    CHECK((coop[0], host.IsAllPlayerCreateEnemyEnd()));
    hears({});

    // If a guest tries to start or end the battle or to set the remaining time, nothing happens.
    coop[1].Room().RpcBattleStart();
    coop[1].Room().RpcBattleEnd(BattleResult::Clear, 1.0f, 0);
    coop[1].Room().ChangeTimer(5);
    hears({});
    coop[0].Room().SendBattleStart();
    hears({"start"});
    // The countdown runs in each game: 30 seconds minus the 0.5 played gives 29.5. doctest's
    // epsilon is relative, so 0.01 allows a deviation of about 0.3 seconds.
    coop[0].Room().ChangeTimer(30);
    coop.Play(0.5);
    for (size_t i = 0; i < 3; ++i)
        CHECK(coop[i].Room().current_time_value == doctest::Approx(29.5).epsilon(0.01));

    // Only the host's report of an enemy's death counts, and it counts once.
    coop[2].Room().RpcEnemyDead("enemy_user_50002_0", 501, glm::vec3(1));
    hears({});
    // The same report is sent twice, but the death must be announced once in each game.
    for (int i = 0; i < 2; ++i)
        coop[0].Room().RpcEnemyDead("enemy_user_50002_0", 501, glm::vec3(1));
    hears({"enemy_user_50002_0"});
    // The time is formatted with three decimals, so 12.34567 is expected as 12.346 below. The last
    // argument is the number of dead that the listeners receive.
    coop[0].Room().RpcBattleEnd(BattleResult::Clear, 12.34567f, 1);
    coop.Play(0.3);
    CHECK(Sorted(heard) == Texts{"0 end 12.346 1", "1 end 12.346 1", "2 end 12.346 1"});
}

TEST_CASE("a character has the same position and the same HP on all clients") {
    Coop coop(3);
    coop.AddMembers();
    coop[0].sessions.GameStart();
    const glm::vec3 place = {-3, 0, 2};
    // `Member(game, character)` takes the game first. `Member(1, 1)` is player1's character in
    // player1's own game, where its position and HP are set, and `Member(0, 1)` is the same
    // character as the host sees it.
    PlayerController& own = coop.Member(1, 1);
    own.GetOwner()->SetPos(place);
    own.GetOwner()->transform().SetRotation(FromDegrees({0, 120, 0}));
    own.GetBattleParameter()->SetCurrentHp(77);
    coop.Play(0.4);
    // Checks the host and the other client, so the state must also get from one client to another.
    for (size_t i : {0, 2}) {
        CAPTURE(i);
        PlayerController& seen = coop.Member(i, 1);
        CHECK(glm::distance(seen.GetOwner()->transform().Position(), place) < 0.1f);
        // An epsilon of 0.01 around 120 allows a little more than one degree, which leaves room
        // for rounding and smoothing on the way.
        CHECK(NetworkUtility::ToEulerAngles(seen.GetOwner()->transform().Rotation()).y ==
              doctest::Approx(120).epsilon(0.01));
        CHECK(seen.GetBattleParameter()->current_hp() == 77);
        // The HP that player1 has sent must not change other characters.
        CHECK(coop.Member(i, 0).GetBattleParameter()->current_hp() > 77);
    }

    // When a player leaves, the character stays in the battle. The host's copy must switch to
    // `is_auto`, and HP that the host sets from then on must reach the remaining client.
    coop[1].sessions.EndSession();
    REQUIRE(coop.Until([&] { return !coop[0].Room().GetMultiPlayer("player1"); }));
    PlayerController& left = coop.Member(0, 1);
    CHECK(left.is_auto);
    left.GetBattleParameter()->SetCurrentHp(66);
    coop.Play(0.3);
    CHECK(coop.Member(2, 1).GetBattleParameter()->current_hp() == 66);
    // The host now controls the character of the player who has left. The character walks to the enemy.
    MakeWave(coop, 0, {501});
    coop[0].Start();
    // The character counts as walking when its Run animation parameter exceeds 0.1. That shows
    // that the AI really moves it and hasn't just been switched on.
    const auto walks = [&] {
        const auto& machine = coop.Member(0, 1).GetStateMachine();
        return machine->GetAnimParameterFloat(PawnActionStateMachine::AnimParameterKeyName::Run) > 0.1f;
    };
    CHECK(coop.Until(walks));
}

TEST_CASE("an enemy is controlled by the host and looks the same on all clients") {
    Coop coop(2);
    coop.AddMembers();
    Texts dead;
    for (size_t i = 0; i < 2; ++i) {
        MultiRoom& room = coop[i].Room();
        room.wave_list = {{1, {{101, 50002}}}};
        room.AddEemyDeadAction(
            [&dead, i](std::string id, int, glm::vec3) { dead.push_back(fmt::format("{} {}", i, id)); });
    }
    // The same wave is created in both games. `here` holds the host's copies of the enemies and
    // `there` holds the client's, and equal user IDs tie them together.
    const Enemies here = MakeWave(coop, 0, {501}), there = MakeWave(coop, 1, {501});
    // Messages name an attacker by network ID, because an object reference means nothing in
    // another game. The ID taken in player1's game also identifies the character for the host.
    const int striker = coop[1].Room().GetPawnObject("player1")->networkedObject().Id();

    // The character of player1 (`striker`) hurts the enemy. The enemy must then attack this character.
    there[0]->SendDamage({.damage = 50000, .attacker = striker});
    coop.Play(0.2);
    // The blow was sent from the client, but the host's room must count it in the chain.
    CHECK(coop[0].Room().chain_count == 1);
    // The check above has left the host's game selected, so the group AI is created there. The
    // client gets no such AI, so what its enemy does must come from the host.
    auto& leader = AuthoredTemplate::Find("Multiplay/EnemyGroupAI")
                       ->Instantiate(*Scene::FindOpen("Field"))
                       .GetRequired<MultiplayEnemyGroupAI>();
    leader.Initialize(*coop[0].battle.battle_data_assessor->GetEnemyGroupAISetting(0, true));
    std::set<std::string> states[2];
    // Runs for at most 600 frames of 1/60 second, which is ten seconds, and stops as soon as the
    // host's enemy has attacked. Stopping early matters for the client's check below, which
    // watches just the following frames.
    for (int i = 0; i < 600 && !states[0].contains("PawnAttackActionState"); ++i) {
        leader.PlayableUpdate(1.0f / 60);
        coop.Step();
        // `Step` advances both games, so the host's game must be selected again before its enemy's
        // state is read.
        coop[0];
        states[0].insert(here[0]->GetStateMachine()->CurrentStateName());
    }
    CHECK(here[0]->GetTargetObj() == coop.Member(0, 1).GetOwner());
    // Let player0 hurt the enemy, and lower the enemy's hate of player1, so that the enemy turns to player0.
    here[0]->SendDamage(
        {.damage = 40000, .attacker = coop[0].Room().GetPawnObject("player0")->networkedObject().Id()});
    // Player0's blow of 40000 is smaller than the 50000 that player1 dealt, so it wouldn't be
    // enough to turn the enemy. Taking 50000 hate from player1 puts player0 ahead.
    here[0]->DecreaseHate(50000, "player1");
    // Clearing the target makes the enemy choose again. No frame is played before the next check,
    // so the new choice has to be there at once.
    here[0]->SetTargetObj(nullptr);
    CHECK(here[0]->GetTargetObj() == coop.Member(0, 0).GetOwner());
    CHECK(states[0].contains("PawnAttackActionState"));
    // The enemy also attacks in the client's game.
    for (int i = 0; i < 30; ++i) {
        // The group AI isn't updated in this loop, so the client has 30 frames to show the attack
        // that the host has already begun.
        coop.Step();
        coop[1];
        states[1].insert(there[0]->GetStateMachine()->CurrentStateName());
    }
    CHECK(states[1].contains("PawnAttackActionState"));
    const glm::vec3 place = (coop[0], here[0]->GetOwner()->transform().Position());
    // Uses the enemy's own height in the starting point, so only horizontal movement counts.
    // Without proof that the enemy has moved, the comparison below would also pass for two enemies
    // that never left their starting place.
    CHECK(glm::length(place - glm::vec3(0, place.y, 4)) > 0.5f);
    CHECK(glm::distance(place, (coop[1], there[0]->GetOwner()->transform().Position())) < 0.2f);

    // Flinches and status effects reach both games.
    coop[1];
    // The reaction is sent from the client's copy of the enemy, and the host's copy must flinch.
    there[0]->SendReaction({.attack_network_id = striker,
                            .damage_anim_group_id = 1,
                            .reaction = AttackColliderParameter::Category::Flinch});
    CHECK(coop.Until([&] { return (coop[0], here[0]->IsCurrentState("PawnFlinchActionState")); }));
    const auto effect =
        skill::SkillUtility::CreateStatusEffect((coop[1], *there[0]), 100121, 1, StatusEffect::Skill);
    REQUIRE(effect);
    // The GUID names the effect across games, since the two games hold separate effect objects. It
    // has to be set before the effect is added and announced.
    effect->skill_guid = "guid";
    REQUIRE(there[0]->AddStatusEffect(100, effect, true));
    // This is a reference to the host's live list, not a copy, so the waits below see effects come
    // and go.
    const auto& effects = (coop[0], here[0]->GetBattleParameter()->status_effects);
    CHECK(coop.Until([&] { return !effects.empty(); }));
    CHECK(effects.at(0)->status_effect_type == effect->status_effect_type);
    (coop[1], there[0])->battle_component->DeleteStatusEffect(effect);
    CHECK(coop.Until([&] { return effects.empty(); }));

    // A hit in the client's game costs the enemy HP in both games.
    const int hp = (coop[0], here[0]->GetBattleParameter()->current_hp());
    coop[1];
    there[0]->SendCurrentHPCalculation(30);
    coop.Play(0.2);
    CHECK((coop[0], here[0]->GetBattleParameter()->current_hp()) == hp - 30);
    CHECK((coop[1], there[0]->GetBattleParameter()->current_hp()) == hp - 30);
    // The amount is far above the enemy's HP, so this kills it. The wait ends when two deaths have
    // been heard, and the half second after it gives a surplus report time to show up.
    there[0]->SendCurrentHPCalculation(100000);
    REQUIRE(coop.Until([&] { return dead.size() == 2; }));
    coop.Play(0.5);
    CHECK(Sorted(dead) == Texts{"0 enemy_user_50002_0", "1 enemy_user_50002_0"});
    for (size_t i = 0; i < 2; ++i) {
        coop[i];
        // The defeated enemy may already have been removed, so an empty reference is accepted as
        // well as the two death states.
        const auto& enemy = i == 0 ? here[0] : there[0];
        CHECK((!enemy || enemy->IsCurrentState({"PawnDeadStartActionState", "PawnDeadActionState"})));
    }
    // The next wave's enemy reuses a defeated enemy's network pawn, and is added to `enemy_list` only once.
    const int pawns = coop[0].Room().Pawns->size();
    // Enemy 511 is of another kind than 501, but `MakeWave` gives it the same group and so the
    // same user ID. The number of pawns must therefore stay as it was.
    const Enemies next = MakeWave(coop, 0, {511});
    CHECK(next[0]->GetEnemyType() == EnemyController::EnemyType::MidBoss);
    CHECK(coop[0].Room().Pawns->size() == pawns);
    // A time of 0 updates the group AI without advancing it. Resetting the list twice must neither
    // add the new enemy again nor keep the defeated one.
    leader.PlayableUpdate(0);
    leader.ResetEnemyList();
    leader.ResetEnemyList();
    CHECK(std::ranges::count(leader.enemy_list, next[0]) == 1);
    CHECK(leader.enemy_list.size() == 1);
}

namespace {

// What one game shows of one fighter at one moment. `Difference` compares two such records.
struct Seen {
    int hp = 0;
    glm::vec3 place = {0, 0, 0};
    // Whether the character has fallen. The positions of fallen characters aren't compared, because each
    // game animates falls by itself.
    bool lies = false;
    // Seconds that each effect still lasts.
    std::map<std::string, float> effects;
};

// Takes a snapshot of both sides, keyed by user ID, since that is the name a fighter has in both
// games. The caller must have selected the game, which happens when it passes `coop[i]`.
std::map<std::string, Seen> See(Coop::Player& game) {
    std::map<std::string, Seen> all;
    for (const ObjectGroup side : {ObjectGroup::Player, ObjectGroup::Enemy}) {
        for (const auto& fighter : game.battle.GetGroupControllerList(side)) {
            const BattleParameter& parameter = *fighter->GetBattleParameter();
            Seen& seen = all[parameter.user_id];
            seen = {parameter.current_hp(),
                    fighter->GetOwner()->transform().Position(),
                    parameter.IsDead() || fighter->IsDown(),
                    {}};
            // The key joins GUID and effect type, so two types of effect from one skill are
            // compared separately.
            for (const auto& effect : parameter.status_effects)
                seen.effects[fmt::format("{} {}", effect->skill_guid, int(effect->status_effect_type))] =
                    effect->time;
        }
    }
    return all;
}

// Describes the first difference between the two games; empty if there is none.
std::string Difference(Coop& coop) {
    // The first snapshot is complete before `coop[1]` selects the other game, because each
    // initializer is finished before the next one begins.
    const auto here = See(coop[0]), there = See(coop[1]);
    if (here.size() != there.size()) return "who is there";
    for (const auto& [name, one] : here) {
        // If the games have equally many fighters but different names, `at` throws, and doctest
        // reports that as a failure too.
        const Seen& other = there.at(name);
        if (one.hp != other.hp) return fmt::format("{} has {} and {} HP", name, one.hp, other.hp);
        // Movement reaches the other game with a delay, so positions may differ by up to one unit,
        // whereas HP must match exactly.
        if (!one.lies && !other.lies && glm::distance(one.place, other.place) > 1)
            return fmt::format("where {} stands", name);
        // With equal counts, finding each effect of one game in the other is enough to show that
        // both have the same set.
        if (one.effects.size() != other.effects.size()) return fmt::format("the effects of {}", name);
        for (const auto& [effect, time] : one.effects) {
            const auto same = other.effects.find(effect);
            // Remaining times may differ by 1.2 seconds: 10.0 against 9.0 passes, while 10.0
            // against 8.5 is reported.
            if (same == other.effects.end() || std::abs(same->second - time) > 1.2f)
                return fmt::format("{} of {}", effect, name);
        }
    }
    return "";
}

}

TEST_CASE("all clients show the same fight") {
    Coop coop(2);
    coop.AddMembers();
    for (size_t i = 0; i < 2; ++i) {
        MakeWave(coop, i, {503, 501, 501});
        coop[i].Start();
        // Each player's character fights by itself in its owner's game, so both games send actions
        // during the fight.
        coop.Member(i, i).is_auto = true;
    }
    // The fight lasts 30 seconds, plus a wait of up to half a second after each of them, so at
    // most 45. A limit of 100 keeps the timer from ending it.
    coop[0].Room().ChangeTimer(100);
    auto& leader = AuthoredTemplate::Find("Multiplay/EnemyGroupAI")
                       ->Instantiate(*Scene::FindOpen("Field"))
                       .GetRequired<MultiplayEnemyGroupAI>();
    leader.Initialize(*coop[0].battle.battle_data_assessor->GetEnemyGroupAISetting(0, true));
    for (int second = 0; second < 30; ++second) {
        for (int frame = 0; frame < 60; ++frame) {
            (coop[0], leader.PlayableUpdate(1.0f / 60));
            coop.Step();
        }
        // Messages may still be on their way when a second ends, so the games get half a second to
        // agree. A difference that lasts longer is a failure, and the message then names the
        // second and what differs.
        const bool is_same = coop.Until([&] { return Difference(coop).empty(); }, 0.5);
        INFO(second, " ", Difference(coop));
        CHECK(is_same);
    }
}

TEST_CASE("a status effect caused by one player is active on every player's device") {
    Coop coop(2);
    coop.AddMembers();
    const Enemies here = MakeWave(coop, 0, {501}), there = MakeWave(coop, 1, {501});
    for (size_t i = 0; i < 2; ++i)
        coop[i].Start();
    // Creates the effect from the player's own character in that player's own game, as if the
    // player had used a skill. The healing case below passes no enemy, and the effect then goes to
    // the party.
    const auto give = [&](size_t player, int effect_id, const Ref<BattleController>& enemy) {
        PlayerController& giver = coop.Member(player, player);
        const auto effect = skill::SkillUtility::CreateStatusEffect(giver, effect_id, 1, StatusEffect::Skill);
        skill::SkillUtility::AddStatusEffect(&giver, {effect}, enemy, -1);
    };
    BattleParameter& enemy = *(coop[0], here[0]->GetBattleParameter());

    // The damage of bleeding depends on the attack value of the player who caused it, not of the enemy.
    constexpr int wound = 400124, swoon = 300124, heal = 300141;
    // An attack value of 1 makes damage based on the enemy's own strength tiny. A loss of more
    // than 10 HP in 1.5 seconds therefore has to come from the giver's attack value.
    enemy.status.atk = 1;
    const int before = enemy.current_hp();
    give(1, wound, there[0]);
    coop.Play(1.5);
    CHECK(before - enemy.current_hp() > 10);

    // Only the client's copy of the enemy is frightened enough, but the enemy faints in the host's game, too.
    (coop[1], there[0])->GetBattleParameter()->fear_value = 1000;
    give(1, swoon, there[0]);
    CHECK(coop.Until([&] { return (coop[0], here[0]->IsCurrentState("PawnSwoonActionState")); }, 2));

    // The message about this ability's effect doesn't contain the effect's base type. The other client must
    // find the effect's table row all the same.
    constexpr int strength = 300191;
    BattleParameter& own = *coop.Member(1, 1).GetBattleParameter();
    PlayerController& strong = coop.Member(1, 1);
    // Builds the effect from its table row and marks it as `Ability` instead of `Skill`, which is
    // the case in question here. No target is passed, and the checks below find the effect on the
    // character who gave it.
    const auto row = MasterDataAccessor::instance()->GetAbilityEffectGroupMasterFromId(strength);
    skill::SkillUtility::AddStatusEffect(
        &strong, {skill::SkillUtility::CreateStatusEffect(&strong, row, 1, StatusEffect::Ability)}, nullptr,
        -1);
    const auto is_strong = [](const BattleParameter& parameter) {
        return std::ranges::any_of(parameter.status_effects, [](const auto& effect) {
            return effect->status_effect_type == StatusEffectType::ReferenceGain;
        });
    };
    CHECK(is_strong(own));
    CHECK(coop.Until([&] { return is_strong(*coop.Member(0, 1).GetBattleParameter()); }, 1));

    // Player 1's game is paused while player 0 heals the party. Player 1 must still receive the heal.
    own.SetCurrentHp(500);
    // The lowered HP must reach the host's game before the heal is given, or the heal would start
    // from the old value there.
    coop.Play(0.3);
    give(0, heal, nullptr);
    // Runs player0's game alone, which stands for player1's pause. Both games run again
    // afterwards, and player1 must then catch up.
    coop[0].Fight(0.3);
    coop.Play(0.3);
    // The HP was set to 500, so more than 600 means that the heal has really arrived. The next
    // check makes sure that it was applied equally often in both games.
    CHECK(own.current_hp() > 600);
    CHECK(coop.Member(0, 1).GetBattleParameter()->current_hp() == own.current_hp());

    // All players in the room share one chain of hits, so they all get the chain's bonus.
    for (const int hits : {10, 30}) {
        // The chain event is processed in both games, since each game has its own event manager.
        for (size_t i = 0; i < 2; ++i) {
            coop[i];
            UseMasterContent({"ChainBuffMaster"});
            const auto chain = EventManager::instance()->CreateEvent<ChainEvent>(EventData("ChainEvent"));
            chain->SetChainCount(hits);
            chain->Proc();
        }
        coop.Play(0.3);
        CHECK(Difference(coop) == "");
        // After 30 hits the character must still have one chain effect. The bonus for the longer
        // chain takes the place of the one for 10 hits and isn't added to it.
        CHECK(std::ranges::count(own.status_effects, StatusEffect::ChainBuff, &StatusEffect::base_type) == 1);
    }
}

TEST_CASE("on all clients, a co-op boss dies only after the last HP gauge is empty") {
    Coop coop(2);
    const Enemies here = MakeWave(coop, 0, {503}), there = MakeWave(coop, 1, {503});
    // Selects the game before it returns the boss's parameters, so the checks below can name a
    // game by its index alone.
    const auto parameter = [&](size_t i) {
        coop[i];
        return (i == 0 ? here[0] : there[0])->GetBattleParameter();
    };
    CHECK(parameter(1)->current_hp_gauge == 2);
    // Counts the target indicators in one game. One is expected while the boss lives, even after a
    // gauge is emptied, and none after its death.
    const auto marks = [&](size_t i) {
        coop[i];
        return FindAll<TargetIndicator>().size();
    };
    CHECK(coop.Until([&] { return marks(0) == 1 && marks(1) == 1; }));
    // Delay the replicated properties. So the message about the enemy's next HP gauge arrives before the HP
    // of the previous gauge.
    std::deque<Transport::Event> late;
    // The filter is installed while the client's game is selected.
    coop[1];
    Transport::SetFilter([&late](Transport::Event event) {
        constexpr uint32_t properties = 6;
        constexpr size_t delay = 5;
        // The first word tells the kind of message. Messages of other kinds, and empty ones, pass
        // at once, and so they overtake the properties that are held back.
        if (event.words.empty() || event.words[0] != properties) return std::vector{event};
        late.push_back(std::move(event));
        // Keeps the last five property messages back. The first five are queued and nothing is
        // delivered, then the sixth releases the first, the seventh releases the second, and so
        // on. Their order among themselves stays the same.
        if (late.size() <= delay) return std::vector<Transport::Event>();
        const Transport::Event first = std::move(late.front());
        late.pop_front();
        return std::vector{first};
    });
    there[0]->SendCurrentHPCalculation(100000);
    // The boss starts with gauge 2. The blow of 100000 may empty that gauge alone: its excess must
    // not carry over, so both games show gauge 1 with its full 1800 HP.
    const auto isNext = [&](size_t i) {
        return parameter(i)->current_hp_gauge == 1 && parameter(i)->current_hp() == 1800;
    };
    CHECK(coop.Until([&] { return isNext(0) && isNext(1); }));
    // Plays long enough for the delayed properties to come in. The old gauge's HP must not make
    // either game treat the boss as dead, so the indicator and the HP bar must still be there.
    coop.Play(3);
    for (size_t i = 0; i < 2; ++i) {
        CHECK(marks(i) == 1);
        CHECK((i == 0 ? here[0] : there[0])->hp_bar->IsActive());
    }
    // An enemy that dies while it is blown away doesn't fall a second time.
    REQUIRE(coop.Until([&] { return (coop[0], here[0]->IsLocomotionState()); }));
    skill::DamageActionData flight;
    flight.damage_anim_lp = AssetRef<AnimationClip>("character/motion/BlownAwayLoop").Get();
    REQUIRE(here[0]->BlownAway(flight, false));
    coop.Play(0.1);
    (coop[1], there[0])->SendCurrentHPCalculation(100000);
    // Gauge 1 is the last one, so this time the same amount of damage is deadly in both games.
    CHECK(coop.Until([&] { return parameter(0)->IsDead() && parameter(1)->IsDead(); }));
    coop.Play(0.3);
    for (size_t i = 0; i < 2; ++i)
        CHECK_FALSE((coop[i], i == 0 ? here[0] : there[0])->hp_bar->IsActive());
    CHECK(coop.Until([&] { return marks(0) == 0 && marks(1) == 0; }));
}

TEST_CASE("the other players lose the session when the host leaves, but not when a client leaves") {
    Coop coop(3);
    coop[2].sessions.EndSession();
    // The host notices the departure when its list of player tokens shrinks from three to two.
    REQUIRE(coop.Until([&] { return coop[0].Room().players_token->size() == 2; }));
    coop.Play(0.2);
    CHECK_FALSE(coop[2].sessions.GetRoom());
    // Leaving of one's own accord removes the room but doesn't count as losing the session. The
    // same is checked for the host at the end.
    CHECK_FALSE(coop[2].sessions.IsSessionLost());
    CHECK(coop[0].sessions.GetSessionInfo()->isVisible);
    CHECK_FALSE(coop[0].Room().GetMultiPlayer("player2"));

    coop[0].sessions.EndSession();
    // No remaining player takes over as host, so the session is over for the client too.
    REQUIRE(coop.Until([&] { return coop[1].sessions.IsSessionLost(); }));
    coop.Play(0.2);
    CHECK_FALSE(coop[1].sessions.GetRoom());
    CHECK_FALSE(coop[0].sessions.IsSessionLost());
}

TEST_CASE("a client gives up the session after its host has been silent for ten seconds") {
    Coop coop(2);
    // Runs the client's game alone, so nothing comes from the host. After 8 seconds the limit of
    // ten isn't reached, and after 4 more, 12 in all, it is.
    coop[1].PlayFor(8);
    CHECK_FALSE(coop[1].sessions.IsSessionLost());
    coop[1].PlayFor(4);
    CHECK(coop[1].sessions.IsSessionLost());
    CHECK_FALSE(coop[1].sessions.GetRoom());
    // Giving up also leaves one entry in the list of excluded rooms. The client's game is still
    // selected here, so this is the client's own data.
    CHECK(GameDataAccessor::instance()->temp->multi_exclusion_room.size() == 1);
}

TEST_CASE("all clients show an enemy's lost HP and a defeated player's revival") {
    Coop coop(2);
    coop.AddMembers();
    const Enemies here = MakeWave(coop, 0, {501}), there = MakeWave(coop, 1, {501});
    for (size_t i = 0; i < 2; ++i) {
        // Shortens the wait for revival to two seconds, in both games alike.
        coop[i].Room().player_revival_time = 2;
        coop[i].Start();
    }
    coop[0].Room().ChangeTimer(60);
    const auto hp = [&](size_t i) {
        return (coop[i], (i == 0 ? here : there)[0]->GetBattleParameter()->current_hp());
    };
    const int before = hp(0);
    // Serves as the condition of `Until` but also acts. Each call puts player1's character one
    // unit in front of the enemy, faces it forward, attacks and plays 0.3 seconds. Repeating this
    // makes up for blows that miss because the enemy has moved.
    const auto strikes = [&] {
        coop[1];
        PawnObject& own = *coop.Member(1, 1).GetOwner();
        own.SetPos(there[0]->GetOwner()->transform().Position() - glm::vec3(0, 0, 1));
        own.transform().SetRotation({1, 0, 0, 0});
        coop[1].Press(ButtonActionMapping::AttackStarted);
        coop.Play(0.3);
        return hp(0) < before;
    };
    CHECK(coop.Until(strikes));
    coop.Play(0.3);
    CHECK(hp(0) == hp(1));

    const auto attack = [&](size_t i) {
        return coop.Member(i, 1).GetBattleParameter()->GetAttackBuffContainValue();
    };
    // Measured before the effect is added, so that the last check can tell whether the bonus has
    // survived the defeat.
    const float plain = attack(0);
    for (size_t i = 0; i < 2; ++i)
        coop.Member(i, 1).battle_component->AddStatusEffect(
            100,
            std::make_shared<StatusEffect>(StatusEffect::Values{
                .type = StatusEffectType::AttackGain, .param = 0.5f, .id = 1, .instance_id = 1}),
            false);
    // The character is defeated in its owner's game, and the host must learn of it from there.
    coop.Member(1, 1).GetBattleParameter()->SetCurrentHp(0);
    const auto lies = [&](size_t i) {
        return coop.Member(i, 1).IsCurrentState({"PawnDeadStartActionState", "PawnDeadActionState"});
    };
    // Both players see the character on the ground. The defeated player also sees the time until the revival.
    CHECK(coop.Until([&] { return lies(0) && lies(1); }));
    CHECK((coop[1], FindAll<RevivalTimerUI>().at(0)->canvas_group->alpha) == 1);
    // Having left the death states isn't enough. The HP must be above zero too, or the character
    // would be up but still defeated.
    const auto stands = [&](size_t i) {
        return !lies(i) && coop.Member(i, 1).GetBattleParameter()->current_hp() > 0;
    };
    CHECK(coop.Until([&] { return stands(0) && stands(1); }));
    // Another second shows that the revival lasts and that a late message about zero HP doesn't
    // knock the character down again.
    coop.Play(1);
    CHECK(stands(0));
    CHECK(stands(1));
    CHECK((coop[1], FindAll<RevivalTimerUI>().at(0)->canvas_group->alpha) == 0);
    CHECK(coop.Member(1, 1).battle_component->damege_flag);
    // The status effect has outlasted the defeat, so the attack is still higher than without the effect.
    for (size_t i = 0; i < 2; ++i)
        CHECK(attack(i) > plain);
}

TEST_CASE("players see each other's actions, and an inactive player's character fights by itself") {
    Coop coop(2);
    coop.AddMembers();
    for (size_t i = 0; i < 2; ++i) {
        MakeWave(coop, i, {501});
        coop[i].Start();
    }
    // Waits until player1's character is in the given state in the given game. A wait is needed
    // because the state reaches the host later than the player's own game.
    const auto does = [&](size_t game, const char* state) {
        return coop.Until([&] { return (coop[game], coop.Member(game, 1).IsCurrentState(state)); });
    };
    using enum ButtonActionMapping;
    // Each row has the button that starts a move, the one that ends it, and the state that must be
    // seen. A sidestep ends by itself, so its second entry is `None`.
    const std::tuple<ButtonActionMapping, ButtonActionMapping, const char*> moves[] = {
        {GuardStarted, GuardEnd, "PawnGuardActionState"},
        {Avoid, None, "PawnAvoidActionState"},
        {AttackStarted, AttackHoldEnd, "PawnAttackActionState"},
        {SkillStarted, Skill, "PawnSASkillActionState"}};
    for (const auto& [button, release, state] : moves) {
        CAPTURE(state);
        coop[1].Press(button);
        CHECK(does(0, state));
        coop[1].Press(release);
        // Both games must be back to idle before the next button, or the next move would begin in
        // the middle of the last one.
        for (size_t i = 0; i < 2; ++i)
            CHECK(does(i, "PawnIdleActionState"));
    }

    // A sidestep moves the character in the direction that its animation shows, in both games and whatever
    // the character's rotation.
    for (const float angle : {0, 90}) {
        coop.Member(1, 1).GetOwner()->transform().SetRotation(FromDegrees({0, angle, 0}));
        coop.Play(0.5);
        // `PlayerUI::instance()` depends on the selected game, so player1's game comes first. The
        // flick values of 1 and 0 ask for a step to the side.
        PlayerUI& hud = (coop[1], *PlayerUI::instance());
        hud.flick_horizontal = 1;
        hud.flick_vertical = 0;
        const glm::vec3 before = coop.Member(1, 1).GetOwner()->transform().Position();
        coop[1].Press(Avoid);
        CHECK(does(0, "PawnAvoidActionState"));
        coop.Play(0.2);
        for (size_t i = 0; i < 2; ++i) {
            CAPTURE(i);
            const PawnObject& pawn = *coop.Member(i, 1).GetOwner();
            const auto& machine = coop.Member(i, 1).GetStateMachine();
            // StepX and StepY are relative to the character, so its rotation turns them into a
            // direction in the scene. At 90 degrees this differs clearly from the unrotated
            // direction.
            const glm::vec3 step =
                pawn.transform().Rotation() * glm::vec3(machine->GetAnimParameterFloat("StepX"), 0,
                                                        machine->GetAnimParameterFloat("StepY"));
            // Drops the height, as only the way along the ground matters.
            const glm::vec3 way = (pawn.transform().Position() - before) * glm::vec3(1, 0, 1);
            // For a step of length 1, a dot product above 0.9 means that the two directions are
            // less than about 26 degrees apart.
            CHECK(glm::dot(glm::normalize(way), step) > 0.9f);
        }
        CHECK(does(0, "PawnIdleActionState"));
    }

    // A guard that is held for too long breaks.
    coop[1].Press(GuardStarted);
    CHECK(does(1, "PawnGuardActionState"));
    // Leaves the guard gauge almost empty, so that holding the guard breaks it in a moment.
    coop.Member(1, 1).GetBattleParameter()->current_guard_gauge = 0.01f;
    CHECK(does(0, "PawnGuardBreakActionState"));
    coop[1].Press(GuardEnd);
    CHECK(does(0, "PawnIdleActionState"));

    coop[1].Room().auto_play_time = 1;
    CHECK(coop.Until([&] { return coop.Member(1, 1).is_auto; }));
    // `is_auto` changes in the inactive player's own game, where the AI then steers the character.
    // The host's copy keeps following the messages.
    CHECK_FALSE(coop.Member(0, 1).is_auto);
    // The auto-battle button gives control back to the player. The AI takes over again after another
    // `auto_play_time` without input.
    coop[1].Press(AutoBattle);
    // 0.8 seconds is less than the `auto_play_time` of 1, so the player must still be in control.
    // The wait of up to one more second then goes past that limit.
    coop.Play(0.8);
    CHECK_FALSE(coop.Member(1, 1).is_auto);
    CHECK(coop.Until([&] { return coop.Member(1, 1).is_auto; }, 1));
    coop[1].Press(Avoid);
    // One frame is enough: any such input must take control back from the AI at once.
    coop.Step();
    CHECK_FALSE(coop.Member(1, 1).is_auto);
}

TEST_CASE("if a player pauses or is disconnected, the player's held buttons count as released") {
    using enum ButtonActionMapping;
    for (const auto& [button, state, pauses] : {std::tuple(GuardStarted, "PawnGuardActionState", true),
                                                {GuardStarted, "PawnGuardActionState", false},
                                                {SkillStarted, "PawnSASkillActionState", true},
                                                {SkillStarted, "PawnSASkillActionState", false}}) {
        CAPTURE(state);
        CAPTURE(pauses);
        // Each row needs a new session, because a player who has left can't be used for the next
        // case.
        Coop coop(3);
        coop.AddMembers();
        coop[0].sessions.GameStart();
        for (size_t i = 0; i < 3; ++i) {
            MakeWave(coop, i, {501});
            coop[i].Start();
        }
        const auto is_in_state = [&](size_t game) { return coop.Member(game, 1).IsCurrentState(state); };
        coop[1].Press(button);
        // Both other games must first see the button held. Otherwise the checks at the end would
        // pass without any release having reached them.
        REQUIRE(coop.Until([&] { return is_in_state(0) && is_in_state(2); }));
        if (pauses) {
            coop[1].Press(Pause);
        } else {
            coop[1].sessions.EndSession();
            REQUIRE(coop.Until([&] { return !coop[0].Room().GetMultiPlayer("player1"); }));
        }
        coop.Play(0.5);
        // Looks at the host and the remaining client, the two games that have to go on without
        // player1's input.
        for (const size_t game : {0, 2}) {
            const PlayerController& left = coop.Member(game, 1);
            CHECK_FALSE(left.is_guard_pressed);
            CHECK_FALSE(left.current_hold);
        }
    }
}

namespace {

// Three players fight an enemy. The tests send messages from the clients of player1 and player2, even
// messages that the game itself would never send.
struct Talk : Coop {
    Talk() : Coop(3) {
        AddMembers();
        for (size_t i = 0; i < 3; ++i) {
            MultiRoom& room = (*this)[i].Room();
            // Group 50002 belongs to wave 1, which is running, and 50001 to wave 2, which is still
            // to come. The tests use this to tell a late death report from an impossible one.
            room.wave_list = {{1, {{101, 50002}}}, {2, {{101, 50001}}}};
            room.AddEemyDeadAction([this](std::string id, int, glm::vec3) { dead.push_back(id); });
        }
        (*this)[0].Room().wave_count = 1;
        enemy = MakeWave(*this, 0, {501})[0];
        MakeWave(*this, 1, {501});
        // With 100 HP, both a deadly hit and a heal would show in `State`.
        enemy->GetBattleParameter()->SetCurrentHp(100);
        const auto buff =
            skill::SkillUtility::CreateStatusEffect(Member(0, 0), 200121, 1, StatusEffect::Skill);
        REQUIRE(skill::SkillUtility::IsBuffType(buff->status_effect_type));
        // This is the GUID that a test names in its message to delete an effect, so accepting that
        // message would remove this buff.
        buff->skill_guid = "guid";
        REQUIRE(Member(0, 0).AddStatusEffect(100, buff, false));
    }
    // The state of the battle and the room in the host's game.
    auto State() {
        // Tests take this before and after their messages and compare the two. The fields are what
        // accepted messages would alter: readiness changes `ReadyPlayer`, a style record changes
        // `Party`, and a wave report fills slot 0. A field has to be added here when a new kind of
        // message is tested.
        PlayerController& host = Member(0, 0);
        MultiRoom& room = (*this)[0].Room();
        return std::tuple(host.GetBattleParameter()->current_hp(), host.GetStateMachine()->CurrentStateName(),
                          host.GetBattleParameter()->status_effects.size(),
                          enemy->GetBattleParameter()->current_hp(), room.ReadyPlayer->size(),
                          room.Party->size(), room.CoopKey, room.wave_preparation_user_ids->at(0).Text(),
                          dead.size());
    }
    // Asks the host's room, since the host decides who is removed. The lookup gives an empty
    // result for a player who has gone.
    bool IsThere(size_t player) {
        return bool((*this)[0].Room().GetMultiPlayer(fmt::format("player{}", player)));
    }

    // Collects the deaths announced in all three games, so a false report shows up even if just
    // one game believes it.
    Texts dead;
    Ref<MultiplayEnemyController> enemy;
};

// A record that the host accepts: style 1001 lets a player join, while the test of refused players
// uses 999 as a style that doesn't exist.
NetworkPlayerObject::NetworkCharacterParameter Record(const char* user_id) {
    NetworkPlayerObject::NetworkCharacterParameter record;
    record.user_id = user_id;
    record.style_id = 1001;
    return record;
}

}

TEST_CASE("a client that sends messages in the name of another player is removed from the session") {
    struct Lie {
        const char* what;
        // Receives player1's room, player1's own `MultiPlayer`, and player0's pawn as player1's
        // game sees it. The lambdas below capture nothing, so they convert to this plain function
        // pointer.
        void (*tell)(MultiRoom& room, MultiPlayer& own, NetworkPawn& host);
    };
    const Lie lies[] = {
        {"a blow", [](auto&, auto&,
                      auto& host) { host.RpcReaction(0, 1, AttackColliderParameter::Category::Dead, 0); }},
        {"an action", [](auto&, auto&, auto& host) { host.RpcSendAction(-1); }},
        {"a fall", [](auto&, auto&, auto& host) { host.RpcRevivalTimerStart(1); }},
        {"readiness", [](auto&, auto& own, auto&) { own.RpcPushReady("player0"); }},
        {"a style", [](auto&, auto& own, auto&) { own.RpcSetMultiPlayerParameter(Record("player0")); }},
        {"a wave", [](auto& room, auto&, auto&) { room.RpcCrateEnemyComplete("player2"); }},
        {"a death in a wave to come",
         [](auto& room, auto&, auto&) { room.RpcEnemyDead("enemy_user_50001_0", 501, glm::vec3(0)); }}};
    for (const Lie& lie : lies) {
        CAPTURE(lie.what);
        // Starts a new battle for each lie, because the liar is thrown out at the end of each
        // round.
        Talk talk;
        const auto before = talk.State();
        MultiRoom& room = talk[1].Room();
        lie.tell(room, *room.GetMultiPlayer("player1"), *room.GetPawnObject("player0"));
        talk.Play(0.5);
        // The lie must have no effect on the host, the sender must be gone, and the honest player2
        // must stay.
        CHECK(talk.State() == before);
        CHECK_FALSE(talk.IsThere(1));
        CHECK(talk.IsThere(2));
    }
}

TEST_CASE("the host ignores messages that may be outdated, without removing the client that sent them") {
    Talk talk;
    const auto before = talk.State();
    MultiRoom& room = talk[1].Room();
    const Ref<NetworkPawn> host = room.GetPawnObject("player0"),
                           enemy = room.GetPawnObject("enemy_user_50002_0");
    // If accepted, this hit would kill player0's character, and the messages after it would delete
    // its buff, heal the enemy by 1000, report the enemy's death and change the room's key. An
    // unchanged `State` therefore rules out all of them.
    host->RpcSendCurrentHPCalculation(100000, 0);
    host->RpcSendDeleteStatusEffect("guid", StatusEffect::Skill);
    enemy->RpcSendCurrentHPCalculation(-1000, 0);
    // This enemy belongs to the running wave, so the report is merely ignored. The same report
    // about an enemy of wave 2 gets the sender removed in the test above.
    room.RpcEnemyDead("enemy_user_50002_0", 501, glm::vec3(0));
    room.RpcSetCoopKey("mine");
    talk.Play(0.5);
    CHECK(talk.State() == before);

    auto record = Record("player1");
    // The record carries player1's own name, so it isn't a lie, but its numbers are extreme. The
    // host must cope with the largest levels and with IDs of -1, and still take the player into
    // the party.
    record.style_level = record.style_level_bonus.hp = record.character_level = INT_MAX;
    record.skills.push_back({-1, INT_MAX});
    record.equip.push_back({-1, 255});
    (talk[1], room.GetMultiPlayer("player1"))->RpcSetMultiPlayerParameter(record);
    talk.Play(0.5);
    CHECK(talk[0].Room().Party->size() == 1);
    CHECK(talk.IsThere(1));
}

TEST_CASE("a room refuses players who can't take part in the battle") {
    Talk talk;
    // Sends the record from the player's own game and tells whether the host still has the player
    // half a second later. A refused player is removed from the room.
    const auto joins = [&](size_t player, int style_id) {
        auto record = Record(fmt::format("player{}", player).c_str());
        record.style_id = style_id;
        MultiRoom& room = talk[player].Room();
        room.GetMultiPlayer(record.user_id)->RpcSetMultiPlayerParameter(record);
        talk.Play(0.5);
        return talk.IsThere(player);
    };
    // These players left during the last battle, but still fill the party. They are removed when the next
    // player joins.
    for (const char* gone : {"one", "two", "three"})
        talk[0].Room().Party->push_back(Record(gone));
    CHECK(joins(1, 1001));
    // Three leftover entries and player1 would make four. One remains, so the leftovers were
    // cleared and player1 was added.
    CHECK(talk[0].Room().Party->size() == 1);

    // doctest runs the whole test case again for each subcase, so both begin with a new `Talk` in
    // which player1 has just joined.
    SUBCASE("the player's character style doesn't exist") { CHECK_FALSE(joins(2, 999)); }
    SUBCASE("the battle has already started") {
        // Style 1001 was good enough for player1, so here the refusal can only come from the
        // battle having started.
        talk[0].sessions.GameStart();
        CHECK_FALSE(joins(2, 1001));
    }
    // Runs after either subcase: refusing player2 must not cost player1 the place in the room.
    CHECK(talk.IsThere(1));
}
