#include "engine/audio/CueSheet.h"

namespace engine {

CueSheet::CueSheet(std::string sheetName, std::string category, Pcm sound)
    : name(sheetName), cues({{.name = sheetName, .file = sheetName, .category = std::move(category)}}) {
    sounds_[sheetName] = std::make_shared<const Pcm>(std::move(sound));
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

Task<> CueSheet::LoadSounds() const {
    std::map<std::string, Task<std::shared_ptr<const Pcm>>> loading;
    auto add = [&](const std::string& file) {
        if (file.empty() || loading.contains(file)) return;
        loading[file] = OnWorker([bytes = Catalogue::ReadFile(file)] {
            return std::shared_ptr<const Pcm>(std::make_shared<Pcm>(DecodeSound(bytes)));
        });
    };
    for (const CueData& cue : cues) {
        add(cue.file);
        for (auto& [label, file] : cue.selectors)
            add(file);
    }
    for (auto& [file, task] : loading)
        sounds_[file] = co_await task;
}

const Task<>& CueSheet::Load() const {
    if (!loading_ || loading_.HasFailed()) loading_ = LoadSounds();
    return loading_;
}

void CueSheet::Unload() const {
    loading_ = {};
    sounds_.clear();
}

std::shared_ptr<const Pcm> CueSheet::Sound(const CueData& cue, const std::string& selector) const {
    auto chosen = cue.selectors.find(selector);
    auto at = sounds_.find(chosen == cue.selectors.end() ? cue.file : chosen->second);
    return at == sounds_.end() ? nullptr : at->second;
}

int64_t CueSheet::Milliseconds(std::string_view cueName) const {
    const CueData* cue = Find(cueName);
    auto sound = cue ? Sound(*cue) : nullptr;
    return sound ? int64_t(sound->Seconds() * 1000) : 0;
}

Task<std::shared_ptr<const CueSheet>> AssetKind<CueSheet>::Load(std::string key) {
    std::string text = Catalogue::ReadFile(key);
    co_await NextFrame();
    co_return std::make_shared<const CueSheet>(key, FromJson<std::vector<CueData>>(text));
}

}
