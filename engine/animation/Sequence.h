#pragma once

#include "engine/animation/Pose.h"
#include "engine/core/Event.h"

namespace engine {

class SequencePlayer;
class SequenceTrack;

// Something that a sequence does for a while, to what its track is bound to.
class SequenceClip : public Object {
public:
    // In seconds of the sequence.
    float start = 0, length = 1;
    float EndTime() const { return start + length; }
    // Seconds in which it comes and goes; where it overlaps the one before or behind it on its track, as long
    // as that.
    float blendIn = 0, blendOut = 0;
    float BlendIn() const;
    float BlendOut() const;
    // How far it has come at a time of its own, from 0 to 1.
    float Blend(float time) const;
    // The one before it there, if any.
    const SequenceClip* Before() const { return Neighbour(-1); }

protected:
    // With the sequence, however late the clip itself begins.
    virtual void OnSequenceStart(const Ref<Object>& target) {}
    virtual void OnBegin(const Ref<Object>& target) {}
    // In every frame, and at its end; the time is the clip's own.
    virtual void OnStep(const Ref<Object>& target, float time) {}
    // Also when the sequence is stopped before its time.
    virtual void OnEnd(const Ref<Object>& target) {}
    // Meanwhile the sequence stands still, or goes on again.
    virtual void OnPause(bool paused) {}
    // The sequence is finished before the clip's end: it leaves everything as that would have.
    virtual void OnFinish(const Ref<Object>& target) {
        OnStep(target, length);
        OnEnd(target);
    }

    // That plays it.
    SequencePlayer& sequence() const;
    // The sequence goes on to a time behind it, all at once: nobody sees or hears it.
    bool IsPassedOver() const;

private:
    friend class SequencePlayer;
    friend class SequenceTrack;
    const SequenceClip* Neighbour(int step) const;
    enum class State : uint8_t { Waiting, Running, Over };
    State state_ = State::Waiting;
    SequenceTrack* track_ = nullptr;
};

// Clips that work on the same thing. A clip whose class names another kind as its `Track` gets one of these.
class SequenceTrack : public Object {
public:
    std::string name;
    // What they work on from now on.
    Ref<Object> target;
    const std::vector<Own<SequenceClip>>& Clips() const { return clips_; }
    void Add(Own<SequenceClip> clip);

private:
    friend class SequencePlayer;
    friend class SequenceClip;
    std::vector<Own<SequenceClip>> clips_;
    SequencePlayer* player_ = nullptr;
};

// Plays clips on named tracks, such as a camera's way, a pose and an expression. Templates put them together:
//
//     auto& sequence = root.Add<SequencePlayer>();
//     sequence.AddClip<MotionClip>("Camera", 0, 1.2f).motion = way;
//     sequence.Bind("Camera", &root);
//
// What it shows at a time is the same in however many steps it came there.
class SequencePlayer final : public Behaviour {
public:
    // Only Evaluate moves it.
    bool manual = false;
    // Goes on from its start.
    bool loop = false;
    // Whether it ran to its end.
    Event<bool> stopped;

    template <class Clip> Clip& AddClip(std::string_view track, float start, float seconds) {
        auto clip = Make<Clip>();
        Clip& added = *clip;
        added.start = start;
        added.length = seconds;
        TrackOf(track, &MakeTrack<Clip>).Add(std::move(clip));
        return added;
    }
    // Does nothing without such a track.
    void Bind(std::string_view track, Ref<Object> target);
    const std::vector<Own<SequenceTrack>>& Tracks() const { return tracks_; }
    // To the end of its last clip.
    float Duration() const;

    // From then on, which it shows at once.
    void Play(float from = 0);
    void Stop() { End(false); }
    // Stops it, and leaves everything as its end would have.
    void Finish();
    void Evaluate(float seconds);
    void SkipTo(float seconds) { Evaluate(seconds - time_); }
    void Pause(bool paused);
    // Also while it is paused.
    bool IsPlaying() const { return playing_; }
    bool IsPaused() const { return paused_; }
    // Since its start; once it is over, the whole duration.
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
    // The first that has yet to begin or to end by now.
    SequenceClip* NextChange() const;
    void Change(SequenceClip& clip);
    void End(bool at_end);

    std::vector<Own<SequenceTrack>> tracks_;
    float time_ = 0;
    bool playing_ = false, paused_ = false;
    bool finishing_ = false;
};

// Shows a scene object only while it runs.
class ShowClip final : public SequenceClip {
public:
    // It stays when the clip is over.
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

// Moves the objects below a scene object as an animation clip says.
class MotionClip final : public SequenceClip {
public:
    ClipRef motion;

protected:
    void OnBegin(const Ref<Object>& target) override;
    void OnStep(const Ref<Object>& target, float time) override;

private:
    std::optional<Rig> rig_;
    Pose pose_;
};

}
