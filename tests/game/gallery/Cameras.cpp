#include "game/battle/control/PlayerController.h"
#include "game/field/main/CameraController.h"
#include "tests/support/ShownField.h"

using namespace solvane;

// The field's camera in narrow places, and with a character in front of it.
static const Exhibit cameras("camera", [](Gallery& gallery) {
    // `visit` is set by the test that presses every button. That test doesn't need this exhibit, because
    // other exhibits show the same HUD.
    if (gallery.visit) return;
    ShownField field(gallery, 1);
    const auto stand = [&](const char* state, glm::vec3 place, float direction) {
        PawnObject& player = *PlayerUI::instance()->GetPlayerController()->GetOwner();
        player.SetPos(place);
        player.transform().SetRotation(FromDegrees({0, direction, 0}));
        PlayerUI::instance()->camera_controller->ResetCameraRotation();
        gallery.game.StepFrames(60);
        field.Take(state);
    };
    stand("back-to-wall", {-5.2f, 0, -2}, 90);
    stand("along-wall", {-5.3f, 0, -10}, 0);
    stand("round-corner", {-15.2f, 0, -13}, 330);
    stand("past-somebody", {-3.3f, 0, -0.8f}, 90);
    stand("out-of-talk", {4.9f, 0, 2.6f}, 0);
    stand("end-of-street", {0, 0, -15.2f}, 180);
});
