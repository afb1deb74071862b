/*
 * Opens the main scene in field 1 with a sub quest as the current one, and takes pictures of the
 * people who belong to quests there. The player is moved from place to place while the field stays
 * open. The quest data is set before the scene opens and cleared at the end, because other
 * exhibits share it.
 */
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/QuestEventStarters.h"
#include "game/field/scene/QuestNPCController.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

// Those whom the player meets in the field for the sake of a quest.
static const Exhibit people("quest-people", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "MainStoryQuestMaster",
                      "SubQuestMaster", "DailyQuestMaster"});
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    data->game->quest_id = 0;
    data->game->continued.field_id = 1;
    data->system->current_quest = {{20001, int(QuestTypes::Sub), 1, 0}};
    data->temp->map_start_parameter.field_id = 1;
    const ShownScene shown(gallery, "Assets/Scenes/Main");
    const auto hud = PlayerUI::instance();
    // The player can be moved only after the field has come, so give up with an error otherwise.
    if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not come");
    const auto stand = [&](glm::vec3 place, int frames) {
        hud->GetPlayerController()->GetOwner()->SetPos(place);
        game.Frames(frames);
    };
    stand({9, 0, 44}, 120);
    gallery.Take("talk");
    // Places the people of another quest directly into the open field, without making that quest
    // current.
    AuthoredTemplate::Find("Quest/Quest_20002_2")->Instantiate(*Scene::FindOpen("Field/Sakuramachi"));
    stand({7, 0, 26}, 90);
    gallery.Take("tail");
    // The second picture shows the same place 120 frames later.
    game.Frames(120);
    gallery.Take("tail2");
    data->game->quest_id = 0;
    data->system->current_quest.clear();
});
