#include "engine/input/Input.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/MapMove.h"
#include "game/world/ObjectManager.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

static void HoldKey(Game& game, const char* key, int frames) {
    Input::Set(key, 1);
    game.Frames(frames);
    Input::Set(key, 0);
}

// The town as a newcomer finds it, and a fight there.
static const Exhibit field("field", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "MainStoryQuestMaster", "DailyQuestMaster"});
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    data->game->quest_id = 1001;
    data->system->current_quest = {{1001, int(QuestTypes::Main), 1, 0}};
    const ShownScene shown(gallery, "Assets/Scenes/Main");
    const auto hud = PlayerUI::instance();
    if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not come");
    gallery.Take("start");
    HoldKey(game, "<Keyboard>/w", 60);
    gallery.Take("street");
    const auto stand = [&](glm::vec3 place) {
        hud->GetPlayerController()->GetOwner()->SetPos(place);
        game.Frames(2);
    };
    stand({0, 0, 27});
    gallery.Take("square");
    const Transform& enemy = ObjectManager::instance()->GetObjectGroup(ObjectGroup::Enemy).at(0)->transform();
    stand(enemy.Position() + 3.0f * enemy.Forward());
    game.Until([] { return BattleManager::instance()->IsBattleState(); }, 20);
    gallery.Take("fight");
    for (int blow = 0; blow < 6; ++blow) {
        HoldKey(game, "<Keyboard>/enter", 4);
        game.Frames(14);
    }
    gallery.Take("blows");
    data->game->quest_id = 0;
    data->system->current_quest.clear();
});

static const Exhibit mapMove("map-move", [](Gallery& gallery) {
    auto& banner = gallery.AddWindow<MapMove>("MapMove");
    banner.SetMapName("桜町", "港湾地区");
    banner.animation->Play("Move");
    gallery.game.Frames(30);
});
