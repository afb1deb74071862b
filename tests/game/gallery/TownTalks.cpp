#include "engine/render/Camera.h"
#include "game/battle/control/PlayerController.h"
#include "game/data/GameClock.h"
#include "game/field/events/EventManager.h"
#include "game/field/free/FreeNPCGenerator.h"
#include "game/field/free/FreeTalkGenerator.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/FreeTalkWindow.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/SeamlessFieldMessageTouchPanel.h"
#include "game/field/scene/SeamlessObjectBase.h"
#include "game/ui/TipsType.h"
#include "game/world/StaticObjectGenerator.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// Before whoever stands at that place, and the camera behind the player.
void GoTo(Game& game, const SceneObject& place) {
    const auto hud = PlayerUI::instance();
    const auto player = hud->GetPlayerController()->GetOwner();
    const glm::vec3 ahead = place.transform.Forward();
    player->SetPos(place.transform.Position() + ahead * 1.9f);
    player->transform().SetRotation(LookRotation(-ahead));
    hud->camera_controller->ResetCameraRotation();
    game.Frames(60);
}

void Talk(Game& game) {
    EventManager::instance()->Reaction(ButtonActionMapping::Check);
    if (!game.Until([] { return Game::Find<SeamlessFieldMessageTouchPanel>(); })) throw Error("nobody talks");
    game.Frames(60);
}

void Touch(Game& game) {
    game.fingers.Click(*Game::Find<SeamlessFieldMessageTouchPanel>()->_button);
    game.Frames(3);
}

}

static const Exhibit townTalks("town-talks", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "SubQuestMaster", "Map2DMaster",
                      "BackgroundNpcGroupMaster", "BackgroundNpcMaster", "BackgroundNpcCharacterMaster"});
    FixGameClock(FromJapanTime({2026, 6, 1}));
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    data->game->quest_id = 0;
    data->temp->map_start_parameter.field_id = 1;
    data->system->current_quest.clear();
    for (TipsType known : {TipsType::TutorialEnd, TipsType::TutorialFreeModeUI, TipsType::FreeNpc})
        data->system->tutorial.push_back(int(known));
    const ShownScene shown(gallery, "Assets/Scenes/Main");
    const auto hud = PlayerUI::instance();
    if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not come");
    // Nobody looks meanwhile.
    const auto eye = hud->camera_controller->main_camera;
    eye->SetEnabled(false);
    const auto take = [&](const char* name) {
        eye->SetEnabled(true);
        gallery.Take(name);
        eye->SetEnabled(false);
    };
    game.Frames(120);

    GoTo(game, Game::Find<FreeNPCGenerator>()->object());
    take("near");
    Talk(game);
    take("balloon");
    while (EventManager::instance()->CheckEvent())
        Touch(game);

    for (const char* place : {"Mission", "Teller", "Resident"}) {
        GoTo(game, *Game::Find<FreeNPCGenerator>()->object().Parent()->Find(place));
        take(place);
    }

    GoTo(game, Game::Find<FreeTalkGenerator>()->object());
    take("group");
    Talk(game);
    take("line");
    while (!hud->talk->choices_manager->object().IsActive())
        Touch(game);
    game.Frames(30);
    take("choices");
    FixGameClock({});
    data->system->tutorial.clear();
});
