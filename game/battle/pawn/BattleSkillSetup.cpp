/*
 * Builds a pawn's skills from its parameters and master data, and loads the assets they need.
 * InitSkill drives the work: each skill passes through AddSkills, CreateActiveSkillList and
 * CreateActiveSkill and ends in its slot through Place, while all abilities share one
 * PassiveSkill. Animations, sounds and charge effects follow once the skills exist, and
 * `is_skill_init` is set last. The pawn or the battle can disappear during an await, so the
 * coroutines test IsDestroyed, and BattleData throws when there is no battle manager.
 */
#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/TrampleSearchCollider.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/AngerSkill.h"
#include "game/battle/skill/AvoidSkill.h"
#include "game/battle/skill/GuardSkill.h"
#include "game/battle/skill/NormalAttackSkill.h"
#include "game/battle/skill/PassiveSkill.h"
#include "game/battle/skill/SkillScriptData.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

using skill::ActiveSkill;

// Throws Cancelled if the scene was closed while skills are still loading.
static Ref<BattleDataAssessor> BattleData() {
    auto battle = BattleManager::instance();
    if (!battle) throw Cancelled();
    return battle->battle_data_assessor;
}

// The typed getters such as `guard_skill` cast without a check, so the cases for Guard, Escape and
// Anger must go on creating those classes. A type without a class of its own gets a plain
// ActiveSkill.
static Own<ActiveSkill> NewSkill(SkillType type) {
    switch (type) {
    case SkillType::Guard:
        return Make<skill::GuardSkill>();
    case SkillType::Normal:
        return Make<skill::NormalAttackSkill>();
    case SkillType::Escape:
        return Make<skill::AvoidSkill>();
    case SkillType::Anger:
        return Make<skill::AngerSkill>();
    default:
        return Make<ActiveSkill>();
    }
}

// Keeps only the effects of one charge level.
static void KeepLevel(GameSkillParameter& parameter, int level) {
    parameter.skill_effect_master_data.EraseIf(
        [level](const auto& effect) { return effect.chargeCount != level; });
}

// Splits a skill that can be charged into one skill for each charge level. Charge level 0 runs the skill's
// own script. Each higher charge level runs the script that is set in the first effect of that level.
std::vector<GameSkillParameter>
BattlePawnActionStateMachine::ChargeLevels(const GameSkillParameter& in_parameter) {
    // Each charge level starts from a fresh parameter, because KeepLevel removes the effects of
    // the other levels from the one it gets.
    GameSkillParameter first(in_parameter.skill_id, in_parameter.level);
    KeepLevel(first, 0);
    std::vector<GameSkillParameter> levels = {first};
    // The number of effects is an upper limit for the levels, as long as these are numbered
    // without gaps. Four effects with charge counts 0, 0, 1 and 2 make the loop try levels 1 to 4;
    // levels 3 and 4 have no effects and are skipped.
    for (int level = 1; level <= int(in_parameter.skill_effect_master_data.size()); ++level) {
        GameSkillParameter parameter(in_parameter.skill_id, in_parameter.level);
        KeepLevel(parameter, level);
        if (parameter.skill_effect_master_data.empty() || !parameter.skill_master_data) continue;
        // A copy of the row, so the new script and guard break values apply to this charge level
        // only. `plain` supplies the default values that replace the skill's own guard break
        // powers.
        SkillMasterData master = *parameter.skill_master_data;
        const SkillMasterData plain;
        master.guard_break_attack_power = plain.guard_break_attack_power;
        master.guard_break_knockback_power = plain.guard_break_knockback_power;
        master.scriptId = parameter.skill_effect_master_data.front()->skillScriptId;
        parameter.skill_master_data = MasterRow<SkillMasterData>(master);
        // Place uses the index as the position in `sa_attack_skill_list`, so a level keeps its
        // number as its position even if a lower level was skipped.
        parameter.index = level;
        levels.push_back(std::move(parameter));
    }
    return levels;
}

Task<skill::SkillScripts> BattlePawnActionStateMachine::GetSkillScript(int in_script_id) {
    const Ref<BattleDataAssessor> battle = BattleData();
    // `skill_script_obj` is read only after this load. If it is still null, no skill can get a
    // script, so that is an error; an id without scripts is only logged, and the skill is created
    // with an empty list.
    co_await battle->LoadSkillScript();
    if (!battle->skill_script_obj) throw Error("GetSkillScript LoadSkillScriptでロードしたけどnull");
    auto scripts = co_await battle->skill_script_obj->GetSkillScript(in_script_id);
    if (scripts.empty()) log::Error("スキルのスクリプト取得失敗 -> in_script_id {}", in_script_id);
    co_return scripts;
}

