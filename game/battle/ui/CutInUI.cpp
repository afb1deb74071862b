/*
 * Plays a cut-in's animation, at whose end the caller's callback runs before the object is
 * removed.
 */
#include "game/battle/ui/CutInUI.h"

#include "engine/ui/Graphic.h"

namespace solvane {

void CutInUI::PlayCutInAnim(std::shared_ptr<const Picture> in_picture, Callback<> in_end) {
    image->sprite = {std::move(in_picture)};
    call_back = std::move(in_end);
    ui_simple_anim_player->Play("In", {this, &CutInUI::CutInEnd}, true);
}

float CutInUI::GetCutinEndTime() const {
    auto animation = object().Get<StateAnimation>();
    return animation ? animation->Seconds() : 0;
}

void CutInUI::CutInEnd() {
    // The field is emptied first, so the callback can't be called from it again.
    std::exchange(call_back, nullptr)();
    SceneObject::Remove(&object());
}

}
