/*
 * Pauses, resumes and finally removes the sounds that a character's actions have placed in the
 * world, skipping those that are already gone.
 */
#include "game/battle/pawn/PawnActionStateMachine.h"

#include "game/world/Sound3DComponent.h"

namespace solvane {

void PawnActionStateMachine::Pause() {
    for (auto& sound : sound_3d_component_list)
        if (sound) sound->Pause();
}

void PawnActionStateMachine::UnPause() {
    for (auto& sound : sound_3d_component_list)
        if (sound) sound->UnPause();
}

void PawnActionStateMachine::OnDestroy() {
    // The list is emptied before the first removal, so a repeated call finds nothing left to
    // remove.
    for (auto& sound : std::exchange(sound_3d_component_list, {}))
        if (sound) SceneObject::Remove(&sound->object());
}

}
