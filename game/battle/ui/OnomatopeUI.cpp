#include "game/battle/ui/OnomatopeUI.h"

#include "game/battle/pawn/HitPresentationData.h"

namespace solvane {

void OnomatopeUI::Initialized(OnomatopeSize in_size, Color in_color, Callback<> in_end_action, Callback<> in_gone) {
    static constexpr float sizes[] = {0.8f, 1, 1.2f};
    transform().SetLocalScale(glm::vec3(sizes[size_t(in_size)]));
    image->color = in_color;
    const Callback<> fade = {this, [this, in_end_action, in_gone] {
                                 in_end_action();
                                 ui_anim_player->Play("End", in_gone);
                             }};
    ui_anim_player->Play("Start", {this, [this, fade] { ui_anim_player->Play("Vibration", fade); }});
}

}
