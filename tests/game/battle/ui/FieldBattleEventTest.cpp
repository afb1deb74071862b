/*
 * Plays field battles from an enemy's first notice to their end by victory, retry, retreat or
 * removal of the enemies, and checks what remains in the field, the party and the event list.
 * FieldBattle places the first enemy group near the player and starts the fight in its
 * constructor, while other tests call TargetNotice themselves to see whether a battle may start at
 * all. Victory is forced with the debug flag battle_end. Quest steps, character switches and
 * pop-ups compete with battles, so several tests start one during the other and check which has to
 * wait.
 */
#include "engine/input/Input.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleSteps.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/ui/BattleEndAPIEvent.h"
#include "game/battle/ui/BattleRestart.h"
#include "game/battle/ui/PlayerHPBar.h"
#include "game/battle/ui/StatusEffectIconList.h"
#include "game/core/UIManager.h"
#include "game/data/EnemyRoute.h"
#include "game/data/master/ItemRows.h"
#include "game/field/events/CheckPointEvent.h"
#include "game/field/main/ControlledCharacter.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/FieldGame.h"
#include "tests/support/LastingStep.h"
#include "tests/support/Replies.h"

using namespace solvane;

namespace {

// A battle against the field's first group of enemies, which have noticed the player.
struct FieldBattle : FieldGame {
    FieldBattle() : place(&AddEnemies(id, {0, 0, 4})) { Fight(id); }

    // Must stay declared before place: members are initialised in this order, and the initialiser
    // of place already uses id.
    const int id = Temp().field_move_parameter.enemyDatas.at(0).generateId;
    Ref<SceneObject> place;

    bool IsListed() const {
        const auto& groups = Temp().field_move_parameter.enemyDatas;
        return std::ranges::find(groups, id, &ClientAPI::EnemyDataAPI::generateId) != groups.end();
    }
    // The battle counts as over only when the manager has left it and its event is gone as well.
    bool IsOver() {
        return PlayUntil([&] { return !battle.IsBattle() && !events.SearchEvent("field_battle"); });
    }
};

}

TEST_CASE("after a won field battle, the enemies leave the field for a while and the party is healed") {
    FieldBattle game;
    UseMasterContent({"CharacterLevelMaster"});
    const auto learned = [] {
        int exp = 0;
        for (const auto& character : PlayerData().character)
            exp += character.exp;
        return exp;
    };
    const int exp = learned();
    auto& leader = *game.hud.battle_parameter();
    // Starting from 1 HP, the final comparison with the maximum can't pass without healing.
    leader.SetCurrentHp(1);
    const int max = leader.GetMaxHpBuffContainValue();
    // The leader's new level raises the maximum HP, but the server's reply with this level arrives after the
    // party was healed. The leader must still have full HP.
    game.server.api.InjectFault({.path = "/quest/endBatle", .delay = 2});
    game.Temp().debug_parameter.battle_end = true;
    CHECK(game.IsOver());
    CHECK(game.PlayUntil([&] { return !game.events.SearchEvent("BattleEndAPIEvent"); }));
    CHECK_FALSE(game.IsListed());
    CHECK(learned() > exp);
    CHECK(leader.GetMaxHpBuffContainValue() > max);
    CHECK(leader.current_hp() == leader.GetMaxHpBuffContainValue());
    CHECK(game.Enemies(game.id).empty());
    // A beaten group moves from enemyDatas to this list, which keeps it away from the field for a
    // while.
    const auto& away = game.Temp().field_move_parameter.coolDownObjects;
    CHECK(std::ranges::find(away, game.id, &ClientAPI::IoOnceFieldGenerateIdData::generateId) != away.end());
}

TEST_CASE("the enemy that notices the player shows an exclamation mark for a moment") {
    FieldBattle game;
    // Adds up the marks of the whole group, so the check for 1 also fails if a second enemy shows
    // one.
    const auto marks = [&] {
        size_t count = 0;
        for (const auto& enemy : game.Enemies(game.id))
            count += enemy->hp_bar->exclamation_mark_parent->Children().size();
        return count;
    };
    CHECK(marks() == 1);
    CHECK(game.PlayUntil([&] { return marks() == 0; }, 3));
}

