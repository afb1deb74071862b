#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

// Shows with stars how often the level limit of a piece of equipment was raised.
class EquipReleaseNum final : public Behaviour {
public:
    std::vector<Ref<Image>> _images;
    Sprite _noReleaseSprite, _releaseSprite, _upgradeReleaseSprite, _allReleaseSprite;

    void SetCurrentReleaseNum(int count);
    // Shows `count` stars, the last of which marks the next limit break.
    void SetNextReleaseNum(int count);
};

}
