/*
 * Keeps plain pointers to the behaviours that want frame hooks and calls those hooks in the frame
 * and late frame phases. Behaviours wait in `starting_` until CallOnStart, which runs just before
 * RunFrame; until then their frame hooks are skipped. Sweep reads the behaviours that it removes,
 * so it must run while their memory is still valid.
 */
#include "engine/scene/FrameList.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"

namespace engine {
namespace {

RunLocal<FrameList> frames;
const PhaseStep runFrame(Phase::Frame, [] {
    frames->CallOnStart();
    frames->RunFrame();
});
const PhaseStep runLateFrame(Phase::LateFrame, [] { frames->RunLateFrame(); });

}

FrameList& GetFrameList() { return *frames; }

void FrameList::Add(Behaviour& behaviour) {
    if (behaviour.hasFrame_) frame_.push_back(&behaviour);
    if (behaviour.hasLateFrame_) lateFrame_.push_back(&behaviour);
}

void FrameList::QueueOnStart(Behaviour& behaviour) {
    if (!behaviour.started_) starting_.push_back(&behaviour);
}

// Calls a function for each behaviour. After an exception, the outer loop continues with the next behaviour.
// To save time, the inner loop runs within a single `try` instead of one for each call.
template <class Call> void FrameList::Run(std::vector<Behaviour*>& list, Call call) {
    // The size is read again each time, so behaviours that a call adds to the list are reached in
    // the same pass.
    for (size_t at = 0; at < list.size(); ++at) {
        try {
            for (; at < list.size(); ++at)
                call(*list[at]);
        } catch (...) {
            LogCurrentException(list[at]->DebugName());
        }
    }
}

void FrameList::CallOnStart() {
    Run(starting_, [](Behaviour& behaviour) {
        // A behaviour that was switched off and on before its start is queued twice, but starts
        // once. An inactive one is dropped here and queued again when it becomes active.
        if (!behaviour.active_ || behaviour.started_) return;
        behaviour.started_ = true;
        behaviour.OnStart();
    });
    starting_.clear();
}

void FrameList::RunFrame() {
    Run(frame_, [](Behaviour& behaviour) {
        if (behaviour.active_ && behaviour.started_) behaviour.OnFrame();
    });
}

void FrameList::RunLateFrame() {
    Run(lateFrame_, [](Behaviour& behaviour) {
        if (behaviour.active_ && behaviour.started_) behaviour.OnLateFrame();
    });
}

void FrameList::Sweep() {
    if (!std::exchange(hasRetired_, false)) return;
    auto gone = [](Behaviour* behaviour) { return behaviour->IsDestroyed(); };
    std::erase_if(frame_, gone);
    std::erase_if(lateFrame_, gone);
    std::erase_if(starting_, gone);
}

}
