#include "game/battle/flow/FinishCameraCancelEvent.h"

#include "engine/input/Input.h"
#include "game/battle/flow/BattleManager.h"

namespace solvane {

MainStateEvent FinishCameraCancelEvent::Proc() {
    if (Input::IsAnyPressed())
        if (auto battle = BattleManager::instance()) battle->last_hit_direction->FinishCameraCancel();
    return MainStateEvent::None;
}

}
