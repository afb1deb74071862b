/*
 * Fills the shared blink data, or sets null if loading fails.
 */
#include "game/core/ResidentResourcesManager.h"

namespace solvane {

Task<> ResidentResourcesManager::LoadInitializeResources() {
    auto_blink_data = co_await Load<AutoBlinkData>(auto_blink_data_ref);
}

}