Task<Own<ActiveSkill>> BattlePawnActionStateMachine::CreateActiveSkill(GameSkillParameter in_parameter) {
    // `skill_master_data` must be set here; InitSkill skips skills without it. The type is read
    // now because Init takes over the parameter below.
    const auto type = SkillType(in_parameter.skill_master_data->skill_type);
    auto scripts = co_await GetSkillScript(in_parameter.skill_master_data->scriptId);
    Own<ActiveSkill> skill = NewSkill(type);
    skill->Init(context(), std::move(in_parameter), std::move(scripts));
    const auto& style = battle_compoment->GetBattleParameter()->style_master_data;
    if (type == SkillType::Special)
        skill->SetCutInSkipFlag(style ? style->cut_in_image_addressable_name : "");
    if (type == SkillType::TeamAttack) skill->SetCutInSkipFlag("");
    co_return std::move(skill);
}

Task<std::shared_ptr<BattlePawnActionStateMachine::ActiveSkills>>
BattlePawnActionStateMachine::CreateActiveSkillList(GameSkillParameter in_parameter) {
    auto skills = std::make_shared<ActiveSkills>();
    // Only SA skills are split by charge level. A skill of another type gives a list with one
    // element.
    const bool isCharged = in_parameter.skill_master_data->skill_type == int(SkillType::SA);
    std::vector<GameSkillParameter> parameters =
        isCharged ? ChargeLevels(in_parameter) : std::vector{in_parameter};
    for (GameSkillParameter& parameter : parameters)
        skills->push_back(co_await CreateActiveSkill(std::move(parameter)));
    co_return skills;
}

Task<> BattlePawnActionStateMachine::AddSkills(GameSkillParameter in_parameter) {
    const auto skills = co_await CreateActiveSkillList(std::move(in_parameter));
    // If the pawn was destroyed during the load, the new skills are dropped together with the list
    // instead of being placed.
    if (IsDestroyed()) co_return;
    for (auto& skill : *skills)
        Place(std::move(skill));
}

// Needs no handling of its own, since Place picks the slot by skill type: a parameter of type
// Escape replaces the current avoid skill.
Task<> BattlePawnActionStateMachine::SetAvoidSkill(GameSkillParameter in_parameter) {
    return AddSkills(std::move(in_parameter));
}

// Abilities

Task<Own<skill::PassiveSkill>>
BattlePawnActionStateMachine::CreateAbility(std::vector<GameAbilityParmeter> in_parameters) {
    auto made = engine::Make<skill::PassiveSkill>();
    made->Init(context(), std::move(in_parameters));
    co_return std::move(made);
}

Task<> BattlePawnActionStateMachine::AddPassiveSkill(std::vector<GameAbilityParmeter> in_parameters) {
    // An existing ability keeps its object and only gets new parameters. The refresh has to come
    // after Init, so that it works with the new ones.
    if (ability) {
        ability->Init(context(), std::move(in_parameters));
        ability->RefreshBaseStatusEffectDic();
    } else {
        ability = co_await CreateAbility(std::move(in_parameters));
    }
}

// An ability that is set while `is_battle_` is true gets its BattleStart here. Null is allowed and
// leaves the pawn without an ability.
void BattlePawnActionStateMachine::SetAbility(Own<skill::PassiveSkill> in_ability) {
    ability = std::move(in_ability);
    if (ability && is_battle_) ability->BattleStart();
}

// Setting up all skills

