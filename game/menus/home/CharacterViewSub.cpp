/*
 * Lets a side character play its idle motion on a tap, and switches its own motions on and off.
 */
#include "game/menus/home/CharacterViewSub.h"

#include "game/ui/CustomButton.h"

namespace solvane {

void CharacterViewSub::Initialize(GetCharacterFacialData in_get_character_facial_data,
                                  float in_blend_out_normalized_time) {
    CharacterViewBase::Initialize(std::move(in_get_character_facial_data), in_blend_out_normalized_time);
    _button->AddClickEvent({this, &CharacterViewSub::OnButtonClick});
}

void CharacterViewSub::OnButtonClick() {
    if (_can_operation && !_motion_player->IsPlaying()) PlayLoopIdleMotion();
}

void CharacterViewSub::Continue() {
    _is_stop_order = false;
    if (_can_operation) _idle_cycler.Continue();
}

void CharacterViewSub::Stop() {
    _is_stop_order = true;
    _idle_cycler.Stop();
    // Unlike CharacterViewMain::Stop without force, this breaks off a running motion. The players
    // may not exist yet.
    if (_motion_player) _motion_player->Stop();
    if (_facial_blender) _facial_blender->Stop();
}

}
