#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "game/core/MenuManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/FieldTutorials.h"
#include "game/field/main/PlayerUI.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/DrawShow.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// A player who has been led to a step of the story that teaches him something.
void Lead(Gallery& gallery, int quest, int step, std::vector<TipsType> known) {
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
    for (TipsType lesson : known)
        data->system->tutorial.push_back(int(lesson));
}

void Forget() {
    const auto data = GameDataAccessor::instance();
    data->game->quest_id = 0;
    data->system->current_quest.clear();
    data->system->tutorial.clear();
}

// A page that waits for a tap, as a picture; then the tap. Pages with the same place need only one, as texts
// are all as long as the longest.
void Read(Gallery& gallery, const std::string& name) {
    const auto is_open = [] {
        const auto* mask = Game::Find<TutorialMask>();
        return mask && mask->_button->IsActive();
    };
    // What the server answers comes in its own time.
    const auto comes = [&] {
        if (!is_open()) gallery.game.engine.Step(0.1);
        return is_open();
    };
    REQUIRE(gallery.game.Until(comes));
    gallery.game.Frames(8);
    if (!name.empty()) gallery.Take(name);
    gallery.game.fingers.Click({640, 60});
    gallery.game.Frames(3);
}

}

// A lesson with its pages, apart from its quest.
template <class Lesson> static void Teach(Gallery& gallery, std::initializer_list<const char*> pages) {
    const auto lesson = EventManager::instance()->CreateEvent<Lesson>(EventData("lesson", 1002, 0, 2));
    for (const char* page : pages)
        Read(gallery, page);
    gallery.game.Until([&] { return !lesson || lesson->GetEventType() == EventType::Playable; });
}

static const Exhibit lessons("lessons", [](Gallery& gallery) {
    // They lead through by themselves.
    if (gallery.visit) return;
    Lead(gallery, 1002, 2, {});
    ShownScene scene(gallery, "Assets/Scenes/Main");
    // The town takes long to draw, and isn't what this is about.
    const auto hide = [] {
        for (const auto& camera : FindAll<Camera>())
            camera->layers = 0;
        for (const auto& light : FindAll<Light>())
            light->SetEnabled(false);
        return PlayerUI::instance()->visibility->IsWaiting();
    };
    REQUIRE(gallery.game.Until(hide));
    Teach<MoveTutorialEvent>(gallery, {"move"});
    Teach<QuestNoticeTutorialEvent>(gallery, {"notice", "story", "map", ""});
    Teach<HomeTutorialEvent>(gallery, {"home", ""});
    gallery.Take("home-press");
    Forget();
});

static const Exhibit draw("gacha-lesson", [](Gallery& gallery) {
    if (gallery.visit) return;
    Lead(gallery, 1002, 1, {});
    GameDataAccessor::instance()->temp->gacha_menu_paramater = {.next_scene = SceneManager::Scene::Home,
                                                                .gacha_id = 3};
    ShownScene scene(gallery, "Assets/Scenes/Gacha");
    Read(gallery, "welcome");
    gallery.game.Frames(20);
    gallery.Take("draw");
    PressKey(gallery.game, "<Keyboard>/enter");
    auto& question = gallery.game.Opened<CommonWindow>();
    gallery.Take("question");
    gallery.game.fingers.Click(*question._button2);
    DrawShow show(gallery.game);
    REQUIRE(show.TapTo("Gacha_10_1"));
    gallery.Take("companion");
    show.Tap();
    Read(gallery, "result");
    Forget();
});
