/*
 * Guides the player to one HUD control by laying a mask with an opening, an arrow and texts over
 * the screen. A highlight first awaits the mask, which GetMask creates on demand and shares
 * between callers, then finds the control's Rect and sets up the mask from it. Creating the mask
 * and loading the swipe finger both take time, so state is tested again after these waits.
 * UnLoadTutorialMask gives up mask and finger, and a later highlight creates them anew.
 */
#include "game/field/main/HudTutorial.h"

#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/core/UIManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/Joystick.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/TutorialMask.h"

namespace solvane {

using Taught = ButtonActionMapping;

Task<Ref<TutorialMask>> HudTutorial::GetMask() {
    if (tutorial_mask || !UIManager::instance()) co_return tutorial_mask;
    // A finished task without a `tutorial_mask` has produced nothing, so start again instead of
    // handing out its null.
    if (!mask_task || mask_task.IsDone()) mask_task = MakeMask();
    // Await a copy, because UnLoadTutorialMask or a newer call may replace `mask_task` during the
    // wait.
    const auto own = mask_task;
    co_return co_await own;
}

Task<Ref<TutorialMask>> HudTutorial::MakeMask() {
    const auto ui = UIManager::instance();
    // If this is 0 and UnLoadTutorialMask runs during the wait, the counter is 1 afterwards, and
    // the new mask is released instead of stored. A newer MakeMask that started from 1 keeps its
    // own mask.
    const int before = unload_count;
    const Ref<TutorialMask> made = co_await ui->CreateTutorialMask(hud->player_ui_canvas);
    if (before == unload_count) co_return tutorial_mask = made;
    ui->ReleaseTutorialMask(made);
    co_return nullptr;
}

static bool IsOfParty(Taught action) {
    return action == Taught::TeamAttackUp || action == Taught::TeamAttackDown ||
           action == Taught::OnCharacterChangeUp || action == Taught::OnCharacterChangeDown;
}

static Ref<skill::SkillButton> FightButton(const HudButtons& buttons, Taught action) {
    switch (action) {
    case Taught::AttackStarted:
    case Taught::Take:
        return buttons.attack_button;
    case Taught::Skill:
        return buttons.sa_skill_button;
    case Taught::Skill2:
        return buttons.grapple_skill_button;
    case Taught::Special:
        return buttons.special_button;
    case Taught::GuardStarted:
        return buttons.avoid_button;
    default:
        return nullptr;
    }
}

// Returns null if the action has no control here, as for `None`, or if there is no party button at
// the index. Callers must test for this.
Ref<Rect> HudTutorial::PlaceOf(Taught action) const {
    if (action == Taught::Avoid) return hud->joystick_move_transform;
    if (IsOfParty(action)) {
        const auto member = hud->party_buttons->At(PartyButtons::GetCharaButtonIndex(true));
        if (!member) return nullptr;
        const bool isAttack = action == Taught::TeamAttackUp;
        return Rect::Of((isAttack ? member->team_attack_button : member->button)->object());
    }
    const auto button = FightButton(*hud->buttons, action);
    return button ? Rect::Of(button->object()) : nullptr;
}

// Shows how to swipe: an animated finger over the move stick, in front of the mask.
Task<> HudTutorial::ShowSwipe(Ref<TutorialMask> mask) {
    if (swipe_obj || !hud->joystick_move_transform) co_return;
    const auto made = co_await SystemUtility::CreateAssetObject("Tutorial/Swipe", &mask->object());
    if (!made) co_return;
    // Another call may have set `swipe_obj` while this one was loading. Keep that finger and
    // remove the second.
    if (swipe_obj) co_return SceneObject::Remove(made.Get());
    swipe_obj = made;
    const Rect& stick = *hud->joystick_move_transform;
    // Half the size is the stick's middle: 200 by 200 gives (100, 100, 1). The 1 makes the matrix
    // apply its translation too.
    const glm::vec2 middle = stick.ToScreen() * glm::vec3(stick.ActualSize() / 2.0f, 1);
    const glm::vec2 place = Rect::Of(mask->object())->FromScreen(middle);
    // The y is negated for the anchor (0, 1): a `place` of (300, 200) becomes the offset (300,
    // -200).
    Rect::Of(*made)->AnchorAt({0, 1}, {0.5f, 0.5f}, {place.x, -place.y});
}

Task<> HudTutorial::TutorialButtonHighlight(Taught in_action, std::string in_text, std::string in_pad_text) {
    const auto mask = co_await GetMask();
    if (!mask) co_return;
    const bool isShown = in_action != Taught::None;
    if (IsOfParty(in_action)) hud->SetPartyButtonActive(true);
    if (in_action == Taught::Avoid) co_await ShowSwipe(mask);
    // The mask may have been removed while ShowSwipe was loading.
    if (!mask) co_return;
    if (swipe_obj) swipe_obj->SetActive(in_action == Taught::Avoid);
    // `None` has no place, but must still reach SetUnmask to switch the opening off. A shown
    // action without a place skips the call, so the earlier opening stays.
    if (const auto place = PlaceOf(in_action); place || !isShown) mask->SetUnmask(place, isShown);
    mask->SetArrow(isShown, !IsOfParty(in_action), {0, 0});
    mask->SetMask(isShown);
    mask->SetText(std::move(in_text), std::move(in_pad_text));
}

void HudTutorial::TutorialButtonHighlight(Taught in_action, const Actions& in_hidden, std::string in_text,
                                          std::string in_pad_text) {
    // Hide first, as the highlight may switch something on again. With TeamAttackUp in `in_hidden`
    // and OnCharacterChangeUp as `in_action`, the party buttons go off here and come back on in
    // the highlight.
    SetVisible(in_hidden, false);
    TutorialButtonHighlight(in_action, std::move(in_text), std::move(in_pad_text)).Forget();
}

Task<> HudTutorial::TutorialMoveHighlight(Ref<SceneObject> in_area, std::string in_text,
                                          std::string in_pad_text) {
    const auto mask = co_await GetMask();
    // PlaceOverStick uses the area and the stick without testing them, so both are tested here,
    // after the wait.
    if (!mask || !in_area || !hud->joystick_move_transform) co_return;
    mask->SetUnmask(PlaceOverStick(*in_area), true);
    mask->SetMask(true);
    mask->SetArrow(true, true, {0, 0});
    mask->SetText(std::move(in_text), std::move(in_pad_text));
}

Ref<Rect> HudTutorial::PlaceOverStick(SceneObject& in_area) const {
    const Rect& stick = *hud->joystick_move_transform;
    // Anchor, pivot and position are relative to the parent, so the stick's values fit only under
    // the stick's own parent.
    in_area.SetParent(stick.object().Parent(), false);
    Rect& place = in_area.GetOrAdd<Rect>();
    place.anchorMin = place.anchorMax = stick.anchorMin;
    place.pivot = stick.pivot;
    place.position = stick.position;
    place.size = {400, 400};
    return &place;
}

void HudTutorial::SetVisible(const Actions& in_actions, bool in_visible) {
    for (Taught action : in_actions) {
        if (IsOfParty(action)) hud->SetPartyButtonActive(in_visible);
        if (action == Taught::Avoid) hud->SetFlickCheck(false, in_visible);
        if (const auto button = FightButton(*hud->buttons, action)) button->object().SetActive(in_visible);
    }
}

void HudTutorial::UnLoadTutorialMask() {
    // Tells a MakeMask that is still waiting to drop its result. Clearing `mask_task` then makes
    // the next GetMask start afresh.
    ++unload_count;
    mask_task = {};
    if (const auto mask = std::exchange(tutorial_mask, nullptr))
        UIManager::instance()->ReleaseTutorialMask(mask);
    if (const auto swipe = std::exchange(swipe_obj, nullptr)) SceneObject::Remove(swipe.Get());
}

}
