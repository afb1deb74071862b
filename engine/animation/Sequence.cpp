#include "engine/animation/Sequence.h"

#include "engine/core/Time.h"

namespace engine {

SequencePlayer::Track& SequencePlayer::TrackOf(std::string_view name) {
    auto track = std::ranges::find(tracks_, name, &Track::name);
    return track != tracks_.end() ? *track : tracks_.emplace_back(Track{std::string(name), {}, nullptr});
}

template <class Use> void SequencePlayer::ForEachClip(Use use) {
    for (Track& track : tracks_)
        for (auto& clip : track.clips)
            use(*clip, track.target);
}

void SequencePlayer::Bind(std::string_view name, Ref<Object> target) {
    auto track = std::ranges::find(tracks_, name, &Track::name);
    if (track != tracks_.end()) track->target = std::move(target);
}

float SequencePlayer::Duration() const {
    float end = 0;
    for (const Track& track : tracks_)
        for (const auto& clip : track.clips)
            end = std::max(end, clip->start + clip->length);
    return end;
}

void SequencePlayer::Play() {
    Stop();
    playing_ = true;
    Rewind();
    ForEachClip([](SequenceClip& clip, const Ref<Object>& target) { clip.OnSequenceStart(target); });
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
    if (loop)
        Rewind();
    else
        End(true);
}

void SequencePlayer::Show() {
    using enum SequenceClip::State;
    ForEachClip([this](SequenceClip& clip, const Ref<Object>& target) {
        // What one clip does may stop the sequence.
        if (!playing_ || clip.state_ == Over || time_ < clip.start) return;
        if (clip.state_ == Waiting) {
            clip.state_ = Running;
            clip.OnBegin(target);
        }
        const float time = std::min(time_ - clip.start, clip.length);
        clip.OnStep(target, time);
        if (time < clip.length || clip.state_ != Running) return;
        clip.state_ = Over;
        clip.OnEnd(target);
    });
}

void SequencePlayer::End(bool at_end) {
    if (!std::exchange(playing_, false)) return;
    ForEachClip([](SequenceClip& clip, const Ref<Object>& target) {
        if (std::exchange(clip.state_, SequenceClip::State::Over) == SequenceClip::State::Running)
            clip.OnEnd(target);
    });
    stopped.Raise(at_end);
}

void SequencePlayer::OnLateFrame() {
    if (!manual) Evaluate(float(Time::Delta()));
}

void SequencePlayer::OnDisable() {
    // By itself it would never end.
    if (!manual) Stop();
}

void MotionClip::OnBegin(const Ref<Object>& target) {
    // Once: later the objects are no longer where they were placed.
    if (auto root = target.As<SceneObject>(); root && !rig_) rig_.emplace(*root);
}

void MotionClip::OnStep(const Ref<Object>&, float time) {
    if (!rig_ || !motion) return;
    rig_->Sample(*motion, time, pose_);
    rig_->Apply(pose_);
}

}
