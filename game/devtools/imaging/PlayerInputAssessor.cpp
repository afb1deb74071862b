/*
 * Switches action maps by name and polls for a gamepad in each frame, comparing it with the last
 * known state, so that a steady state raises no event.
 */
#include "game/devtools/imaging/PlayerInputAssessor.h"

#include "engine/input/Input.h"
#include "game/input/SolvaneActions.h"

namespace solvane {

void PlayerInputAssessor::OnStart() {
    // A gamepad that is already connected at the start raises no event.
    current_gamepad = Input::HasGamepad();
    SetCurrentActionMap(initial_id);
}

void PlayerInputAssessor::SetCurrentActionMap(ActionMapID id) {
    auto& maps = SolvaneActions::Definition().maps;
    const std::string& current = maps.at(size_t(id)).name;
    for (auto& map : maps)
        player_input->SetMapEnabled(map.name, map.name == current);
    log::Info("SetCurrentActionMap:{}", current);
    log_.push_back(id);
}

void PlayerInputAssessor::OnFrame() {
    if (current_gamepad == Input::HasGamepad()) return;
    current_gamepad = !current_gamepad;
    if (current_gamepad)
        OnAddGamepad();
    else
        OnRemoveGamepad();
}

}
