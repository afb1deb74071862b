/*
 * Draws a count of limit breaks by giving each image in a row one of four sprites.
 */
#include "game/menus/equipment/EquipReleaseNum.h"

#include "game/platform/GameDefine.h"

namespace solvane {

void EquipReleaseNum::SetCurrentReleaseNum(int count) {
    // From the maximum on, all images change to the sprite for a fully raised piece.
    const bool is_all = count >= GameDefine::EQUIP_LIMIT_BREAK_MAX;
    for (int i = 0; i < int(_images.size()); ++i)
        _images[size_t(i)]->sprite = is_all      ? _allReleaseSprite
                                     : i < count ? _releaseSprite
                                                 : _noReleaseSprite;
}

void EquipReleaseNum::SetNextReleaseNum(int count) {
    // With a count of 3, images 0 and 1 are filled and image 2 gets the upgrade sprite.
    for (int i = 0; i < int(_images.size()); ++i)
        _images[size_t(i)]->sprite = i < count - 1    ? _releaseSprite
                                     : i == count - 1 ? _upgradeReleaseSprite
                                                      : _noReleaseSprite;
}

}
