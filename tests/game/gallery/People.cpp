#include "game/battle/control/PlayerController.h"
#include "tests/support/ShownField.h"

using namespace solvane;

// The town without a story, with pedestrians and characters who speak to the player.
static const Exhibit townPeople("people", [](Gallery& gallery) {
    ShownField town(gallery, 1, {TipsType::FreeNpc});
    // Wait until the street is full.
    gallery.game.StepFrames(900);
    const auto stand = [&](const char* name, glm::vec3 place) {
        PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(place);
        gallery.game.StepFrames(40);
        town.Take(name);
    };
    stand("street", {0.2f, 0, 2});
    stand("talk", {-4.2f, 0, 15.8f});
});
