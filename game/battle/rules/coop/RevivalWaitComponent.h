#pragma once

#include "engine/core/Event.h"
#include "game/battle/ui/RevivalTimerUI.h"

namespace solvane::Battle {

// Waits until a character that has died in a co-op battle is revived.
class RevivalWaitComponent final : public Behaviour {
public:
    // Shows the remaining seconds. May be null.
    Ref<RevivalTimerUI> ui;

    Task<> CreateRevivalTimerUI(std::string in_address, Ref<SceneObject> in_parent);
    // `in_revival_action` returns the seconds left. When none are left, `in_revival_wait_end` is called.
    void RevivalWaitStart(std::function<float()> in_revival_action, Callback<> in_revival_wait_end);
    bool IsRevivalWait() const { return bool(revival_wait_end); }

protected:
    void OnFrame() override;
    void OnRemove() override;

private:
    std::function<float()> revival_action;
    Callback<> revival_wait_end;
};

}
