#pragma once

#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Base of the sound tracks. AdventureTimeline skips sound tracks when it binds characters and props to
// tracks.
class AdvSoundTrack : public SequenceTrack {};
class AdvTrackAssetBgm final : public AdvSoundTrack {};
class AdvTrackAssetSe final : public AdvSoundTrack {};

// Plays a cue of a cue sheet that is loaded with the story. Without that sheet the clip is silent.
class AdvSoundClip : public AdvPlayableClip_Base {
public:
    std::string cue_sheet, CueName;
    float volume = 1;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;
    void OnEnd(const Ref<Object>& target) override;
    // Whether the sound continues after the clip and its sequence, until another clip with the same cue stops
    // it.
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

// Replaces the story's music. The new music continues after the clip, unless the clip has a blend-out.
class AdvKeepBgmClip final : public AdvPlayableClip_Base {
public:
    std::string _addressableName, _awbName;
    // If true, the music continues after the end of the story, into the next story.
    bool _isKeepBgm = false;
    bool _isLoop = true;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;

private:
    bool _isEnd = false;
};

}
