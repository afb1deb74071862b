#include "engine/input/Input.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/MapMove.h"
#include "game/ui/TipsType.h"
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

namespace {

// The town, as a newcomer of the story finds it.
struct Town {
    explicit Town(Gallery& gallery) : game(gallery.game) {
        if (PlayerData().party.empty()) NewPlayer(game);
        UseFieldContent();
        UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "MainStoryQuestMaster",
                          "DailyQuestMaster", "BackgroundNpcGroupMaster", "BackgroundNpcMaster",
                          "BackgroundNpcCharacterMaster"});
        data->game->valid = data->game->continued.valid = false;
        data->game->quest_id = 1001;
        data->system->current_quest = {{1001, int(QuestTypes::Main), 1, 0}};
        shown.emplace(gallery, "Assets/Scenes/Main");
        hud = PlayerUI::instance();
        if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not come");
    }
    ~Town() {
        data->game->quest_id = 0;
        data->system->current_quest.clear();
    }
    void Stand(glm::vec3 place) {
        hud->GetPlayerController()->GetOwner()->SetPos(place);
        game.Frames(2);
    }

    Game& game;
    const Ref<GameDataAccessor> data = GameDataAccessor::instance();
    std::optional<ShownScene> shown;
    Ref<PlayerUI> hud;
};

}

static const Exhibit field("field", [](Gallery& gallery) {
    Town town(gallery);
    gallery.Take("start");
    HoldKey(gallery.game, "<Keyboard>/w", 60);
    gallery.Take("street");
    town.Stand({0, 0, 27});
    gallery.Take("square");
});

// Every second of a fight: the player's own blows, and then the characters by themselves.
static const Exhibit fight("fight", [](Gallery& gallery) {
    Town town(gallery);
    auto& tutorial = town.data->system->tutorial;
    tutorial.push_back(int(TipsType::TutorialEnd));
    const Transform& enemy = ObjectManager::instance()->GetObjectGroup(ObjectGroup::Enemy).at(0)->transform();
    town.Stand(enemy.Position() + 3.0f * enemy.Forward());
    town.game.Until([] { return BattleManager::instance()->IsBattleState(); }, 20);
    // It is on from the beginning.
    town.hud->AutoBattle();
    for (int second = 0; second < 10; ++second) {
        gallery.Take(fmt::format("{:02}", second));
        // Whoever only uses the display has seen it all.
        if (gallery.visit) break;
        const bool isAuto = second >= 5;
        if (second == 5) town.hud->AutoBattle();
        for (int blow = 0; blow < 4; ++blow) {
            if (!isAuto) HoldKey(town.game, "<Keyboard>/enter", 4);
            town.game.Frames(isAuto ? 15 : 11);
        }
    }
    tutorial.pop_back();
});

static const Exhibit mapMove("map-move", [](Gallery& gallery) {
    auto& banner = gallery.AddWindow<MapMove>("MapMove");
    banner.SetMapName("桜町", "港湾地区");
    banner.animation->Play("Move");
    gallery.game.Frames(30);
});
