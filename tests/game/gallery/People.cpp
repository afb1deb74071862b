#include "game/battle/control/PlayerController.h"
#include "game/data/GameClock.h"
#include "game/field/main/PlayerUI.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

// The town without a story, in which people are on their way and speak to the player.
static const Exhibit townPeople("people", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "BackgroundNpcGroupMaster", "BackgroundNpcMaster",
                      "BackgroundNpcCharacterMaster"});
    FixGameClock(FromJapanTime({2026, 6, 1}));
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    data->system->current_quest.clear();
    data->system->tutorial.push_back(214004);
    data->temp->map_start_parameter.field_id = 1;
    const ShownScene shown(gallery, "Assets/Scenes/Main");
    const auto hud = PlayerUI::instance();
    if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not come");
    // Until the street is full.
    game.Frames(900);
    const auto stand = [&](const char* name, glm::vec3 place) {
        hud->GetPlayerController()->GetOwner()->SetPos(place);
        game.Frames(40);
        gallery.Take(name);
    };
    stand("street", {0.2f, 0, 2});
    stand("talk", {-4.2f, 0, 15.8f});
    FixGameClock({});
});
