#pragma once

#include "engine/ui/Graphic.h"
#include "game/field/scene/WorldSpaceUI.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

struct Onomatope;

// A sound effect word for a hit, as in comics. It appears, shakes and fades.
class OnomatopeUI final : public Behaviour {
public:
    // Set by the object's template in content/. `ui_anim_player` plays "Start", "Vibration" and "End".
    Ref<Graphic> image;
    Ref<UISimpleAnimationPlayer> ui_anim_player;

    // The task ends when the word has disappeared.
    static Task<> Show(Ref<WorldSpaceUI> in_world, Onomatope in_word, glm::vec3 in_position, Color in_color);

private:
    void Play(Callback<> end);
};

}
