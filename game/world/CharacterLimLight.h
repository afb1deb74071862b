#pragma once

#include "engine/core/Curve.h"
#include "engine/core/Gradient.h"
#include "engine/render/Renderer.h"

namespace solvane {

// The rim light: a light along a character's outline. Each `Data` entry says how the light changes over time.
// If a looping entry is interrupted by an entry of another priority, the looping entry waits on a stack and
// is shown again afterwards. The owner calls PlayableUpdate.
class CharacterLimLight {
public:
    struct Data {
        // The style type of the characters for which this entry is used.
        int id = 0;
        int priority = 0;
        // Duration in seconds. With `is_loop`, the light then starts again from the beginning.
        float time = 0;
        // Colour, strength, softness and saturation of the light. All four run from 0 (the light's start) to
        // 1 (after `time` seconds).
        Gradient color;
        Curve lim_power_curve, lim_gradation_curve, lim_chroma_curve;
        bool is_loop = true;
        // Id of the preset that contains this entry.
        int lim_light_id = 0;
        FIELDS(Data, id, priority, time, color, lim_power_curve, lim_gradation_curve, lim_chroma_curve,
               is_loop, lim_light_id)
    };
    using DataRef = std::shared_ptr<const Data>;

    // All renderers share this property block, to which other code may write as well.
    void Init(std::shared_ptr<Properties> in_property_block, const std::vector<Ref<Renderer>>& in_renderers,
              float in_reset_blend_time);
    void SetDefaultLimData(DataRef in_data) { defalut_data = std::move(in_data); }
    // Switches to the light settings `in_data` at once, without a fade. Returns false if `in_data` is null.
    bool ChangeLimData(DataRef in_data);
    void PlayableUpdate(float in_delta_time);
    // Fades to the default light settings.
    void ResetLimLight() { ResetLimLight(reset_blend_time); }
    void ResetLimLight(float in_blend_time) { BlendChangeLimLight(defalut_data, in_blend_time); }
    void RemoveLimLightData(int in_lim_light_id);
    // Returns true if the light with this id is fully shown, or waits on the stack to be shown again. Returns
    // false while the light fades in.
    bool IsLimLightData(int in_lim_light_id) const;
    void Release();

private:
    void BlendChangeLimLight(DataRef in_data, float in_blend_time);
    bool BlendToStacked();
    void LimLightUpdate(float in_delta_time);
    void BlendUpdate(float in_delta_time);
    void Advance(const Data& in_data, float in_delta_time);
    void SetMaterialPropertyBlock(const Data& in_data, float in_value);

    DataRef defalut_data, current_data;
    // Light settings that have been replaced for a time, sorted by priority. When the current light ends, the
    // settings with the highest priority return.
    std::vector<DataRef> stack_data_list;
    // During a transition to `next_data`, `blend_data` describes the fade, and `current_data` is null.
    DataRef blend_data, next_data;
    float current_time = 0;
    // The position on the curves of `current_data` (during a transition: of `blend_data`), from 0 to 1.
    float blend_value = 0;
    float reset_blend_time = 0;
    std::shared_ptr<Properties> property_block;
};

}
