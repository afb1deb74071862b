#include "game/adventure/tracks/SoundClips.h"

#include "game/adventure/player/AdventureSounds.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"

namespace solvane {

void AdvSoundClip::OnBegin(const Ref<Object>&) {
    if (const auto sounds = StoryPart<AdventureSounds>()) sounds->Play(*this, IsLasting() || !IsSkipped());
}

void AdvSoundClip::OnStep(const Ref<Object>&, float time) {
    const float left = BlendOut() > 0 ? (length - time) / BlendOut() : 1;
    if (const auto sounds = StoryPart<AdventureSounds>())
        sounds->SetVolume(*this, volume * std::min({Blend(time), left, 1.0f}));
}

void AdvSoundClip::OnEnd(const Ref<Object>&) {
    if (const auto sounds = StoryPart<AdventureSounds>(); sounds && !IsLasting()) sounds->Stop(*this);
}

// AdvKeepBgmClip

void AdvKeepBgmClip::OnBegin(const Ref<Object>&) {
    _isEnd = false;
    const auto sound = SoundManager::instance();
    if (!sound) return;
    const bool may_start = BlendOut() <= 0 || !IsSkipped();
    if (may_start && !_addressableName.empty() && !_awbName.empty()) {
        // Each load of a cue sheet needs its own unload, but this sheet is unloaded only once, when other
        // music replaces this music. So don't load the sheet again while its music is playing.
        if (sound->GetPlayingInfo().address != _addressableName) sound->LoadCRI(_addressableName);
        sound->PlayStreamCRI(_awbName, _addressableName, _isLoop, true, BlendIn());
    }
    GameDataAccessor::instance()->temp->is_adv_keep_bgm = _isKeepBgm;
}

void AdvKeepBgmClip::OnStep(const Ref<Object>&, float time) {
    if (BlendOut() <= 0 || time < length - BlendOut() || std::exchange(_isEnd, true)) return;
    if (const auto sound = SoundManager::instance()) sound->StopBGM(true, BlendOut());
    GameDataAccessor::instance()->temp->is_adv_keep_bgm = false;
}

}
