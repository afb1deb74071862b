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
        // Its weight over the seconds.
        Curve blend;
        FIELDS(Data, name, index, blend)
    };
    // An expression is known by its list: who started one stops or asks after it with the same.
    using Tracks = std::shared_ptr<const std::vector<Data>>;

    void Initialized(Ref<SkinnedMeshRenderer> in_face) { face = std::move(in_face); }
    const Ref<SkinnedMeshRenderer>& GetFace() const { return face; }
    // With a blend the face changes gently; without one all its other shapes fall back first.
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
    // Somebody else may move the face for a while.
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
    // Leads from what the face showed before to the start of the tracks.
    std::vector<Data> blend_list;
    void (FaceEmotionController::*update_action)() = nullptr;
};

}
