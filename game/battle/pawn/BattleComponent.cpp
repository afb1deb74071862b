#include "game/battle/pawn/BattleComponent.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/master/SkillRows.h"

namespace solvane {

BattleComponent::BattleComponent() = default;
BattleComponent::~BattleComponent() = default;

void BattleComponent::SetBattleParameter(BattleController& in_owner_controller,
                                         std::shared_ptr<BattleParameter> in_battle_parameter) {
    battle_parameter = std::move(in_battle_parameter);
    controller = &in_owner_controller;
    controller->SetBattleComponent(*this);
    battle_parameter->CashParameterCalculation();
    battle_parameter->Reset();
}

Task<> BattleComponent::CreateBattleParameter(Ref<BattleController> in_owner, BattleStatus in_status,
                                              int in_dynamic_id, Character in_character,
                                              MasterRows<SkillSetMasterData> in_active_skills,
                                              MasterRows<SkillSetMasterData> in_passive_skills) {
    dynamic_id = in_dynamic_id;
    auto parameter = std::make_shared<BattleParameter>(in_status);
    parameter->character_master_data = in_character.character;
    parameter->another_character_master_data = in_character.another_character;
    parameter->style_master_data = in_character.style;
    SetBattleParameter(*in_owner, std::move(parameter));
    co_await in_owner->RefreshSkilllist(in_active_skills, in_passive_skills);
}

bool BattleComponent::IsBattle() const { return controller && controller->IsBattle(); }

void BattleComponent::PlayableUpdate(float in_delta_time) {
    if (battle_parameter) StatusEffectUpdate(in_delta_time);
}

void BattleComponent::Damage(const Change& change) {
    if (battle_parameter->IsDead()) return;
    const int64_t left = int64_t(battle_parameter->current_hp()) - change.damage;
    const int64_t max = battle_parameter->GetMaxHpBuffContainValue();
    battle_parameter->SetCurrentHp(int(left < change.min_hp ? change.min_hp : std::min(left, max)));
}

void BattleComponent::AddSpecialGauge(int in_value) {
    int& gauge = battle_parameter->special_gauge;
    gauge = int(std::clamp<int64_t>(int64_t(gauge) + in_value, 0, battle_parameter->GetMaxSpecialGauge()));
}

void BattleComponent::SkillCoolTimeGain(float in_param) { controller->SkillCoolTimeGain(in_param); }
void BattleComponent::SkillCoolTimeFall(float in_param) { controller->SkillCoolTimeFall(in_param); }

}
