#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// A menu for developers, with a button that opens the lobby of the old co-op mode.
class MultiplaySelectMenuScene final : public MenuSceneBase {
public:
    Ref<CustomButton> _stageSelectCoopButton;

protected:
    Task<> Begin() override;
    void OnClosed() override;
};

}
