#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// Shows how many objects and draw calls a frame had on average in the last second.
class BatcherProfiler final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<Label> text;

    static BatcherProfiler& Create();
    void Show(bool shown) { text->object().SetActive(shown); }
    bool IsShown() const { return text->object().ActiveSelf(); }

protected:
    void OnFrame() override;

private:
    double next_ = 0;
    int frames_ = 0;
};

}
