/*
 * Advances a clock and sends each clip the callbacks that are due. Play, Evaluate and Finish set
 * the time and then call Show, which begins and ends clips in the order of their times before it
 * steps those still running. A clip's state moves forward from Waiting to Running to Over, and
 * only Rewind sets it back. Every way of stopping goes through End.
 */
#include "engine/animation/Sequence.h"

#include "engine/core/Time.h"

namespace engine {

// Tracks and their clips

void SequenceTrack::Add(Own<SequenceClip> clip) {
    clip->track_ = this;
    clips_.push_back(std::move(clip));
}

const SequenceClip* SequenceClip::Neighbour(int step) const {
    if (!track_) return nullptr;
    const auto& clips = track_->clips_;
    const auto here = std::ranges::find(clips, this, [](const auto& clip) { return clip.Get(); });
    // For the first clip, a step of -1 wraps around to a huge index, so one check covers both ends
    // of the list. Neighbours follow the order of adding, not the start times.
    const size_t index = size_t(here - clips.begin() + step);
    return index < clips.size() ? clips[index].Get() : nullptr;
}

float SequenceClip::BlendIn() const {
    const SequenceClip* before = Neighbour(-1);
    // If the clip before ends at 3 and this one starts at 2.5, the fade takes 0.5 seconds, limited
    // to this clip's length.
    return before && before->EndTime() > start ? std::min(before->EndTime() - start, length) : blendIn;
}

float SequenceClip::BlendOut() const {
    const SequenceClip* after = Neighbour(1);
    return after && after->start < EndTime() ? std::min(EndTime() - after->start, length) : blendOut;
}

// Without a fade, the comparison is false at time 0, which also avoids dividing by zero.
float SequenceClip::Blend(float time) const { return time < BlendIn() ? time / BlendIn() : 1; }

SequencePlayer& SequenceClip::sequence() const { return *track_->player_; }

bool SequenceClip::IsSkipped() const { return sequence().Elapsed() >= EndTime(); }

SequenceTrack& SequencePlayer::TrackOf(std::string_view name, Own<SequenceTrack> (*make)()) {
    for (const auto& track : tracks_)
        if (track->name == name) return *track;
    SequenceTrack& track = *tracks_.emplace_back(make());
    track.name = name;
    track.player_ = this;
    return track;
}

template <class Use> void SequencePlayer::ForEachClip(Use use) const {
    for (const auto& track : tracks_)
        for (const auto& clip : track->clips_)
            use(*clip, track->target);
}

void SequencePlayer::Bind(std::string_view name, Ref<Object> target) {
    for (const auto& track : tracks_)
        if (track->name == name) track->target = std::move(target);
}

float SequencePlayer::Duration() const {
    float end = 0;
    ForEachClip([&](const SequenceClip& clip, const Ref<Object>&) { end = std::max(end, clip.EndTime()); });
    return end;
}

// Playing

void SequencePlayer::Play(float from) {
    Stop();
    playing_ = true;
    paused_ = false;
    Rewind();
    ForEachClip([](SequenceClip& clip, const Ref<Object>& target) { clip.OnSequenceStart(target); });
    // Set the time before Show, so that clips which end by `from` can see in OnBegin that they are
    // skipped.
    time_ = from;
    Show();
}

void SequencePlayer::Rewind() {
    time_ = 0;
    ForEachClip([](SequenceClip& clip, const Ref<Object>&) { clip.state_ = SequenceClip::State::Waiting; });
}

void SequencePlayer::Evaluate(float seconds) {
    if (!playing_) return;
    time_ += seconds;
    Show();
    if (time_ < Duration()) return;
    // Time past the end is dropped: with a duration of 2, a step to 2.03 continues from 0, not
    // 0.03. The clips begin again in the next call, without another OnSequenceStart.
    if (loop) return Rewind();
    time_ = Duration();
    End(true);
}

void SequencePlayer::Pause(bool paused) {
    if (!playing_ || std::exchange(paused_, paused) == paused) return;
    ForEachClip([paused](SequenceClip& clip, const Ref<Object>&) {
        if (clip.state_ == SequenceClip::State::Running) clip.OnPause(paused);
    });
}

void SequencePlayer::Finish() {
    if (!playing_) return;
    finishing_ = true;
    // Every clip that isn't over is due at this time, so Show also begins and ends the waiting
    // ones.
    time_ = Duration();
    Show();
    finishing_ = false;
    End(false);
}

SequenceClip* SequencePlayer::NextDueClip() const {
    using enum SequenceClip::State;
    SequenceClip* next = nullptr;
    float first = time_;
    ForEachClip([&](SequenceClip& clip, const Ref<Object>&) {
        if (clip.state_ == Over) return;
        const float at = clip.state_ == Waiting ? clip.start : clip.EndTime();
        // If one clip ends when another begins, the end is handled first.
        const bool is_earlier =
            next ? at < first || (at == first && clip.state_ == Running && next->state_ == Waiting)
                 : at <= first;
        if (!is_earlier) return;
        next = &clip;
        first = at;
    });
    return next;
}

void SequencePlayer::BeginOrEnd(SequenceClip& clip) {
    using enum SequenceClip::State;
    const Ref<Object>& target = clip.track_->target;
    if (clip.state_ == Waiting) {
        // Change the state before the callback, which may stop the sequence. End then calls OnEnd
        // for a clip that has just begun, but doesn't repeat it for one that is ending.
        clip.state_ = Running;
        return clip.OnBegin(target);
    }
    clip.state_ = Over;
    if (finishing_) return clip.OnFinish(target);
    // Frames seldom hit the end exactly, so step to it: a clip of length 1 last shown at 0.97
    // still reaches 1.
    clip.OnStep(target, clip.length);
    clip.OnEnd(target);
}

void SequencePlayer::Show() {
    // Check `playing_` each time, as a clip that begins or ends may stop the sequence.
    while (SequenceClip* next = playing_ ? NextDueClip() : nullptr)
        BeginOrEnd(*next);
    ForEachClip([this](SequenceClip& clip, const Ref<Object>& target) {
        if (playing_ && clip.state_ == SequenceClip::State::Running) clip.OnStep(target, time_ - clip.start);
    });
}

void SequencePlayer::End(bool at_end) {
    // Clearing the flag first makes nested calls return here, so `stopped` is raised once even if
    // an OnEnd stops the sequence again.
    if (!std::exchange(playing_, false)) return;
    ForEachClip([](SequenceClip& clip, const Ref<Object>& target) {
        if (std::exchange(clip.state_, SequenceClip::State::Over) == SequenceClip::State::Running)
            clip.OnEnd(target);
    });
    stopped.Raise(at_end);
}

void SequencePlayer::OnLateFrame() {
    if (!manual && !paused_) Evaluate(float(Time::Delta()));
}

void SequencePlayer::OnDisable() {
    // A disabled behaviour gets no frames, so the sequence would never end.
    if (!manual) Stop();
}

// Motions

void MotionClip::OnBegin(const Ref<Object>& target) {
    // Create the rig only once. It takes the current pose as the rest pose, and when the clip begins again,
    // the objects are no longer in their rest pose.
    if (auto root = target.As<SceneObject>(); root && !rig_) rig_.emplace(*root);
}

void MotionClip::OnStep(const Ref<Object>&, float time) {
    if (!rig_ || !motion) return;
    rig_->Sample(motion, time, pose_);
    rig_->Apply(pose_);
}

}
