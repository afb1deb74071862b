#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/field/events/FieldStory.h"
#include "game/field/main/PlayerUI.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// A picture of every block, as the player sees it when its text is there.
void TakeStory(Gallery& gallery, int script_id) {
    auto story = Make<FieldStory>();
    const Task<> played = story->Play(script_id);
    const auto manager = [] { return AdventureManager::instance(); };
    gallery.game.Until([&] { return manager() && manager()->IsUpdate(); });
    for (int block = 1; !played.IsDone(); ++block) {
        const auto player = manager() ? manager()->adventureSceneController : nullptr;
        if (!player || !manager()->CurrentBlockData() || manager()->IsFinalize()) {
            gallery.game.Frames(1);
            continue;
        }
        gallery.game.Until([&] { return !player || player->IsAtRest() || manager()->IsFinalize(); }, 20);
        if (!player || manager()->IsFinalize()) continue;
        gallery.Take(fmt::format("{}-{:02}", script_id, block));
        if (!manager()->CurrentBlockData()->select.empty()) break;
        player->NextScript();
        gallery.game.Frames(2);
    }
    gallery.game.Run(story->End());
}

}

static const Exhibit story("story", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "MainStoryQuestMaster", "AdventureScriptMaster",
                      "AdventureBGImageMaster", "AdventureStillMaster"});
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    data->game->quest_id = 1001;
    data->system->current_quest = {{1001, int(QuestTypes::Main), 1, 0}};
    const ShownScene shown(gallery, "Assets/Scenes/Main");
    const auto hud = PlayerUI::instance();
    if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not come");
    const char* wanted = std::getenv("STORY");
    TakeStory(gallery, wanted ? std::atoi(wanted) : 90001);
    data->game->quest_id = 0;
    data->system->current_quest.clear();
});
