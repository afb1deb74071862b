#include "game/core/MenuManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// A player who has been led to a step of the story that teaches him something.
void Lead(Gallery& gallery, int quest, int step, std::vector<TipsType> known) {
    if (PlayerData().party.empty()) NewPlayer(gallery.game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "MainStoryQuestMaster",
                      "GachaMaster", "GachaLineupMaster"});
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    data->game->quest_id = quest;
    data->system->current_quest = {{quest, int(QuestTypes::Main), step, 0}};
    data->system->quest_status.clear();
    data->system->quest_status.emplace_back(quest, int(QuestTypes::Main), int(QuestStatusType::InProgress),
                                            std::vector<uint8_t>());
    data->system->tutorial.clear();
    for (TipsType lesson : known)
        data->system->tutorial.push_back(int(lesson));
}

void Forget() {
    const auto data = GameDataAccessor::instance();
    data->game->quest_id = 0;
    data->system->current_quest.clear();
    data->system->tutorial.clear();
}

// A page that waits for a tap, as a picture; then the tap.
void Read(Gallery& gallery, const std::string& name) {
    const auto is_open = [] {
        const auto* mask = Game::Find<TutorialMask>();
        return mask && mask->_button->IsActive();
    };
    REQUIRE(gallery.game.Until(is_open));
    gallery.game.Frames(20);
    gallery.Take(name);
    gallery.game.fingers.Click({640, 60});
    gallery.game.Frames(3);
}

}

static const Exhibit lessons("lessons", [](Gallery& gallery) {
    // Lessons lead through by themselves.
    if (gallery.visit) return;
    {
        Lead(gallery, 1001, 2, {});
        ShownScene town(gallery, "Assets/Scenes/Main");
        Read(gallery, "move");
    }
    {
        Lead(gallery, 1002, 1, {TipsType::TutorialMove});
        ShownScene town(gallery, "Assets/Scenes/Main");
        for (const char* page : {"notice", "story", "map-1", "map-2"})
            Read(gallery, page);
    }
    {
        Lead(gallery, 2001, 1, {TipsType::TutorialEnd});
        ShownScene town(gallery, "Assets/Scenes/Main");
        for (const char* page : {"home-1", "home-2", "home-3"})
            Read(gallery, page);
        gallery.Take("home-press");
    }
    Forget();
});

static const Exhibit home("home", [](Gallery& gallery) {
    Lead(gallery, 1002, 1, {});
    ShownScene scene(gallery, "Assets/Scenes/Home");
    gallery.game.Frames(20);
    gallery.Take("story");
    Forget();
});

static const Exhibit draw("gacha-lesson", [](Gallery& gallery) {
    if (gallery.visit) return;
    Lead(gallery, 1002, 2, {});
    GameDataAccessor::instance()->temp->gacha_menu_paramater = {.next_scene = SceneManager::Scene::Home,
                                                                .gacha_id = 3};
    ShownScene scene(gallery, "Assets/Scenes/Gacha");
    Read(gallery, "welcome");
    gallery.game.Frames(20);
    gallery.Take("draw");
    Input::Set("<Keyboard>/enter", 1);
    gallery.game.Frames(3);
    Input::Set("<Keyboard>/enter", 0);
    auto& question = gallery.game.Opened<CommonWindow>();
    gallery.Take("question");
    gallery.game.fingers.Click(*question._button2);
    Read(gallery, "result");
    Forget();
});

static const Exhibit party("party-menu", [](Gallery& gallery) {
    Lead(gallery, 1002, 2, {TipsType::TutorialEnd});
    MenuManager::instance()->Open(MenuScene::Party);
    REQUIRE(gallery.game.Until([] { return Game::Find<PartyMenuScene>(); }));
    gallery.game.Frames(20);
    gallery.Take("full");
    Forget();
});
