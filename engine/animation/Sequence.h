#pragma once

#include "engine/animation/Pose.h"
#include "engine/core/Event.h"

namespace engine {

class SequencePlayer;
class SequenceTrack;

// An action on a track of a sequence. The action changes the track's target between `start` and EndTime().
class SequenceClip : public Object {
public:
    // In seconds; `start` counts from the start of the sequence.
    float start = 0, length = 1;
    float EndTime() const { return start + length; }
    // Seconds of fading in and out. If the clip overlaps its neighbour on the track, BlendIn and BlendOut
    // return the length of the overlap instead.
    float blendIn = 0, blendOut = 0;
    float BlendIn() const;
    float BlendOut() const;
    // How far the clip has faded in after `time` seconds, from 0 to 1.
    float Blend(float time) const;
    // The clip before this one on the track, or null.
    const SequenceClip* Before() const { return Neighbour(-1); }

protected:
    // Called when the sequence starts, even if the clip begins later.
    virtual void OnSequenceStart(const Ref<Object>& target) {}
    virtual void OnBegin(const Ref<Object>& target) {}
    // Called in every frame while the clip runs, and at its end. `time` is in seconds from the clip's start.
    virtual void OnStep(const Ref<Object>& target, float time) {}
    // Called at the clip's end, and when the sequence is stopped while the clip runs.
    virtual void OnEnd(const Ref<Object>& target) {}
    // Called when the sequence is paused or resumed while the clip runs.
    virtual void OnPause(bool paused) {}
    // Called by SequencePlayer::Finish. Must leave the target in the same state as the normal end of the
    // clip.
    virtual void OnFinish(const Ref<Object>& target) {
        OnStep(target, length);
        OnEnd(target);
    }

    SequencePlayer& sequence() const;
    // Whether the sequence is already past the clip's end. If this is true in OnBegin, the clip is being
    // skipped, and should show and play nothing.
    bool IsSkipped() const;

private:
    friend class SequencePlayer;
    friend class SequenceTrack;
    const SequenceClip* Neighbour(int step) const;
    enum class State : uint8_t { Waiting, Running, Over };
    State state_ = State::Waiting;
    SequenceTrack* track_ = nullptr;
};

// Clips that work on the same target. If a clip class needs a subclass of SequenceTrack, it names the
// subclass as its `Track`, and AddClip creates a track of that class.
class SequenceTrack : public Object {
public:
    std::string name;
    // The object that the clips work on. A change also applies to clips that are running.
    Ref<Object> target;
    const std::vector<Own<SequenceClip>>& Clips() const { return clips_; }
    void Add(Own<SequenceClip> clip);

private:
    friend class SequencePlayer;
    friend class SequenceClip;
    std::vector<Own<SequenceClip>> clips_;
    SequencePlayer* player_ = nullptr;
};

// Plays clips on named tracks, such as a camera's motion, a pose and an expression. For example:
//
//     auto& sequence = root.Add<SequencePlayer>();
//     sequence.AddClip<MotionClip>("Camera", 0, 1.2f).motion = way;
//     sequence.Bind("Camera", &root);
//
// What a sequence shows depends only on the sequence's time, not on the frame rate.
class SequencePlayer final : public Behaviour {
public:
    // Whether the sequence advances only when Evaluate is called, not in every frame.
    bool manual = false;
    bool loop = false;
    // Raised when the sequence stops: with true if it ran to its end, with false after Stop or Finish.
    Event<bool> stopped;

    template <class Clip> Clip& AddClip(std::string_view track, float start, float seconds) {
        auto clip = Make<Clip>();
        Clip& added = *clip;
        added.start = start;
        added.length = seconds;
        TrackOf(track, &MakeTrack<Clip>).Add(std::move(clip));
        return added;
    }
    // Sets the target of a track; does nothing if there is no such track.
    void Bind(std::string_view track, Ref<Object> target);
    const std::vector<Own<SequenceTrack>>& Tracks() const { return tracks_; }
    // Seconds from the start of the sequence to the end of its last clip.
    float Duration() const;

    // Starts at `from` seconds and shows that moment at once.
    void Play(float from = 0);
    void Stop() { End(false); }
    // Stops, and leaves everything as if the sequence had run to its end.
    void Finish();
    void Evaluate(float seconds);
    void SkipTo(float seconds) { Evaluate(seconds - time_); }
    void Pause(bool paused);
    // Stays true while the sequence is paused.
    bool IsPlaying() const { return playing_; }
    bool IsPaused() const { return paused_; }
    // Seconds since the start; after the end, the whole duration.
    float Elapsed() const { return time_; }

protected:
    void OnLateFrame() override;
    void OnDisable() override;

private:
    template <class Clip> static Own<SequenceTrack> MakeTrack() {
        if constexpr (requires { typename Clip::Track; })
            return Make<typename Clip::Track>();
        else
            return Make<SequenceTrack>();
    }
    SequenceTrack& TrackOf(std::string_view name, Own<SequenceTrack> (*make)());
    template <class Use> void ForEachClip(Use use) const;
    void Rewind();
    void Show();
    // Returns the next clip that has to begin or end by now; null if there is none.
    SequenceClip* NextDueClip() const;
    void BeginOrEnd(SequenceClip& clip);
    void End(bool at_end);

    std::vector<Own<SequenceTrack>> tracks_;
    float time_ = 0;
    bool playing_ = false, paused_ = false;
    bool finishing_ = false;
};

// Hides a scene object until the clip begins, and again after the clip unless `remains` is set.
class ShowClip final : public SequenceClip {
public:
    // Whether the object stays visible after the clip.
    bool remains = false;

protected:
    void OnSequenceStart(const Ref<Object>& target) override { Show(target, false); }
    void OnBegin(const Ref<Object>& target) override { Show(target, true); }
    void OnEnd(const Ref<Object>& target) override { Show(target, remains); }

private:
    static void Show(const Ref<Object>& target, bool shown) {
        if (const auto object = target.As<SceneObject>()) object->SetActive(shown);
    }
};

// Plays an animation clip on the children of a scene object.
class MotionClip final : public SequenceClip {
public:
    ClipPtr motion;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;

private:
    std::optional<Rig> rig_;
    Pose pose_;
};

}
