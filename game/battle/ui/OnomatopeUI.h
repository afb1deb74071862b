#pragma once

#include "engine/ui/Graphic.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

enum class OnomatopeSize;

// The sound of a blow as a word: it pops up, shakes and fades.
class OnomatopeUI final : public Behaviour {
public:
    // Set by the template; plays "Start", "Vibration" and "End".
    Ref<Image> image;
    Ref<UISimpleAnimationPlayer> ui_anim_player;

    // Calls the first when it begins to fade, and the second when nothing is left to see.
    void Initialized(OnomatopeSize in_size, Color in_color, Callback<> in_end_action, Callback<> in_gone);
};

}
