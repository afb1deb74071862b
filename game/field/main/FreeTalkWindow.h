#pragma once

#include "game/field/main/ChoicesManager.h"

namespace solvane {

class UISimpleAnimationPlayer;

// The window in which characters talk to the player in free mode.
class FreeTalkWindow final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<SceneObject> story_message, talk_message_arrow;
    Ref<Label> talk_name_text, talk_message_text;
    Ref<UISimpleAnimationPlayer> talk_ui_animation;
    Ref<ChoicesManager> choices_manager;

    void SetFreeTalkUIActive(bool in_active) { story_message->SetActive(in_active); }
    void SetFreeChoicesUIActive(bool in_active) { choices_manager->object().SetActive(in_active); }
    // Plays the animation that opens or closes the window.
    void SetFreeTalkAnimation(bool is_in, Callback<> in_end_action);
    void SetFreeTalkName(std::string in_text);
    void SetFreeTalkMessage(std::string in_text);
    // Shows or hides the arrow that tells the player to continue the talk.
    void SetFreeTalkArrow(bool in_active) { talk_message_arrow->SetActive(in_active); }
    void SetFreeTalkChoices(ChoicesManager::Choices in_choices) {
        choices_manager->InitChoicesData(std::move(in_choices)).Forget();
    }
};

}
