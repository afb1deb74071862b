#include "game/adventure/player/AdventureSounds.h"

#include "game/adventure/engine/AdventureResourceManager.h"

namespace solvane {

void AdventureSounds::Play(AdvSoundClip& clip, bool is_heard) {
    if (const auto playing = playBack.find(clip.CueName); playing != playBack.end()) {
        playing->second.clip = &clip;
        return;
    }
    const auto sheet =
        is_heard ? AdventureResourceManager::instance()->CueSheetRessource(clip.cue_sheet) : nullptr;
    if (!sheet) return;
    auto source = std::make_unique<SoundPlayer>();
    source->SetCue(sheet, clip.CueName);
    if (const auto* effect = dynamic_cast<AdvSeClip*>(&clip)) source->SetLoop(effect->loop);
    source->SetVolume(0);
    source->Start();
    playBack[clip.CueName] = {&clip, std::move(source)};
}

AdventureSounds::SoundHandleInfo* AdventureSounds::Find(const AdvSoundClip& clip) {
    const auto playing = playBack.find(clip.CueName);
    return playing != playBack.end() && playing->second.clip == &clip ? &playing->second : nullptr;
}

void AdventureSounds::SetVolume(const AdvSoundClip& clip, float volume) {
    if (const auto* playing = Find(clip)) playing->source->SetVolume(volume);
}

void AdventureSounds::Stop(const AdvSoundClip& clip) {
    if (Find(clip)) playBack.erase(clip.CueName);
}

}
