#pragma once

#include "engine/ui/Graphic.h"
#include "game/ui/TimeLimitInfo.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The icon of an effect that can be bought in the field, and how long it still works.
class EffectIcon final : public Behaviour {
public:
    // Set by the template.
    int effect_type = 0;
    Ref<Image> effect_icon;
    Ref<TimeLimitInfo> time_limit;
    // Shines once, when it was bought just now.
    Ref<UISimpleAnimationPlayer> effect_object;
};

}
