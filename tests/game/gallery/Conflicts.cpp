#include "engine/render/Device.h"
#include "game/battle/flow/BattleManager.h"
#include "game/modes/auto-battle/TeamConflictBattleReportUI.h"
#include "game/modes/auto-battle/TeamConflictBattleResultUI.h"
#include "tests/support/ConflictGame.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static void ShowBattle(Gallery& gallery, const char* scene, SceneManager::Scene battle) {
    Game& game = gallery.game;
    UseAllMasterContent();
    if (PlayerData().party.empty()) NewPlayer(game);
    ChooseOpponent(game, battle);
    const ShownScene shown(gallery, scene);
    if (const char* film = getenv("FILM")) {
        game.Until([] { return BattleManager::instance()->IsBattleStartState(); });
        for (int i = 0; i < std::atoi(film); ++i) {
            game.Frames(i < 20 ? 12 : 60);
            Device::SavePng(fmt::format("/tmp/auto/film/{:03}.png", i));
        }
    }
    game.Until([] { return BattleManager::instance()->IsBattleState(); });
    game.Frames(240);
    gallery.Take("fight");
    auto& window = game.Opened<TeamConflictBattleResultUI>();
    gallery.Take("result");
    game.fingers.Click(*window.report_button);
    gallery.Take("report");
}

static const Exhibit teamConflict("team-conflict-battle", [](Gallery& gallery) {
    ShowBattle(gallery, "Assets/Scenes/MainTeamConflict", SceneManager::Scene::TeamConflict);
});

static const Exhibit unionConflict("union-conflict-battle", [](Gallery& gallery) {
    ShowBattle(gallery, "Assets/Scenes/MainUnionConflict", SceneManager::Scene::UnionConflict);
});
