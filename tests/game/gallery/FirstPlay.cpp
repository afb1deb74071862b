#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "game/core/MenuManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/FieldTutorials.h"
#include "game/field/main/PlayerUI.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/GachaAnimation.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// Makes `step` of the story quest `quest` the player's current step, and resets the completed tutorials.
void Lead(Gallery& gallery, int quest, int step) {
    if (PlayerData().party.empty()) NewPlayer(gallery.game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "MainStoryQuestMaster",
                      "Map2DMaster", "GachaMaster", "GachaLineupMaster", "GachaTopMaster",
                      "StyleRarityMaster"});
    SetMasterRows("BackgroundNpcGroupMaster",
                  "backgroundNpcId,backgroundNpcGroupId,backgroundNpcMax\n1,0,0\n");
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    data->game->quest_id = quest;
    data->system->current_quest = {{quest, int(QuestTypes::Main), step, 0}};
    data->system->quest_status.clear();
    data->system->quest_status.emplace_back(quest, int(QuestTypes::Main), int(QuestStatusType::InProgress),
                                            std::vector<uint8_t>());
    data->system->tutorial.clear();
    auto& account = gallery.game.server.accounts.All().back();
    account.info.currentQuestList = {{quest, int(QuestTypes::Main), step, 0}};
}

void Forget() {
    const auto data = GameDataAccessor::instance();
    data->game->quest_id = 0;
    data->system->current_quest.clear();
    data->system->tutorial.clear();
}

// Waits for a page of a tutorial, takes a picture of the page and taps. If `name` is empty, takes no picture.
// This is for pages that look like an earlier page.
void Read(Gallery& gallery, const std::string& name) {
    const auto is_open = [] {
        const auto* mask = Game::Find<TutorialMask>();
        return mask && mask->_button->IsActive();
    };
    // The page may open later, when the server has replied.
    const auto comes = [&] {
        if (!is_open()) gallery.game.engine.Step(0.1);
        return is_open();
    };
    REQUIRE(gallery.game.Until(comes));
    gallery.game.StepFrames(8);
    if (!name.empty()) gallery.Take(name);
    gallery.game.fingers.Click({640, 60});
    gallery.game.StepFrames(3);
}

}

// Shows the pages of a tutorial without its quest.
template <class Tutorial>
static void ShowTutorial(Gallery& gallery, std::initializer_list<const char*> pages) {
    const auto tutorial = EventManager::instance()->CreateEvent<Tutorial>(EventData("tutorial", 1002, 0, 2));
    for (const char* page : pages)
        Read(gallery, page);
    gallery.game.Until([&] { return !tutorial || tutorial->GetEventType() == EventType::Playable; });
}

static const Exhibit firstTutorials("first-tutorials", [](Gallery& gallery) {
    // `visit` is set in the test that presses every button. Tutorials accept only the input that they ask
    // for, so skip them there.
    if (gallery.visit) return;
    Lead(gallery, 1002, 2);
    ShownScene scene(gallery, "Assets/Scenes/Main");
    // Drawing the town takes long, and these pictures are only about the tutorials.
    const auto hide = [] {
        for (const auto& camera : FindAll<Camera>())
            camera->layers = 0;
        for (const auto& light : FindAll<Light>())
            light->SetEnabled(false);
        return PlayerUI::instance()->visibility->IsWaiting();
    };
    REQUIRE(gallery.game.Until(hide));
    ShowTutorial<MoveTutorialEvent>(gallery, {"move"});
    ShowTutorial<QuestNoticeTutorialEvent>(gallery, {"notice", "story", "map", ""});
    ShowTutorial<HomeTutorialEvent>(gallery, {"home", ""});
    gallery.Take("home-press");
    Forget();
});

static const Exhibit draw("gacha-tutorial", [](Gallery& gallery) {
    if (gallery.visit) return;
    Lead(gallery, 1002, 1);
    GameDataAccessor::instance()->temp->gacha_menu_paramater = {.next_scene = SceneManager::Scene::Home,
                                                                .gacha_id = 3};
    ShownScene scene(gallery, "Assets/Scenes/Gacha");
    Read(gallery, "welcome");
    gallery.game.StepFrames(20);
    gallery.Take("draw");
    PressKey(gallery.game, "<Keyboard>/enter");
    auto& question = gallery.game.WaitForWindow<CommonWindow>();
    gallery.Take("question");
    gallery.game.fingers.Click(*question._button2);
    GachaAnimation show(gallery.game);
    REQUIRE(show.TapTo("Gacha_10_1"));
    gallery.Take("companion");
    show.Tap();
    Read(gallery, "result");
    Forget();
});
