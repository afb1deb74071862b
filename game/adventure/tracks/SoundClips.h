#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Bound to nothing: the numbers by which a block binds its tracks don't count them.
class AdvSoundTrack : public SequenceTrack {};
class AdvTrackAssetBgm final : public AdvSoundTrack {};
class AdvTrackAssetSe final : public AdvSoundTrack {};

// Plays a cue of a sheet, which is loaded with the story. Without one it is silent.
class AdvSoundClip : public AdvPlayableClip_Base {
public:
    std::string cue_sheet, CueName;
    float volume = 1;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;
    void OnEnd(const Ref<Object>& target) override;
    // What needn't end with the clip goes on, also in other blocks, until a clip with the same cue ends it.
    virtual bool IsLasting() const { return volume > 0 && BlendOut() <= 0; }
};

class AdvBgmClip final : public AdvSoundClip {
public:
    using Track = AdvTrackAssetBgm;
};

class AdvSeClip final : public AdvSoundClip {
public:
    using Track = AdvTrackAssetSe;
    bool loop = false;

protected:
    bool IsLasting() const override { return loop && AdvSoundClip::IsLasting(); }
};

// Replaces the music of the story. It stays behind the clip unless that fades it out.
class AdvKeepBgmClip final : public AdvPlayableClip_Base {
public:
    std::string _addressableName, _awbName;
    // Also when the story is over, into the next one.
    bool _isKeepBgm = false;
    bool _isLoop = true;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;

private:
    bool _isEnd = false;
};

}
