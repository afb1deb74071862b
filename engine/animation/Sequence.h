#pragma once

#include "engine/animation/Pose.h"
#include "engine/core/Event.h"

namespace engine {

// Something that a sequence does for a while, to what its track is bound to.
class SequenceClip : public Object {
public:
    // In seconds of the sequence.
    float start = 0, length = 1;

protected:
    // With the sequence, however late the clip itself begins.
    virtual void OnSequenceStart(const Ref<Object>& target) {}
    virtual void OnBegin(const Ref<Object>& target) {}
    // In every frame, and at its end; the time is the clip's own.
    virtual void OnStep(const Ref<Object>& target, float time) {}
    // Also when the sequence is stopped before its time.
    virtual void OnEnd(const Ref<Object>& target) {}

private:
    friend class SequencePlayer;
    enum class State : uint8_t { Waiting, Running, Over };
    State state_ = State::Waiting;
};

// Plays clips on named tracks, such as a camera's way, a pose and an expression. Templates put them together:
//
//     auto& sequence = root.Add<SequencePlayer>();
//     sequence.AddClip<MotionClip>("Camera", 0, 1.2f).motion = way;
//     sequence.Bind("Camera", &root);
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
        TrackOf(track).clips.push_back(std::move(clip));
        return added;
    }
    // What the track's clips work on from now on; does nothing without such a track.
    void Bind(std::string_view track, Ref<Object> target);
    // To the end of its last clip.
    float Duration() const;

    // From its start, which it shows at once.
    void Play();
    void Stop() { End(false); }
    void Evaluate(float seconds);
    bool IsPlaying() const { return playing_; }

protected:
    void OnLateFrame() override;
    void OnDisable() override;

private:
    struct Track {
        std::string name;
        std::vector<Own<SequenceClip>> clips;
        Ref<Object> target;
    };
    Track& TrackOf(std::string_view name);
    template <class Use> void ForEachClip(Use use);
    void Rewind();
    void Show();
    void End(bool at_end);

    std::vector<Track> tracks_;
    float time_ = 0;
    bool playing_ = false;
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
