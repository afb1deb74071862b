/*
 * Plays a first battle in which lessons explain one control at a time behind a mask with a hole.
 * FirstFight places the enemies, attaches the lessons to them and starts the battle; a test then
 * waits with Explains until a mask is up, and completes the lesson by touching the hole or by
 * pushing actions into the HUD. IsBlocked and Walks show whether the other controls are locked,
 * which must hold during a lesson and end with it. The later tests interrupt the lessons with a
 * pop-up, the end of the battle or a defeat.
 */
#include "game/battle/ui/TutorialBattleEventObject.h"

#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattleLoseResult.h"
#include "game/battle/ui/HPBar.h"
#include "game/core/UIManager.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

namespace {

using Action = ButtonActionMapping;

// A new player's first battle, against enemies right in front of the character.
struct FirstFight : FieldGame {
    // `id` has a default initializer, which runs after the FieldGame base is built and before this
    // body, so it can be used here. The lessons are filled in before Fight starts the battle.
    explicit FirstFight(std::vector<Action> controls) {
        PlayerData().tutorial.clear();
        place = &AddEnemies(id, {0, 0, 2.5f});
        auto& taught = place->Add<TutorialBattleEventObject>();
        taught.generate_id = id;
        // Hide the HP bar, as a talk before the battle does.
        hud.SetHpBarActive(false);
        for (const Action control : controls)
            taught.lessons.push_back({control, "ATTACK", 50});
        FieldGame::Fight(id);
    }

    // The mask object can exist before it is displayed, so both its presence and its active state
    // are needed. The result is false if no mask appears before PlayUntil gives up.
    bool Explains() {
        return PlayUntil([] {
            const auto* mask = Find<TutorialMask>();
            return mask && mask->_mask->IsActive();
        });
    }
    // Asks the HUD what the action would resolve to, without pushing the button, so the check
    // doesn't disturb the lesson.
    bool IsBlocked(Action action) const { return hud.ResolveAction(action) == Action::None; }
    // Holds the movement input to one side until the character is more than 0.2 away from its
    // start or the limit of 3 is reached. The input goes back to 0 in both cases, or the character
    // would keep walking in later steps.
    bool Walks() {
        const auto place = [this] { return hud.GetPlayerTransform()->transform.Position(); };
        const glm::vec3 from = place();
        hud.move_horizontal = 1;
        const bool has_moved = PlayUntil([&] { return glm::distance(place(), from) > 0.2f; }, 3);
        hud.move_horizontal = 0;
        return has_moved;
    }

    // Touches the screen where the tutorial's mask has its hole.
    void Touch(Action taught) {
        const auto& mask = *Find<TutorialMask>();
        const Box hole = mask._unmask->hole;
        // The centre of the hole is converted to screen coordinates: a hole with min (10, 20) and
        // size (40, 60) gives (30, 50). The third component is 1 so that the translation in the
        // matrix takes effect.
        const glm::vec2 place = mask._unmask->rect().ToScreen() * glm::vec3(hole.min + hole.size / 2.0f, 1);
        // A dodge needs a swipe, here 120 to the right. The guard is pressed without being
        // released, so the finger stays down.
        if (taught == Action::Avoid)
            fingers.Drag(place, place + glm::vec2(120, 0), 3);
        else if (taught == Action::GuardStarted)
            fingers.Press(place);
        else
            fingers.Click(place);
    }

    const int id = Temp().field_move_parameter.enemyDatas.at(0).generateId;
    Ref<SceneObject> place;
};

}

