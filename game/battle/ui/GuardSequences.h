#pragma once

#include "engine/animation/Sequence.h"

namespace solvane {

// The animations of a guard gauge or guard button, of which only one plays at a time. Each may be null.
// `Update` advances the current one.
class GuardSequences {
public:
    // Set by the object's template in content/.
    Ref<SequencePlayer> play_guard_anim, hit_anim, break_anim, charge_anim, break_charge_anim,
        charge_end_anim;

    void Play(const Ref<SequencePlayer>& next) {
        if (!next) return;
        Stop();
        current = next;
        current->Play();
    }
    void Stop() {
        if (const auto before = std::exchange(current, nullptr)) before->Stop();
    }
    void Update(float in_delta_time) {
        if (const auto playing = current) playing->Evaluate(in_delta_time);
    }

private:
    Ref<SequencePlayer> current;
};

// Runs the action when the sequence reaches its end, but not if it's stopped before.
inline void AddEndAction(const Ref<SequencePlayer>& sequence, Object* owner, std::function<void()> action) {
    if (sequence)
        sequence->stopped.Add(owner, [action = std::move(action)](bool at_end) {
            if (at_end) action();
        });
}

}
