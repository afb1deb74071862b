#pragma once

#include "engine/animation/Sequence.h"
#include "engine/ui/StateAnimation.h"

namespace engine {

// Plays an animation sheet in a sequence. The track's target must be a StateAnimation. The paths in the sheet
// begin at the object of that StateAnimation.
class SheetClip final : public SequenceClip {
public:
    SheetPtr sheet;

protected:
    void OnStep(const Ref<Object>& target, float time) override {
        if (auto animation = target.As<StateAnimation>(); animation && sheet) animation->Show(*sheet, time);
    }
};

}
