#pragma once

#include "engine/core/Object.h"
#include "game/world/Cycler.h"
#include "game/world/FaceEmotionController.h"

namespace solvane {

namespace Battle {
struct CharacterFacialData;
}

// Shows facial expressions of a character by their ids. The owner calls Update. Without facial data of the
// character, the face stays as it is.
class FacialBlender final : public Object {
public:
    FacialBlender(const SceneObject& in_model, const Battle::CharacterFacialData* in_character_facial_data,
                  const std::vector<int>& in_face_id_list);

    // Shows the expression once. Despite its name, `in_finished_event` is called repeatedly: every
    // `in_duration` seconds until the next Play or Stop. If `in_duration` is 0, the event is called
    // immediately, and only once.
    void Play(int in_face_id, int in_duration = 0, Callback<> in_finished_event = {});
    // Repeats the expression until another one is shown.
    void Loop(int in_face_id) { Show(in_face_id, true); }
    void Update(float in_delta_time);
    // Returns to the neutral face.
    void Stop();

private:
    struct FacialData {
        int _face_id;
        // Null if the character has no such expression.
        FaceEmotionController::Tracks _data_array;
        // Length of the expression's animation in seconds.
        float _end;
    };
    void Show(int in_face_id, bool in_loop);

    FaceEmotionController _face_emotion_controller;
    std::vector<FacialData> _facial_data_list;
    Cycler _facial_timer;
};

}
