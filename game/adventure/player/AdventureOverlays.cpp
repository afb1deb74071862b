/*
 * Lays effects and marks over the story, and runs their camera only while it has something to
 * draw. `PlayableUpdate` finds this out by looking for active objects, so `ShowFrontEffect` only
 * has to activate an effect and never touches the camera's state.
 */
#include "game/adventure/player/AdventureOverlays.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdventureUICanvasUpdateLayer.h"

namespace solvane {

void AdventureOverlays::Begin(const AdventureScriptBlock& block) {
    // Moves everything on the story's canvas to the UI layer, unless the block has a background picture.
    if (const auto layers = AdventureUICanvasUpdateLayer::instance())
        layers->SetEnabled(!block.HasBackground());
}

void AdventureOverlays::ShowFrontEffect(int index, bool active) {
    const auto preset = AdventureManager::instance()->CurrentPresetItemGroup();
    const auto effect = preset ? preset->Find(preset->frontEffectItemGroup, index) : nullptr;
    if (!effect) return;
    // The effect is placed one unit ahead of the camera before it is activated, so it doesn't
    // appear at its old position first.
    effect->transform.SetPosition(EffectCamera->transform().Position() + EffectCamera->transform().Forward());
    effect->SetActive(active);
}

void AdventureOverlays::PlayableUpdate(float) {
    const auto is_shown = [](const auto& item) { return item && item->ActiveSelf(); };
    const auto preset = AdventureManager::instance()->CurrentPresetItemGroup();
    ShowEffects(std::ranges::any_of(ParticleManpu->Children(), is_shown) ||
                (preset && std::ranges::any_of(preset->frontEffectItemGroup, is_shown)));
}

void AdventureOverlays::ShowEffects(bool is_shown) {
    EffectCamera->object().SetActive(is_shown);
    EffectRender->object().SetActive(is_shown);
}

void AdventureOverlays::EndScript() {
    // Front effects themselves stay active. If the current preset still has an active one, the
    // next `PlayableUpdate` switches the camera on again.
    ShowEffects(false);
    for (const auto& image : VFXRender)
        image->object().SetActive(false);
    // Hide the emotion marks without removing them, because the next script may need them.
    for (const auto& marks : {Manpu, ParticleManpu})
        for (const auto& mark : marks->Children())
            mark->SetActive(false);
}

}
