#include "content/home/Stage.h"
#include "game/core/MenuManager.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const AuthoredScene stageScene("Exhibit/HomeStage", [](Scene& scene) { parts::HomeStage(scene); });

// As the scene itself has it.
struct HomeLight {
    HomeLight() { MenuLightController::instance()->SetRootSceneLightEnabled(SceneManager::Scene::Home); }
    ~HomeLight() { MenuLightController::instance()->SetRootSceneLightEnabled(SceneManager::Scene::TITLE2); }
};

static const Exhibit homeStage("home-stage", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                      "HomeTalkMaster", "HomeActionMaster", "SystemVoiceMaster"});
    LoadTexts(gallery, {"HomeTalk"});
    const HomeLight light;
    const ShownScene shown(gallery, "Exhibit/HomeStage");
    const auto party =
        engine::Scene::FindOpen("Exhibit/HomeStage")->Find("Characters")->Get<HomeCharacterAction>();
    for (int style : {1001, 2001, 3001}) {
        bool is_there = false;
        party->CreateCharacterModel(style, {}, [&] { is_there = true; });
        if (!game.Until([&] { return is_there; })) throw Error("nobody came");
    }
    party->Continue();
});
