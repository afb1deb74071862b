#include "game/field/main/HudButtons.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/master/SkillRows.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

using Action = ButtonActionMapping;

static bool IsFighting() {
    const auto battle = BattleManager::instance();
    return battle && battle->IsBattle();
}

void HudButtons::SetActive(const Ref<CustomButton>& button, bool active) {
    if (button) button->object().SetActive(active);
}

void HudButtons::Connect(PlayerUI& hud) {
    const auto push = [&hud](Action action) {
        return Callback<>(&hud, [&hud, action] { hud.PushActionButton(action); });
    };
    if (attack_button) {
        // It also speaks to people and opens doors.
        const Callback<> attack = {
            &hud, [&hud] { hud.PushActionButton(IsFighting() ? Action::AttackStarted : Action::Take); }};
        attack_button->button->AddClickEvent(attack);
        attack_button->button->AddLongTapEvent(attack);
        attack_button->button->AddUpEvent(push(Action::AttackHoldEnd));
    }
    if (avoid_button) {
        avoid_button->button->AddDownEvent(push(Action::GuardStarted));
        avoid_button->button->AddUpEvent(push(Action::GuardEnd));
    }
    if (sa_skill_button) {
        sa_skill_button->button->AddDownEvent(push(Action::SkillStarted));
        sa_skill_button->button->AddUpEvent(push(Action::Skill));
    }
    if (grapple_skill_button) grapple_skill_button->button->AddClickEvent(push(Action::Skill2));
    if (special_button) special_button->button->AddClickEvent(push(Action::Special));
}

void HudButtons::Show(const BattleController& controller) {
    if (attack_button) attack_button->button->SetLongTapEnabled(IsFighting());
    if (sa_skill_button) sa_skill_button->SetRatio(controller.GetSkillCoolTimeRatio(SkillType::SA));
    if (grapple_skill_button)
        grapple_skill_button->SetRatio(controller.GetSkillCoolTimeRatio(grapple_button_cool_time_type));
    if (avoid_button) avoid_button->SetRatio(1 - controller.GetSkillCoolTimeRatio(SkillType::Guard));
    if (special_button) special_button->SetRatio(1 - controller.GetBattleParameter()->GetSpecialGaugeRatio());
}

Ref<skill::SkillButton> HudButtons::ButtonOf(SkillType type) const {
    switch (type) {
    case SkillType::SA:
        return sa_skill_button;
    case SkillType::Grapple:
        return grapple_skill_button;
    case SkillType::Special:
        return special_button;
    default:
        return nullptr;
    }
}

Task<> HudButtons::ResetSkillIcon(std::shared_ptr<const std::vector<GameSkillParameter>> skills) {
    const int reset = ++reset_count;
    skill_icon_handle_dic.clear();
    for (const GameSkillParameter& skill : *skills) {
        if (!skill.skill_master_data || skill.skill_master_data->skillIcon.empty()) continue;
        const std::string& name = skill.skill_master_data->skillIcon;
        skill_icon_handle_dic[SkillType(skill.skill_master_data->skill_type)] = {
            name, LoadAsset<Picture>(name + "_On"), LoadAsset<Picture>(name + "_Off")};
    }
    for (SkillType type : {SkillType::SA, SkillType::Grapple, SkillType::Special})
        if (const auto button = ButtonOf(type)) button->object().SetActive(false);
    co_await Until([icons = skill_icon_handle_dic] {
        return std::ranges::all_of(icons, [](const auto& icon) {
            return icon.second.enable_icon.IsDone() && icon.second.disable_icon.IsDone();
        });
    });
    if (reset != reset_count) co_return;
    for (const auto& [type, icons] : skill_icon_handle_dic)
        if (const auto button = ButtonOf(type)) {
            button->object().SetActive(true);
            button->Initialized(icons);
        }
}

}
