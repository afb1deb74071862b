#pragma once

#include "game/field/main/HudButtons.h"
#include "game/field/scene/LatestPiece.h"

namespace solvane {

class CheckPointEvent;
class FieldObject;
class SuggestIcon;

// What the player can do where he stands: an icon over the place, and the button for it. It ends when it is
// taken or withdrawn, and with its place. During a fight it isn't seen. Every place that offers something has
// one of these.
class FieldOffer final : public Behaviour {
public:
    struct Look {
        // Without one there is only the button.
        std::string icon_addresable_name;
        // Over the icon; it has a text of its own when this is empty.
        std::string text_table_name, text_key;
        // Of the icon, from the place.
        glm::vec3 offset = {0, 1, 0};
        // On the button; the icon's kind says it otherwise.
        std::optional<HudButtons::FieldActionType> action;
        // It then only tells talks from the rest.
        bool is_vague = false;
        // It stands on after it was taken.
        bool stays = false;
    };

    // `in_taken` runs when the player has taken it, and it is withdrawn unless it stays. Nothing happens
    // while one stands.
    void Offer(Look in_look, Callback<> in_taken, std::string in_event_name = "check point");
    // With an event that goes on being offered after it was used. It is the offer's from now on.
    void OfferEvent(Look in_look, Ref<CheckPointEvent> in_event);
    // One that its owner tells as often as the player likes.
    void OfferStory(int in_script_id, Ref<FieldObject> in_owner);
    // A story that it tells goes on to its end, though it may hide the place.
    void Withdraw();
    bool IsOffered() const { return bool(check_point); }
    // None until it has loaded.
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
    void Take();

    // Ends with the offer; the icon comes later.
    Ref<CheckPointEvent> check_point;
    Callback<> taken;
    Look look;
    bool ends_later = false, is_hidden = false;
    LatestPiece icon_data;
    std::optional<HudButtons::FieldActionType> shown_action;
};

}
