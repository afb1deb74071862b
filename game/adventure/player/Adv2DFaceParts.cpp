/*
 * Shows the picture that a story selects by name for one part of a face, or hides the part.
 */
#include "game/adventure/player/Adv2DFaceParts.h"

namespace solvane {

void Adv2DFaceParts::ChangeParts(const std::string& key) const {
    object().SetActive(key != INVISIBLE);
    if (key == INVISIBLE) return;
    const auto picture = std::ranges::find(partsList, key, &PartsKeyValue::key);
    // An unknown name leaves the previous picture visible.
    if (picture == partsList.end())
        log::Info("指定した表情パーツ名がありません:{}", key);
    else
        _targetImage->sprite = picture->value;
}

}
