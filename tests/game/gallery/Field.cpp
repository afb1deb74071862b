/*
 * Shows the field with its controls, and the banner for moving to another map. Town sets up a
 * player, the quest state and the scene for as long as it lives, so the field exhibit just walks
 * or jumps to a place and takes pictures.
 */
#include "engine/input/Input.h"
#include "game/battle/control/PlayerController.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/MapMove.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

// The key must be released at the end, or it would stay down in the frames that follow.
static void HoldKey(Game& game, const char* key, int frames) {
    Input::Set(key, 1);
    game.StepFrames(frames);
    Input::Set(key, 0);
}

namespace {

// The step of the first quest at which a new player has the first battle.
constexpr int fight_step = 4;

struct Town {
    explicit Town(Gallery& gallery) : game(gallery.game) {
        if (PlayerData().party.empty()) NewPlayer(game);
        UseFieldContent();
        UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "MainStoryQuestMaster",
                          "DailyQuestMaster", "BackgroundNpcGroupMaster", "BackgroundNpcMaster",
                          "BackgroundNpcCharacterMaster"});
        data->game->valid = data->game->continued.valid = false;
        data->game->quest_id = 1001;
        data->system->current_quest = {{1001, int(QuestTypes::Main), fight_step, 0}};
        data->temp->field_move_parameter.enemyDatas = {{1101, {501, 501}}};
        shown.emplace(gallery, "Assets/Scenes/Main");
        hud = PlayerUI::instance();
        if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not load");
    }
    // Runs before the members are destroyed, so the quest state is cleared while the scene is
    // still loaded.
    ~Town() {
        data->game->quest_id = 0;
        data->system->current_quest.clear();
    }
    void Stand(glm::vec3 place) {
        hud->GetPlayerController()->GetOwner()->SetPos(place);
        // Two frames let the game take over the new position.
        game.StepFrames(2);
    }

    Game& game;
    const Ref<GameDataAccessor> data = GameDataAccessor::instance();
    // Optional, so that the scene loads in the constructor's body, after the quest data it starts
    // from has been set.
    std::optional<ShownScene> shown;
    Ref<PlayerUI> hud;
};

}

static const Exhibit field("field", [](Gallery& gallery) {
    Town town(gallery);

    gallery.Take("start");
    HoldKey(gallery.game, "<Keyboard>/w", 60);
    gallery.Take("street");
    town.Stand({0, 0, 48});
    gallery.Take("square");
});

static const Exhibit mapMove("map-move", [](Gallery& gallery) {
    auto& banner = gallery.AddScreen<MapMove>("MapMove");
    banner.SetMapName("桜町", "港湾地区");
    banner.animation->Play("Move");
    // Stops 30 frames into the animation, while the banner is shown.
    gallery.game.StepFrames(30);
});
