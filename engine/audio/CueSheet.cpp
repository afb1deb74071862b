/*
 * Loads the sounds of a cue sheet in the background and serves them by cue. Load gathers the
 * distinct files that the cues name, LoadSounds starts one job for each, and Sound looks the
 * results up in the map `sounds_`. Load and Unload replace `loading_` and that map together, so an
 * outdated load fills a map that the sheet no longer reads.
 */
#include "engine/audio/CueSheet.h"

#include "engine/core/Error.h"
#include "engine/core/LruCache.h"
#include "engine/files/Cipher.h"

namespace engine {

CueSheet::CueSheet(std::string sheetName, std::string category, Pcm sound)
    : name(sheetName), cues({{.name = sheetName, .file = sheetName, .category = std::move(category)}}) {
    (*sounds_)[sheetName] = std::make_shared<const Pcm>(std::move(sound));
    // Load returns this completed task and so reads no file. The sound is already stored under the
    // sheet's name, which is also the cue's `file`.
    TaskSource<> done;
    done.SetResult();
    loading_ = done.task();
}

const CueData* CueSheet::Find(std::string_view cueName) const {
    auto at = std::ranges::find(cues, cueName, &CueData::name);
    return at == cues.end() ? nullptr : &*at;
}

const CueData* CueSheet::Find(int id) const {
    auto at = std::ranges::find(cues, id, &CueData::id);
    return at == cues.end() ? nullptr : &*at;
}

// Decodes a sound file, and caches the result. A sheet is freed with the scene that uses it, but the next
// scene mostly needs the same sounds.
static std::shared_ptr<const Pcm> Decoded(const std::string& file) {
    // The key is a hash of the content, so equal files with different names share an entry. A
    // sound weighs two bytes per sample: one second of 48 kHz stereo weighs 192,000.
    static LruCache<Pcm> latest(32 << 20, [](const Pcm& sound) { return 2 * sound.samples.size(); });
    return latest.Get(Md5(file), [&] { return DecodeSound(file); });
}

Task<> CueSheet::LoadSounds(std::string name, std::set<std::string> files, std::shared_ptr<Sounds> sounds) {
    std::map<std::string, Task<std::shared_ptr<const Pcm>>> loading;
    for (const std::string& file : files)
        loading[file] = RunInBackground([name, file, read = Catalogue::FindReader(file)] {
            try {
                return Decoded(read());
            } catch (const Error& error) {
                throw Error("the file {} of the cue sheet {} can't be read: {}", file, name, error.what());
            }
        });
    // All jobs have started by now, so waiting for them in turn costs no parallelism. The first
    // error in the order of file names ends the load.
    for (auto& [file, task] : loading)
        (*sounds)[file] = co_await task;
}

const Task<>& CueSheet::Load() const {
    if (loading_ && !loading_.HasFailed()) return loading_;
    std::set<std::string> files;
    for (const CueData& cue : cues) {
        files.insert(cue.file);
        for (auto& [label, file] : cue.selectors)
            files.insert(file);
    }
    files.erase("");
    sounds_ = std::make_shared<Sounds>();
    return loading_ = LoadSounds(name, std::move(files), sounds_);
}

void CueSheet::Unload() const {
    loading_ = {};
    sounds_ = std::make_shared<Sounds>();
}

std::shared_ptr<const Pcm> CueSheet::Sound(const CueData& cue, const std::string& selector) const {
    auto chosen = cue.selectors.find(selector);
    // A selector that the cue doesn't list falls back to the cue's own file.
    auto at = sounds_->find(chosen == cue.selectors.end() ? cue.file : chosen->second);
    return at == sounds_->end() ? nullptr : at->second;
}

int64_t CueSheet::Milliseconds(std::string_view cueName) const {
    const CueData* cue = Find(cueName);
    auto sound = cue ? Sound(*cue) : nullptr;
    return sound ? int64_t(sound->Seconds() * 1000) : 0;
}

Task<AnyAsset> AssetKind<CueSheet>::Load(std::string key) {
    std::string text = Catalogue::ReadFile(key);
    co_await NextFrame();
    co_return std::make_shared<const CueSheet>(key, FromJson<std::vector<CueData>>(text));
}

}
