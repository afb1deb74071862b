#pragma once

#include "game/ui/CustomRichText.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The banner that is shown during a jump, with the names of the field that the player leaves and of the next
// one. Its animation is called "Move".
class MapMove final : public Behaviour {
public:
    Ref<CustomRichText> currentMapName, nextMapName;
    Ref<UISimpleAnimationPlayer> animation;

    void SetMapName(std::string in_current, std::string in_next) {
        currentMapName->text = std::move(in_current);
        nextMapName->text = std::move(in_next);
    }
};

}
