#pragma once

#include "engine/core/Object.h"
#include "game/world/Cycler.h"
#include "game/world/FaceEmotionController.h"

namespace solvane {

namespace Battle {
struct CharacterFacialData;
}

// Shows the expressions of a character who stands and talks, by their ids. Whoever has one steps it. Without
// data of the character the face stays as it is.
class FacialBlender final : public Object {
public:
    FacialBlender(const SceneObject& in_model, const Battle::CharacterFacialData* in_character_facial_data,
                  const std::vector<int>& in_face_id_list);

    // The event comes after so many seconds, or at once.
    void Play(int in_face_id, int in_duration = 0, Callback<> in_finished_event = {});
    // Over and over, until another one.
    void Loop(int in_face_id) { Show(in_face_id, true); }
    void Update(float in_delta_time);
    // Back to a calm face.
    void Stop();

private:
    struct FacialData {
        int _face_id;
        // None when there is no such expression.
        FaceEmotionController::Tracks _data_array;
        // In seconds.
        float _end;
    };
    void Show(int in_face_id, bool in_loop);

    FaceEmotionController _face_emotion_controller;
    std::vector<FacialData> _facial_data_list;
    Cycler _facial_timer;
};

}
