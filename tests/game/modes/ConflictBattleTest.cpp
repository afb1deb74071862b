/*
 * Runs conflict battles, in which both teams fight without the player's control, and follows them
 * to the result, the report and the next scene. `ConflictGame` chooses an opponent and enters the
 * battle scene, and the tests end a fight early by setting the health of one side to 0. Other
 * cases start a battle without teams, pause it, or let the server refuse its result. The last two
 * use `ConflictBout` without the scene's menus, to compare whole battles by their records and
 * results.
 */
#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Effects.h"
#include "engine/render/Light.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattleSubMenu.h"
#include "game/battle/ui/TimerUI.h"
#include "game/core/UIManager.h"
#include "game/modes/auto-battle/ConflictParty.h"
#include "game/modes/auto-battle/TeamConflictBattleMainUI.h"
#include "game/modes/auto-battle/TeamConflictBattleReportUI.h"
#include "game/modes/auto-battle/TeamConflictBattleScene.h"
#include "game/ui/ItemIcon.h"
#include "tests/support/ConflictBout.h"
#include "tests/support/MasterContent.h"
#include "tests/support/Replies.h"

using namespace solvane;
using RootScene = SceneManager::Scene;

namespace {

// The player has chosen an opponent, and watches the battle.
struct ConflictGame : Game {
    // The opponent must be chosen before the scene changes, because the battle scene takes its
    // teams from the player's data. Without them it returns to the home screen, as a test below
    // shows.
    explicit ConflictGame(RootScene battle) {
        UseAllMasterContent();
        NewPlayer(*this);
        ChooseOpponent(*this, battle);
        SceneManager::instance()->SetNextScene(battle);
    }
    bool UntilFight() {
        // The manager doesn't exist until the scene has loaded, so it is checked for null before
        // its state is read.
        return Until([] { return BattleManager::instance() && BattleManager::instance()->IsBattleState(); });
    }
    // Ends the battle at once, as a defeat of the given side. The fighters must already exist, so
    // call `UntilFight` first.
    static void Fall(ObjectGroup side) {
        for (const auto& fighter : BattleManager::instance()->GetGroupControllerList(side))
            fighter->GetBattleParameter()->SetCurrentHp(0);
    }
    static RootScene CurrentScene() {
        return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_;
    }
    void Press(CustomButton& button) {
        // A fade can swallow a click. The wait has a limit and its result isn't used, so the click
        // is made in any case.
        Until([] { return UIManager::instance()->GetFadeState() == Fade::State::Idle; }, 5);
        fingers.Click(button);
    }
};

}

TEST_CASE("two teams fight a conflict battle by themselves, and the player sees the result") {
    for (RootScene battle : {RootScene::TeamConflict, RootScene::UnionConflict}) {
        CAPTURE(int(battle));
        // Created before the game, so that errors during its start are collected too.
        LoggedErrors errors;
        ConflictGame game(battle);
        REQUIRE(game.UntilFight());
        auto& hud = *game.Find<TeamConflictBattleMainUI>();
        std::string speeds;
        for (int press = 0; press < 4; ++press) {
            // The state is noted before each press, so four presses show the whole round from 1
            // over 2 and 3 back to 1. The "!" stands for the mark on the button, which is off at
            // normal speed.
            speeds += fmt::format("{}{} ", hud.battle_speed(), hud.buttons->auto_mark->IsActive() ? "!" : "");
            game.Press(*hud.buttons->auto_battle);
        }
        CHECK(speeds == "1 2! 3! 1 ");

        // If only one fighter dies, it falls where it stands, and the battle continues.
        const auto fallen = BattleManager::instance()->GetGroupControllerList(ObjectGroup::Enemy).front();
        fallen->GetBattleParameter()->SetCurrentHp(0);
        CHECK(game.Until([&] { return fallen->IsCurrentState("PawnDeadActionState"); }));
        game.Fall(ObjectGroup::Enemy);

        // No camera may draw the result screen's characters over the whole screen: the characters are
        // rendered into textures.
        const auto fills_screen = [](const Camera* camera) {
            return camera->layers == Layers::Mask({"MenuLighting"}) && !camera->target;
        };
        REQUIRE(game.Until([&] {
            // Checked again and again while waiting, since a wrong camera might be there for just
            // a few frames before the result appears.
            CHECK(std::ranges::none_of(Camera::All(), fills_screen));
            return game.Find<TeamConflictBattleResultUI>();
        }));
        // The lighting of the result screen's characters must not change the lighting of the scene.
        const auto is_plain = [] {
            // Compares the sky light with that of newly made settings, which serve as the plain
            // state. It is checked with the result open and again at home.
            return glm::distance(RenderSettings::Get().sky, RenderSettings().sky) < 0.01f;
        };
        CHECK(is_plain());
        auto& window = game.WaitForWindow<TeamConflictBattleResultUI>();
        CHECK(window.result_icon_list[0]->IsActive());
        CHECK(window.add_point_text->text == (battle == RootScene::TeamConflict ? "(+100)" : "(+200)"));
        CHECK(window.reward_icon_list[0]->IsActive());
        game.Press(*window.report_button);
        auto& report = game.WaitForWindow<TeamConflictBattleReportUI>();
        CHECK(report.left_party->chara_list[3]->IsActive());
        game.Press(*report.close_button);
        CHECK(game.Until([&] { return !report.IsActive(); }));
        game.Press(*window.next_button);
        CHECK(game.Until([&] { return game.CurrentScene() == RootScene::Home; }));
        CHECK(is_plain());
        CHECK(errors.texts.empty());
    }
}

