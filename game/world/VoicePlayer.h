#pragma once

#include "engine/audio/LipSync.h"
#include "game/core/SoundManager.h"
#include "game/world/Cycler.h"

namespace solvane {

// Plays the lines that a character speaks in menus, and moves the lips. The owner calls Update. If the
// character has no voice, each line lasts a few seconds, so that the player can read the text.
class VoicePlayer final : public Object {
public:
    explicit VoicePlayer(int in_another_character_id) : _another_character_id(in_another_character_id) {}

    // Adds a voice. Play takes the voice's index, in the order in which the voices were added. If there is no
    // row with this id, the voice is silent.
    void Load(int in_system_voice_id);
    // Adds one of the character's voices of this type, if possible a voice that belongs to one of the
    // costumes.
    void Load(SoundManager::SystemVoiceType in_system_voice_type, std::vector<int> in_costume_id_array = {});
    // Sets the face that speaks. Call this after adding voices; without it, all lines are silent.
    void SetLipSyncComponent(const SceneObject& in_model);
    void Play(int in_index, Callback<> in_on_finished_event = {});
    // Stops only the lips: the sound plays on. The callback that was given to Play isn't called.
    void Stop();
    void Update(float in_delta_time) { _voice_timer.Update(in_delta_time); }
    bool IsPlaying() const { return _voice_timer.IsActive(); }
    // Whether lines have no voice and can only be read.
    bool IsMute() const { return !_face; }
    // Whether the voice can still be heard. IsPlaying may be false earlier, as it counts whole seconds.
    bool IsHeard() const;
    // Unloads all voices, and stops the one that is heard.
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
    // Null until SetLipSyncComponent has found a face. It only looks for one if there is a voice.
    Ref<SceneObject> _face;
    Ref<LipSync> _lips_deformer;
    Cycler _voice_timer;
};

}
