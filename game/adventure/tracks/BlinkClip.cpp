/*
 * Passes `active` to the face controllers of the preset's characters at each step and restores
 * nothing at the end, so the setting outlasts the clip.
 */
#include "game/adventure/tracks/BlinkClip.h"

#include "game/adventure/player/AdventureCharacterFaceController.h"

namespace solvane {

void AdvPlayableClip_IgnoreBlink::OnStep(const Ref<Object>&, float) {
    const auto preset = Preset();
    if (!preset) return;
    for (const auto& character : preset->charaItemGroup)
        if (const auto face = character ? character->Get<AdventureCharacterFaceController>() : nullptr)
            face->SetIgnoreBlink(active);
}

}