TEST_CASE("if a battle begins while the player changes characters, the enemies attack the new character") {
    FieldBattle game;
    // Repeats the button until the old character is gone and the new one isn't there yet. In this
    // gap the enemies have no player to aim at, and TargetPlayer is called exactly then.
    REQUIRE(game.PlayUntil([&] {
        game.hud.PushActionButton(ButtonActionMapping::OnCharacterChangeUp);
        return !game.hud.GetPlayerTransform();
    }));
    BattleSteps::TargetPlayer(game.Enemies(game.id));
    REQUIRE(game.PlayUntil([&] { return game.hud.GetPlayerTransform(); }));
    CHECK(game.PlayUntil([] { return !ControlledCharacter::IsChanging(); }));
    for (const auto& enemy : game.Enemies(game.id))
        CHECK(&enemy->GetTargetObj()->object() == game.hud.GetPlayerTransform());
}

TEST_CASE("the player receives a field battle's rewards even after leaving the field") {
    Game game;
    NewPlayer(game);
    const int exp = PlayerData().user.exp;
    BattleEndAPIEvent::Reply reply;
    ClientAPI::InsItemData won;
    won.itemType = int(ItemType::PlayerExperience);
    won.itemNum = 5000;
    reply.reward.addItemList = {won};
    reply.characterExpList = {{.characterId = PlayerData().character.at(0).character_id, .exp = 70}};
    // Only a request and its reply are used here, without a field or a battle, so the rewards
    // can't depend on either.
    const auto api = NewRequest<ClientAPI::BattleEndAPI>(1);
    CallWithReply(game, api, reply);
    BattleEndAPIEvent::Show(*api->response());
    CHECK(PlayerData().user.exp == exp + 5000);
    CHECK(PlayerData().character.at(0).exp == 70);
}

TEST_CASE(
    "if a battle ends during a character switch or a team attack, the party is healed after this action") {
    for (const char* name : {"TeamAttackEvent", "ChangePlayerCharaEvent"}) {
        FieldGame game;
        // A checkpoint event under the name of the action stands for the action itself. The reset
        // must stay pending as long as an event with this name exists, and finish once it is
        // destroyed.
        const auto change = game.events.CreateEvent<CheckPointEvent>(EventData(name));
        const Task<> reset = BattleRestart::ResetPartyState();
        game.Play(30);
        CHECK_FALSE(reset.IsDone());
        game.events.DestroyEvent(change);
        CHECK(game.PlayUntil([&] { return reset.IsDone(); }));
    }
}

TEST_CASE("a quest step that is about to begin is cancelled if the player leaves the field") {
    FieldGame game;
    game.events.CreateEvent<LastingStep>(EventData("quest"));
    // No frame is played between creating the step and unloading, so the step hasn't begun yet.
    game.events.UnLoadEvent();
    CHECK_FALSE(game.events.SearchEvent("quest"));
}

TEST_CASE("a quest step doesn't begin while the player is switching to another party member") {
    FieldGame game;
    REQUIRE(game.PlayUntil([&] {
        game.hud.PushActionButton(ButtonActionMapping::OnCharacterChangeUp);
        return ControlledCharacter::IsChanging();
    }));
    game.events.CreateEvent<LastingStep>(EventData("quest"));
    CHECK(game.PlayUntil([] { return QuestBaseEvent::IsAnyPlayed(); }));
    // Checked in the same frame in which the step is first seen playing, so the switch must have
    // ended before the step began.
    CHECK_FALSE(ControlledCharacter::IsChanging());
}

TEST_CASE("a battle doesn't start during a quest step, and a quest step doesn't begin during a battle") {
    FieldGame game;
    const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
    game.AddEnemies(id, {0, 0, 4});
    // The result tells whether the notice was accepted. It is false as long as something else,
    // such as a running quest step, prevents a battle.
    const auto notice = [&] { return game.battle.TargetNotice(game.Enemies(id).at(0)->GetOwner()); };
    const auto begin_step = [&] { return game.events.CreateEvent<LastingStep>(EventData("quest")); };
    auto step = begin_step();
    game.Play(3);
    CHECK_FALSE(notice());
    game.events.DestroyEvent(step);
    // Once an enemy has noticed the player, a new quest step begins only after the battle.
    CHECK(notice());
    step = begin_step();
    const auto waits = [&] { return !QuestBaseEvent::IsAnyPlayed(); };
    // Stops at whichever comes first, the step or the battle. The 60 further frames then show that
    // the step keeps waiting while the battle runs.
    CHECK(game.PlayUntil([&] { return !waits() || game.battle.IsBattleState(); }));
    game.Play(60);
    CHECK(waits());
    game.Temp().debug_parameter.battle_end = true;
    CHECK(game.PlayUntil([&] { return !waits(); }));
    CHECK_FALSE(game.battle.IsBattle());
    // The quest step has begun now. Before that, the battle's result must have been sent and shown.
    CHECK(game.server.api.CountRequests("/quest/endBatle") == 1);
    CHECK_FALSE(game.events.SearchEvent("BattleEndAPIEvent"));
}

