/*
 * Plays fights by means of buttons, keys, touches and the stick, and checks what the characters do
 * in response. Tests about the battle alone use `Arena`, whose `Press` takes button actions
 * directly; tests that involve the HUD, the keyboard or the pointer use `FieldGame`. Results are
 * read from the names of the controllers' states, from hit points, or from `record`, the arena's
 * lines of text. Pauses and positions are part of what is tested, so a change to them changes
 * which moment of an action the input meets.
 */
#include "engine/input/Input.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/field/main/PartyPawns.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "tests/support/Arena.h"
#include "tests/support/FieldGame.h"

using namespace engine;
using namespace solvane;

TEST_CASE("the player can attack again or dodge before the character has finished the previous attack") {
    using Button = ButtonActionMapping;
    Arena arena;
    auto& hero = arena.AddMember(1001, {0, 0, 0});
    arena.Start();
    const auto& machine = *hero.GetStateMachine();
    const auto strike = [&] {
        arena.Press(Button::AttackStarted);
        arena.Press(Button::AttackHoldEnd);
    };
    // The second input comes 0.35, 0.45, 0.55, 0.65 or 0.75 seconds after the first, once as a
    // dodge and once as an attack for each pause.
    for (double pause = 0.35; pause < 0.8; pause += 0.1) {
        for (bool isDodge : {false, true}) {
            CAPTURE(pause);
            CAPTURE(isDodge);
            // Two seconds without input let the action of the previous round end, so that the next
            // strike is a first attack again.
            arena.Fight(2);
            strike();
            arena.Fight(pause);
            // The index tells the second attack from the first. `IsAttack` alone would also hold
            // if the first attack were still going on.
            const int first = machine.current_skill_index;
            if (isDodge)
                arena.Press(Button::Avoid);
            else
                strike();
            arena.Fight(0.05);
            if (isDodge)
                CHECK(hero.IsCurrentState("PawnAvoidActionState"));
            else
                CHECK((hero.IsAttack() && machine.current_skill_index != first));
        }
    }
}

TEST_CASE("after defeating an enemy, the player's character attacks another enemy") {
    using Button = ButtonActionMapping;
    Arena arena;
    arena.AddMember(1001, {0, 0, 0});
    const auto enemies = arena.AddEnemies({501, 501}, {0, 0, 1.2f});
    arena.Start();
    // Without the authority to attack, the enemies don't disturb the character's blows.
    for (const auto& enemy : enemies)
        enemy->DelAuthority(BattleController::AttackAuthority);
    enemies[0]->GetOwner()->SetPos({0, 0, 1.2f});
    enemies[0]->GetBattleParameter()->SetCurrentHp(1);
    // This enemy stands on the other side of the character from the first one, about 1.27 away
    // (0.9 × √2), so blows aimed at the first enemy's place don't explain its loss of hit points.
    enemies[1]->GetOwner()->SetPos({-0.9f, 0, -0.9f});
    const int before = enemies[1]->GetBattleParameter()->current_hp();
    for (int tap = 0; tap < 8; ++tap) {
        arena.Press(Button::AttackStarted);
        arena.Press(Button::AttackHoldEnd);
        arena.Fight(0.3);
    }
    CAPTURE(fmt::format("{}", fmt::join(arena.record, "\n")));
    CHECK(enemies[0]->GetBattleParameter()->IsDead());
    CHECK(enemies[1]->GetBattleParameter()->current_hp() < before);
}

