/*
 * Plays the training scene from the outside: create a party, choose enemies, fight, reset, leave.
 * TrainingGame brings the scene up and wraps the panel's buttons, and the tests read the outcome
 * from the battle's controllers and parameters. The party must exist before enemies can be fought,
 * so each test first waits for the prompt and clicks the party button. The tests set hit points
 * directly to bring a knockout within one hit instead of waiting for a long fight.
 */
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/TrainingEnemyGroupAI.h"
#include "game/battle/ui/HPBar.h"
#include "game/core/SceneManager.h"
#include "game/devtools/SceneJump.h"
#include "game/devtools/training/TestEnemyControllers.h"
#include "game/devtools/training/TrainingPanel.h"
#include "game/devtools/training/TrainingScene.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;
using namespace solvane::Battle::Training;

namespace {

// A game that has already jumped to the training scene. The constructor makes the player and loads
// the field content before the jump, and throws if the scene never appears, so scene and panel can
// be used without a check right after construction.
struct TrainingGame : Game {
    TrainingGame() {
        NewPlayer(*this);
        UseFieldContent();
        SceneJump::Find("トレーニング").Go();
        if (!Until([&] { return Find<TrainingScene>(); })) throw Error("there is no training");
        scene = Find<TrainingScene>();
        panel = Find<TrainingPanel>();
    }

    // Clicks once for each id, so a repeated id adds one more of that enemy. Each id must belong
    // to a button on the panel, as the result of the search is used unchecked.
    void Choose(std::vector<int> enemy_ids) {
        for (int id : enemy_ids)
            fingers.Click(
                *std::ranges::find(panel->enemy_buttons, id, &TrainingPanel::EnemyButton::enemy_id)->button);
    }
    // Joins the counts of the buttons in panel order. With six buttons, choosing 501, 502 and 501
    // gives "210000".
    std::string Chosen() const {
        std::string counts;
        for (const auto& enemy : panel->enemy_buttons)
            counts += enemy.count->text;
        return counts;
    }
    // The reset button appears once the fight is on, so waiting for it makes the enemies available
    // to the caller.
    void Fight() {
        fingers.Click(*panel->fight_button);
        REQUIRE(Until([&] { return panel->reset_button->IsActive(); }));
    }
    static std::vector<Ref<BattleController>> Side(ObjectGroup side) {
        return BattleManager::instance()->GetGroupControllerList(side);
    }

    // These references turn false when their object is destroyed. The first test uses this to see
    // that leaving removes the scene.
    Ref<TrainingScene> scene;
    Ref<TrainingPanel> panel;
};

}

TEST_CASE("a party in the training scene can fight chosen enemies repeatedly, until the player leaves") {
    LoggedErrors errors;
    TrainingGame game;
    REQUIRE(game.Until([&] { return game.scene->fade_text->text == "パーティーを生成してください"; }));
    game.fingers.Click(*game.panel->party_button);
    REQUIRE(game.Until([&] { return !game.scene->fade_obj->IsActive(); }));

    // Without a chosen enemy there is nothing to fight, so the button must stay locked.
    CHECK_FALSE(game.panel->fight_button->IsUsable());
    game.Choose({503, 503});
    game.fingers.Click(*game.panel->clear_button);
    CHECK(game.Chosen() == "000000");
    game.Choose({501, 502, 501});
    CHECK(game.Chosen() == "210000");
    game.Fight();

    const auto enemies = game.Side(ObjectGroup::Enemy);
    REQUIRE(enemies.size() == 3);
    for (const auto& enemy : enemies)
        CHECK(enemy->IsBattle());
    // The enemies attack, but can't defeat the party.
    BattleParameter& leader = *PlayerUI::instance()->battle_parameter();
    const int full = leader.current_hp();
    CHECK(game.Until([&] { return leader.current_hp() < full; }));
    // With 2 hit points left, nearly any hit would be fatal. The value must stop at 1 and stay
    // there through another 120 frames of attacks.
    leader.SetCurrentHp(2);
    CHECK(game.Until([&] { return leader.current_hp() == 1; }));
    game.StepFrames(120);
    CHECK(leader.current_hp() == 1);

    // The party defeats the enemies, and the training continues.
    PlayerUI::instance()->PushActionButton(ButtonActionMapping::AutoBattle);
    // One hit point each lets the party's next hits finish the fight quickly.
    for (const auto& enemy : enemies)
        enemy->GetBattleParameter()->SetCurrentHp(1);
    CHECK(game.Until([&] { return game.Side(ObjectGroup::Enemy).empty(); }));
    // An empty enemy side would normally end a battle, but here the battle state must last so that
    // the player can train on.
    CHECK(BattleManager::instance()->IsBattleState());

    game.fingers.Click(*game.panel->reset_button);
    REQUIRE(game.Until([&] { return game.panel->choice->IsActive(); }));
    // The reset also heals: the leader was at 1 hit point and must be back at the full value noted
    // before the fight.
    CHECK(leader.current_hp() == full);
    // No enemies are chosen again here. The reset keeps the choice, so the same three must come
    // back.
    game.Fight();
    auto& brain = *game.Find<TrainingEnemyGroupAI>();
    CHECK(brain.enemy_list.size() == 3);
    // The group AI must keep the settings of the first battle.
    EnemyGroupAISettingData other;
    other.generate_id = 99;
    brain.Initialize(other);
    CHECK(brain.data().generate_id == game.panel->battle_enemy_group_id);

    game.fingers.Click(*game.panel->leave_button);
    CHECK(game.Until([] {
        return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
               SceneManager::Scene::Home;
    }));
    // The old scene gets a few more frames to close before the reference is checked.
    game.StepFrames(10);
    CHECK_FALSE(game.scene);
    CHECK(errors.texts.empty());
}