Task<> BattlePawnActionStateMachine::InitSkill() {
    const std::shared_ptr<BattleParameter> parameter = battle_compoment->GetBattleParameter();
    if (!parameter) co_return;
    auto master = MasterDataAccessor::instance();
    int normal_attacks = 0;
    std::vector<Task<>> skills;
    for (GameSkillParameter& skill : *parameter->skills) {
        // `skill` is a reference, so the row that is found stays in the pawn's parameters.
        if (!skill.skill_master_data) skill.skill_master_data = master->GetSkillMaster(skill.skill_id);
        if (!skill.skill_master_data) {
            log::Info("スキルのマスターがありません skill_id -> {}", skill.skill_id);
            continue;
        }
        // The position is fixed here because the tasks below are awaited together and may finish
        // in a different order. Skills of type Normal, Guard and Normal give the two normal
        // attacks the indices 0 and 1. A skill without master data takes no number, so it leaves
        // no gap in the combo list.
        if (skill.skill_master_data->skill_type == int(SkillType::Normal)) skill.index = normal_attacks++;
        skills.push_back(AddSkills(skill));
    }
    for (GameAbilityParmeter& skill : *parameter->ability_skills) {
        if (!skill.skill_master_data) skill.skill_master_data = master->GetAbilityMaster(skill.skill_id);
        if (!skill.skill_master_data)
            log::Info("アビリティのマスターがありません skill_id -> {}", skill.skill_id);
    }
    // An ability that already exists is also initialised with an empty list, so that it doesn't
    // keep the parameters of an earlier setup.
    if (ability || !parameter->ability_skills->empty())
        skills.push_back(AddPassiveSkill(*parameter->ability_skills));
    co_await WhenAll(std::move(skills));
    if (IsDestroyed()) co_return;
    // Skills() reads the slots, so this has to wait until every AddSkills has finished.
    co_await WhenAll({LoadSkillAssets(Skills()), LoadChargeEffects()});
    if (IsDestroyed()) co_return;
    if (trample_attack_skill()) CreateTrampleSearch();
    SetVoiceData();
    is_skill_init = true;
}

// Takes the name by value, so that the string lives in the coroutine until the load ends, whatever
// happens to the caller's list.
static Task<> LoadSheet(std::string name) { co_await BattleData()->LoadSEACB(std::move(name)); }

Task<> BattlePawnActionStateMachine::LoadSkillAssets(std::vector<Ref<ActiveSkill>> in_skills) {
    const Ref<BattleDataAssessor> battle = BattleData();
    // The loads of all skills are collected first and then awaited together, so one skill's assets
    // don't have to wait for another's.
    std::vector<Task<>> loads;
    for (const Ref<ActiveSkill>& skill : in_skills) {
        for (const std::string& clip : skill->GetLoadAnimList())
            loads.push_back(battle->LoadBattleAnimClip(clip));
        for (int group : skill->GetLoadDamageAnimGroupList())
            loads.push_back(battle->LoadBattleAnimClip(group));
        for (const std::string& sheet : skill->GetLoadSoundList())
            loads.push_back(LoadSheet(sheet));
    }
    co_await WhenAll(std::move(loads));
}

static Task<std::shared_ptr<const Template>> LoadEffect(std::string name) {
    // A level without an effect gives null instead of a failed load, which keeps one list entry
    // per charge level.
    if (name.empty()) co_return nullptr;
    co_return co_await LoadAsset<Template>(std::move(name)).WhenLoaded();
}

Task<> BattlePawnActionStateMachine::LoadChargeEffects() {
    // The action data may arrive later than the skills. The wait also ends when the pawn is
    // destroyed, since it might otherwise never finish.
    co_await Until([this] { return battle_action_data || IsDestroyed(); });
    if (IsDestroyed()) co_return;
    // Filled locally and moved into the members at the end, so nobody sees a half-filled list, and
    // a repeated setup replaces the old effects instead of adding to them.
    std::vector<std::shared_ptr<const Template>> charge, complete;
    for (const ChargeEffectData& level : battle_action_data->charge_effect_list) {
        charge.push_back(co_await LoadEffect(level.charge_asset_key));
        complete.push_back(co_await LoadEffect(level.complete_asset_key));
        for (const std::string& sheet : {level.charge_se_asset_key, level.complete_se_asset_key})
            if (!sheet.empty()) co_await LoadSheet(sheet);
    }
    charge_particle_handle_list = std::move(charge);
    charge_complete_particle_handle_list = std::move(complete);
}

// Requires a trample skill, which InitSkill tests before the call. The search takes the shape of
// the skill's first collider; without one it uses an attached capsule along Z with radius 0.2 and
// height 1.
void BattlePawnActionStateMachine::CreateTrampleSearch() {
    auto shape = trample_attack_skill()->GetFirstColliderData();
    if (!shape) {
        using Data = AttackCollider::ColliderData;
        shape = Data{.collider_type = Data::AttackColliderType::CAPSULE,
                     .is_attach = true,
                     .radius = 0.2f,
                     .height = 1,
                     .direction = Data::CapsuleDirectionType::Z};
    }
    trample_search_collider = engine::Make<TrampleSearchCollider>();
    trample_search_collider->SetRay(context().object(),
                                    Battle::BattleUtility::GetEnemyLayerName(context().object().tag), *shape);
    trample_search_collider->search_hit_action = {this, [this](bool is_down) {
                                                      if (battle_controller)
                                                          battle_controller->TrampleEnable(is_down);
                                                  }};
}

}
