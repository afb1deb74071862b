#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Where the story's people speak.
class AdventureMessageWindow final : public StoryPart {
public:
    // Set by the scene. With the window goes what else belongs to whoever speaks.
    Ref<Canvas> uiCanvas;
    Ref<SceneObject> messageWindow, nameWindow;
    Ref<Label> nameText, messageText;
    // Of who speaks, for blocks that want it.
    Ref<Image> characterImage;
    // The next tap leads on.
    Ref<SceneObject> readyIcon;
    // Answers a tap that does nothing, as the block moves on by itself.
    Ref<Image> invalidIcon;

    void RefuseTap();
    // From now on it is also seen on a dark screen.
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

    // Since the refused tap; none when there was none lately.
    std::optional<float> refused;
    // Of the canvas with the buttons' guide, while it is raised.
    std::optional<int> guide_order;
};

}
