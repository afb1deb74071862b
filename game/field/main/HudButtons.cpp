/*
 * Turns presses of the HUD's buttons into actions of PlayerUI, and keeps the buttons' icons,
 * cooldowns and visibility up to date. A button whose release matters is listed in
 * `pressed_buttons` while it is held; its own release event, ReleaseLost or SetBattle takes it off
 * the list and reports the release. The setters for the attack button change a field and then call
 * ShowAttackIcon, which works out icon, text and usability from all these fields together.
 * ResetSkillIcon loads icons over several frames, and a newer call makes an older one stop.
 */
#include "game/field/main/HudButtons.h"

#include "engine/core/Ranges.h"
#include "engine/ui/Label.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/SkillRows.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

using Action = ButtonActionMapping;

void HudButtons::SetActive(const Ref<CustomButton>& button, bool active) {
    if (button) button->object().SetActive(active);
}

std::vector<Ref<CustomButton>> HudButtons::Menus() const { return {member, style, soul, team, enemy}; }

void HudButtons::SetMenusActive(bool active) {
    for (const auto& button : Menus())
        SetActive(button, active);
}

void HudButtons::Connect(PlayerUI& hud) {
    const auto push = [&hud](Action action) {
        // `action` is copied, because the callback runs long after `push` has returned.
        return Callback<>(&hud, [&hud, action] { hud.PushActionButton(action); });
    };
    if (attack_button) {
        // `Take` attacks during battles, and otherwise starts talks and opens doors. `AttackStarted` would
        // only attack.
        attack_button->button->AddClickEvent(push(Action::Take));
        // Holding the button repeats the function of the click, but SetBattle enables long taps in
        // battles alone.
        attack_button->button->AddLongTapEvent(push(Action::Take));
        // The press needs no action of its own, since the click and the long tap start the attack.
        // Just the end of holding is reported.
        BindWithRelease(attack_button->button, {}, push(Action::AttackHoldEnd));
    }
    if (avoid_button)
        BindWithRelease(avoid_button->button, push(Action::GuardStarted), push(Action::GuardEnd));
    if (sa_skill_button)
        BindWithRelease(sa_skill_button->button, push(Action::SkillStarted), push(Action::Skill));
    if (grapple_skill_button) grapple_skill_button->button->AddClickEvent(push(Action::Skill2));
    if (special_button) special_button->button->AddClickEvent(push(Action::Special));
    const std::pair<Ref<CustomButton>, Action> clicks[] = {
        {home, Action::Hume},           {minimap, Action::MiniMap}, {member, Action::Member},
        {style, Action::Style},         {soul, Action::Soul},       {team, Action::Team},
        {enemy, Action::EnemyCooldown}, {pause, Action::Pause},     {auto_battle, Action::AutoBattle}};
    for (const auto& [button, action] : clicks)
        if (button) button->AddClickEvent(push(action));
    if (menu)
        menu->AddClickEvent({&hud, [&hud] {
                                 // The mode is read at each click, so one binding serves both free
                                 // mode and the other modes.
                                 const bool isFree = GameDataAccessor::instance()->IsFreeMode();
                                 hud.PushActionButton(isFree ? Action::SubMenu2 : Action::SubMenu);
                             }});
    if (information)
        information->AddClickEvent(
            {&hud, [&hud] { hud.PushMenuButton(PlayerUI::MenuButtonID::Information); }});
    SetBattle(false);
}

void HudButtons::BindWithRelease(const Ref<CustomButton>& button, Callback<> pressed, Callback<> released) {
    button->AddDownEvent({this, [this, button, pressed, released] {
                              // The button is listed before the action runs, so IsHeld is already
                              // true for code that the action calls.
                              pressed_buttons.emplace_back(button, released);
                              pressed();
                          }});
    button->AddUpEvent({this, [this, button] { Release(button); }});
}

bool HudButtons::IsHeld(const Ref<CustomButton>& button) const {
    return Contains(pressed_buttons, button, &decltype(pressed_buttons)::value_type::first);
}

void HudButtons::Release(const Ref<CustomButton>& button) {
    const auto found =
        std::ranges::find(pressed_buttons, button, &decltype(pressed_buttons)::value_type::first);
    // A release that was already reported, for example by ReleaseLost, ends here when the button's
    // own event follows.
    if (found == pressed_buttons.end()) return;
    // The callback is copied and its entry erased before the call. A reference would dangle after
    // the erasure, and the callback may change the list itself.
    const Callback<> released = found->second;
    pressed_buttons.erase(found);
    released();
}

void HudButtons::ReleaseLost() {
    // Iterates over a copy, because Release erases from the list.
    for (const auto& [button, released] : std::vector(pressed_buttons))
        if (!button || !button->IsActiveAndInteractable()) Release(button);
}

void HudButtons::Show(const BattleController& controller) {
    if (sa_skill_button) sa_skill_button->SetRatio(controller.GetSkillCoolTimeRatio(SkillType::SA));
    if (grapple_skill_button)
        grapple_skill_button->SetRatio(controller.GetSkillCoolTimeRatio(grapple_button_cool_time_type));
    // Guard and special show the inverse of their value: a special gauge filled to 0.25 gives a
    // ratio of 0.75.
    if (avoid_button) avoid_button->SetRatio(1 - controller.GetSkillCoolTimeRatio(SkillType::Guard));
    if (special_button) special_button->SetRatio(1 - controller.GetBattleParameter()->GetSpecialGaugeRatio());
}

// Skills

