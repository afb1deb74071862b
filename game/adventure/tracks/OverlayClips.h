#pragma once

#include "engine/ui/Graphic.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

// What a sequence lays over the picture of a story.
namespace solvane {

// Lays a picture over everything, until a clip that fades it out.
class AdvPlayableClip_PostProcessingImage final : public AdvPlayableClip_Base {
public:
    using Track = AdvTrackAssetVFX;
    // One of three places, which lie over each other.
    int renderSelect = 0;
    Sprite sprite;
    Color color = {1, 1, 1, 128 / 255.0f};
    PictureFit imageType{};
    // In the time of the clip. One that only fades out takes what is there.
    bool fadeIn = false, fadeOut = false;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;
    void OnEnd(const Ref<Object>& target) override;

private:
    Image* VFXRender() const;
    float fadeAlpha = 0;
};

// Lets a layer of the characters before a picture show more or less in the time of the clip, and from then
// on. Outside of a story it is the image that the track is bound to.
class AdvPlayableClip_RenderAlphaChange : public AdvPlayableClip_Base {
public:
    using Track = AdvTrackRenderControll;
    int id = 0;
    // From 0 to 255.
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

// Shows one of the preset's effects before the camera, or hides it.
class AdvPlayableClip_FrontEffectActive final : public AdvPlayableClip_Base {
public:
    int index = 0;
    bool active = false;

protected:
    void OnStep(const Ref<Object>& target, float time) override;
};

// Hangs a thing of the preset over the picture meanwhile, such as the mark of a feeling.
class AdvPlayableClip_UIObjectActive final : public AdvPlayableClip_On<AdvTrackObjectControll> {
public:
    // Of its innermost parts.
    glm::vec2 localPosition = {0, 0};
    glm::vec3 localScale = {1, 1, 1};
    // Its particles are not to be seen.
    bool isManpuTransparency = false;

protected:
    void Begin(SceneObject& mark) override { mark.SetActive(true); }
    void Step(SceneObject& mark, float time) override;
    void End(SceneObject& mark) override { mark.SetActive(false); }

private:
    void GetAllChildrenRecursive(SceneObject& parent) const;
};

// Covers the screen with a colour, or uncovers it.
class AdvPlayableClip_Fade final : public AdvPlayableClip_Base {
public:
    bool is_out = false;
    Color color = {0, 0, 0, 1};

protected:
    void OnBegin(const Ref<Object>& target) override;
};

// Shows a picture in place of everything, to the end of the block.
class AdvPlayableClip_Still final : public AdvPlayableClip_Base {
public:
    int adventureStillMasterID = 0;

protected:
    void OnBegin(const Ref<Object>& target) override;
};

}
