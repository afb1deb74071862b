#pragma once

#include "engine/audio/LipSync.h"
#include "game/core/SoundManager.h"
#include "game/world/Cycler.h"

namespace solvane {

// Speaks the system voices of a character who stands and talks, and moves his lips. It counts how long a
// voice takes, so that whoever has one, and steps it, hears of the end. Without any voice each line takes a
// while all the same, for the player to read it.
class VoicePlayer final : public Object {
public:
    explicit VoicePlayer(int in_another_character_id) : _another_character_id(in_another_character_id) {}

    // Voices are played by the order in which they were loaded. A row that is missing is silent.
    void Load(int in_system_voice_id);
    // One of several, which belongs to one of the costumes if there is such a voice.
    void Load(SoundManager::SystemVoiceType in_system_voice_type, std::vector<int> in_costume_id_array = {});
    // Once the voices are loaded.
    void SetLipSyncComponent(const SceneObject& in_model);
    void Play(int in_index, Callback<> in_on_finished_event = {});
    // Closes the mouth. Nobody hears of the end.
    void Stop();
    void Update(float in_delta_time) { _voice_timer.Update(in_delta_time); }
    bool IsPlaying() const { return _voice_timer.IsActive(); }
    // Its lines are only there to be read.
    bool IsMute() const { return !_face; }
    // To its very end, which the whole seconds miss.
    bool IsHeard() const;
    // Gives back the voices, for good.
    void Unload();

private:
    struct Data {
        std::string acb_name, cue_name;

        bool IsValid() const { return !acb_name.empty() && !cue_name.empty(); }
    };
    void Add(Data in_data);
    int Seconds(const Data& in_data) const;
    void OnDestroyed() override { Unload(); }

    const int _another_character_id;
    std::vector<Data> _data_list;
    // None until the lips can follow a voice.
    Ref<SceneObject> _face;
    Ref<LipSync> _lips_deformer;
    Cycler _voice_timer;
};

}
