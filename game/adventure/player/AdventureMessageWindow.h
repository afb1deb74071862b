#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Shows the current message of a story, with the speaker's name and picture.
class AdventureMessageWindow final : public StoryPart {
public:
    // Set by the scene. Hiding `messageWindow` also hides the objects listed after it, except `invalidIcon`.
    Ref<Canvas> uiCanvas;
    Ref<SceneObject> messageWindow, nameWindow;
    Ref<Label> nameText, messageText;
    // The speaker's picture. Hidden if the current message has no picture.
    Ref<Image> characterImage;
    // Shown when the next tap continues the story.
    Ref<SceneObject> readyIcon;
    // Shown when the player taps during a script block with `autoNextBlock`. The tap is ignored, because the
    // next block begins automatically.
    Ref<Image> invalidIcon;

    void RefuseTap();
    // From now on, draws the window on top of screen fades, so that the player can read it on a dark screen.
    void RaiseOverFades();

    void Begin(const AdventureScriptBlock& block) override;
    void PlayableUpdate(float in_delta_time) override;
    void EndScript() override { Hide(); }
    void End() override;

protected:
    void OnCreate() override { Hide(); }

private:
    void Hide();
    static void AddLog(const AdventureScriptBlock& block);
    void ShowInvalidIcon(float in_delta_time);

    // The position in the animation of `invalidIcon`, which shows that a tap was refused. In seconds; empty
    // while the icon is hidden.
    std::optional<float> refusal_time;
    // The key guide's usual sorting order. Set only while the key guide is raised above fades.
    std::optional<int> guide_order;
};

}