TEST_CASE("no battle starts while a pop-up is open") {
    FieldGame game;
    const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
    game.AddEnemies(id, {0, 0, 4});
    const auto notice = [&] { return game.battle.TargetNotice(game.Enemies(id).at(0)->GetOwner()); };
    UIManager::instance()->OpenPopup(CommonWindowInitData("Menu", "ERROR", "ERROR"));
    auto& window = game.WaitForWindow<CommonWindow>();
    CHECK_FALSE(notice());
    // Both ways into a battle have to be refused, the notice by an enemy and the direct start of a
    // free battle.
    CHECK_FALSE(game.battle.StartFreeBattle(game.Enemies(id).at(0)->GetOwner()->object(), id));
    game.fingers.Click(*window._button1);
    game.Play(30);
    CHECK(notice());
}

TEST_CASE("a message that opens while a battle begins or restarts can be answered with any single device") {
    for (const auto& [confirm, attack] : {std::pair("<Keyboard>/enter", "<Keyboard>/enter"),
                                          {"<Gamepad>/buttonSouth", "<Gamepad>/buttonWest"}}) {
        CAPTURE(confirm);
        FieldGame game;
        // The second character tells the devices apart: it is G in "<Gamepad>" and K in
        // "<Keyboard>". The gamepad is connected only for its own run.
        Input::ConnectGamepad(confirm[1] == 'G');
        const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
        game.AddEnemies(id, {0, 0, 4});
        game.hud.Load();
        REQUIRE(game.PlayUntil([&] { return game.hud.visibility->IsWaiting(); }));
        game.hud.SetController();
        game.Press(confirm);
        // The first round asks the question while the battle begins, the second while the same
        // battle restarts.
        for (const bool is_retry : {false, true}) {
            CAPTURE(is_retry);
            if (is_retry)
                game.battle.Retry();
            else
                REQUIRE(game.battle.TargetNotice(game.Enemies(id).at(0)->GetOwner()));
            const Task<Choice> answer = UIManager::instance()->Ask({"Menu", "ERROR", "ERROR"});
            game.Play(30);
            REQUIRE(game.PlayUntil([&] {
                return game.battle.IsBattleState() &&
                       UIManager::instance()->GetFadeState() == Fade::State::Idle;
            }));
            game.Play(60);
            // The message must survive the change into the battle and still wait for the player's
            // own answer.
            CHECK_FALSE(answer.IsDone());
            game.Press(confirm);
            CHECK(game.PlayUntil([&] { return answer.IsDone(); }, 2));
            // On the keyboard, confirming and attacking use the same key. The pause separates the
            // two presses, so the attack can't be taken for a second answer.
            game.Play(60);
            game.Press(attack);
            CHECK(game.PlayUntil([&] { return game.hud.GetPlayerController()->IsAttack(); }, 2));
        }
    }
}

TEST_CASE("the field is reloaded after the player gives up a field battle") {
    FieldBattle game;
    game.battle.Retire();
    CHECK(game.IsOver());
    CHECK(game.lastSentEvent == MainStateEvent::Next);
    // A group that wasn't beaten stays listed, so it can be met again after the reload.
    CHECK(game.IsListed());
    CHECK(GameDataAccessor::instance()->game->continued_freemode.valid);
}

TEST_CASE("when the player retries a field battle, the enemies and the player's position are restored") {
    FieldBattle game;
    // This reference becomes empty when the old enemy is destroyed. Waiting for that keeps the
    // test from taking the first attempt's battle state for the restarted one.
    const auto first = game.Enemies(game.id).at(0);
    Transform& player = game.hud.GetPlayerTransform()->transform;
    // Three steps from the origin is clearly outside the distance of 1 that is allowed after the
    // retry.
    player.SetPosition({3, 0, 0});
    game.battle.Retry();
    REQUIRE(game.PlayUntil([&] { return !first && game.battle.IsBattleState(); }));
    CHECK(game.Enemies(game.id).size() == game.Temp().field_move_parameter.enemyDatas.at(0).enemyIds.size());
    CHECK(glm::length(player.Position()) < 1);

    // If the object that places the enemies is gone, a retry ends the battle, and the player can move again.
    SceneObject::Remove(game.place.Get());
    game.battle.Retry();
    CHECK(game.IsOver());
    CHECK(game.PlayUntil([] { return UIManager::instance()->GetFadeState() == Fade::State::Idle; }));
}

