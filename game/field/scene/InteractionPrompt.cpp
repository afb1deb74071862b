/*
 * Runs an offer built around the event in `check_point`. Offer wraps a callback in such an event,
 * OfferStory creates a talk, and both pass it to OfferEvent, which has Show load the icon and set
 * the button. OnFrame hides and shows these as battles begin and end, and finishes a withdrawal
 * that had to wait for a story. Hide only takes away what is seen, while End also destroys the
 * event.
 */
#include "game/field/scene/InteractionPrompt.h"

#include "game/battle/flow/BattleManager.h"
#include "game/core/SoundManager.h"
#include "game/field/events/CheckPointEvent.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/TalkEvent.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/main/PlayerUI.h"
#include "game/ui/SuggestIcon.h"

namespace solvane {

using Action = HudButtons::FieldActionType;

static Action ActionOf(const SuggestIcon* icon, bool prefers_move) {
    using enum SuggestIcon::SuggestType;
    const auto type = icon ? icon->GetSuggestType() : SUGGEST_OBJECT;
    // Tested without `prefers_move`, so a talk icon keeps its own button. A CHECK icon gives
    // CHECK, or MOVE if `prefers_move` is set.
    if (type == TALK) return Action::TALK;
    if (type == CHECK && !prefers_move) return Action::CHECK;
    if (type == MAP_CHANGE && !prefers_move) return Action::ENTER;
    return Action::MOVE;
}

void InteractionPrompt::Offer(Look in_look, Callback<> in_accept_action, std::string in_event_name) {
    if (IsOffered()) return;
    accept_action = std::move(in_accept_action);
    const auto event =
        EventManager::instance()->CreateEvent<CheckPointEvent>(EventData(std::move(in_event_name)));
    event->SetReaction({this, &InteractionPrompt::Accept});
    OfferEvent(std::move(in_look), event);
}

// Doesn't test IsOffered() itself, so callers must do that first, as Offer and OfferStory do.
void InteractionPrompt::OfferEvent(Look in_look, Ref<CheckPointEvent> in_event) {
    check_point = in_event;
    look = std::move(in_look);
    // During a battle nothing is shown yet; OnFrame calls Show once the battle is over.
    is_hidden = BattleManager::IsAnyBattle();
    if (!is_hidden) Show(check_point).Forget();
}

void InteractionPrompt::OfferStory(int in_script_id, Ref<FieldObject> in_owner) {
    // If the player walks away during a story, Withdraw lets the prompt stay until the story ends. The player
    // is back now, so keep the prompt after the story too.
    ends_later = false;
    if (IsOffered()) return;
    const auto talk = EventManager::instance()->CreateEvent<TalkEvent>(EventData("talk"));
    talk->SetScrpitID(in_script_id);
    talk->SetEventOwnerCharacter(std::move(in_owner));
    Look look;
    look.icon_addresable_name = "UI/Suggest/TalkIcon";
    look.text_table_name = "FieldSystem";
    look.text_key = "TALK";
    look.offset = {0, 2, 0};
    OfferEvent(std::move(look), talk);
}

void InteractionPrompt::Use() {
    // Goes through the event and not through `accept_action`, which only Offer sets. This way a
    // click on the icon also starts events from OfferEvent and OfferStory.
    if (check_point) check_point->Reaction(ButtonActionMapping::Check);
}

Task<> InteractionPrompt::Show(Ref<CheckPointEvent> offer) {
    if (!look.icon_addresable_name.empty())
        co_await icon_data.Await(WorldLabels()->CreateFollwingSuggestUI(look.icon_addresable_name, &object(),
                                                                        look.offset, 0, false,
                                                                        look.text_table_name, look.text_key));
    // Meanwhile the player may have walked away, accepted the offer, or begun a battle.
    if (!offer || is_hidden) co_return;
    const auto icon = Icon();
    if (icon) icon->AddClickEvent({this, &InteractionPrompt::Use});
    shown_action = look.action.value_or(ActionOf(icon.Get(), look.prefers_move));
    PlayerUI::instance()->buttons->PushAttackButtonSprite(*shown_action);
}

Ref<SuggestIcon> InteractionPrompt::Icon() const {
    const auto& icon = icon_data.Get();
    return icon && icon->created_object ? icon->created_object->Get<SuggestIcon>() : nullptr;
}

void InteractionPrompt::Withdraw() {
    // The type is Event while the story is playing. The offer then stands, and OnFrame calls
    // Withdraw again in each frame until the type has changed and End can run.
    ends_later = check_point && check_point->GetEventType() == EventType::Event;
    if (!ends_later) End();
}

void InteractionPrompt::OnFrame() {
    if (ends_later) Withdraw();
    // Acts only when the battle state differs from `is_hidden`, so Show or Hide is called once per
    // change and not in every frame.
    if (!check_point || BattleManager::IsAnyBattle() == is_hidden) return;
    is_hidden = !is_hidden;
    if (is_hidden)
        Hide();
    else
        Show(check_point).Forget();
}

void InteractionPrompt::End() {
    const auto events = EventManager::instance();
    if (auto offer = std::exchange(check_point, nullptr); offer && events) events->DestroyEvent(offer);
    Hide();
}

void InteractionPrompt::Hide() {
    icon_data.Clear();
    const auto hud = PlayerUI::instance();
    // `shown_action` is empty until Show has pushed a button, so a prompt whose icon is still
    // loading removes none.
    if (auto action = std::exchange(shown_action, std::nullopt); action && hud)
        hud->buttons->RemoveAttackButtonSprite(*action);
}

void InteractionPrompt::Accept() {
    // Another press in the same frame may have started an event already.
    if (EventManager::instance()->CheckEvent()) return;
    SoundManager::instance()->PlayCRI("se_sys_btl_menu_action_button", SoundManager::MENU_SHEET, false);
    if (!look.stays) Withdraw();
    accept_action();
}

}
