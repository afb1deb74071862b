/*
 * Animates UI objects along tracks of keys. OnFrame advances the normalizedTime of the playing
 * states, Apply turns it into a time within the clip according to the clip's Wrap, and Show writes
 * each track's value to its target. Play and Sample take the same path without advancing time. A
 * state keeps its normalizedTime when it stops, so a caller who wants to replay it from the start
 * must first reset that through Find.
 */
#include "engine/ui/StateAnimation.h"

#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

#include <glm/gtc/quaternion.hpp>

namespace engine {

// Expects keys sorted by time. Before the first key and after the last one, their values hold.
float AnimationTrack::At(float time) const {
    if (keys.empty()) return 0;
    if (time <= keys.front().time) return keys.front().value;
    for (size_t i = 1; i < keys.size(); ++i) {
        if (time >= keys[i].time) continue;
        float part = (time - keys[i - 1].time) / std::max(keys[i].time - keys[i - 1].time, 1e-6f);
        // Starts fast and slows down towards the next key, separately for each pair of keys:
        // halfway in time, 1 - 0.5 * 0.5 * 0.5 gives 0.875 of the change.
        if (smooth) part = 1 - (1 - part) * (1 - part) * (1 - part);
        return keys[i - 1].value + (keys[i].value - keys[i - 1].value) * part;
    }
    return keys.back().value;
}

SheetPtr FadeSheet(float seconds) {
    return std::make_shared<AnimationSheet>(
        AnimationSheet{seconds, Wrap::Once, {{"", Animated::Alpha, {{0, 0}, {seconds, 1}}}}});
}

SheetPtr PopSheet(float seconds) {
    return std::make_shared<AnimationSheet>(AnimationSheet{
        seconds,
        Wrap::Once,
        {{"", Animated::Alpha, {{0, 0}, {seconds, 1}}}, {"", Animated::Scale, {{0, 0.94f}, {seconds, 1}}}}});
}

SheetPtr SlideSheet(glm::vec2 from, float seconds) {
    return std::make_shared<AnimationSheet>(
        AnimationSheet{seconds,
                       Wrap::Once,
                       {{"", Animated::Alpha, {{0, 0}, {seconds, 1}}},
                        {"", Animated::MoveX, {{0, from.x}, {seconds, 0}}},
                        {"", Animated::MoveY, {{0, from.y}, {seconds, 0}}}}});
}

// Names should be unique, because Find returns the first match. Pointers from Find stay valid when
// states are added, since states_ is a list.
StateAnimation& StateAnimation::AddState(std::string name, SheetPtr clip, float speed) {
    states_.push_back({std::move(name), std::move(clip), speed});
    return *this;
}

StateAnimation::State* StateAnimation::Find(std::string_view name) {
    auto at = std::ranges::find(states_, name, &State::name);
    return at == states_.end() ? nullptr : &*at;
}

void StateAnimation::Play(std::string_view name) {
    State* state = Find(name);
    if (!state) throw Error("{} has no animation state {}", object().name, name);
    StopAll();
    state->playing = true;
    Apply(*state);
}

void StateAnimation::Stop(std::string_view name) {
    if (State* state = Find(name)) state->playing = false;
}

void StateAnimation::StopAll() {
    for (State& state : states_)
        state.playing = false;
}

// Ignores the speed, and counts a clip once for each state that uses it: AddInOut with a clip of
// 0.2 seconds gives 0.4.
float StateAnimation::Seconds() const {
    float seconds = 0;
    for (const State& state : states_)
        seconds += state.clip->seconds;
    return seconds;
}

bool StateAnimation::IsPlaying(std::string_view name) {
    State* state = Find(name);
    return state && state->playing;
}

void StateAnimation::Sample() {
    for (State& state : states_)
        if (state.playing) Apply(state);
}

void StateAnimation::OnFrame() {
    for (State& state : states_) {
        if (!state.playing) continue;
        float before = state.normalizedTime;
        state.normalizedTime += Time::Delta() * state.speed / std::max(state.clip->seconds, 1e-4f);
        Apply(state);
        // A state that plays only once stops at its end, or at its beginning if it plays backwards.
        bool ends = state.clip->wrap == Wrap::Once;
        // A state with speed 0 is paused, not finished. Without this line, one at normalizedTime 0
        // would pass the next test like a backwards state at its beginning, and stop.
        if (ends && before == state.normalizedTime && state.speed == 0) continue;
        // An end counts only in the direction of play, so a state with speed -1 can start at 1 and
        // run down to 0.
        if (ends && (state.normalizedTime >= 1 || state.normalizedTime <= 0) &&
            (state.speed > 0) == (state.normalizedTime >= 1))
            state.playing = false;
    }
}

void StateAnimation::Apply(const State& state) {
    float time = state.normalizedTime;
    if (state.clip->wrap == Wrap::Loop) time -= std::floor(time);
    // Every second pass runs backwards: 0.25 stays 0.25, 1.25 becomes 0.75, and 2 is the beginning
    // again.
    if (state.clip->wrap == Wrap::PingPong) time = 1 - std::abs(std::fmod(std::abs(time), 2.0f) - 1);
    Show(*state.clip, std::clamp(time, 0.0f, 1.0f) * state.clip->seconds);
}

void StateAnimation::Show(const AnimationSheet& sheet, float time) {
    for (const AnimationTrack& track : sheet.tracks) {
        SceneObject* target = track.path.empty() ? &object() : object().Find(track.path);
        Rect* rect = target ? Rect::Of(*target) : nullptr;
        if (!rect)
            throw Error("the animation of {} moves the child {}, which has no Rect or doesn't exist",
                        object().name, track.path);
        float value = track.At(time);
        switch (track.what) {
        case Animated::Alpha: {
            auto group = target->Get<CanvasGroup>();
            (group ? *group : target->Add<CanvasGroup>()).alpha = value;
            break;
        }
        case Animated::MoveX:
        case Animated::MoveY: {
            int axis = track.what == Animated::MoveY;
            // The first move of a path records the position before either axis changes, and later
            // calls reuse it. Adding to the current position instead would make the object drift
            // further each frame.
            glm::vec2 rest = rests_.try_emplace(track.path, rect->position).first->second;
            rect->position[axis] = rest[axis] + value;
            break;
        }
        case Animated::Scale:
            target->transform.SetLocalScale(glm::vec3(value));
            break;
        case Animated::Rotation:
            target->transform.SetLocalRotation(glm::angleAxis(glm::radians(value), glm::vec3(0, 0, 1)));
            break;
        case Animated::Fill:
            if (auto image = target->Get<Image>()) image->fillAmount = value;
            break;
        case Animated::Active:
            target->SetActive(value > 0.5f);
            break;
        }
    }
}

}
