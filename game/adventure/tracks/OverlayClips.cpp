/*
 * Shows pictures, marks and effects on top of the story, mostly by passing a clip's values to the
 * story's player objects, which are looked up again on each call. If such an object isn't there,
 * the clip does nothing, except that an opacity change then goes to the image bound to the track.
 * Picture clips share the images of AdventureOverlays, so a clip that fades out works on whatever
 * an earlier clip left there.
 */
#include "game/adventure/tracks/OverlayClips.h"

#include "engine/render/Particles.h"
#include "game/adventure/player/AdventureOverlays.h"
#include "game/adventure/player/AdventurePictures.h"
#include "game/adventure/player/AdventureRenderLayerController.h"
#include "game/core/UIManager.h"

namespace solvane {

// Pictures

Image* AdvPlayableClip_PostProcessingImage::VFXRender() const {
    const auto overlays = StoryPart<AdventureOverlays>();
    if (!overlays) return nullptr;
    // An index outside the list selects image 0. With three images, both -1 and 3 do so.
    const bool is_known = renderSelect > 0 && renderSelect < int(overlays->VFXRender.size());
    return overlays->VFXRender[is_known ? size_t(renderSelect) : 0].Get();
}

void AdvPlayableClip_PostProcessingImage::OnBegin(const Ref<Object>&) {
    Image* image = VFXRender();
    if (!image) return;
    if (!fadeOut) {
        image->sprite = sprite;
        image->color = color;
        image->fit = imageType;
        image->object().SetActive(true);
    }
    // Keeps the opacity from which the fade is calculated. Scaling the image's current value in
    // each step would add up the reductions. A picture of opacity 0.5 has 0.25 halfway through
    // either fade.
    fadeAlpha = image->color.a;
}

void AdvPlayableClip_PostProcessingImage::OnStep(const Ref<Object>&, float time) {
    Image* image = VFXRender();
    if (!image || (!fadeIn && !fadeOut)) return;
    image->color.a = fadeAlpha * (fadeIn ? time / length : 1 - time / length);
}

void AdvPlayableClip_PostProcessingImage::OnEnd(const Ref<Object>&) {
    // Only a fade-out hides the image; after other clips the picture stays.
    if (Image* image = fadeOut ? VFXRender() : nullptr) image->object().SetActive(false);
}

void AdvPlayableClip_RenderAlphaChange::OnStep(const Ref<Object>& target, float time) {
    // The division by 255 comes after the blend in floating point: halfway from 0 to 255 the
    // result is 127.5 / 255 = 0.5.
    const float alpha = glm::mix(float(startAlpha), float(endAlpha), time / length) / 255;
    if (const auto layers = StoryPart<AdventureRenderLayerController>())
        layers->SetRenderAlpha(id, alpha);
    else if (const auto image = target.As<Image>())
        image->color.a = alpha;
}

void AdvPlayableClip_Still::OnBegin(const Ref<Object>&) {
    const auto still = std::make_shared<ScriptStillInfo>();
    still->adventureStillMasterID = adventureStillMasterID;
    if (const auto pictures = StoryPart<AdventurePictures>()) pictures->Execute(still);
}

void AdvPlayableClip_Fade::OnBegin(const Ref<Object>&) {
    const auto ui = UIManager::instance();
    // A skipped fade is still requested, but with no duration.
    const float seconds = IsSkipped() ? 0 : length;
    if (!ui) return;
    if (is_out)
        ui->FadeOut(color, seconds);
    else
        ui->FadeIn(color, seconds);
}

// Effects and marks

void AdvPlayableClip_FrontEffectActive::OnStep(const Ref<Object>&, float) {
    if (const auto overlays = StoryPart<AdventureOverlays>()) overlays->ShowFrontEffect(index, active);
}

void AdvPlayableClip_UIObjectActive::Step(SceneObject& mark, float) {
    const auto overlays = StoryPart<AdventureOverlays>();
    if (!overlays) return;
    const bool is_particles = mark.GetInChildren<ParticleSystem>(true) != nullptr;
    const auto& parent = is_particles ? overlays->ParticleManpu : overlays->Manpu;
    // This runs in each step, so the parent is compared first to avoid attaching the mark again
    // every time.
    if (mark.Parent() != parent.Get()) mark.SetParent(parent.Get(), !is_particles);
    GetAllChildrenRecursive(mark);
}

void AdvPlayableClip_UIObjectActive::GetAllChildrenRecursive(SceneObject& parent) const {
    for (const auto& child : parent.Children()) {
        const auto particles = child->Get<ParticleSystem>();
        if (isManpuTransparency && particles) {
            particles->properties = std::make_shared<Properties>();
            particles->properties->SetFloat("_Alpha", 0);
        }
        // Objects with children are only passed through. Position and scale go to the leaves, but
        // with `isManpuTransparency` only to leaves that have particles.
        if (!child->Children().empty()) {
            GetAllChildrenRecursive(*child);
        } else if (!isManpuTransparency || particles) {
            // A leaf with a Rect takes the position as it is; for others it is scaled by
            // `AdventureOverlays::pixel`.
            if (Rect* rect = Rect::Of(*child))
                rect->position = localPosition;
            else
                child->transform.SetLocalPosition(glm::vec3(localPosition, 0) * AdventureOverlays::pixel);
            child->transform.SetLocalScale(localScale);
        }
    }
}

}
