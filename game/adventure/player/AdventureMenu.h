#pragma once

#include "game/adventure/player/StoryPart.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class ControllerData;

// What the player can do while a story plays.
class AdventureMenu final : public StoryPart {
public:
    // Set by the scene. The first covers the whole screen.
    Ref<CustomButton> Adv_TapArea, SkipButton;

    void TapAreaAction();
    // Also what the back key does.
    void SkipButtonAction();

    void Begin(const AdventureScriptBlock& block) override;
    void End() override;

protected:
    void OnCreate() override;

private:
    void SetController();
    Task<> AskToSkip();

    std::shared_ptr<ControllerData> controller;
};

}
