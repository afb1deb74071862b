#pragma once

#include "game/adventure/tracks/AdvTracks.h"

namespace solvane {

// Base of the clips in a story's sequences. Subclasses override the hooks of `SequenceClip`. What a clip
// shows at a time must depend on that time alone, as sequences may skip to any time.
class AdvPlayableClip_Base : public SequenceClip {
public:
    using Track = AdvTrackAsset;

protected:
    // Clips refer to characters, props and points by their index in a preset. Returns the running story's
    // preset or, without a story, the preset on a parent of the sequence's object. May be null.
    Ref<AdventurePresetItemGroup> Preset() const;
    // Returns the running story's component of class `Part`, such as AdventureSounds. Null if no story is
    // running.
    template <class Part> static Ref<Part> StoryPart() {
        SceneObject* player = StoryPlayer();
        return player ? player->Get<Part>() : nullptr;
    }
    // The previous clip on the track, or null if it's of another class.
    template <class Clip> const Clip* BeforeAs() const { return dynamic_cast<const Clip*>(Before()); }

private:
    static SceneObject* StoryPlayer();
};

// Base of clips that work on the object to which their track is bound, or on that object's behaviour of class
// `Bound`. Without such a target the clip does nothing. `Kind` is a track class of AdvTracks.h. For an
// example see `AdvPlayableClip_CharacterSpringActive`.
template <class Kind, class Bound = SceneObject> class AdvPlayableClip_On : public AdvPlayableClip_Base {
public:
    using Track = Kind;

protected:
    virtual void Begin(Bound& bound) {}
    // Called in every frame, and once at the clip's end. `time` counts from the clip's start, in seconds.
    virtual void Step(Bound& bound, float time) {}
    // Called at the clip's end, and if SequencePlayer::Stop is called during the clip.
    virtual void End(Bound& bound) {}
    // Called by SequencePlayer::Finish in place of the last Step and End. Must leave everything as the clip's
    // normal end would.
    virtual void EndClipProcess(Bound& bound) {
        Step(bound, length);
        End(bound);
    }

private:
    static Bound* Find(const Ref<Object>& target) {
        SceneObject* object = target.As<SceneObject>().Get();
        if constexpr (std::same_as<Bound, SceneObject>)
            return object;
        else
            return object ? object->GetInChildren<Bound>(true).Get() : nullptr;
    }
    void OnBegin(const Ref<Object>& target) final {
        if (Bound* bound = Find(target)) Begin(*bound);
    }
    void OnStep(const Ref<Object>& target, float time) final {
        if (Bound* bound = Find(target)) Step(*bound, time);
    }
    void OnEnd(const Ref<Object>& target) final {
        if (Bound* bound = Find(target)) End(*bound);
    }
    void OnFinish(const Ref<Object>& target) final {
        if (Bound* bound = Find(target)) EndClipProcess(*bound);
    }
};

}
