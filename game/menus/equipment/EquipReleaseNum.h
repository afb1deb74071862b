#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

// A star for each time that a piece's level limit was broken.
class EquipReleaseNum final : public Behaviour {
public:
    std::vector<Ref<Image>> _images;
    Sprite _noReleaseSprite, _releaseSprite, _upgradeReleaseSprite, _allReleaseSprite;

    void SetCurrentReleaseNum(int count);
    // With the star that the next time will bring.
    void SetNextReleaseNum(int count);
};

}
