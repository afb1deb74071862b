#pragma once

#include "game/adventure/tracks/AdvTracks.h"

namespace solvane {

// Something that a story's sequence does for a while. The hooks are those of `SequenceClip`; what a kind
// shows at a time must follow from that time alone.
class AdvPlayableClip_Base : public SequenceClip {
public:
    using Track = AdvTrackAsset;

protected:
    // Whose objects clips name by number: the story's, or else the one above the sequence. It may be missing.
    Ref<AdventurePresetItemGroup> Preset() const;
    // What else carries the story out; none outside of one.
    template <class Part> static Ref<Part> StoryPart() {
        SceneObject* player = StoryPlayer();
        return player ? player->Get<Part>() : nullptr;
    }
    // The one before it on its track, if that is of this kind.
    template <class Clip> const Clip* BeforeAs() const { return dynamic_cast<const Clip*>(Before()); }

private:
    static SceneObject* StoryPlayer();
};

// One that works on what its track is bound to: an object, or what that has of a class. Without it nothing
// happens. `Kind` is a track of AdvTracks.h; copy `AdvPlayableClip_CharacterSpringActive`.
template <class Kind, class Bound = SceneObject> class AdvPlayableClip_On : public AdvPlayableClip_Base {
public:
    using Track = Kind;

protected:
    virtual void Begin(Bound& bound) {}
    // In every frame, and at its end; the time is the clip's own.
    virtual void Step(Bound& bound, float time) {}
    // Also when the story ends meanwhile.
    virtual void End(Bound& bound) {}
    // The story goes on before the clip's end: it leaves everything as that would have.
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
