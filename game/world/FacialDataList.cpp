/*
 * Derives an expression's length and looks up a character's expressions.
 */
#include "game/world/FacialDataList.h"

namespace solvane::Battle {

float FacialDataList::GetFacialAnimEnd() const {
    // The longest curve counts: lengths of 0.5 and 1.2 give 1.2, cached in `time`.
    if (time == 0 && list)
        for (const FaceEmotionController::Data& track : *list)
            time = std::max(time, track.blend.Length());
    return time;
}

std::shared_ptr<const CharacterFacialData> BattleFaceEmotion::Find(int character_id) const {
    const auto face = dic.find(character_id);
    return face == dic.end() ? nullptr : face->second.Get();
}

}
