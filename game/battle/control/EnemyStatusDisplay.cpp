/*
 * Builds the enemy's HP bar above its head and keeps the bar, its status icons and the maximum HP
 * shown up to date. MakeHpBar creates the bar asynchronously and stores it in hp_bar_data and
 * hp_bar; the icon list is then looked up inside the created object. The bar can be absent, before
 * creation ends or when creation gives up, so the status effect methods test hp_bar and the icon
 * list before using them.
 */
#include "game/battle/control/EnemyController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/AttackSignUI.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/battle/ui/HPBar.h"
#include "game/battle/ui/StatusEffectIconList.h"
#include "game/battle/ui/StatusEffectText.h"
#include "game/data/master/CharacterRows.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/BattlePower.h"
#include "game/platform/IconAddresses.h"

namespace solvane {

void EnemyController::SetCharacterFacialData(int in_id) { state_machine->SetCharacterFacialData(in_id); }

void EnemyController::OverrideBattleVoiceAcb(std::shared_ptr<const CueSheet> in_acb) {
    if (in_acb) state_machine->battle_voice_acb = std::move(in_acb);
}

// HP

Task<> EnemyController::CreateHpBar() {
    // The order matters: the icon list is a child of the bar, and without hp_bar_data the second
    // call does nothing.
    co_await MakeHpBar("Main/Battle/EnemyHP", 0.15f);
    co_await CreateStatusEffectIconList();
}

// Moves the HP bar smoothly, as it would otherwise shake with the head.
void EnemyController::KeepHpBarOverHead(float in_delta_time) {
    constexpr float quickness = 10;
    const SceneObject* head = hp_bar_data ? GetBoneTransform(HumanBone::Head) : nullptr;
    if (!head) return;
    // Outside of battles, the HP bar is visible within this many metres. In battles it is visible at any
    // distance (`reach` is 0).
    constexpr float peaceful_reach = 14;
    hp_bar_data->reach = IsBattle() ? 0 : peaceful_reach;
    const glm::vec3 place = head->transform.Position() - owner->transform().Position();
    // Each frame covers a share of the remaining way: at 0.02 s it is a fifth. The cap of 1 keeps
    // frames longer than 0.1 s from overshooting the head.
    hp_bar_data->offset = glm::mix(hp_bar_data->offset, place + glm::vec3(0, hp_bar_height, 0),
                                   std::min(1.0f, in_delta_time * quickness));
}

Task<> EnemyController::MakeHpBar(std::string in_addressable_name, float in_height) {
    // The height of the hair above the bone of the head.
    constexpr float hair = 0.25f;
    const auto labels = WorldLabels();
    SceneObject* head = GetBoneTransform(HumanBone::Head);
    if (!labels || !head) co_return;
    const auto& style = GetBattleParameter()->style_master_data;
    const auto icon = co_await SystemUtility::GetStyleTypeIcon(StyleType(style ? style->style_type : 0));
    // The enemy may have gone while the icon was loading, so the owner and the head are checked
    // again after the wait.
    if (!owner || !GetBoneTransform(HumanBone::Head)) co_return;
    hp_bar_height = in_height + hair;
    const float height = head->transform.Position().y - owner->transform().Position().y + hp_bar_height;
    const auto made =
        co_await labels->CreateFollwingUI(in_addressable_name, &owner->object(), {0, height, 0}, 0, true);
    if (!made) co_return;
    // The bar was finished after its enemy had gone. Nothing else holds it yet, so it has to be
    // deleted here or it would stay in the scene.
    if (IsDestroyed() || !state_machine) {
        labels->deleteUI(made);
        co_return;
    }
    hp_bar_data = made;
    const Ref<SceneObject> bar = made->created_object;
    made->is_behind_walls = true;
    // Leave space for the guard gauge, too.
    made->needed_size = {bar->GetRequired<Rect>().size.x + 24, 44};
    hp_bar = bar->GetInChildren<HPBar>(true);
    hp_bar->Initialize(float(GetBattleParameter()->GetHp()), {icon});
    SetAttackSignUI(bar->GetInChildren<AttackSignUI>(true));
    state_machine->guard_gauge = bar->GetInChildren<GuardGauge>(true);
    // The gauge belongs to the state machine from here on, and starts out hidden.
    if (state_machine->guard_gauge) state_machine->guard_gauge->SetEnabled(false);
}

// Status effects

Task<> EnemyController::CreateStatusEffectIconList() {
    if (!hp_bar_data) co_return;
    status_effect_icon_list_ui = hp_bar_data->created_object->GetInChildren<StatusEffectIconList>(true);
    const auto& looks = state_machine->status_effect_data;
    if (status_effect_icon_list_ui && looks) status_effect_icon_list_ui->Initialized(looks->switch_time);
}

void EnemyController::AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                      int is_direct_type) {
    // The bar's maximum is updated before the look is fetched, because an effect without a look
    // returns early but still changes the HP.
    if (hp_bar && in_status_effect_type == StatusEffectType::MaxHpGain)
        hp_bar->SetMaxValue(float(GetBattleParameter()->GetMaxHpBuffContainValue()));
    const auto look = GetStatusEffectDirectData(in_status_effect_type, in_effect_value);
    if (!look) return;
    // is_direct_type is a set of bits. The Icon bit decides about the icon here, and the whole set
    // is passed on for the other ways of showing the effect.
    if (status_effect_icon_list_ui && (is_direct_type & StatusEffectDirectData::Icon))
        status_effect_icon_list_ui->AddIcon(look->field_icon_addressable_name);
    StatusEffectDirection(look, in_status_effect_type, is_direct_type);
}

void EnemyController::AddStatusEffectIcon(StatusEffectType in_status_effect_type, int in_effect_value) {
    // Adds just the icon, without calling StatusEffectDirection as AddStatusEffect does.
    const auto look = GetStatusEffectDirectData(in_status_effect_type, in_effect_value);
    if (look && status_effect_icon_list_ui)
        status_effect_icon_list_ui->AddIcon(look->field_icon_addressable_name);
}

void EnemyController::DeleteStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                         bool is_icon_visible) {
    if (hp_bar && SystemUtility::IsAddStatusEffectTypeHPGain(in_status_effect_type))
        hp_bar->SetMaxValue(float(GetBattleParameter()->GetMaxHpBuffContainValue()));
    const auto look = GetStatusEffectDirectData(in_status_effect_type, in_effect_value);
    // The maximum HP above is corrected even if is_icon_visible is false; the flag only governs
    // the removal of the icon.
    if (look && is_icon_visible && status_effect_icon_list_ui)
        status_effect_icon_list_ui->RemoveIcon(look->field_icon_addressable_name);
}

void EnemyController::CreateStatusEffectText(const StatusEffectDirectData& in_data) {
    // Nobody waits for the text, so this returns before it has been shown to its end.
    ShowStatusEffectText(in_data, HumanBone::Head).Forget();
}

}
