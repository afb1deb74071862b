#pragma once

#include "game/adventure/tracks/AdvTracks.h"

namespace solvane {

// Base of the clips in a story's sequences. Subclasses override the hooks of `SequenceClip`. What a clip
// shows at a time must depend on that time alone, as sequences may skip to any time.
class AdvPlayableClip_Base : public SequenceClip {
public:
    using Track = AdvTrackAsset;

protected:
    // The preset with the objects to which clips refer by number. This is the running story's preset. If no
    // story is running, it is the preset among the parents of the sequence's object. May be null.
    Ref<AdventurePresetItemGroup> Preset() const;
    // The running story's part of class `Part`, such as AdventureSounds. Null if no story is running.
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
    // Called at the clip's end, and if the sequence is stopped during the clip.
    virtual void End(Bound& bound) {}
    // Called in place of the last Step and End when the sequence is finished early, for example by the
    // player's tap. It must leave everything as the clip's end would.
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
