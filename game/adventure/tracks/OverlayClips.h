#pragma once

#include "engine/ui/Graphic.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

// Clips that show pictures, effects and marks over the story.
namespace solvane {

// Shows a picture over the whole screen until another clip with `fadeOut` removes it.
class AdvPlayableClip_PostProcessingImage final : public AdvPlayableClip_Base {
public:
    using Track = AdvTrackAssetVFX;
    // Index of one of the three images that fill the screen. The image with the highest index is on top.
    int renderSelect = 0;
    Sprite sprite;
    Color color = {1, 1, 1, 128 / 255.0f};
    PictureFit imageType{};
    // Fade in or out over the length of the clip. A clip with `fadeOut` sets no picture, but fades out the
    // current picture.
    bool fadeIn = false, fadeOut = false;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;
    void OnEnd(const Ref<Object>& target) override;

private:
    Image* VFXRender() const;
    float fadeAlpha = 0;
};

// In a story, fades the characters on the layer `id` of AdventureRenderLayerController. In a sequence that
// plays without a story, fades the image to which the track is bound. The opacity remains after the clip.
class AdvPlayableClip_RenderAlphaChange : public AdvPlayableClip_Base {
public:
    using Track = AdvTrackRenderControll;
    int id = 0;
    // Opacity from 0 to 255.
    int startAlpha = 0, endAlpha = 0;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};
struct AdvPlayableClip_RenderIn final : AdvPlayableClip_RenderAlphaChange {
    AdvPlayableClip_RenderIn() { endAlpha = 255; }
};
struct AdvPlayableClip_RenderOut final : AdvPlayableClip_RenderAlphaChange {
    AdvPlayableClip_RenderOut() { startAlpha = 255; }
};

// Shows or hides an effect in front of the camera.
class AdvPlayableClip_FrontEffectActive final : public AdvPlayableClip_Base {
public:
    // The effect's index in `AdventurePresetItemGroup::frontEffectItemGroup`.
    int index = 0;
    bool active = false;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

// During the clip, shows a prop in front of the scene, such as a mark for an emotion ("manpu") or confetti.
class AdvPlayableClip_UIObjectActive final : public AdvPlayableClip_On<AdvTrackObjectControll> {
public:
    // Position and scale of the prop's visible parts (leaf objects).
    glm::vec2 localPosition = {0, 0};
    glm::vec3 localScale = {1, 1, 1};
    // Makes the prop's particles invisible in every frame of the clip.
    bool isManpuTransparency = false;

protected:
    void Begin(SceneObject& mark) override { mark.SetActive(true); }
    void Step(SceneObject& mark, float time) override;
    void End(SceneObject& mark) override { mark.SetActive(false); }

private:
    void GetAllChildrenRecursive(SceneObject& parent) const;
};

// Fades the screen out to a colour, or in again.
class AdvPlayableClip_Fade final : public AdvPlayableClip_Base {
public:
    bool is_out = false;
    Color color = {0, 0, 0, 1};

protected:
    void OnBegin(const Ref<Object>& target) override;
};

// Covers the scene with an image until the next block of the story's script begins.
class AdvPlayableClip_Still final : public AdvPlayableClip_Base {
public:
    int adventureStillMasterID = 0;

protected:
    void OnBegin(const Ref<Object>& target) override;
};

}
