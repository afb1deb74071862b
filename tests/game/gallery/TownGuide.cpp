/*
 * Shows what guides the player through the field: markers, prompts, the minimap, the quest panel,
 * ways out, a camera rail and the look of certain dates. Most exhibits open a field with
 * ShownField first, because the objects they add go into the active scene and the interface is
 * fetched from the running field. They then change quests or the player's place, let frames pass
 * and take pictures. Quests are put into the shared player data, so exhibits that set them also
 * clear them.
 */
#include "engine/ui/SpriteAtlas.h"
#include "game/battle/control/PlayerController.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/field/scene/StoryProgressUI.h"
#include "tests/support/Player.h"
#include "tests/support/ShownField.h"

using namespace solvane;

// The marker's ID is part of the type, so Add can create a marker for any ID without a constructor
// argument.
template <Minimap::MarkerID id> class MinimapMarkerOf final : public MinimapMarker {
    Minimap::MarkerID GetMarkerID() const override { return id; }
};

// The scene owns the new object; callers only get a reference to add components to.
static SceneObject& Place(glm::vec3 position) {
    SceneObject& place = Scene::Active()->Add("Place");
    place.transform.SetPosition(position);
    return place;
}

// The markers, map and quest panel that lead the player through the town.
static const Exhibit townGuide("town-guide", [](Gallery& gallery) {
    ShownField field(gallery, 1);
    Game& game = gallery.game;
    const auto hud = PlayerUI::instance();
    // A reference to the live data: assigning to it changes the quests that the game sees.
    auto& quests = PlayerData().current_quest;
    game.StepFrames(20);

    quests = {{20001, int(QuestTypes::Sub), 1, 0}};
    SceneObject& friendly = Place({1.6f, 0, 5});
    auto& quest = friendly.Add<QuestEventObject>();
    // The id matches the current quest set above, which ties this object to that quest.
    quest.quest_id = 20001;
    quest.quest_step = 1;
    friendly.Add<AddFieldNavigationMarker>().offset_index = 1;
    friendly.Add<MinimapMarkerOf<Minimap::MarkerID::SabQuest>>();
    Place({-30, 0, 50}).Add<MinimapMarkerOf<Minimap::MarkerID::MainQuest>>();
    SceneObject& door = Place({-2.4f, 0, 6});
    // Each pass adds a further prompt to the same door, so three offers compete at one place. The
    // icon name is put together, for example "UI/Suggest/ShopIcon".
    for (const char* icon : {"TalkIcon", "CheckIcon", "ShopIcon"})
        door.Add<InteractionPrompt>().Offer({.icon_addresable_name = "UI/Suggest/" + std::string(icon),
                                             .text_table_name = "FieldSystem",
                                             .text_key = "TALK"},
                                            {});
    game.StepFrames(2);
    // The list is built on request, so this comes after the markers have been placed and given two
    // frames; built earlier, it could not contain them.
    hud->field_navigation->CreateValidNavigationList();
    hud->owner->story_progress_ui->Initialize();
    hud->minimap->OutMapQuestIcon(true);
    game.StepFrames(20);
    field.Take("town");

    // Offered only after the first picture, which therefore shows the quest's place without a
    // prompt.
    friendly.Add<InteractionPrompt>().Offer(
        {.icon_addresable_name = "UI/Suggest/TalkIcon", .text_table_name = "FieldSystem", .text_key = "TALK"},
        {});
    game.StepFrames(20);
    field.Take("talk");
    // The player data outlives this exhibit, so the quest must not stay behind for the next one.
    quests.clear();
});

static const Exhibit storyDestination("story-destination", [](Gallery& gallery) {
    auto& popup = gallery.AddWindow<StoryDestinationPopup>("Main/StoryDestination");
    popup.quest_icon->sprite = Paint({.color = "#F0B429", .text = "主", .radius = 48});
    CommonWindowInitData data;
    data._titleText = "からんできたチンピラを追い払おう";
    data._bodyText = "桜町へ移動しますか？";
    popup.window->Initialize(data);
    popup.window->Open();
});

// The harbour's exit and bus stop, and the view from the harbour's end.
static const Exhibit harbourWays("harbour-ways", [](Gallery& gallery) {
    UseMasterContent({"MapJumpMaster", "MapJumpPointMaster"});
    ShownField field(gallery, 2);
    const auto hud = PlayerUI::instance();
    PlayerData().current_quest = {{20001, int(QuestTypes::Sub), 1, 0}};
    hud->field_navigation->CreateValidNavigationList();
    // Turns the player by a direction in degrees around the vertical axis. The camera is reset
    // after the turn, since a reset before it would follow the old direction, and then gets 120
    // frames to settle.
    const auto look_from = [&](glm::vec3 place, float direction, const char* name) {
        const auto player = hud->GetPlayerController()->GetOwner();
        player->SetPos(place);
        player->transform().SetRotation(FromDegrees({0, direction, 0}));
        hud->camera_controller->ResetCameraRotation();
        gallery.game.StepFrames(120);
        field.Take(name);
    };
    look_from({-23, 0, 27}, 270, "exit");
    look_from({-28.2f, 0, 24.4f}, 200, "bus");
    look_from({29, 0, 59}, 90, "outlook");
    PlayerData().current_quest.clear();
});

// On the way to the harbour the camera moves along a rail.
static const Exhibit rail("story-rail", [](Gallery& gallery) {
    ShownField field(gallery, 1);
    UseMasterContent({"QuestEventObjectMaster"});
    // The event is loaded completely before the player moves, because the camera's rail belongs to
    // it. The file name carries the same quest 2001 and step 1 as the arguments.
    gallery.game.Run(EventManager::instance()->LoadEvent("Quest/Quest_2001_1", false, 2001, 1));
    const auto player = PlayerUI::instance()->GetPlayerController()->GetOwner();
    // 25 lies between the two positions: 20 gives "start" and 28 gives "goal".
    for (const float west : {20.0f, 28.0f}) {
        player->SetPos({west, 0, 50});
        player->transform().SetRotation(FromDegrees({0, 90, 0}));
        gallery.game.StepFrames(90);
        field.Take(west < 25 ? "start" : "goal");
    }
});

// The date is given as template arguments so that each instance is a plain function an Exhibit can
// point to. It only sets the day and hour; the weather follows from the game's own rules for that
// date.
template <int month, int day, int hour = 0> static void ShowWeather(Gallery& gallery) {
    ShownField field(gallery, 1, {}, {2026, month, day, hour});
    gallery.game.StepFrames(300);
    field.Take("town");
}
// Without an hour it is midnight in Japan, which is 15:00 UTC on the day before, so the field is
// lit as in the afternoon.
static const Exhibit snow("snow", &ShowWeather<12, 24>);
static const Exhibit rain("rain", &ShowWeather<6, 3>);
static const Exhibit summer("summer", &ShowWeather<8, 2>);
// The last argument is the hour in Japan. The field's light follows the local time, which is UTC in the
// tests: 3:00 in Japan is 18:00 UTC, and 8:00 is 23:00 UTC.
static const Exhibit evening("evening", &ShowWeather<6, 2, 3>);
static const Exhibit night("night", &ShowWeather<6, 2, 8>);
