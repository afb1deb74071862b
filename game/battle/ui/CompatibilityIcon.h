#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

enum class Compatibility;

// Tells whose style beats the other's.
class CompatibilityIcon final : public Behaviour {
public:
    // A picture of its own, or else a tint and a turn for the picture that is there.
    struct Look {
        Sprite sprite;
        Color color = Color(1);
        float direction = 0;
    };

    // Set by the template.
    Ref<Image> icon;
    Look advantage_data, dis_advantage_data;

    void SetCompatibility(Compatibility in_compatibility);
};

}
