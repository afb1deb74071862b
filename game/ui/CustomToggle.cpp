#include "game/ui/CustomToggle.h"

#include "game/core/SoundManager.h"

namespace solvane {

void CustomToggle::OnSubmit() {
    // One of a group must stay on, unless the group allows none.
    if (!IsActive() || !IsUsable() || (IsOn() && group && !group->allowNone)) return;
    if (auto sound = SoundManager::instance()) sound->CommonPlayCRI(SoundManager::CommonSEType::Choose2);
    SetOn(!IsOn());
    clicked.Raise();
}

}
