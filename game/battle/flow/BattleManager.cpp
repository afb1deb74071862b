#include "game/battle/flow/BattleManager.h"

#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/HitPresentationData.h"
#include "game/battle/ui/OnomatopeUI.h"
#include "game/data/SkillEffectKinds.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

using EnemyType = EnemyController::EnemyType;

std::vector<Ref<BattleController>> BattleManager::GetGroupControllerList(ObjectGroup in_object_group) const {
    if (in_object_group != ObjectGroup::Player && in_object_group != ObjectGroup::Enemy) return {};
    return ObjectManager::instance()->GetObjectControllerGroup<BattleController>(in_object_group);
}

void BattleManager::SetObjectGroupAlpha(ObjectGroup in_group, float in_alpha) {
    for (const auto& fighter : GetGroupControllerList(in_group))
        fighter->MeshAlphaChange(in_alpha);
}

bool BattleManager::TargetNotice(const Ref<PawnObject>& in_finder) {
    if (is_battle) return false;
    first_finder = in_finder;
    target_found.Raise(in_finder);
    return is_battle;
}

void BattleManager::ChangeTargetChara(PawnObject& in_target) {
    if (!is_battle) return;
    for (const auto& enemy : GetGroupControllerList(ObjectGroup::Enemy))
        enemy->SetTargetObj(&in_target);
}

void BattleManager::SkillEffectConditionNotice(BattleController& in_controller,
                                               skill::SkillEffectCondition in_condition) {
    using enum skill::SkillEffectCondition;
    const auto told = in_condition == OwnerEnemyDead    ? AllyEnemyDead
                      : in_condition == AdvantageAttack ? AllyAdvantageAttack
                                                        : in_condition;
    if (told == in_condition) return;
    for (ObjectGroup side : {ObjectGroup::Player, ObjectGroup::Enemy}) {
        const auto members = GetGroupControllerList(side);
        if (std::ranges::find(members, Ref<BattleController>(&in_controller)) == members.end()) continue;
        for (const auto& member : members)
            if (member.Get() != &in_controller) member->SkillEffectConditionNotice(&in_controller, told);
    }
}

bool BattleManager::IsLastHitStop(EnemyType in_enemy_type) const {
    if (!is_battle || is_last_hit_stop) return false;
    return in_enemy_type == EnemyType::Boss ||
           std::ranges::none_of(GetGroupControllerList(ObjectGroup::Enemy), [](const auto& enemy) {
               return enemy->GetBattleParameter() && !enemy->GetBattleParameter()->IsDead();
           });
}

void BattleManager::CharaDead(EnemyController& in_controller, int in_character_id, SkillType in_skill_type) {
    chara_dead.Raise(in_controller, in_controller.GetEnemyType(), in_character_id, in_skill_type);
}

// Words of sound

void BattleManager::CreateOnomatopoeia(int in_group_id, PawnObject& in_pawn, Color in_color) {
    const Onomatope* word = battle_data_assessor->GetOnomatope(in_group_id);
    if (!word) return;
    const glm::vec3 beside = {in_pawn.GetCharacterController()->radius * Random::Range(-1.0f, 1.0f),
                              in_pawn.GetCharacterController()->height * Random::Range(0.5f, 1.0f), 0};
    if (auto hud = PlayerUI::instance())
        OnomatopeUI::Show(hud->world_space_ui, *word, in_pawn.transform().Position() + beside, in_color).Forget();
}

// The report

BattleReportData* BattleManager::Report(ObjectGroup group) {
    auto report = std::ranges::find(battle_report_data, group, &BattleReportData::object_group);
    return report != battle_report_data.end() ? &*report : nullptr;
}

BattleReportData::SkillReportData* BattleManager::SkillReport(ObjectGroup group, int style_id,
                                                              SkillType type) {
    BattleReportData* report = Report(group);
    if (!report) return nullptr;
    auto& skills = (*report->skill_damage)[style_id];
    auto skill = std::ranges::find(skills, int(type), &BattleReportData::SkillReportData::skill_type);
    return skill != skills.end() ? &*skill : &skills.emplace_back(int(type));
}

void BattleManager::AddDamageReport(ObjectGroup in_group, int in_style_id, int in_damage) {
    if (BattleReportData* report = Report(in_group)) (*report->damage)[in_style_id] += in_damage;
}

void BattleManager::AddSkillDamageReport(ObjectGroup in_group, int in_style_id, SkillType in_skill_type,
                                         int in_damage) {
    if (auto* skill = SkillReport(in_group, in_style_id, in_skill_type)) skill->AddDamage(in_damage);
}

void BattleManager::AddSkillNum(ObjectGroup in_group, int in_style_id, SkillType in_skill_type) {
    if (auto* skill = SkillReport(in_group, in_style_id, in_skill_type)) skill->AddNum();
}

void BattleManager::AddGuardReport(ObjectGroup in_group) {
    if (in_group != ObjectGroup::Player) return;
    if (BattleReportData* report = Report(in_group)) report->use_guard = true;
}

}
