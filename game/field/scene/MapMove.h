#pragma once

#include "game/ui/CustomRichText.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The banner that is shown while the player travels to another field, with the names of both fields. Its
// animation is called "Move".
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
