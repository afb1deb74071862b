/*
 * Runs an offer at a place, from showing it to the player's acceptance. Offer creates an event
 * whose reaction is Take, and Show then loads the icon and puts the action on the attack button.
 * Take, reached through the event or a click on the icon, calls Withdraw and then the stored
 * callback. `check_point` marks the offer as standing, and Withdraw undoes as much as Show has
 * done so far.
 */
#include "game/field/scene/FieldOffer.h"

#include "game/core/SoundManager.h"
#include "game/field/events/CheckPointEvent.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/ui/SuggestIcon.h"

namespace solvane {

using Action = HudButtons::FieldActionType;

static Action ActionOf(const SuggestIcon* icon, bool is_vague) {
    using enum SuggestIcon::SuggestType;
    // Without an icon the type counts as SUGGEST_OBJECT, so the button shows MOVE.
    const auto type = icon ? icon->GetSuggestType() : SUGGEST_OBJECT;
    if (type == TALK) return Action::TALK;
    if (type == CHECK && !is_vague) return Action::CHECK;
    if (type == MAP_CHANGE && !is_vague) return Action::ENTER;
    return Action::MOVE;
}

void FieldOffer::Offer(Look in_look, Callback<> in_taken, std::string in_event_name) {
    if (IsOffered()) return;
    taken = std::move(in_taken);
    check_point = EventManager::instance()->CreateEvent<CheckPointEvent>(EventData(std::move(in_event_name)));
    check_point->SetReaction({this, &FieldOffer::Take});
    Show(std::move(in_look), check_point).Forget();
}

Task<> FieldOffer::Show(Look look, Ref<CheckPointEvent> offer) {
    const auto layer = PlayerUI::instance()->world_space_ui;
    const auto made = co_await layer->CreateFollwingUI(look.icon_addresable_name, &object(), look.offset);
    // He may have gone, taken it, or come back meanwhile.
    if (!offer || offer != check_point) {
        // This icon was never stored in `icon_data`, so Withdraw can't remove it and it has to be
        // deleted here.
        if (made && layer) layer->deleteUI(made);
        co_return;
    }
    icon_data = made;
    const auto icon = Icon();
    if (icon) {
        if (!look.text_key.empty()) icon->SetText(look.text_table_name, look.text_key);
        icon->AddClickEvent({this, &FieldOffer::Take});
    }
    shown_action = look.action.value_or(ActionOf(icon.Get(), look.is_vague));
    PlayerUI::instance()->buttons->PushAttackButtonSprite(*shown_action);
}

Ref<SuggestIcon> FieldOffer::Icon() const {
    return icon_data && icon_data->created_object ? icon_data->created_object->Get<SuggestIcon>() : nullptr;
}

void FieldOffer::Withdraw() {
    const auto events = EventManager::instance();
    // Each member is emptied as it is read, so a second call finds nothing left to destroy or
    // remove.
    if (auto offer = std::exchange(check_point, nullptr); offer && events) events->DestroyEvent(offer);
    const auto hud = PlayerUI::instance();
    if (auto icon = std::exchange(icon_data, nullptr); icon && hud && hud->world_space_ui)
        hud->world_space_ui->deleteUI(icon);
    if (auto action = std::exchange(shown_action, std::nullopt); action && hud)
        hud->buttons->RemoveAttackButtonSprite(*action);
}

void FieldOffer::Take() {
    SoundManager::instance()->PlayCRI("se_sys_btl_menu_action_button", SoundManager::MENU_SHEET, false);
    // Comes first, so that IsOffered() is already false when the callback runs.
    Withdraw();
    taken();
}

}
