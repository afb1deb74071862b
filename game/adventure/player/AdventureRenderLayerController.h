#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Shows the characters in front of a background picture, on several layers that can be faded one by one.
class AdventureRenderLayerController final : public StoryPart, public RecordHandler<ScriptRendererInfo> {
public:
    struct RenderTextureCamera {
        // The parent of the layer's characters. The layer's camera sees nothing else.
        Ref<SceneObject> modelPivot;
        Ref<Camera> camera;
        Ref<Image> rawImage;
    };
    // Set by the scene.
    std::vector<RenderTextureCamera> renderLayers;

    // Sets a layer's alpha at once. Does nothing if there is no such layer.
    void SetRenderAlpha(int id, float alpha);

    void Begin(const AdventureScriptBlock& block) override;
    void Execute(std::shared_ptr<const ScriptRendererInfo> record) override;
    void PlayableUpdate(float in_delta_time) override;
    void Finish() override;
    void End() override;

protected:
    void OnCreate() override { End(); }

private:
    struct Fade {
        std::shared_ptr<const ScriptRendererInfo> record;
        float start = 0;
        float time = 0;
    };
    static void Show(const RenderTextureCamera& layer, bool is_shown);

    std::vector<Fade> changeAlphaList;
};

}
