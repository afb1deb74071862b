#include "game/core/MenuManager.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

// What lies behind the buttons of the home screen.
static void BuildStage(Scene& scene) {
    for (const char* part : {"Home/Place", "Home/Crowd", "Home/Characters"})
        AuthoredTemplate::Find(part)->Instantiate(scene);
}
static const AuthoredScene stageScene("Exhibit/HomeStage", &BuildStage);

static const Exhibit homeStage("home-stage", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                      "HomeTalkMaster", "HomeActionMaster", "SystemVoiceMaster"});
    LoadTexts(gallery, {"HomeTalk"});
    MenuLightController::instance()->SetRootSceneLightEnabled(SceneManager::Scene::Home);
    const ShownScene shown(gallery, "Exhibit/HomeStage");
    const auto party =
        engine::Scene::FindOpen("Exhibit/HomeStage")->Find("Characters")->Get<HomeCharacterAction>();
    for (int style : {1001, 2001, 3001}) {
        bool is_there = false;
        party->CreateCharacterModel(style, {}, [&] { is_there = true; });
        if (!game.Until([&] { return is_there; })) throw Error("nobody came");
    }
    gallery.Take("still");
    party->Continue();
    gallery.Take("talk");
    MenuLightController::instance()->SetRootSceneLightEnabled(SceneManager::Scene::TITLE2);
});
