/*
 * Keeps the running sounds in playBack, one for each cue name, together with the clip that owns
 * the sound. Play starts a sound or hands a running one to a new clip, while SetVolume and Stop go
 * through Find, which checks the owner. FadeMusic moves music from playBack to `fading`, where
 * PlayableUpdate lowers its volume until it is dropped.
 */
#include "game/adventure/player/AdventureSounds.h"

#include "game/adventure/engine/AdventureResourceManager.h"

namespace solvane {

void AdventureSounds::Play(AdvSoundClip& clip, bool may_start) {
    if (const auto playing = playBack.find(clip.CueName); playing != playBack.end()) {
        playing->second.clip = &clip;
        return;
    }
    const auto sheet =
        may_start ? AdventureResourceManager::instance()->CueSheetRessource(clip.cue_sheet) : nullptr;
    if (!sheet) return;
    auto source = std::make_unique<SoundPlayer>();
    source->SetCue(sheet, clip.CueName);
    if (const auto* effect = dynamic_cast<AdvSeClip*>(&clip)) source->SetLoop(effect->loop);
    // The sound starts silent and stays so until SetVolume is called for its clip.
    source->SetVolume(0);
    source->Start();
    playBack[clip.CueName] = {&clip, std::move(source), dynamic_cast<AdvBgmClip*>(&clip) != nullptr};
}

void AdventureSounds::FadeMusic(float seconds) {
    for (auto& [name, playing] : playBack) {
        if (!playing.is_music) continue;
        // Music at volume 0.8 that fades for 2 seconds loses 0.4 per second.
        const float speed = playing.source->Volume() / seconds;
        fading.push_back({std::move(playing.source), speed});
    }
    // Moving the source out left a null pointer, which marks the entries to erase. Erasing them
    // inside the loop would invalidate its iterator.
    std::erase_if(playBack, [](const auto& entry) { return !entry.second.source; });
}

void AdventureSounds::PlayableUpdate(float in_delta_time) {
    for (Fading& music : fading)
        music.source->SetVolume(music.source->Volume() - music.speed * in_delta_time);
    std::erase_if(fading, [](const Fading& music) { return music.source->Volume() <= 0; });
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
