#include "game/ui/CustomToggle.h"

#include "game/core/SoundManager.h"

namespace solvane {

void CustomToggle::OnSubmit() {
    // A toggle that is on can't be switched off if its group always needs a toggle that is on.
    if (!IsActive() || !IsUsable() || (IsOn() && group && !group->allowNone)) return;
    if (auto sound = SoundManager::instance()) sound->CommonPlayCRI(SoundManager::CommonSEType::Choose2);
    SetOn(!IsOn());
    clicked.Raise();
}

}
