#pragma once

#include "engine/ui/Graphic.h"
#include "game/data/SystemParameters.h"

namespace solvane {

// Shows whether the player has completed a certain challenge of a battle.
class BattleChallengeIcon final : public Behaviour {
public:
    Ref<Image> _image;
    Sprite _onSprite, _offSprite;

    void SetEnabled(bool enabled) { _image->SetEnabled(enabled); }
    void SetClear(BattleChallengeStatus status) {
        _image->sprite = status == BattleChallengeStatus::Clear ? _onSprite : _offSprite;
    }
};

}
