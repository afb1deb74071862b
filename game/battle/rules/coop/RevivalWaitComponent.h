#pragma once

#include "engine/core/Event.h"
#include "game/battle/ui/RevivalTimerUI.h"

namespace solvane::Battle {

// The time until somebody who has fallen in a co-op battle stands up again.
class RevivalWaitComponent final : public Behaviour {
public:
    // Shows the seconds; may be missing.
    Ref<RevivalTimerUI> ui;

    Task<> CreateRevivalTimerUI(std::string in_address, Ref<SceneObject> in_parent);
    // The function tells how many seconds are left.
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
