/*
 * Multiplies the velocity only after the base class's Move has run, so the factor acts on whatever
 * that call left there.
 */
#include "game/devtools/imaging/MotionImagingTestPlayerController.h"

#include "engine/input/Input.h"
#include "game/battle/skill/DamageActionData.h"
#include "game/data/GameDataAccessor.h"

namespace solvane {

void MotionImagingTestPlayerController::Move() {
    PlayerController::Move();
    if (Input::IsPressed("<Keyboard>/q"))
        velocity *= GameDataAccessor::instance()->temp->debug_parameter.move_speed;
}

}
