#pragma once

#include "game/adventure/player/StoryPart.h"
#include "game/input/PressPause.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class ControllerData;

// What the player can do while a story plays: go on, let it go on by itself or quickly, skip it, read what
// was said, look at the picture alone and set the volume.
class AdventureMenu final : public StoryPart {
public:
    // Set by the scene. The first covers the whole screen, the last shows and hides those before it.
    Ref<CustomButton> Adv_TapArea, AutoButton, SkipButton, LogButton, VolumeOption, FullScreenButton,
        SpeedButton, CloseButton;
    // Shown while the story goes on by itself, or quickly.
    Ref<SceneObject> auto_mark, speed_mark;
    // All that lies over the picture.
    Ref<SceneObject> uiCanvas;

    void TapAreaAction();
    void AutoButtonAction();
    void SpeedButtonAction();
    // Also what the back key does.
    void SkipButtonAction();
    void FullScreenButtonAction() { fullScreenAction(true); }
    void VolumeOptionButtonAction();
    void LogButtonAction();
    void MenuCloseAction();

    void Begin(const AdventureScriptBlock& block) override;
    void End() override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnRemove() override { RemoveController(); }

private:
    bool IsMenuIgnored() const;
    bool IsSelecting() const;
    void ShowMenu(bool in_open);
    // Also how the story goes on.
    void ShowButtons();
    void fullScreenAction(bool in_full);
    void SetController();
    void RemoveController();
    Task<> AskToSkip();
    Task<> SetVolume();
    static Task<> ReadLog();

    // True while the menu is open, and could be closed.
    bool closeMenu = false;
    bool fullScreen = false;
    // A story may follow upon a fight, whose last blows don't mean its first line. A talk doesn't.
    std::optional<PressPause> strikes;
    std::shared_ptr<ControllerData> controller;
};

}
