#pragma once

#include "game/ui/CustomRichText.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// Names the field that the player leaves, and then the one that he enters. Its animation is "Move".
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