TEST_CASE("characters wear their default costumes in union battles") {
    ConflictPlayer game;
    ChooseOpponent(game, RootScene::UnionConflict);
    UnionStruggleParameter& battle = PlayerData().union_struggle_data;
    // Both teams get a costume on purpose. The parameters made for a union battle must still have
    // an empty costume list.
    for (auto& member : battle.playerParty.detailList)
        member.costumeList = {{.costumeId = 9001, .dress = true}};
    for (auto& member : battle.opponentInfo.partyInsData.detailList)
        member.costumeList = {{.costumeId = 9001, .dress = true}};
    for (const ConflictParty& party : {CreatePartyBattleParamter(battle.playerParty),
                                       CrateEnemyPartyBattleParamter(battle.opponentInfo)}) {
        CHECK(party.CanFight());
        // A place in the team may be empty and then has no parameter to look at.
        for (const auto& member : party.members)
            CHECK((!member.parameter || member.parameter->costume_datas->empty()));
    }
}

TEST_CASE("a conflict battle's timer stops during a pause, and the brightness is the same afterwards") {
    ConflictGame game(RootScene::TeamConflict);
    // Set before the battle loads, so that the exposure isn't 0. Otherwise the comparison at the
    // end would also hold if the brightness had been lost.
    GameDataAccessor::instance()->system->brightness_data.brightness = 2;
    REQUIRE(game.UntilFight());
    const auto exposure = [] {
        const auto colors = EffectsVolume::CombinedEffects().colorAdjustments;
        return colors ? colors->postExposure : 0;
    };
    const float before = exposure();
    CHECK(before > 0);
    auto& hud = *game.Find<TeamConflictBattleMainUI>();
    // Switches to double speed. After the pause, 60 frames must take more than 1.5 seconds off the
    // timer: at speed 2 they take about 2, at speed 1 only about 1.
    game.Press(*hud.buttons->auto_battle);
    game.Press(*hud.buttons->pause);
    REQUIRE(game.Until([] { return BattleManager::instance()->IsEnableBattlePauseMenu(); }));
    const float left = hud.timer->GetTimerCount();
    game.StepFrames(60);
    CHECK(hud.timer->GetTimerCount() == left);
    game.Press(*game.WaitForWindow<BattleSubMenu>().continue_button);
    game.Until([] { return !BattleManager::instance()->IsEnableBattlePauseMenu(); }, 5);
    game.StepFrames(60);
    CHECK(hud.timer->GetTimerCount() < left - 1.5f);
    CHECK(exposure() == before);
}

TEST_CASE("if the teams of a conflict battle are missing, the player returns to the home screen") {
    // No opponent is chosen here, so the scene finds no teams and shows a message.
    ConflictPlayer game;
    SceneManager::instance()->SetNextScene(RootScene::TeamConflict);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>().GetButton2());
    CHECK(game.Until([] { return ConflictGame::CurrentScene() == RootScene::Home; }));
}

TEST_CASE("if the server refuses the result of a conflict battle, the player returns to the title screen") {
    ConflictGame game(RootScene::TeamConflict);
    REQUIRE(game.UntilFight());
    // The fault is set once the fight is running, so it concerns the report of the result and not
    // the start of the battle.
    game.server.api.InjectFault({.path = "/teamStruggle/endBattle", .code = "1002"});
    game.Fall(ObjectGroup::Player);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>().GetButton2());
    CHECK(game.Until([] { return ConflictGame::CurrentScene() == RootScene::TITLE2; }));
}

TEST_CASE("the same random seed gives the same conflict battle at every speed") {
    std::vector<std::vector<std::string>> records;
    for (int speed : {1, 2, 3}) {
        // Each speed gets a new game and the same seed, so that the speed is the only difference
        // between the three records.
        ConflictPlayer game;
        Random::Seed(5);
        const ConflictBout bout(game, 7, ConflictTeams::Mixed(), speed);
        CHECK(bout.faults.empty());
        records.push_back(bout.record);
    }
    // Empty records would also be equal to each other, so the first must contain more than one
    // entry.
    CHECK(records[0].size() > 1);
    CHECK(records[1] == records[0]);
    CHECK(records[2] == records[0]);
}

// Two random seeds are enough for this test, because the benchmarks run many more of these battles.
TEST_CASE("every conflict battle comes to an end, and a team with twice the power wins") {
    ConflictPlayer game;
    for (uint64_t seed : {1, 2}) {
        CAPTURE(seed);
        Random::Seed(seed);
        const ConflictBout bout(game, seed, ConflictTeams::Mixed(), 3);
        CHECK(bout.faults == std::vector<std::string>());
        // Starts from equal teams and strengthens one, so that the result depends on power and not
        // on different fighters.
        ConflictTeams uneven = ConflictTeams::Equal();
        uneven.Strengthen();
        CHECK(ConflictBout(game, seed, uneven, 3).result == BattleResult::GameOver);
    }
}