TEST_CASE(
    "the first battle explains a single control at a time, and the explained control works immediately") {
    struct Control {
        Action taught;
        std::function<bool(const FirstFight&)> works;
    };
    // Builds a check for one state name. The inner lambda copies the pointer, which stays valid
    // because the names are string literals.
    const auto is_in = [](const char* state) {
        return
            [state](const FirstFight& game) { return game.hud.GetPlayerController()->IsCurrentState(state); };
    };
    const Control controls[] = {
        {Action::AttackStarted, is_in("PawnAttackActionState")},
        {Action::GuardStarted, is_in("PawnGuardActionState")},
        {Action::Avoid, is_in("PawnAvoidActionState")},
        {Action::Skill, is_in("PawnSASkillActionState")},
        {Action::Skill2, is_in("PawnGrappleSkillActionState")},
        {Action::Special, is_in("PawnSpecialSkillActionState")},
        {Action::OnCharacterChangeUp,
         [](const FirstFight&) { return FirstFight::Temp().player_controller_index != 0; }},
        {Action::TeamAttackUp, is_in("PawnTeamAttackSkillActionState")}};
    // Every control gets a new game, so no cooldown, state or finished lesson carries over to the
    // next one.
    for (const auto& [taught, works] : controls) {
        CAPTURE(int(taught));
        FirstFight game({taught});
        // Start the cooldown of the skills, as if the player had just used them.
        game.hud.GetPlayerController()->SkillCoolTimeGain(1);
        REQUIRE(game.Explains());
        // The constructor has hidden the HP bar, so the lesson itself must have brought it back.
        CHECK(game.hud.player_hp_bar->object().IsActive());
        CHECK(game.hud.GetPlayerController()->battle_component->safety_hp == 1);
        // One enemy must survive until the last lesson. Its minimum HP (`safety_hp`) is more than a tenth of
        // its HP, so that its HP bar never looks empty.
        CHECK(std::ranges::any_of(game.Enemies(game.id), [](const auto& enemy) {
            return enemy->battle_component->safety_hp > enemy->GetBattleParameter()->current_hp() / 10;
        }));
        CHECK(!game.Walks());
        // Probes a control that isn't being taught. That is the special skill, except when the
        // special skill is the lesson; then it is the attack.
        CHECK(game.IsBlocked(taught == Action::Special ? Action::AttackStarted : Action::Special));
        // Releasing buttons that were pressed before the tutorial must not end the tutorial.
        for (const Action release : {Action::AttackHoldEnd, Action::GuardEnd})
            game.hud.PushActionButton(release);
        game.Touch(taught);
        // The short limit of 2 is the point of the check: the control has to work in spite of the
        // cooldown started above.
        CHECK(game.PlayUntil([&] { return works(game); }, 2));
        CHECK(!Game::Find<TutorialMask>());
        // The other controls must work again. Wait for that, because a team attack blocks them until the
        // attack ends.
        CHECK(game.PlayUntil([&] {
            return !game.IsBlocked(taught == Action::Special ? Action::AttackStarted : Action::Special);
        }));
    }
}

TEST_CASE("the button explained by a tutorial works even if the player has just switched characters") {
    FirstFight game({Action::AttackStarted});
    // Requests another switch on every step, so that the lesson begins in the middle of one. The
    // wait also needs a hole with a width above 0, because Touch aims at its centre.
    REQUIRE(game.PlayUntil([&] {
        game.hud.CancelCharaChangeCoolTimeEvent();
        game.hud.PushActionButton(Action::OnCharacterChangeUp);
        const auto* mask = Game::Find<TutorialMask>();
        return mask && mask->_unmask->hole.size.x > 0;
    }));
    game.Touch(Action::AttackStarted);
    CHECK(game.PlayUntil([] { return !Game::Find<TutorialMask>(); }));
}

TEST_CASE("trampling a fallen enemy with the attack button also completes the attack tutorial") {
    FirstFight game({Action::AttackStarted});
    REQUIRE(game.Explains());
    // Make the attack button trample a fallen enemy instead of starting a normal attack.
    game.hud.TrampleEnable(true);
    game.Play(5);
    game.Touch(Action::AttackStarted);
    CHECK(game.PlayUntil([] { return !Game::Find<TutorialMask>(); }, 5));
}

TEST_CASE("no tutorial begins in a battle while a pop-up asks the player a question") {
    FirstFight game({Action::AttackStarted, Action::GuardStarted});
    REQUIRE(game.Explains());
    // These two actions complete the attack lesson. The release alone wouldn't do it, as the first
    // test shows.
    game.hud.PushActionButton(Action::Take);
    game.hud.PushActionButton(Action::AttackHoldEnd);
    REQUIRE(game.PlayUntil([] { return !Game::Find<TutorialMask>(); }));
    // The question is opened between two lessons: attack is done and guard is due next. The long
    // wait below would show the guard lesson if the pop-up didn't hold it back.
    const Task<Choice> answer = UIManager::instance()->Ask({"Menu", "BACK_TO_HOME_POPUP_TITLE", ""});
    const auto& question = game.WaitForWindow<CommonWindow>();
    game.Play(300);
    CHECK(!Game::Find<TutorialMask>());
    game.fingers.Click(*question._button1);
    REQUIRE(game.PlayUntil([&] { return answer.IsDone(); }));
    // The lesson was only postponed, so it must appear once the question has been answered.
    CHECK(game.Explains());
}

TEST_CASE("if a battle ends during a tutorial, all controls work again afterwards") {
    struct End {
        const char* name;
        std::function<void(FirstFight&)> come;
    };
    // Three ways to cut a lesson short: the battle is won, the player escapes, or the object that
    // carries the lessons is removed.
    const End ends[] = {{"victory",
                         [](FirstFight& game) {
                             FirstFight::Temp().debug_parameter.battle_end = true;
                             game.Play();
                         }},
                        {"flight", [](FirstFight& game) { game.battle.Escape(); }},
                        {"the lesson goes", [](FirstFight& game) { SceneObject::Remove(game.place.Get()); }}};
    for (const auto& [name, come] : ends) {
        CAPTURE(name);
        // With two lessons, one is still waiting when the battle ends. Walks would fail if either
        // of them left its lock behind.
        FirstFight game({Action::AttackStarted, Action::GuardStarted});
        REQUIRE(game.Explains());
        come(game);
        CHECK(game.PlayUntil([] { return !Game::Find<TutorialMask>(); }));
        CHECK(game.Walks());
    }
}

