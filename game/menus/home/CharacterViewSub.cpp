#include "game/menus/home/CharacterViewSub.h"

namespace solvane {

void CharacterViewSub::Continue() {
    _is_stop_order = false;
    if (_can_operation) _idle_cycler.Continue();
}

void CharacterViewSub::Stop() {
    _is_stop_order = true;
    _idle_cycler.Stop();
    if (_motion_player) _motion_player->Stop();
    if (_facial_blender) _facial_blender->Stop();
}

}
