/*
 * Polls a function for the seconds until a revival, shows them, and reports once when none are
 * left. RevivalWaitStart stores both functions, and OnFrame does nothing until then.
 */
#include "game/battle/rules/coop/RevivalWaitComponent.h"

#include "game/platform/SceneHelpers.h"

namespace solvane::Battle {

Task<> RevivalWaitComponent::CreateRevivalTimerUI(std::string in_address, Ref<SceneObject> in_parent) {
    ui = co_await SystemUtility::InstantiateAssetObject<RevivalTimerUI>(std::move(in_address), in_parent);
}

void RevivalWaitComponent::OnRemove() {
    if (ui) SceneObject::Remove(&ui->object());
}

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
    // Clear both functions before the call, so that the callback can start a new wait that isn't
    // erased afterwards, and IsRevivalWait is already false in it.
    revival_action = nullptr;
    std::exchange(revival_wait_end, nullptr)();
}

}
