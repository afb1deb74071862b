#include "engine/core/Random.h"
#include "game/battle/flow/BattleManager.h"
#include "game/core/UIManager.h"
#include "game/modes/auto-battle/TeamConflictBattleResultUI.h"
#include "tests/support/ConflictBout.h"
#include "tests/support/MasterContent.h"

using namespace solvane;
using RootScene = SceneManager::Scene;

namespace {

struct ConflictGame : Game {
    explicit ConflictGame(RootScene battle) {
        UseAllMasterContent();
        NewPlayer(*this);
        ChooseOpponent(*this, battle);
        SceneManager::instance()->SetNextScene(battle);
    }
    bool UntilFight() {
        return Until([] { return BattleManager::instance() && BattleManager::instance()->IsBattleState(); });
    }
};

}

TEST_CASE("two teams fight while the player looks on, and he sees who has won") {
    for (RootScene battle : {RootScene::TeamConflict, RootScene::UnionConflict}) {
        CAPTURE(int(battle));
        LoggedErrors errors;
        ConflictGame game(battle);
        REQUIRE(game.UntilFight());
        auto& window = game.Opened<TeamConflictBattleResultUI>();
        game.Until([] { return UIManager::instance()->GetFadeState() == Fade::State::Idle; }, 5);
        game.fingers.Click(*window.next_button);
        CHECK(game.Until([] {
            return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ == RootScene::Home;
        }));
        CHECK(errors.texts == std::vector<std::string>());
    }
}

TEST_CASE("the same seed gives the same battle at every speed") {
    ConflictPlayer game;
    Random::Seed(5);
    const ConflictTeams teams = ConflictTeams::Mixed();
    // What loads for the first time takes longer.
    ConflictBout(game, 1, teams, 3);
    const ConflictBout slow(game, 7, teams, 1);
    CHECK(slow.faults.empty());
    CHECK(slow.seconds > 10);
    for (int speed : {2, 3}) {
        const ConflictBout fast(game, 7, teams, speed);
        CHECK(fast.record == slow.record);
        CHECK(fast.result == slow.result);
    }
}