TEST_CASE("if the player presses a skill button while punching, the skill is performed exactly once") {
    using Button = ButtonActionMapping;
    const std::vector<std::pair<std::vector<Button>, std::string>> cases = {
        {{Button::SkillStarted, Button::Skill}, "1001 PawnSASkillActionState"},
        {{Button::Skill2}, "1001 PawnGrappleSkillActionState"},
        {{Button::Special}, "1001 PawnSpecialSkillActionState"},
        {{Button::TeamAttackUp}, "1001 PawnTeamAttackSkillActionState"},
        {{Button::Avoid}, "1001 PawnAvoidActionState"}};
    for (const auto& [buttons, action] : cases) {
        for (const auto& [pause, isHeld] :
             {std::pair(0.05, false), {0.15, false}, {0.25, false}, {0.05, true}, {0.25, true}}) {
            CAPTURE(action);
            CAPTURE(pause);
            CAPTURE(isHeld);
            Arena arena;
            arena.member_status.resist_knockback = 100'000;
            auto& hero = arena.AddMember(1001, {0, 0, 0});
            arena.AddReserve(1002);
            arena.AddEnemies({501}, {0, 0, 1.2f}).front()->DelAuthority(BattleController::AttackAuthority);
            arena.Start();
            // Both gauges are set by hand, so that the special and the team attack don't have to
            // be earned with blows first.
            hero.GetBattleParameter()->special_gauge = 100;
            arena.battle.current_team_attack_gauge_value = 100;
            // In the held cases the button goes down once and isn't released, and `punch` merely
            // lets time pass. In the others each `punch` is a complete tap.
            if (isHeld) arena.Press(Button::AttackStarted);
            const auto punch = [&](double seconds) {
                if (!isHeld) {
                    arena.Press(Button::AttackStarted);
                    arena.Press(Button::AttackHoldEnd);
                }
                arena.Fight(seconds);
            };
            // Three punches take 0.6 seconds. After the fourth, the skill button follows within
            // 0.05 to 0.25 seconds, so it meets the punch at different moments.
            for (int tap = 0; tap < 3; ++tap)
                punch(0.2);
            punch(pause);
            for (Button button : buttons)
                arena.Press(button);
            // The attacks go on for another 14 × 0.15 = 2.1 seconds, which gives a skill the
            // chance to be cut off or to be performed a second time.
            for (int tap = 0; tap < 14; ++tap)
                punch(0.15);
            CAPTURE(fmt::format("{}", fmt::join(arena.record, "\n")));
            // A count of 0 means that the press was lost, and 2 that one press was used twice.
            CHECK(std::ranges::count_if(
                      arena.record, [&](const std::string& line) { return line.ends_with(action); }) == 1);
            // No hold may remain on the character, even in the held cases, where `AttackHoldEnd`
            // isn't sent.
            CHECK_FALSE(hero.current_hold);
        }
    }
}

TEST_CASE("attacking doesn't cut off a skill before its last strike, and continues after that strike") {
    using Button = ButtonActionMapping;
    enum Attack { Tapped, Held };
    struct Case {
        int style;
        Button button;
        // Seconds for which the skill is charged.
        double charge;
        Attack attack;
        // The number of the enemy's losses that the record must show. For style 1001 the skill
        // gives 1 without a charge and 2 after a charge of one second.
        int hits;
    };
    const std::vector<Case> cases = {{1001, Button::SkillStarted, 0, Tapped, 1},
                                     {1002, Button::SkillStarted, 0, Tapped, 1},
                                     {2001, Button::SkillStarted, 0, Tapped, 1},
                                     {2002, Button::SkillStarted, 0, Tapped, 1},
                                     {3001, Button::SkillStarted, 0, Tapped, 1},
                                     {4001, Button::SkillStarted, 0, Tapped, 1},
                                     {1001, Button::SkillStarted, 1, Tapped, 2},
                                     {1001, Button::SkillStarted, 1, Held, 2},
                                     {1001, Button::Skill2, 0, Held, 3},
                                     {1001, Button::Special, 0, Held, 4},
                                     // This special only cheers up the party.
                                     {3001, Button::Special, 0, Held, 0}};
    for (const Case& test : cases) {
        CAPTURE(test.style);
        CAPTURE(int(test.button));
        CAPTURE(test.charge);
        CAPTURE(int(test.attack));
        Arena arena;
        arena.member_status.resist_knockback = 100'000;
        auto& hero = arena.AddMember(test.style, {0, 0, 0});
        auto& enemy = *arena.AddEnemies({501}, {0, 0, 1.2f}).front();
        enemy.DelAuthority(BattleController::AttackAuthority);
        // A million hit points keep the enemy standing through the whole skill, so there is still
        // somebody to attack at the last check.
        enemy.GetBattleParameter()->status.hp = 1'000'000;
        enemy.GetBattleParameter()->SetCurrentHp(1'000'000);
        arena.Start();
        hero.GetBattleParameter()->special_gauge = 100;
        arena.Press(test.button);
        // An uncharged skill is released at once. A charged one is released in the loop below.
        if (test.charge == 0) arena.Press(Button::Skill);
        arena.Fight(0.05);
        // The name is taken from the machine, so one loop serves all the skills. If the character
        // were still idle, the loop would wait for the end of the wrong state.
        const std::string skill = hero.GetStateMachine()->CurrentStateName();
        REQUIRE(skill != "PawnIdleActionState");
        if (test.attack == Held) arena.Press(Button::AttackStarted);
        // Runs until the character leaves the skill's state. The limit of six seconds ends the
        // loop if that doesn't happen.
        for (double seconds = 0; hero.IsCurrentState(skill) && seconds < 6; seconds += 0.1) {
            if (test.attack == Tapped) {
                arena.Press(Button::AttackStarted);
                arena.Press(Button::AttackHoldEnd);
            }
            // Ten additions of 0.1 come to slightly less than 1 in a double, so a charge of 1 is
            // released in the round at about 1.1 seconds. Later rounds repeat the release while
            // the skill lasts.
            if (test.charge > 0 && seconds >= test.charge) arena.Press(Button::Skill);
            arena.Fight(0.1);
        }
        CAPTURE(fmt::format("{}", fmt::join(arena.record, "\n")));
        // Lines with "501  -" count as strikes that hit the enemy. If an attack cut the skill off
        // early, there would be fewer than `hits`.
        CHECK(std::ranges::count_if(arena.record, [](const std::string& line) {
                  return line.find("501  -") != std::string::npos;
              }) == test.hits);
        // The loop stopped as soon as the skill's state ended, so the attack must have taken over
        // without a pause.
        CHECK(hero.IsAttack());
    }
}

