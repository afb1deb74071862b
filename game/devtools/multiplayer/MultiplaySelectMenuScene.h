#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Leads into the lobby of the first generation. Only developers open this menu.
class MultiplaySelectMenuScene final : public MenuSceneBase {
public:
    Ref<CustomButton> _stageSelectCoopButton;

protected:
    Task<> Begin() override;
    void OnClosed() override;
};

}