Ref<skill::SkillButton> HudButtons::ButtonOf(SkillType type) const {
    switch (type) {
    case SkillType::SA:
        return sa_skill_button;
    case SkillType::Grapple:
        return grapple_skill_button;
    case SkillType::Special:
        return special_button;
    default:
        // Types such as Normal and Trample have no button of their own. Their icons stay in the
        // dictionary, where ShowAttackIcon looks them up.
        return nullptr;
    }
}

void HudButtons::SetSkillButtonVisible(bool in_visible) {
    for (SkillType type : {SkillType::SA, SkillType::Grapple, SkillType::Special})
        if (const auto button = ButtonOf(type)) button->object().SetActive(in_visible);
}

Task<> HudButtons::ResetSkillIcon(std::shared_ptr<const std::vector<GameSkillParameter>> skills) {
    // Each call remembers its own number, to notice after the wait whether a newer call has begun.
    const int reset = ++reset_count;
    has_skill_icons = false;
    skill_icon_handle_dic.clear();
    for (const GameSkillParameter& skill : *skills) {
        // Skills without an icon get no entry, so their button stays hidden.
        if (!skill.skill_master_data || skill.skill_master_data->skillIcon.empty()) continue;
        const std::string& name = skill.skill_master_data->skillIcon;
        // Each skill has two pictures: the name "A" loads "A_On" and "A_Off". If two skills share
        // a type, the later one wins.
        skill_icon_handle_dic[SkillType(skill.skill_master_data->skill_type)] = {
            name, LoadAsset<Picture>(name + "_On"), LoadAsset<Picture>(name + "_Off")};
    }
    SetSkillButtonVisible(false);
    // Waits on a copy of the entries, because a newer call or ClearAllSkillIconHandle may empty
    // the dictionary meanwhile. With no entries, the condition holds at once.
    co_await Until([icons = skill_icon_handle_dic] {
        return std::ranges::all_of(icons, [](const auto& icon) {
            return icon.second.enable_icon.IsDone() && icon.second.disable_icon.IsDone();
        });
    });
    // If this call is number 1 and another has raised the count to 2, the buttons are left to that
    // other call.
    if (reset != reset_count) co_return;
    for (const auto& [type, icons] : skill_icon_handle_dic)
        if (const auto button = ButtonOf(type)) {
            button->object().SetActive(true);
            button->Initialized(icons);
        }
    has_skill_icons = true;
    // The attack button may use one of the icons that have just loaded.
    ShowAttackIcon();
}

// The attack button

void HudButtons::ShowAttackIcon() {
    if (!attack_button) return;
    // Actions offered by the field are ignored during battles but stay in the list, so they show
    // again afterwards.
    const bool isOffered = !is_battle && !attack_button_sprites.empty();
    const FieldActionType offered = isOffered ? attack_button_sprites.back() : FieldActionType::DEFAULT;
    const auto own = skill_icon_handle_dic.find(offers_trample ? SkillType::Trample : SkillType::Normal);
    // In battles, the character's own icon takes precedence. Without one, the general attack icon
    // is shown.
    if (is_battle && own != skill_icon_handle_dic.end())
        attack_button->Initialized(own->second);
    else
        attack_button->SetSkillIcon(is_battle ? normal_attack_icon : field_action_icons.at(size_t(offered)));
    // `offered` is DEFAULT during battles too, so the text is empty then.
    if (attack_button_text)
        attack_button_text->text =
            offered == FieldActionType::DEFAULT
                ? ""
                : LocalizeManager::instance()->GetLocalizedString("FieldSystem", EnumName(offered));
    attack_button->button->interactable = is_battle || is_attack_enabled || isOffered;
}

void HudButtons::SetBattle(bool in_battle) {
    is_battle = in_battle;
    if (attack_button) {
        attack_button->button->SetLongTapEnabled(in_battle);
        // The button gets a new function now, which an earlier press must not trigger. Disabling the button
        // for a moment cancels that press.
        Release(attack_button->button);
        // The release was reported first, so a held attack ends properly although disabling the
        // button suppresses its release event.
        attack_button->button->SetEnabled(false);
        attack_button->button->SetEnabled(true);
    }
    ShowAttackIcon();
}

void HudButtons::SetTrampleOffered(bool in_offered) {
    offers_trample = in_offered;
    ShowAttackIcon();
}

void HudButtons::PushAttackButtonSprite(FieldActionType in_type) {
    attack_button_sprites.push_back(in_type);
    ShowAttackIcon();
}

void HudButtons::PopAttackButtonSprite() {
    // A call without a matching push leaves the empty list unchanged.
    if (!attack_button_sprites.empty()) attack_button_sprites.pop_back();
    ShowAttackIcon();
}

void HudButtons::RemoveAttackButtonSprite(FieldActionType in_type) {
    const auto newest =
        std::ranges::find(attack_button_sprites.rbegin(), attack_button_sprites.rend(), in_type);
    // `base()` of a reverse iterator points one element further, hence the `std::next`. In TALK,
    // SHOP, TALK, MOVE, the search for TALK stops at index 2, and exactly that element is erased,
    // which leaves TALK, SHOP, MOVE. If the type isn't listed, nothing is removed.
    if (newest != attack_button_sprites.rend()) attack_button_sprites.erase(std::next(newest).base());
    ShowAttackIcon();
}

void HudButtons::SetAttackButtonEneble(bool in_enable) {
    is_attack_enabled = in_enable;
    ShowAttackIcon();
}

}