TEST_CASE("a guarding character dodges in the direction of the player's swipe and keeps facing the enemy") {
    // The directions are those of the pointer, whose y grows downwards: a swipe up the screen is
    // {0, -1} and means forwards.
    const std::pair<const char*, glm::vec2> ways[] = {
        {"back", {0, 1}}, {"left", {-1, 0}}, {"right", {1, 0}}, {"forwards", {0, -1}}};
    for (const float frame : {1.0f / 60, 1.0f / 30}) {
        CAPTURE(frame);
        FieldGame game;
        game.frameSeconds = frame;
        const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
        game.AddEnemies(id, {0, 0, 4});
        game.hud.Load();
        REQUIRE(game.PlayUntil([&] { return game.hud.visibility->IsWaiting(); }));
        game.Fight(id);
        game.hud.SetController();
        const auto hero = game.hud.GetPlayerController();
        const Transform& place = hero->GetOwner()->transform();
        // The guard key stays down for the rest of the test, through all four directions.
        Input::Set("<Keyboard>/leftShift", 1);
        REQUIRE(game.PlayUntil([&] { return hero->IsCurrentState("PawnGuardActionState"); }));
        game.Play(int(0.5f / frame));
        for (const auto& [name, way] : ways) {
            CAPTURE(name);
            hero->GetBattleParameter()->Reset();
            const glm::vec3 before = place.Position(), forward = place.Forward();
            float turned = 0;
            const auto play = [&](double seconds) {
                // Seconds become a whole number of frames by rounding: 0.38 seconds are 23 frames
                // at 60 per second and 11 at 30.
                for (int left = int(std::lround(seconds / frame)); left > 0; --left) {
                    // Keep the enemies away, because the character would turn towards an attacker.
                    for (const auto& enemy : game.Enemies(id))
                        enemy->GetOwner()->SetPos({0, 0, 12});
                    game.Play();
                    // Keeps the largest angle of all the frames, because a character that turned
                    // away and back would look right at the end.
                    turned = std::max(turned, Battle::BattleUtility::Angle(forward, place.Forward()));
                }
            };
            const auto swipe = [&] {
                // The pointer goes through 0, 30, 60, 90 and 120 units from its starting point. It
                // is down for the first four and released at the last.
                constexpr int steps = 4;
                const glm::vec2 down = {200, 560};
                for (int step = 0; step <= steps; ++step) {
                    Input::SetPointer({0, down + way * (30.0f * float(step)), step < steps});
                    play(1.0 / 30);
                }
                play(1.0 / 30);
                CHECK(hero->IsCurrentState("PawnAvoidActionState"));
            };
            swipe();
            play(0.38);
            const glm::vec3 moved = place.Position() - before;
            // The world's z points forwards but the pointer's y points back, hence the minus. A
            // dodge forwards by 2 gives (0, -2) · (0, -1) = 2, which is more than 1.
            CHECK(glm::dot(glm::vec2(moved.x, -moved.z), way) > 1);
            // The next swipe begins while the character is still dodging. In the middle of the swipe, the
            // character starts to guard again.
            CHECK(hero->IsCurrentState("PawnAvoidActionState"));
            swipe();
            // No new press is needed to guard again after the dodge, since the key is still held.
            play(1);
            CHECK(hero->IsCurrentState("PawnGuardActionState"));
            CHECK(turned < 1);
        }
    }
}

