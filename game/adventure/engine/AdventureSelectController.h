#pragma once

#include "engine/scene/Template.h"
#include "game/adventure/engine/AdventureSelectButton.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Offers the choices of a script block once the block's message is fully shown. The player's choice leads to
// another script.
class AdventureSelectController final : public StoryPart {
public:
    // Set by the scene.
    TemplateOf<AdventureSelectButton> button;
    Ref<SceneObject> buttonRoot;

    // Whether the choices are shown. They stay for a second after the player has chosen.
    bool IsSelecting() const { return !buttons.empty(); }

    // Binds the gamepad to the choices, if there are any. Call it again after binding other controls.
    void SetController() const;

    void PlayableUpdate(float in_delta_time) override;
    bool IsBusy() const override { return IsSelecting(); }
    void EndScript() override { DeleteSelectBottuns(); }

protected:
    void OnCreate() override { buttonRoot->SetActive(false); }
    // Releases the gamepad if the player returns to the title before choosing.
    void OnRemove() override;

private:
    void CreateSelectButtonList(const std::vector<ScriptSelectMessage>& choices);
    void DeleteSelectBottuns();
    void selectedButton(ScriptSelectMessage choice, AdventureSelectButton& taken);

    std::vector<Ref<AdventureSelectButton>> buttons;
    std::optional<ScriptSelectMessage> selectedMessage;
    // Seconds since the choices appeared, or since the player chose.
    float waited_seconds = 0;
};

}
