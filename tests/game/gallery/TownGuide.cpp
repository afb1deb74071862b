#include "engine/ui/SpriteAtlas.h"
#include "game/data/GameClock.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldOffer.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/field/scene/StoryProgressUI.h"
#include "game/ui/TipsType.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

static SceneObject& Place(glm::vec3 position) {
    SceneObject& place = Scene::Active()->Add("Place");
    place.transform.SetPosition(position);
    return place;
}

// What leads the player through the town.
static const Exhibit townGuide("town-guide", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "SubQuestMaster", "Map2DMaster",
                      "BackgroundNpcGroupMaster", "BackgroundNpcMaster", "BackgroundNpcCharacterMaster"});
    // Who stands there depends on the season.
    FixGameClock(FromJapanTime({2026, 6, 1}));
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    data->game->quest_id = 0;
    data->temp->map_start_parameter.field_id = 1;
    data->system->current_quest.clear();
    data->system->tutorial.push_back(int(TipsType::TutorialEnd));
    data->system->tutorial.push_back(int(TipsType::TutorialFreeModeUI));
    const ShownScene shown(gallery, "Assets/Scenes/Main");
    const auto hud = PlayerUI::instance();
    if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not come");
    game.Frames(20);

    data->system->current_quest = {{20001, int(QuestTypes::Sub), 1, 0}};
    SceneObject& friendly = Place({1.6f, 0, 5});
    auto& quest = friendly.Add<QuestEventObject>();
    quest.quest_id = 20001;
    quest.quest_step = 1;
    friendly.Add<AddFieldNavigationMarker>().offset_index = 1;
    friendly.Add<SabQuestMinimapMarker>();
    Place({-30, 0, 50}).Add<MainQuestMinimapMarker>();
    SceneObject& door = Place({-2.4f, 0, 6});
    for (const char* icon : {"TalkIcon", "CheckIcon", "ShopIcon"})
        door.Add<FieldOffer>().Offer({.icon_addresable_name = "UI/Suggest/" + std::string(icon),
                                      .text_table_name = "FieldSystem",
                                      .text_key = "TALK"},
                                     {});
    game.Frames(2);
    hud->field_navigation->CreateValidNavigationList();
    hud->owner->story_progress_ui->Initialize();
    hud->minimap->OutMapQuestIcon(true);
    game.Frames(20);
    gallery.Take("town");

    friendly.Add<FieldOffer>().Offer(
        {.icon_addresable_name = "UI/Suggest/TalkIcon", .text_table_name = "FieldSystem", .text_key = "TALK"},
        {});
    game.Frames(20);
    gallery.Take("talk");
    data->system->current_quest.clear();
    FixGameClock({});
    data->system->tutorial.clear();
});

static const Exhibit storyDestination("story-destination", [](Gallery& gallery) {
    auto& popup = gallery.AddWindow<StoryDestinationPopup>("Main/StoryDestination");
    popup.quest_icon->sprite = Paint({.color = "#F0B429", .text = "主", .radius = 48});
    CommonWindowInitData data;
    data._titleText = "からんできたチンピラを追いはらおう";
    data._bodyText = "桜町へ移動しますか？";
    popup.window->Initialize(data);
    popup.window->Open();
});