TEST_CASE("a character guards from the beginning of a fight if the player already holds the guard button") {
    struct Case {
        bool isTouch;
        // Whether the player presses the key before the field's keys are enabled.
        bool isEarly;
    };
    for (const Case test : {Case{true, false}, Case{false, false}, Case{false, true}}) {
        CAPTURE(test.isTouch);
        CAPTURE(test.isEarly);
        FieldGame game;
        const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
        game.AddEnemies(id, {0, 0, 4});
        game.hud.NotBattleOverrideActionMapping();
        game.hud.Load();
        REQUIRE(game.PlayUntil([&] { return game.hud.visibility->IsWaiting(); }));
        SolvaneActionsAssessor::instance()->DisableActionMap();
        // This has to come after `DisableActionMap` and before `SetController`, so that an early
        // press falls into the time when the keys are off. In the other cases it sets the key to
        // 0.
        Input::Set("<Keyboard>/leftShift", test.isEarly);
        game.hud.SetController();
        const glm::vec2 button = Fingers::MiddleOf(game.hud.buttons->avoid_button->object());
        // Sets the button's state, plays ten frames and returns whether the leader is then
        // guarding.
        const auto hold = [&](bool isHeld) {
            if (test.isTouch)
                Input::SetPointer({0, button, isHeld});
            else
                Input::Set("<Keyboard>/leftShift", isHeld);
            game.Play(10);
            return game.hud.GetPlayerController()->IsCurrentState("PawnGuardActionState");
        };
        CHECK_FALSE(hold(true));
        game.Fight(id);
        // The button hasn't been released since the call before the fight, so it is the continued
        // hold that must lead to the guard.
        CHECK(hold(true));
        CHECK_FALSE(hold(false));
    }
}

TEST_CASE("if the player holds the attack button, the next leader continues the attack") {
    for (const bool isTouch : {true, false}) {
        CAPTURE(isTouch);
        FieldGame game;
        const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
        game.AddEnemies(id, {0, 0, 4});
        game.hud.Load();
        REQUIRE(game.PlayUntil([&] { return game.hud.visibility->IsWaiting(); }));
        game.hud.SetController();
        game.Fight(id);
        const glm::vec2 button = Fingers::MiddleOf(game.hud.buttons->attack_button->object());
        const auto hold = [&](bool isHeld) {
            if (isTouch)
                Input::SetPointer({0, button, isHeld});
            else
                Input::Set("<Keyboard>/enter", isHeld);
        };
        // The leader is checked for null as well as for the index, because the condition is also
        // evaluated while the leaders are changing.
        const auto attacks = [&](int member) {
            const auto leader = game.hud.GetPlayerController();
            return game.Temp().player_controller_index == member && leader &&
                   leader->IsCurrentState("PawnAttackActionState");
        };
        hold(true);
        REQUIRE(game.PlayUntil([&] { return attacks(0); }));
        // The change comes while the attack button is down, and nothing presses it again for the
        // new leader.
        game.hud.PushActionButton(ButtonActionMapping::OnCharacterChangeUp);
        CHECK(game.PlayUntil([&] { return attacks(1); }, 5));
        hold(false);
        // The release must reach the new leader too: after 120 frames the attack has to be over.
        game.Play(120);
        CHECK_FALSE(game.hud.GetPlayerController()->IsAttack());
    }
}

