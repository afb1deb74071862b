#pragma once

#include "engine/core/Curve.h"
#include "engine/core/Gradient.h"
#include "engine/render/Renderer.h"

namespace solvane {

// The light along a character's outline. Timed entries follow each other; looping ones that another
// interrupts wait on a stack and come back after it. Whoever has one steps it.
class CharacterLimLight {
public:
    struct Data {
        // The style type that this entry is for.
        int id = 0;
        int priority = 0;
        float time = 0;
        // All over one pass, from 0 to 1.
        Gradient color;
        Curve lim_power_curve, lim_gradation_curve, lim_chroma_curve;
        bool is_loop = true;
        // The preset that it was taken from.
        int lim_light_id = 0;
        FIELDS(Data, id, priority, time, color, lim_power_curve, lim_gradation_curve, lim_chroma_curve,
               is_loop, lim_light_id)
    };
    using DataRef = std::shared_ptr<const Data>;

    // All renderers share the block, which others may write to as well.
    void Init(std::shared_ptr<Properties> in_property_block, const std::vector<Ref<Renderer>>& in_renderers,
              float in_reset_blend_time);
    void SetDefaultLimData(DataRef in_data) { defalut_data = std::move(in_data); }
    // Starts an entry at once; false for none.
    bool ChangeLimData(DataRef in_data);
    void PlayableUpdate(float in_delta_time);
    // Fades to the resting entry.
    void ResetLimLight() { ResetLimLight(reset_blend_time); }
    void ResetLimLight(float in_blend_time) { BlendChangeLimLight(defalut_data, in_blend_time); }
    void RemoveLimLightData(int in_lim_light_id);
    // Whether a preset shows or waits; one that fades in does neither yet.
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
    // Interrupted entries, the most important last.
    std::vector<DataRef> stack_data_list;
    // The way from one entry to the next, while there is no current one.
    DataRef blend_data, next_data;
    float current_time = 0;
    // How far the entry has come, from 0 to 1.
    float blend_value = 0;
    float reset_blend_time = 0;
    std::shared_ptr<Properties> property_block;
};

}
