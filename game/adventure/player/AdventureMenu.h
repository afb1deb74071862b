#pragma once

#include "game/adventure/player/StoryPart.h"
#include "game/input/InputDebounce.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class ControllerData;

// The player's controls during a story: continue, auto mode, fast-forward, skip, log, volume, and hiding the
// interface.
class AdventureMenu final : public StoryPart {
public:
    // Set by the scene. `Adv_TapArea` covers the whole screen. `CloseButton` opens and closes the menu.
    Ref<CustomButton> Adv_TapArea, AutoButton, SkipButton, LogButton, VolumeOption, FullScreenButton,
        SpeedButton, CloseButton;
    // `auto_mark` is shown in auto mode, `speed_mark` in fast-forward.
    Ref<SceneObject> auto_mark, speed_mark;
    // The interface, which the player can hide to see only the picture.
    Ref<SceneObject> uiCanvas;

    void TapAreaAction();
    void AutoButtonAction();
    void SpeedButtonAction();
    // Called by the skip button and the back key.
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
    // Updates the buttons of the menu, and the marks for auto mode and fast-forward.
    void ShowButtons();
    void fullScreenAction(bool in_full);
    void SetController();
    void RemoveController();
    Task<> AskToSkip();
    Task<> SetVolume();
    static Task<> ReadLog();

    // Despite its name, true while the menu is open.
    bool closeMenu = false;
    bool fullScreen = false;
    // Ignores the first taps of a story, because the player may still be attacking after a battle. Not set if
    // the story began because the player talked to a character.
    std::optional<InputDebounce> tapDebounce;
    std::shared_ptr<ControllerData> controller;
};

}
