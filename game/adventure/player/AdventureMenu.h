#pragma once

#include "game/adventure/player/StoryPart.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class ControllerData;

// What the player can do while a story plays: go on, let it go on by itself, skip it, look at the picture
// alone and set the volume.
class AdventureMenu final : public StoryPart {
public:
    // Set by the scene. The first covers the whole screen, the last shows and hides those between.
    Ref<CustomButton> Adv_TapArea, AutoButton, SkipButton, VolumeOption, FullScreenButton, CloseButton;
    // Shown while the story goes on by itself.
    Ref<SceneObject> auto_mark;
    // All that lies over the picture.
    Ref<SceneObject> uiCanvas;

    void TapAreaAction();
    void AutoButtonAction();
    // Also what the back key does.
    void SkipButtonAction();
    void FullScreenButtonAction() { fullScreenAction(true); }
    void VolumeOptionButtonAction();
    void MenuCloseAction();

    void Begin(const AdventureScriptBlock& block) override;
    void End() override;

protected:
    void OnCreate() override;
    void OnRemove() override { RemoveController(); }

private:
    bool IsMenuIgnored() const;
    void ShowMenu(bool in_open);
    void fullScreenAction(bool in_full);
    void SetController();
    void RemoveController();
    Task<> AskToSkip();
    Task<> SetVolume();

    bool closeMenu = false, fullScreen = false;
    std::shared_ptr<ControllerData> controller;
};

}
