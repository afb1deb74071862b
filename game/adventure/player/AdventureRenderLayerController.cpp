/*
 * Switches the layers on or off for each block, and fades them over time. `Execute` turns a record
 * into a `Fade`, `PlayableUpdate` advances the fades, and `Finish` completes them with an infinite
 * time step.
 */
#include "game/adventure/player/AdventureRenderLayerController.h"

namespace solvane {

void AdventureRenderLayerController::Show(const RenderTextureCamera& layer, bool is_shown) {
    layer.camera->object().SetActive(is_shown);
    layer.rawImage->object().SetActive(is_shown);
}

void AdventureRenderLayerController::Begin(const AdventureScriptBlock& block) {
    // The pivots are checked only here, so a layer's characters must be in place before the block
    // begins.
    for (const auto& layer : renderLayers)
        Show(layer, block.HasBackground() && !layer.modelPivot->Children().empty());
}

void AdventureRenderLayerController::SetRenderAlpha(int id, float alpha) {
    if (id >= 0 && id < int(renderLayers.size())) renderLayers[size_t(id)].rawImage->color.a = alpha;
}

void AdventureRenderLayerController::Execute(std::shared_ptr<const ScriptRendererInfo> record) {
    // For an unknown ID, `at` throws before a fade is added.
    const float now = renderLayers.at(size_t(record->id)).rawImage->color.a;
    const float start = record->startinfo.isActive ? record->startinfo.alpha : now;
    SetRenderAlpha(record->id, start);
    changeAlphaList.push_back({std::move(record), start});
}

void AdventureRenderLayerController::PlayableUpdate(float in_delta_time) {
    for (Fade& fade : changeAlphaList) {
        fade.time += in_delta_time;
        const float whole = fade.record->executeTime;
        // Fading from 1 to 0 in 2 s, `part` is 0.25 after 0.5 s, which gives alpha 0.75. The
        // comparison also avoids a division when the length is 0 or `time` is infinite.
        const float part = fade.time < whole ? fade.time / whole : 1;
        SetRenderAlpha(fade.record->id, glm::mix(fade.start, fade.record->alpha, part));
    }
    std::erase_if(changeAlphaList, [](const Fade& fade) { return fade.time >= fade.record->executeTime; });
}

void AdventureRenderLayerController::Finish() { PlayableUpdate(std::numeric_limits<float>::infinity()); }

void AdventureRenderLayerController::End() {
    changeAlphaList.clear();
    for (const auto& layer : renderLayers) {
        // A faded layer keeps its last alpha, so reset it for the next story.
        layer.rawImage->color.a = 1;
        Show(layer, false);
    }
}

}
