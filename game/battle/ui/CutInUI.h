#pragma once

#include "game/ui/UISimpleAnimationPlayer.h"

namespace engine {
class Image;
class Picture;
}

namespace solvane {

// A picture of a character that appears on the screen before a powerful skill. It's removed after its
// animation.
class CutInUI : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<UISimpleAnimationPlayer> ui_simple_anim_player;
    Ref<Image> image;

    void PlayCutInAnim(std::shared_ptr<const Picture> in_picture, Callback<> in_end);
    float GetCutinEndTime() const;

private:
    void CutInEnd();
    Callback<> call_back;
};

}
