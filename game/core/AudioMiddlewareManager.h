#pragma once

#include "engine/audio/LipSync.h"
#include "engine/audio/SoundPlayer.h"

namespace solvane {

// Plays the game's sounds: music with one SoundPlayer, and everything else with another, except voices with
// lip sync, which the characters play themselves. Cue sheets are loaded once and shared.
class AudioMiddlewareManager final : public Behaviour {
public:
    MEMBER_ENUM(VolumeCategory, Bgm, Se, SystemSe, Voice)

    // The music now playing; screens copy it to restore it later.
    struct PlayingInfo {
        std::string cueName;
        std::string address;
        void Reset() { *this = {}; }
        bool operator==(const PlayingInfo&) const = default;
    };

    Ref<SoundSource> soundSource;

    void LoadCueSheetAsset(const std::string& address);
    void Load(std::shared_ptr<const CueSheet> sheet);
    void Unload(const std::string& address);
    void Unload(const std::shared_ptr<const CueSheet>& sheet);
    void UnloadAll();
    int64_t GetLoadedSoundMillisecond(const std::string& address, const std::string& cueName) const;

    // Cues with "bgm" in their name replace the current music. Others play in addition to it.
    void Play(const std::string& cueName, const std::string& address, bool loop, bool fade,
              float fadeSeconds);
    void Play(const std::string& cueName, std::shared_ptr<const CueSheet> sheet, bool loop, bool fade,
              float fadeSeconds);
    // Like Play, but the sound has no position. If the cue is music, GetPlayingInfo then returns it.
    void PlayStream(const std::string& cueName, const std::string& address, bool loop, bool fade,
                    float fadeSeconds);
    void Stop(bool fade, float fadeSeconds);
    void StopBGM(bool fade, float fadeSeconds);
    void StopSe() { sePlayer.Stop(); }
    bool IsPlayBgm() const;
    PlayingInfo& GetPlayingInfo() { return now_playing_info; }

    using LipSyncStarted = Callback<Ref<LipSync>>;
    void PlaySystemVoiceForLipSync(Ref<SceneObject> face, std::string cueName, std::string address,
                                   std::array<int, 5> shapes, bool loop, LipSyncStarted started);
    void LipsAtomAnalyzerDispose(const Ref<LipSync>& lips);

    // Sounds that start from now on come from the object's position; with null, they have no position.
    // PlayStream ignores the position.
    void SetPosition(SceneObject* object);
    void PlayStreamSetVolime(float volume) { bgmPlayer.SetVolume(volume); }
    float GetVolume() const { return soundSource->player.Volume(); }
    void SetVolume(float volume) { soundSource->player.SetVolume(volume); }
    static float GetCategoryVolume(VolumeCategory category);
    static void SetCategoryVolume(VolumeCategory category, float volume);

private:
    struct LoadingInfo {
        // Empty if the caller has passed a sheet instead of an address.
        std::string address;
        AssetHandle<CueSheet> handle;
        std::shared_ptr<const CueSheet> cue_sheet_asset;
        int ref_count = 1;
    };
    using LoadingInfoRef = std::shared_ptr<LoadingInfo>;
    LoadingInfoRef Find(const std::string& address) const;
    LoadingInfoRef Add(const std::string& address);
    LoadingInfoRef FindOrAdd(const std::string& cueName, const std::string& address);
    void Drop(const LoadingInfoRef& info);
    static Task<std::shared_ptr<const CueSheet>> LoadSheet(LoadingInfoRef info);
    Task<> PlayWhenLoaded(std::string cueName, std::string address, bool loop, bool fade, float fadeSeconds,
                          bool stream);
    void PlayBgm(const std::string& cueName, std::shared_ptr<const CueSheet> sheet, bool loop, bool fade,
                 float fadeSeconds, bool stream);
    void PlaySe(const std::string& cueName, std::shared_ptr<const CueSheet> sheet, bool loop, bool stream);
    void SetFade(bool fade, float seconds);
    Task<> PlayLipSync(Ref<SceneObject> face, std::string cueName, std::string address,
                       std::array<int, 5> shapes, bool loop, LipSyncStarted started);

    SoundPlayer bgmPlayer, sePlayer;
    std::shared_ptr<const SoundPlace> source3d;
    PlayingInfo now_playing_info;
    std::shared_ptr<const CueSheet> now_playing_cue_sheet;
    std::vector<LoadingInfoRef> load_info_list;
    LatestRequest bgmLoad_;
};

}
