#pragma once

#include "engine/assets/Assets.h"
#include "engine/audio/Decoder.h"

namespace engine {

// One sound of a cue sheet. `file` is an asset key. `selectors` maps labels to other files: if
// SoundPlayer::SetSelector was called with such a label, its file is played instead.
struct CueData {
    int id = 0;
    std::string name;
    std::string file;
    std::string category = "Volume_SE";
    float volume = 1;
    bool loop = false;
    // Whether the sound is heard from a position in the world.
    bool positioned = false;
    std::map<std::string, std::string> selectors;
    FIELDS(CueData, id, name, file, category, volume, loop, positioned, selectors)
};

// A bank of sounds: a JSON asset that lists its cues. The sounds themselves are loaded by Load.
class CueSheet {
public:
    CueSheet(std::string name, std::vector<CueData> cues) : name(std::move(name)), cues(std::move(cues)) {}

    // Makes a sheet from a sound that is already decoded. Its only cue has the name of the sheet.
    CueSheet(std::string name, std::string category, Pcm sound);

    const std::string name;
    const std::vector<CueData> cues;
    const CueData* Find(std::string_view cueName) const;
    const CueData* Find(int id) const;

    // Decodes the sounds on worker threads; the task throws if one is missing.
    const Task<>& Load() const;
    bool LoadRequested() const { return bool(loading_); }
    bool IsLoaded() const { return loading_.IsDone() && !loading_.HasFailed(); }
    // After a failure, the next `Load` tries again.
    bool HasFailed() const { return loading_.HasFailed(); }
    void Unload() const;

    // Null until the sounds have loaded.
    std::shared_ptr<const Pcm> Sound(const CueData& cue, const std::string& selector = "") const;
    int64_t Milliseconds(std::string_view cueName) const;

private:
    using Sounds = std::map<std::string, std::shared_ptr<const Pcm>>;
    static Task<> LoadSounds(std::string name, std::set<std::string> files, std::shared_ptr<Sounds> sounds);
    // Both members are mutable because Load sets them, also in a const sheet.
    mutable Task<> loading_;
    // Shared with the running load, which may last longer than the sheet. Load and Unload replace the map
    // instead of clearing it, because an older load may still add sounds to it.
    mutable std::shared_ptr<Sounds> sounds_ = std::make_shared<Sounds>();
};

template <> struct AssetKind<CueSheet> {
    static Task<AnyAsset> Load(std::string key);
};

}
