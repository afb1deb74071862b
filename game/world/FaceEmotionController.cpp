/*
 * Samples the weight curves of the current expression at `current_time` and writes the weights to
 * the face mesh. SetBlendData picks the phase through `update_action`: ChangeUpdate plays the
 * transition in `blend_list`, then hands over to NormalUpdate, which plays `data_list`. Both
 * phases share `current_time`, so it returns to 0 between them.
 */
#include "game/world/FaceEmotionController.h"

#include "engine/render/Renderer.h"
#include "game/world/FacialDataList.h"

namespace solvane {

void FaceEmotionController::SetBlendData(const Battle::FacialDataList* in_data, bool in_loop, bool in_blend,
                                         float in_blend_time) {
    if (in_data) SetBlendData(in_data->list, in_data->GetFacialAnimEnd(), in_loop, in_blend, in_blend_time);
}

void FaceEmotionController::SetBlendData(Tracks in_data, float in_anim_end_time, bool in_loop, bool in_blend,
                                         float in_blend_time) {
    if (!in_data) return;
    blned_out_time = in_blend_time;
    is_loop = in_loop;
    current_time = 0;
    anim_end_time = in_anim_end_time;
    // Has to come before the assignment of `data_list`, which ClearBlendData sets to null.
    if (!in_blend) ClearBlendData();
    data_list = std::move(in_data);
    // Needs the new tracks and `blned_out_time`, as each curve leads from the weight now on the
    // face to the track's value at 0.
    if (in_blend) CreateBlnedData();
    update_action = in_blend ? &FaceEmotionController::ChangeUpdate : &FaceEmotionController::NormalUpdate;
}

void FaceEmotionController::RemoveBlendData(const Battle::FacialDataList* in_data) {
    if (in_data) RemoveBlendData(in_data->list);
}

void FaceEmotionController::RemoveBlendData(const Tracks& in_data) {
    if (IsBlendData(in_data)) ClearBlendData();
}

bool FaceEmotionController::IsBlendData(const Battle::FacialDataList* in_data) const {
    return in_data && IsBlendData(in_data->list);
}

void FaceEmotionController::ClearBlendData() {
    data_list = nullptr;
    for (int shape = 0; face && shape < face->BlendShapeCount(); ++shape)
        face->SetBlendShapeWeight(shape, 0);
}

void FaceEmotionController::PlayableUpdate(float in_delta_time) {
    // `update_action` is set wherever `data_list` gets tracks, so it isn't null past this check.
    if (!data_list || !enabled) return;
    (this->*update_action)();
    current_time += in_delta_time;
}

void FaceEmotionController::CreateBlnedData() {
    blend_list.clear();
    for (const Data& track : *data_list)
        if (HasShape(track))
            blend_list.push_back({.index = track.index,
                                  .blend = Curve::Linear(face->BlendShapeWeight(track.index),
                                                         track.blend.At(0), blned_out_time)});
}

void FaceEmotionController::ChangeUpdate() {
    // With 0.1 seconds and frames of 0.04, the transition shows 0, 0.04 and 0.08. The frame at
    // 0.12 only switches, and NormalUpdate begins in the next one.
    if (current_time <= blned_out_time) return Show(blend_list);
    current_time = 0;
    update_action = &FaceEmotionController::NormalUpdate;
}

void FaceEmotionController::NormalUpdate() {
    if (is_loop && current_time > anim_end_time) current_time = 0;
    Show(*data_list);
}

bool FaceEmotionController::HasShape(const Data& in_track) const {
    return face && in_track.index >= 0 && in_track.index < face->BlendShapeCount();
}

void FaceEmotionController::Show(const std::vector<Data>& in_tracks) {
    for (const Data& track : in_tracks)
        if (HasShape(track)) face->SetBlendShapeWeight(track.index, track.blend.At(current_time));
}

}
