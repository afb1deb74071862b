/*
 * Outlines an object by adding one shared additive material to the renderers in its hierarchy,
 * which is removed by identity so that their own materials stay as they are.
 */
#include "game/battle/ui/TargetOutlineComponent.h"

#include "engine/render/Renderer.h"

namespace solvane {

void TargetOutlineComponent::Attach(Ref<SceneObject> in_object, const OutlineData& in_data) {
    // Attaching the same object again ignores `in_data`; only ChangeOutline changes the style of a
    // current outline.
    if (in_object && in_object == parent) return;
    Detach();
    parent = std::move(in_object);
    if (parent) ChangeOutline(in_data);
}

void TargetOutlineComponent::ChangeOutline(const OutlineData& in_data) {
    if (!parent) return;
    if (!outline) {
        outline = std::make_shared<Material>(Color(0, 0, 0, 1), Material::Blend::Additive);
        for (const auto& renderer : parent->GetAllInChildren<Renderer>())
            renderer->materials.push_back(outline);
    }
    outline->queue = in_data.render_queue;
    outline->SetColor("_LimColor", in_data.outline_color);
    outline->SetFloat("_LimPower", 1);
    outline->SetFloat("_LimGradation", in_data.outline_width);
}

void TargetOutlineComponent::Detach() {
    if (parent)
        for (const auto& renderer : parent->GetAllInChildren<Renderer>(true))
            std::erase(renderer->materials, outline);
    // Clear both together: ChangeOutline adds the material to renderers only while `outline` is
    // null.
    parent = nullptr;
    outline = nullptr;
}

}