TEST_CASE("retrying a battle removes the previous attempt's effects and icons from surviving party members") {
    FieldBattle game;
    game.Play(60);
    const auto leader = game.hud.GetPlayerController();
    // Kept for comparison: a retry gives the surviving leader a new parameter object, and the
    // changed pointer shows that this has happened.
    const auto old = leader->battle_component->GetBattleParameter();
    const int resistance = old->GetResistKnockback();
    const auto shines = [&] {
        bool is_seen = false;
        leader->GetOwner()->object().Visit([&](const SceneObject& part) {
            is_seen |= part.name == "SuperArmor" && part.IsActive();
            return true;
        });
        return is_seen;
    };
    const auto icons = [&] {
        return std::ranges::count_if(game.hud.status_icon_list_ui->icon_slot_list,
                                     [](const auto& icon) { return icon->object().ActiveSelf(); });
    };
    // The battle may have set icons of its own by now, so the retry has to restore this number and
    // not zero.
    const auto before = icons();
    leader->battle_component->AddStatusEffect(100, std::make_shared<StatusEffect>(StatusEffect::Values{
                                                       .type = StatusEffectType::SuperArmor, .param = 1}));
    REQUIRE(game.PlayUntil(shines));
    REQUIRE(game.PlayUntil([&] { return icons() > before; }));
    const auto& bar = *game.hud.player_hp_bar.As<PlayerHPBar>();
    const std::string hp = bar.max_hp->text;
    leader->battle_component->AddStatusEffect(100, std::make_shared<StatusEffect>(StatusEffect::Values{
                                                       .type = StatusEffectType::MaxHpGain, .param = 50}));
    CHECK(game.PlayUntil([&] { return bar.max_hp->text != hp; }));
    // The leader is knocked down but alive, and the second member is defeated, so the retry has to
    // restore both a survivor and a fallen member.
    leader->Down({}, false);
    REQUIRE(game.PlayUntil([&] { return leader->IsCurrentState("PawnDownLoopActionState"); }));
    ControlledCharacter::Member(1)->GetBattleParameter()->SetCurrentHp(0);
    game.battle.Retry();
    // The new parameters are awaited first, because the battle state alone could still belong to
    // the previous attempt.
    REQUIRE(game.PlayUntil([&] { return leader->GetBattleParameter() != old.get(); }));
    REQUIRE(game.PlayUntil([&] { return game.battle.IsBattleState(); }));
    CHECK_FALSE(shines());
    CHECK(icons() == before);
    CHECK(bar.max_hp->text == hp);
    // The text of the original maximum is expected for the current HP too: the gain of 50 is gone,
    // and the leader has full HP.
    CHECK(bar.current_hp->text == hp);
    CHECK(leader->GetBattleParameter()->GetResistKnockback() == resistance);
    // After a retry, the condition HPLowest again applies to the member with the fewest HP.
    leader->GetBattleParameter()->SetCurrentHp(1);
    CHECK(leader->GetOccurConditionData(skill::SkillEffectCondition::HPLowest));
}

TEST_CASE("other enemies in the field continue on their routes after a battle") {
    FieldBattle game;
    const int others = game.Temp().field_move_parameter.enemyDatas.at(1).generateId;
    game.AddEnemies(others, {-12, 0, -12});
    const auto walker = game.Enemies(others).at(0).As<EnemyController>();
    // The two points are 3 apart, so from any place between them the walker can still get more
    // than 1 away, which is what walks waits for.
    const EnemyRouteData way = {.wait_time = 0.1f, .route_list = {{0, 0, 0}, {3, 0, 0}}};
    walker->SetRoute(&way);
    const auto walks = [&] {
        const glm::vec3 before = walker->GetOwner()->transform().Position();
        return game.PlayUntil(
            [&] { return glm::distance(walker->GetOwner()->transform().Position(), before) > 1; });
    };
    // The other group walks even during the battle. If it didn't, the same check after the battle
    // would say nothing about continuing.
    REQUIRE(walks());
    game.Temp().debug_parameter.battle_end = true;
    REQUIRE(game.IsOver());
    CHECK(walks());
}

TEST_CASE("a field battle ends if the battle's enemies are removed from the field") {
    FieldBattle game;
    // Remove all enemies.
    game.objects.object_generator->DestroyObject();
    CHECK(game.IsOver());
}
