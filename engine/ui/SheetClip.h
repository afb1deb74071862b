#pragma once

#include "engine/animation/Sequence.h"
#include "engine/ui/StateAnimation.h"

namespace engine {

// Moves interface objects as a sheet says; bound to the StateAnimation of the object that they stand below.
class SheetClip final : public SequenceClip {
public:
    SheetRef sheet;

protected:
    void OnStep(const Ref<Object>& target, float time) override {
        if (auto animation = target.As<StateAnimation>(); animation && sheet) animation->Show(*sheet, time);
    }
};

}