TEST_CASE(
    "if a defeat interrupts a tutorial, the tutorial is shown again when the player retries the battle") {
    FirstFight game({Action::AttackStarted, Action::GuardStarted});
    REQUIRE(game.Explains());
    game.hud.PushActionButton(Action::Take);
    game.hud.PushActionButton(Action::AttackHoldEnd);
    REQUIRE(game.PlayUntil([] { return !Game::Find<TutorialMask>(); }));
    REQUIRE(game.Explains());
    // The lessons give the party a minimum HP, which would prevent the defeat. It is lowered to 0
    // before the HP is set.
    game.battle.SetPlayerPartySafetyHp(0);
    for (const auto& member : GameDataAccessor::instance()->game->party)
        member->SetCurrentHp(0);
    REQUIRE(game.PlayUntil([] { return Game::Find<BattleLoseResult>(); }));
    auto& screen = *Game::Find<BattleLoseResult>();
    // A click before the button is usable, or while input is switched off, would be lost, so wait
    // for both conditions.
    REQUIRE(game.PlayUntil([&] { return screen._retryButton->IsUsable() && CustomButton::InputEnabled(); }));
    CHECK(!Game::Find<TutorialMask>());
    game.fingers.Click(*screen._retryButton);
    REQUIRE(game.Explains());
    // Attack is blocked and guard is not, which proves that the retry resumes with the interrupted
    // guard lesson and doesn't repeat the finished attack lesson.
    CHECK(game.IsBlocked(Action::AttackStarted));
    CHECK(!game.IsBlocked(Action::GuardStarted));
    game.hud.PushActionButton(Action::GuardStarted);
    game.hud.PushActionButton(Action::GuardEnd);
    CHECK(game.PlayUntil([] { return !Game::Find<TutorialMask>(); }));
    CHECK(game.Walks());
}

TEST_CASE("the tutorial battle can't be won until all controls have been explained") {
    FirstFight game({Action::AttackStarted, Action::GuardStarted});
    const auto opponents = game.Enemies(game.id);
    // Hits all opponents with damage 9999. The list was fetched once at the start, so entries
    // whose enemy has gone since then are skipped.
    const auto strike = [&] {
        for (const auto& opponent : opponents)
            if (opponent) opponent->battle_component->Damage(AttackColliderParameter{.damage = 9999});
    };
    REQUIRE(game.Explains());
    game.hud.PushActionButton(Action::Take);
    game.hud.PushActionButton(Action::AttackHoldEnd);
    REQUIRE(game.PlayUntil([] { return !Game::Find<TutorialMask>(); }));
    // The guard lesson is still open, so even three such strikes must not end the battle.
    for (int hits = 0; hits < 3; ++hits) {
        strike();
        game.Play(20);
    }
    CHECK(game.battle.IsBattleState());
    REQUIRE(game.Explains());
    game.hud.PushActionButton(Action::GuardStarted);
    game.hud.PushActionButton(Action::GuardEnd);
    // Give the game a few steps to finish the guard lesson before the strike that must now win the
    // battle.
    game.Play(5);
    strike();
    CHECK(game.PlayUntil([&] { return !game.battle.IsBattleState(); }));
}

TEST_CASE("the dodge tutorial accepts a double tap at any frame rate, and helps players who are too slow") {
    // One tap is a press and a release with no step in between, so two taps in a row all reach the
    // game within a single frame.
    const auto tap = [] {
        for (float value : {1.0f, 0.0f})
            Input::Set("<Keyboard>/d", value);
    };
    // Twelve frames last 0.2 seconds at 1/60 and 3.6 seconds at 0.3. The double tap must count in
    // both cases, however much time one frame covers.
    for (const double seconds : {1.0 / 60, 0.3}) {
        CAPTURE(seconds);
        FirstFight game({Action::Avoid});
        REQUIRE(game.Explains());
        tap();
        tap();
        for (int frame = 0; frame < 12; ++frame)
            game.engine.Step(seconds);
        CHECK(!Game::Find<TutorialMask>());
    }
    FirstFight game({Action::Avoid});
    REQUIRE(game.Explains());
    // The taps are 20 steps apart, too slow for a normal double tap. The loop stops as soon as the
    // mask goes, and 40 tries is the most a slow player may need.
    for (int tries = 0; tries < 40 && Game::Find<TutorialMask>(); ++tries) {
        tap();
        game.Play(20);
    }
    CHECK(!Game::Find<TutorialMask>());
}
