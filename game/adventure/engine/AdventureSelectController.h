#pragma once

#include "engine/scene/Template.h"
#include "game/adventure/engine/AdventureSelectButton.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Offers the player the choices of a block once its message is there. What he says leads to another script.
class AdventureSelectController final : public StoryPart {
public:
    // Set by the scene.
    TemplateOf<AdventureSelectButton> button;
    Ref<SceneObject> buttonRoot;

    // He has yet to choose, or the story follows his choice.
    bool IsSelecting() const { return !buttons.empty(); }

    // Lets the gamepad choose, if there is a choice; for who has driven something else meanwhile.
    void SetController() const;

    void PlayableUpdate(float in_delta_time) override;
    bool IsBusy() const override { return IsSelecting(); }
    void EndScript() override { DeleteSelectBottuns(); }

protected:
    void OnCreate() override { buttonRoot->SetActive(false); }
    // The player may leave for the title before he has chosen.
    void OnRemove() override;

private:
    void CreateSelectButtonList(const std::vector<ScriptSelectMessage>& choices);
    void DeleteSelectBottuns();
    void selectedButton(ScriptSelectMessage choice, AdventureSelectButton& taken);

    std::vector<Ref<AdventureSelectButton>> buttons;
    std::optional<ScriptSelectMessage> selectedMessage;
    // Since they came, or he chose.
    float waited = 0;
};

}
