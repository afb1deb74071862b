#pragma once

#include "engine/core/Curve.h"

namespace engine {
class SkinnedMeshRenderer;
}

namespace solvane {

namespace Battle {
struct FacialDataList;
}

// Plays facial expressions, which are weights of blend shapes over time. The owner calls PlayableUpdate.
class FaceEmotionController {
public:
    struct Data {
        std::string name;
        // Index of the blend shape.
        int index = 0;
        // Weight of the blend shape over time, in seconds.
        Curve blend;
        FIELDS(Data, name, index, blend)
    };
    // The blend shapes of an expression. The pointer identifies the expression: RemoveBlendData and
    // IsBlendData need the pointer that was given to SetBlendData.
    using Tracks = std::shared_ptr<const std::vector<Data>>;

    void Initialized(Ref<SkinnedMeshRenderer> in_face) { face = std::move(in_face); }
    const Ref<SkinnedMeshRenderer>& GetFace() const { return face; }
    // Shows an expression. With `in_blend`, the face changes to the expression within `in_blend_time`
    // seconds. Otherwise all blend shapes are reset first, and the expression begins at once.
    void SetBlendData(const Battle::FacialDataList* in_data, bool in_loop, bool in_blend,
                      float in_blend_time);
    void SetBlendData(Tracks in_data, float in_anim_end_time, bool in_loop, bool in_blend,
                      float in_blend_time);
    void RemoveBlendData(const Battle::FacialDataList* in_data);
    void RemoveBlendData(const Tracks& in_data);
    bool IsBlendData(const Battle::FacialDataList* in_data) const;
    bool IsBlendData(const Tracks& in_data) const { return in_data && data_list == in_data; }
    void ClearBlendData();
    void SetBlendTime(float in_time) { blned_out_time = in_time; }
    // Disable the controller while other code moves the face.
    void SetEnabled(bool in_enabled) { enabled = in_enabled; }
    void PlayableUpdate(float in_delta_time);

private:
    void CreateBlnedData();
    void ChangeUpdate();
    void NormalUpdate();
    bool HasShape(const Data& in_track) const;
    void Show(const std::vector<Data>& in_tracks);

    Ref<SkinnedMeshRenderer> face;
    Tracks data_list;
    float current_time = 0;
    float anim_end_time = 0;
    bool is_loop = false, enabled = true;
    float blned_out_time = 0.1f;
    // The transition from what the face showed before to the start of `data_list`.
    std::vector<Data> blend_list;
    void (FaceEmotionController::*update_action)() = nullptr;
};

}
