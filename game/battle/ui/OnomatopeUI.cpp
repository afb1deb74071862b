/*
 * Shows a word at a place in the world. Show creates, scales and colours it, and Play chains
 * "Start", "Vibration" and "End", after which the UI is deleted.
 */
#include "game/battle/ui/OnomatopeUI.h"

#include "game/battle/pawn/HitPresentationData.h"

namespace solvane {

Task<> OnomatopeUI::Show(Ref<WorldSpaceUI> in_world, Onomatope in_word, glm::vec3 in_position,
                         Color in_color) {
    // Indexed by OnomatopeSize.
    static constexpr float sizes[] = {0.8f, 1, 1.2f};
    if (!in_world) co_return;
    const auto made = co_await in_world->CreateUI(in_word.asset_key, in_position);
    const auto word =
        made && made->created_object ? made->created_object->GetInChildren<OnomatopeUI>(true) : nullptr;
    if (!word) co_return;
    in_world->Separate(*made);
    word->transform().SetLocalScale(glm::vec3(sizes[size_t(in_word.size)]));
    word->image->color = in_color;
    word->Play({in_world.Get(), [in_world, made] { in_world->deleteUI(made); }});
    // Deleting the UI makes this reference null, so Show ends together with the word.
    co_await Until([word] { return !word; });
}

void OnomatopeUI::Play(Callback<> end) {
    // Built from the back, because each animation needs its successor as a callback.
    const Callback<> fade = {this, [this, end] { ui_anim_player->Play("End", end); }};
    ui_anim_player->Play("Start", {this, [this, fade] { ui_anim_player->Play("Vibration", fade); }});
}

}
