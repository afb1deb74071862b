#pragma once

#include "game/field/main/HudButtons.h"
#include "game/field/scene/WorldIconSlot.h"

namespace solvane {

class CheckPointEvent;
class FieldObject;
class SuggestIcon;

// Offers the player an action at the object that has this component. Shows an icon there, and the action on
// the attack button. During battles both are hidden.
class InteractionPrompt final : public Behaviour {
public:
    struct Look {
        // If this is empty, only the button is shown.
        std::string icon_addresable_name;
        // The text over the icon. If it is empty, the icon shows its usual text.
        std::string text_table_name, text_key;
        // The icon's offset from the object that has the InteractionPrompt.
        glm::vec3 offset = {0, 1, 0};
        // The action that the button shows. If it is empty, the icon's type decides.
        std::optional<HudButtons::FieldActionType> action;
        // If true, the button shows `MOVE` even if the icon's type means `CHECK` or `ENTER`. Only used if
        // `action` is empty.
        bool prefers_move = false;
        // Whether the offer remains after the player has accepted it.
        bool stays = false;
    };

    // Offers an action, unless another action is already offered. When the player accepts, ends the offer
    // (unless `in_look.stays` is set) and then calls `in_accept_action`.
    void Offer(Look in_look, Callback<> in_accept_action, std::string in_event_name = "check point");
    // Offers `in_event`, which the player can start more than once. When the offer ends, this object destroys
    // `in_event`.
    void OfferEvent(Look in_look, Ref<CheckPointEvent> in_event);
    // Offers a story, which the player can hear as often as wanted. `in_owner` is the character who tells it.
    void OfferStory(int in_script_id, Ref<FieldObject> in_owner);
    // Ends the offer. If a story is playing, the offer ends only after the story.
    void Withdraw();
    bool IsOffered() const { return bool(check_point); }
    // Null until the icon has loaded.
    Ref<SuggestIcon> Icon() const;

protected:
    void OnFrame() override;
    void OnDisable() override { Withdraw(); }
    void OnRemove() override { End(); }

private:
    void End();
    Task<> Show(Ref<CheckPointEvent> offer);
    void Hide();
    void Use();
    void Accept();

    // The event that the player can start through this prompt; null if nothing is offered.
    Ref<CheckPointEvent> check_point;
    Callback<> accept_action;
    Look look;
    bool ends_later = false, is_hidden = false;
    WorldIconSlot icon_data;
    std::optional<HudButtons::FieldActionType> shown_action;
};

}
