/*
 * Resolves the given face ids to tracks once, at construction, and later plays them by id. Show
 * hands the tracks to the emotion controller, and Play also arranges the caller's callback,
 * through the timer if there is a duration. Update advances both timer and face.
 */
#include "game/world/FacialBlender.h"

#include "engine/render/Renderer.h"
#include "game/world/FacialDataList.h"
#include "game/world/ModelGenerator.h"

namespace solvane {

FacialBlender::FacialBlender(const SceneObject& in_model,
                             const Battle::CharacterFacialData* in_character_facial_data,
                             const std::vector<int>& in_face_id_list) {
    // Without data, the list stays empty, so Show finds no id and does nothing.
    if (!in_character_facial_data) {
        log::Info("Battle.CharacterFacialDataが見つかりませんでした。");
        return;
    }
    _face_emotion_controller.Initialized(ModelGenerator::FindFaceMesh(in_model));
    const auto& all = in_character_facial_data->data;
    for (int face_id : in_face_id_list) {
        const auto found = std::ranges::find(all, face_id, &Battle::FacialData::id);
        if (found == all.end()) log::Info("Battle.FacialDataが見つかりませんでした。 facial_id: {}", face_id);
        // An id without data is kept with null tracks, which Show skips, leaving the previous
        // expression in place.
        if (found == all.end())
            _facial_data_list.push_back({face_id, nullptr, 0});
        else
            _facial_data_list.push_back(
                {face_id, found->Face_data.list, found->Face_data.GetFacialAnimEnd()});
    }
}

void FacialBlender::Show(int in_face_id, bool in_loop) {
    constexpr float blend_seconds = 0.1f;
    const auto face = std::ranges::find(_facial_data_list, in_face_id, &FacialData::_face_id);
    if (face != _facial_data_list.end() && face->_data_array)
        _face_emotion_controller.SetBlendData(face->_data_array, face->_end, in_loop, true, blend_seconds);
}

void FacialBlender::Play(int in_face_id, int in_duration, Callback<> in_finished_event) {
    Show(in_face_id, false);
    if (in_duration > 0) return _facial_timer.SetStart(float(in_duration), std::move(in_finished_event));
    // The timer of an earlier Play may still be active, so it has to lose its callback, or it
    // would go on calling it.
    _facial_timer.SetFinishedEvent(nullptr);
    in_finished_event();
}

void FacialBlender::Update(float in_delta_time) {
    _facial_timer.Update(in_delta_time);
    _face_emotion_controller.PlayableUpdate(in_delta_time);
}

void FacialBlender::Stop() {
    _facial_timer.Stop();
    _face_emotion_controller.ClearBlendData();
}

}
