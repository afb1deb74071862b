#pragma once

#include "engine/core/Curve.h"

namespace engine {
class SkinnedMeshRenderer;
}

namespace solvane {

namespace Battle {
struct FacialDataList;
}

// Plays expressions on a face: the weights of its blend shapes over time. Whoever has one steps it.
class FaceEmotionController {
public:
    struct Data {
        std::string name;
        // Of the blend shape.
        int index = 0;
        Curve blend;
        FIELDS(Data, name, index, blend)
    };
    // An expression is known by its list: who started one stops or asks after it with the same.
    using Tracks = std::shared_ptr<const std::vector<Data>>;

    void Initialized(Ref<SkinnedMeshRenderer> in_face);
    const Ref<SkinnedMeshRenderer>& GetFace() const { return face; }
    void SetBlendData(const Battle::FacialDataList* in_data, bool in_loop, bool in_blend,
                      float in_blend_time);
    void SetBlendData(Tracks in_data, float in_anim_end_time, bool in_loop, bool in_blend,
                      float in_blend_time);
    void RemoveBlendData(const Battle::FacialDataList* in_data);
    void RemoveBlendData(const Tracks& in_data);
    bool IsBlendData(const Battle::FacialDataList* in_data) const;
    bool IsBlendData(const Tracks& in_data) const;
    void ClearBlendData();
    void SetBlendTime(float in_time) { blned_out_time = in_time; }
    void PlayableUpdate(float in_delta_time);

private:
    Ref<SkinnedMeshRenderer> face;
    Tracks data_list;
    int blend_shape_count = 0;
    float current_time = 0;
    float anim_end_time = 0;
    bool is_loop = false;
    float blned_out_time = 0.1f;
    std::vector<Data> blend_list;
    void (FaceEmotionController::*update_action)() = nullptr;
};

}
