/*
 * Keeps a list of voices, plays one of them on the model's face and times how long the line lasts.
 * Voices are added first, then the face is looked for, then Play can be heard. The timer, not the
 * sound, decides when a line is over and calls the callback. Unload returns the object to its
 * empty state.
 */
#include "game/world/VoicePlayer.h"

#include "engine/render/Renderer.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/world/ModelGenerator.h"

namespace solvane {

void VoicePlayer::Add(Data in_data) {
    // An invalid voice loads nothing but still takes a place in the list, so that the indices of
    // later voices stay right.
    if (in_data.IsValid()) SoundManager::instance()->LoadCRI(in_data.acb_name);
    _data_list.push_back(std::move(in_data));
}

void VoicePlayer::Load(int in_system_voice_id) {
    const auto row = in_system_voice_id > 0
                         ? MasterDataAccessor::instance()->GetSystemVoiceMasterData(in_system_voice_id)
                         : nullptr;
    Add(row ? Data{row->acb_file, row->cue_file} : Data());
}

void VoicePlayer::Load(SoundManager::SystemVoiceType in_system_voice_type,
                       std::vector<int> in_costume_id_array) {
    const auto [acb_name, cue_name] = SoundManager::instance()->GetSystemVoiceName(
        _another_character_id, in_system_voice_type, in_costume_id_array);
    Add({acb_name, cue_name});
}

void VoicePlayer::SetLipSyncComponent(const SceneObject& in_model) {
    // A face that was found is kept, so later calls change nothing. If no face is found, a later
    // call searches again.
    if (_face || std::ranges::none_of(_data_list, &Data::IsValid)) return;
    const auto mesh = ModelGenerator::FindFaceMesh(in_model);
    if (!mesh) return;
    _face = &mesh->object();
    _face->GetOrAdd<SoundSource>();
    _lips_deformer = &_face->GetOrAdd<LipSync>();
}

int VoicePlayer::Seconds(const Data& in_data) const {
    // A silent voice counts as 0 seconds, unlike the 5 seconds that Play uses when there is no
    // face.
    if (!in_data.IsValid()) return 0;
    // Whole seconds, rounded down: 2999 ms become 2.
    return int(SoundManager::instance()->GetLoadedSoundMillisecond(in_data.acb_name, in_data.cue_name) /
               1000);
}

void VoicePlayer::Play(int in_index, Callback<> in_on_finished_event) {
    constexpr int _DEFAULT_SECOND = 5;
    int seconds = _DEFAULT_SECOND;
    if (_face) {
        // Indices of the face's blend shapes for a, i, u, e and o.
        constexpr std::array vowels = {1, 2, 3, 4, 5};
        // Throws if the index is out of range. Without a face, the index isn't looked at.
        const Data& data = _data_list.at(size_t(in_index));
        const auto sound = SoundManager::instance();
        sound->LipsAtomAnalyzerDispose(_lips_deformer);
        sound->PlaySystemVoiceForLipSync(_face, data.acb_name, data.cue_name, vowels, {});
        seconds = Seconds(data);
    }
    _voice_timer.SetStart(float(seconds), {this, [this, end = std::move(in_on_finished_event)] {
                                               // The timer stops before the callback runs. The
                                               // other way round, Stop would end a timer that the
                                               // callback had just started.
                                               _voice_timer.Stop();
                                               end();
                                           }});
}

bool VoicePlayer::IsHeard() const {
    using enum SoundPlayer::Status;
    const auto status = _face ? _face->GetRequired<SoundSource>().player.GetStatus() : Stopped;
    return status == Preparing || status == Playing;
}

void VoicePlayer::Stop() {
    if (_lips_deformer) SoundManager::instance()->LipsAtomAnalyzerDispose(_lips_deformer);
    _voice_timer.Stop();
}

void VoicePlayer::Unload() {
    _voice_timer.Release();
    // The sound must end before its sheet is unloaded below.
    if (_face) _face->GetRequired<SoundSource>().player.Stop();
    // When the game ends, SoundManager may be destroyed before this object.
    if (const auto sound = SoundManager::instance()) {
        sound->LipsAtomAnalyzerDispose(_lips_deformer);
        // One unload for each load in Add, even if several voices share a sheet.
        for (const Data& data : _data_list)
            if (data.IsValid()) sound->UnloadCRI(data.acb_name);
    }
    _data_list.clear();
    _face = nullptr;
    _lips_deformer = nullptr;
}

}
