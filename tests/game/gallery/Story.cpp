#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/battle/control/PlayerController.h"
#include "game/field/events/FieldStory.h"
#include "game/field/main/PlayerUI.h"
#include "game/world/ObjectManager.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// A picture of every block, as the player sees it when its text is there.
void TakeStory(Gallery& gallery, int script_id, Ref<FieldObject> talker) {
    auto story = Make<FieldStory>();
    const Task<> played = story->Play(script_id, talker);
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

// Whoever waits for the player with a quest, and sees him before her.
Ref<FieldObject> MeetSomebody(Game& game) {
    const auto& people = ObjectManager::instance()->GetObjectGroup(ObjectGroup::Neutral);
    game.Until([&] { return !people.empty(); }, 20);
    const Ref<FieldObject> who = people.at(0);
    const glm::vec3 place = who->transform().Position() + who->transform().Forward() * 1.6f;
    PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(place);
    PlayerUI::instance()->GetPlayerTransform()->transform.LookAt(who->transform().Position());
    return who;
}

}

static const Exhibit story("story", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "MainStoryQuestMaster",
                      "SubQuestMaster", "AdventureScriptMaster", "AdventureBGImageMaster",
                      "AdventureStillMaster"});
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    const char* wanted = std::getenv("STORY");
    const int script_id = wanted ? std::atoi(wanted) : 90001;
    const bool is_talk = script_id == 90011;
    data->game->quest_id = is_talk ? 20001 : 1001;
    data->system->current_quest = {
        {data->game->quest_id, int(is_talk ? QuestTypes::Sub : QuestTypes::Main), 1, 0}};
    const ShownScene shown(gallery, "Assets/Scenes/Main");
    const auto hud = PlayerUI::instance();
    if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not come");
    TakeStory(gallery, script_id, is_talk ? MeetSomebody(game) : nullptr);
    data->game->quest_id = 0;
    data->system->current_quest.clear();
});
