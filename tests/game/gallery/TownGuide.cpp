#include "engine/ui/SpriteAtlas.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldOffer.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/field/scene/StoryProgressUI.h"
#include "tests/support/Player.h"
#include "tests/support/ShownField.h"

using namespace solvane;

static SceneObject& Place(glm::vec3 position) {
    SceneObject& place = Scene::Active()->Add("Place");
    place.transform.SetPosition(position);
    return place;
}

// What leads the player through the town.
static const Exhibit townGuide("town-guide", [](Gallery& gallery) {
    ShownField field(gallery, 1);
    Game& game = gallery.game;
    const auto hud = PlayerUI::instance();
    auto& quests = PlayerData().current_quest;
    game.Frames(20);

    quests = {{20001, int(QuestTypes::Sub), 1, 0}};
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
    field.Take("town");

    friendly.Add<FieldOffer>().Offer(
        {.icon_addresable_name = "UI/Suggest/TalkIcon", .text_table_name = "FieldSystem", .text_key = "TALK"},
        {});
    game.Frames(20);
    field.Take("talk");
    quests.clear();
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
