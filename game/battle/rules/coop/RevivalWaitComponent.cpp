#include "game/battle/rules/coop/RevivalWaitComponent.h"

#include "game/battle/ui/RevivalTimerUI.h"

namespace solvane::Battle {

void RevivalWaitComponent::RevivalWaitStart(std::function<float()> in_revival_action,
                                            Callback<> in_revival_wait_end) {
    revival_action = std::move(in_revival_action);
    revival_wait_end = std::move(in_revival_wait_end);
}

void RevivalWaitComponent::OnFrame() {
    if (!revival_action) return;
    const float left = revival_action();
    if (ui) ui->SetTime(left);
    if (left > 0) return;
    if (ui) ui->Hide(true);
    revival_action = nullptr;
    std::exchange(revival_wait_end, nullptr)();
}

}
