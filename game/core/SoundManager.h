#pragma once

#include "engine/core/Time.h"
#include "game/core/AudioMiddlewareManager.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Plays the sounds of all screens: music, effects and the characters' voices.
class SoundManager final : public SingletonBehaviour<SoundManager> {
public:
    enum class CommonSEType { Decide, Cancel, Close, Back, Choose, Cursor, Choose2 };
    enum class SystemVoiceType {
        Title = 1,
        CharaLevelup,
        Potential,
        StyleLevelup,
        Awake,
        SkillGet,
        SkillLevelup,
        PartySet,
        CostumeChange,
        GachaCutin,
        HomeCostume,
        HomeMorning,
        HomeAfternoon,
        HomeNight,
        HomeMidnight,
        LoginBonus,
        TeamConflictWin,
        TeamConflictLose,
        TeamConflictDraw,
        TeamConflictPrepare,
        LoginBonusAfter
    };
    using VolumeCategory = AudioMiddlewareManager::VolumeCategory;
    // A sheet with one sound.
    using Clip = std::shared_ptr<const CueSheet>;

    static constexpr const char* MENU_SHEET = "Sound/menu";

    Ref<AudioMiddlewareManager> audio_middleware;
    float max_volume = 1;

    void LoadCRI(const std::string& address) { audio_middleware->LoadCueSheetAsset(address); }
    void LoadCRI(std::shared_ptr<const CueSheet> sheet) { audio_middleware->Load(std::move(sheet)); }
    void UnloadCRI(const std::string& address) { audio_middleware->Unload(address); }
    void PlayCRI(const std::string& cueName, const std::string& address, bool loop, bool fade = false,
                 float fadeSeconds = 0) {
        if (address == MENU_SHEET) menu_sound_frame_ = Time::Frame();
        audio_middleware->Play(cueName, address, loop, fade, fadeSeconds);
    }
    void PlayCRI(const std::string& cueName, std::shared_ptr<const CueSheet> sheet, bool loop,
                 bool fade = false, float fadeSeconds = 0) {
        audio_middleware->Play(cueName, std::move(sheet), loop, fade, fadeSeconds);
    }
    void PlayStreamCRI(const std::string& cueName, const std::string& address, bool loop, bool fade = false,
                       float fadeSeconds = 0) {
        audio_middleware->PlayStream(cueName, address, loop, fade, fadeSeconds);
    }
    void PlayStreamSetVolime(float volume) { audio_middleware->PlayStreamSetVolime(volume); }
    void SetPosition(SceneObject* object) { audio_middleware->SetPosition(object); }
    // The sound source of the field's own music, for code that replaces this music. Null outside of fields.
    static Ref<SoundSource> FieldMusic();
    int64_t GetLoadedSoundMillisecond(const std::string& address, const std::string& cueName) const {
        return audio_middleware->GetLoadedSoundMillisecond(address, cueName);
    }
    AudioMiddlewareManager::PlayingInfo& GetPlayingInfo() { return audio_middleware->GetPlayingInfo(); }
    void StopCRI(bool fade = false, float fadeSeconds = 0) { audio_middleware->Stop(fade, fadeSeconds); }
    void StopBGM(bool fade = true, float fadeSeconds = 1) { audio_middleware->StopBGM(fade, fadeSeconds); }
    void StopSe() { audio_middleware->StopSe(); }
    bool IsPlayCRI() const { return audio_middleware->IsPlayBgm(); }
    float GetVolume() const { return audio_middleware->GetVolume(); }
    void SetVolume(float volume) { audio_middleware->SetVolume(volume); }
    float GetCategoryVolume(VolumeCategory category) const {
        return AudioMiddlewareManager::GetCategoryVolume(category);
    }
    void SetCategoryVolume(VolumeCategory category, float volume) {
        AudioMiddlewareManager::SetCategoryVolume(category, volume);
    }
    void LipsAtomAnalyzerDispose(const Ref<LipSync>& lips) {
        audio_middleware->LipsAtomAnalyzerDispose(lips);
    }

    // Sets the volumes to those in the player's settings.
    void ReloadSoundVolume();
    void CommonPlayCRI(CommonSEType type);
    // Whether a menu sound was started in this frame. Buttons then play no sound of their own.
    bool HasPlayedMenuSound() const { return menu_sound_frame_ == Time::Frame(); }

    // Picks a random voice line of the character for this occasion. If no line was made for a costume in
    // `costumeIds`, picks one of the lines that fit every costume. Returns the cue sheet and the cue, both
    // empty if there is no line.
    std::pair<std::string, std::string> GetSystemVoiceName(int characterId, SystemVoiceType type,
                                                           const std::vector<int>& costumeIds) const;
    void PlaySystemVoice(int characterId, SystemVoiceType type, const std::vector<int>& costumeIds = {0},
                         bool fade = false, float fadeSeconds = 0);
    void PlaySystemVoiceForLipSync(Ref<SceneObject> face, int characterId, SystemVoiceType type,
                                   const std::vector<int>& costumeIds, std::array<int, 5> shapes,
                                   AudioMiddlewareManager::LipSyncStarted started);
    void PlaySystemVoiceForLipSync(Ref<SceneObject> face, const std::string& address,
                                   const std::string& cueName, std::array<int, 5> shapes,
                                   AudioMiddlewareManager::LipSyncStarted started);

    // Play or stop a single clip. A new clip replaces the current clip with a cross-fade. Calls during a fade
    // take effect when the fade has ended.
    void Play(Clip clip, float fadeSeconds = 0);
    void Stop(float fadeSeconds = 0);
    bool IsPlay() const;
    void SetVolumeAudioSource(float volume) { CurrentSource().SetVolume(volume); }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override { state_machine_->Update(); }

private:
    friend struct ClipStates;
    struct Order {
        // Null stops the current clip.
        Clip clip_;
        float fade_time_;
    };
    SoundPlayer& CurrentSource() { return audio_sources_[size_t(current_audio_source_)]; }
    SoundPlayer& OtherSource() { return audio_sources_[size_t(1 - current_audio_source_)]; }
    void SwitchAudioSource() { current_audio_source_ = 1 - current_audio_source_; }

    std::array<SoundPlayer, 2> audio_sources_;
    int current_audio_source_ = 0;
    int64_t menu_sound_frame_ = -1;
    // The oldest order is at the end.
    std::list<Order> orders_;
    Own<StateMachine<SoundManager>> state_machine_;
};

}
