#pragma once

#include "engine/ui/Graphic.h"
#include "game/ui/TimeLimitInfo.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The icon of an effect that the player can buy in the field, with the effect's remaining time.
class EffectIcon final : public Behaviour {
public:
    // Set by the object's template in content/.
    int effect_type = 0;
    Ref<Image> effect_icon;
    Ref<TimeLimitInfo> time_limit;
    // Played once when the effect has just been bought.
    Ref<UISimpleAnimationPlayer> effect_object;
};

}
