/*
 * Writes an animated light into a shared property block. Either `current_data` plays or
 * `blend_data` fades towards `next_data`, and PlayableUpdate advances whichever is set. Entries
 * that end or are removed give way to the top of the stack or to the default, both through
 * BlendChangeLimLight. Init has to run before a light is set, because every write goes through
 * `property_block`.
 */
#include "game/world/CharacterLimLight.h"

namespace solvane {

void CharacterLimLight::Init(std::shared_ptr<Properties> in_property_block,
                             const std::vector<Ref<Renderer>>& in_renderers, float in_reset_blend_time) {
    property_block = std::move(in_property_block);
    reset_blend_time = in_reset_blend_time;
    for (const Ref<Renderer>& renderer : in_renderers)
        if (renderer) renderer->properties = property_block;
}

void CharacterLimLight::Release() {
    // With both current and blend data cleared, a later PlayableUpdate does nothing and so never
    // touches the null property block.
    defalut_data = current_data = blend_data = next_data = nullptr;
    stack_data_list.clear();
    property_block = nullptr;
}

void CharacterLimLight::PlayableUpdate(float in_delta_time) {
    if (current_data)
        LimLightUpdate(in_delta_time);
    else if (blend_data)
        BlendUpdate(in_delta_time);
}

bool CharacterLimLight::ChangeLimData(DataRef in_data) {
    if (!in_data) return false;
    // Only a looping entry is kept for later. A one-shot entry, or a loop of the same priority, is
    // simply replaced. The search keeps an entry from being stacked twice.
    if (current_data && current_data->is_loop && current_data->priority != in_data->priority &&
        std::ranges::find(stack_data_list, current_data) == stack_data_list.end()) {
        stack_data_list.push_back(current_data);
        // Ascending order puts the highest priority at the back, where BlendToStacked takes it: 1
        // and 5 plus a new 3 become 1, 3, 5, and 5 returns first. Among equal priorities, the one
        // stacked last returns first.
        std::ranges::stable_sort(stack_data_list, {}, [](const DataRef& data) { return data->priority; });
    }
    current_data = std::move(in_data);
    blend_data = next_data = nullptr;
    current_time = 0;
    SetMaterialPropertyBlock(*current_data, 0);
    return true;
}

void CharacterLimLight::RemoveLimLightData(int in_lim_light_id) {
    std::erase_if(stack_data_list,
                  [&](const DataRef& data) { return data->lim_light_id == in_lim_light_id; });
    if (BlendToStacked()) return;
    // During a fade `current_data` is null, so the entry being faded in counts as the one shown.
    const DataRef& shown = current_data ? current_data : next_data;
    if (shown && shown->lim_light_id == in_lim_light_id) ResetLimLight();
}

bool CharacterLimLight::IsLimLightData(int in_lim_light_id) const {
    auto fits = [&](const DataRef& data) { return data && data->lim_light_id == in_lim_light_id; };
    return fits(current_data) || std::ranges::any_of(stack_data_list, fits);
}

bool CharacterLimLight::BlendToStacked() {
    if (stack_data_list.empty()) return false;
    DataRef top = std::move(stack_data_list.back());
    stack_data_list.pop_back();
    BlendChangeLimLight(std::move(top), reset_blend_time);
    return true;
}

void CharacterLimLight::BlendChangeLimLight(DataRef in_data, float in_blend_time) {
    // If no default is set, ResetLimLight ends here, and a finished one-shot entry keeps its last
    // written values.
    if (!in_data) return;
    // Without a current entry, as during another fade, the target also serves as the starting
    // point.
    const Data &from = current_data ? *current_data : *in_data, &to = *in_data;
    auto line = [&](Curve Data::* curve) {
        return Curve::Linear((from.*curve).At(blend_value), (to.*curve).At(0));
    };
    blend_data = std::make_shared<Data>(Data{.priority = to.priority,
                                             .time = in_blend_time,
                                             .color = Gradient::Between(from.color.At(1), to.color.At(0)),
                                             .lim_power_curve = line(&Data::lim_power_curve),
                                             .lim_gradation_curve = line(&Data::lim_gradation_curve),
                                             .lim_chroma_curve = line(&Data::lim_chroma_curve),
                                             .is_loop = false});
    next_data = std::move(in_data);
    current_data = nullptr;
    current_time = 0;
}

void CharacterLimLight::LimLightUpdate(float in_delta_time) {
    // The end is tested before advancing, so position 1 is written and stays for one update before
    // a loop restarts. The restart drops the overshoot: a 1 s loop that reached 1.2 s continues
    // from 0, not 0.2.
    if (current_time >= current_data->time) {
        if (!current_data->is_loop) {
            if (!BlendToStacked()) ResetLimLight();
            return;
        }
        current_time = 0;
    }
    Advance(*current_data, in_delta_time);
}

void CharacterLimLight::BlendUpdate(float in_delta_time) {
    // A fade of zero length ends here on its first update. The update that ends a fade writes
    // nothing; the new entry is first written by the next one.
    if (current_time < blend_data->time) return Advance(*blend_data, in_delta_time);
    current_data = std::exchange(next_data, nullptr);
    blend_data = nullptr;
    current_time = 0;
}

void CharacterLimLight::Advance(const Data& in_data, float in_delta_time) {
    current_time += in_delta_time;
    // An entry without a duration is shown at its end position, which avoids a division by zero.
    // Otherwise 0.5 s of a 2 s entry gives 0.25.
    SetMaterialPropertyBlock(in_data, in_data.time > 0 ? std::min(current_time / in_data.time, 1.0f) : 1);
}

void CharacterLimLight::SetMaterialPropertyBlock(const Data& in_data, float in_value) {
    static const uint32_t color = NameHash("_LimColor"), power = NameHash("_LimPower"),
                          gradation = NameHash("_LimGradation"), chroma = NameHash("_LimChroma");
    blend_value = in_value;
    property_block->SetColor(color, in_data.color.At(in_value));
    property_block->SetFloat(power, in_data.lim_power_curve.At(in_value));
    property_block->SetFloat(gradation, in_data.lim_gradation_curve.At(in_value));
    property_block->SetFloat(chroma, in_data.lim_chroma_curve.At(in_value));
}

}
