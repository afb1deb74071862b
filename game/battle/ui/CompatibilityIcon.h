#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

enum class Compatibility;

// Shows whether one character's style has an advantage or a disadvantage against another's.
class CompatibilityIcon final : public Behaviour {
public:
    // Either a sprite, or a colour and a rotation for the icon's current sprite.
    struct Look {
        Sprite sprite;
        Color color = Color(1);
        float direction = 0;
    };

    // Set by the object's template in content/.
    Ref<Image> icon;
    Look advantage_data, dis_advantage_data;

    void SetCompatibility(Compatibility in_compatibility);
};

}