TEST_CASE("if the party is replaced while the leader is guarding, the stick moves the new leader") {
    FieldGame game;
    const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
    game.AddEnemies(id, {0, 0, 4});
    game.hud.Load();
    REQUIRE(game.PlayUntil([&] { return game.hud.visibility->IsWaiting(); }));
    game.Fight(id);
    game.hud.PushActionButton(ButtonActionMapping::GuardStarted);
    REQUIRE(game.PlayUntil(
        [&] { return game.hud.GetPlayerController()->IsCurrentState("PawnGuardActionState"); }));
    // The guarding leader disappears without an action that ends the guard, so whatever was
    // remembered about the guard must not outlast the character.
    game.objects.DeleteObject(ObjectGroup::Player);
    game.Run(PartyPawns::CreatePartyCharaPawn(0, {0, 0, 0}, {1, 0, 0, 0}));
    // The finger goes down and then moves 100 units to the right. During a guard such a motion is
    // a dodge, as in the swipe test above; here it must move the stick.
    game.fingers.Press({200, 560});
    game.fingers.Press({300, 560});
    CHECK(game.hud.move_horizontal > 0.5f);
}

namespace {

// Updates events, battle and characters in each frame, as the main scene does.
struct FieldPlay : Behaviour {
    // Events come first, and when their update returns true, battle and characters stand still for
    // that frame.
    void OnFrame() override {
        if (EventManager::instance()->FrameUpdate()) return;
        BattleManager::instance()->PlayableUpdate(Time::Delta());
        ObjectManager::instance()->PlayableUpdate(Time::Delta());
    }
};

}

TEST_CASE("a fight has the same timing and damage at 30 and at 60 frames per second") {
    struct Fight {
        double firstHit = 0, turnSeconds = 0;
        int damage = 0;
    };
    const auto fight = [](int pictures_per_second) {
        Arena arena;
        auto& hero = arena.AddMember(1001, {0, 0, 0});
        auto& enemy = *arena.AddEnemies({501}, {0, 0, 1.2f}).front();
        BattleParameter& parameter = *enemy.GetBattleParameter();
        const int full = parameter.current_hp();
        arena.Start();
        enemy.DelAuthority(BattleController::AttackAuthority);
        Scene::FindOpen("Field")->Add("Play").Add<FieldPlay>();
        // Steps picture by picture and returns the seconds that passed. If the condition isn't
        // met, that is about `longest`.
        const auto play_until = [&](FunctionRef<bool()> condition, double longest) {
            const double begin = Time::Now();
            // The thousandth of a second absorbs rounding in the clock. Otherwise 0.1 seconds at
            // 30 pictures per second could take four steps instead of three.
            while (!condition() && Time::Now() < begin + longest - 1e-3)
                arena.engine.StepPicture(1.0 / pictures_per_second);
            return Time::Now() - begin;
        };
        const auto play = [&](double seconds) { play_until([] { return false; }, seconds); };
        const auto strike = [&] {
            arena.Press(ButtonActionMapping::AttackStarted);
            arena.Press(ButtonActionMapping::AttackHoldEnd);
        };

        play(1);
        Fight result;
        enemy.GetOwner()->SetPos({0, 0, 1.2f});
        strike();
        result.firstHit = play_until([&] { return parameter.current_hp() < full; }, 2);
        // A hundred rounds of 0.1 seconds are added up. After each round the enemy gets its hit
        // points and its place back, so it neither falls nor drifts out of reach, and the sum
        // covers the same situation at both rates.
        for (int tap = 0; tap < 100; ++tap) {
            strike();
            play(0.1);
            result.damage += full - parameter.current_hp();
            parameter.SetCurrentHp(full);
            enemy.GetOwner()->SetPos({0, 0, 1.2f});
        }
        play(2);
        const Transform& place = hero.GetOwner()->transform();
        const glm::vec3 forward = place.Forward();
        PlayerUI::instance()->move_vertical = -1;
        // A dot product below -0.5 means that the character has turned by more than 120 degrees
        // from its first direction.
        result.turnSeconds = play_until([&] { return glm::dot(place.Forward(), forward) < -0.5f; }, 3);
        return result;
    };
    const Fight at30 = fight(30), at60 = fight(60);
    // At 30 pictures per second one picture lasts 0.033 seconds, so 0.04 allows a difference of
    // about one picture.
    CHECK(std::abs(at30.firstHit - at60.firstHit) < 0.04);
    CHECK(std::abs(at30.turnSeconds - at60.turnSeconds) < 0.04);
    CHECK(at30.damage == doctest::Approx(at60.damage).epsilon(0.03));
    // Make sure that attacks have hit, and that the character has turned round. If the character didn't turn,
    // `turnSeconds` is 3.
    CHECK(at60.damage > 1000);
    CHECK(at60.turnSeconds < 1);
}