TEST_CASE("the training dummy gets up after every defeat, and the player can make the dummy guard") {
    LoggedErrors errors;
    TrainingGame game;
    REQUIRE(game.Until([&] { return game.scene->fade_text->text == "パーティーを生成してください"; }));
    game.fingers.Click(*game.panel->party_button);
    REQUIRE(game.Until([&] { return !game.scene->fade_obj->IsActive(); }));
    // The fifth and sixth buttons are the dummy and the boss. Enemies appear in the order of the
    // clicks, which the casts below rely on.
    for (const size_t button : {4, 5})
        game.fingers.Click(*game.panel->enemy_buttons.at(button).button);
    game.Fight();
    const auto enemies = game.Side(ObjectGroup::Enemy);
    REQUIRE(enemies.size() == 2);
    const auto dummy = enemies.at(0).As<SkillTestEnemyController>();
    REQUIRE(dummy);
    CHECK(enemies.at(1).As<TestBossController>());
    BattleParameter& parameter = *dummy->GetBattleParameter();
    const int full = parameter.current_hp();
    PlayerUI::instance()->PushActionButton(ButtonActionMapping::AutoBattle);
    // Three rounds show that getting up isn't a one-time effect. Each round waits for a defeat
    // below 1 hit point, then for the full value, and checks that the health bar is still shown.
    for (int knockout = 0; knockout < 3; ++knockout) {
        CAPTURE(knockout);
        parameter.SetCurrentHp(1);
        REQUIRE(game.Until([&] { return parameter.current_hp() < 1; }));
        REQUIRE(game.Until([&] { return parameter.current_hp() == full; }));
        CHECK(dummy->hp_bar->IsActive());
    }
    PlayerUI::instance()->PushActionButton(ButtonActionMapping::AutoBattle);

    // The dummy doesn't walk. The training panel's guard button starts and ends the dummy's guard.
    const auto place = [&] { return dummy->GetOwner()->transform().Position(); };
    const glm::vec3 before = place();
    game.StepFrames(300);
    CHECK(glm::distance(place(), before) < 0.1f);
    // The same button is clicked twice: the first click must bring the guard state and the second
    // must end it.
    for (const bool guards : {true, false}) {
        game.fingers.Click(*game.panel->guard_button);
        CHECK(game.Until([&] { return dummy->IsCurrentState("PawnGuardActionState") == guards; }, 3));
    }
    CHECK(errors.texts.empty());
}

TEST_CASE("the party in the training scene has a HUD, and walks with the usual keys") {
    TrainingGame game;
    REQUIRE(game.Until([&] { return game.scene->fade_text->text == "パーティーを生成してください"; }));
    game.fingers.Click(*game.panel->party_button);
    // The HUD has to be up before the key is pressed, or the walk could start too early to be
    // measured.
    REQUIRE(game.Until([] { return PlayerUI::instance()->visibility->IsWaiting(); }));
    const glm::vec3 before = PlayersPlace();
    // The key stays down for all 30 frames, as nothing sets it back to 0.
    Input::Set("<Keyboard>/w", 1);
    game.StepFrames(30);
    CHECK(glm::distance(before, PlayersPlace()) > 0.5f);
}
