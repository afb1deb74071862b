#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Opens the lobby of the old co-op mode. Only developers can open this menu.
class MultiplaySelectMenuScene final : public MenuSceneBase {
public:
    Ref<CustomButton> _stageSelectCoopButton;

protected:
    Task<> Begin() override;
    void OnClosed() override;
};

}
