#include "game/battle/flow/BattleDataAssessor.h"

#include "game/battle/pawn/EnemyAISettings.h"
#include "game/battle/rules/AngerCheck.h"
#include "game/data/EnemyRoute.h"

namespace solvane {

BattleDataAssessor::BattleDataAssessor() = default;
BattleDataAssessor::~BattleDataAssessor() = default;

const EnemyRouteData* BattleDataAssessor::GetEnemyRoute(int in_id) const {
    if (!enemy_route) return nullptr;
    for (const EnemyRouteData& route : enemy_route->data)
        if (route.route_id == in_id) return &route;
    return nullptr;
}

EnemyAttackActionData BattleDataAssessor::GetEnemyAttackActionList(int in_generate_id,
                                                                   int in_enemy_id) const {
    if (!enemy_action_setting) return {};
    return enemy_action_setting->GetAttackActionList(in_generate_id, in_enemy_id);
}

std::vector<AttackConditionType> BattleDataAssessor::GetCheckAttackConditionList() const {
    if (!enemy_action_setting) return {};
    return enemy_action_setting->check_attack_condition_list;
}

std::shared_ptr<const Battle::AngerCheck> BattleDataAssessor::GetAngerCheckData(int in_id) const {
    if (!anger_check_data) return nullptr;
    for (auto& check : anger_check_data->data)
        if (check->id == in_id) return check;
    return nullptr;
}

Task<bool> BattleDataAssessor::LoadSEACB(std::string in_acb_addressable_name) {
    if (in_acb_addressable_name.empty() || skill_sound_dic.contains(in_acb_addressable_name)) co_return false;
    const AssetHandle<CueSheet> sheet = LoadAsset<CueSheet>(in_acb_addressable_name);
    skill_sound_dic[in_acb_addressable_name] = sheet;
    try {
        co_await (co_await sheet.Loaded())->Load();
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        log::Error("{}: {}", in_acb_addressable_name, error.what());
        co_return false;
    }
    co_return true;
}

std::shared_ptr<const CueSheet>
BattleDataAssessor::GetAcbFile(const std::string& in_acb_addressable_name) const {
    const auto found = skill_sound_dic.find(in_acb_addressable_name);
    if (found == skill_sound_dic.end() || found->second.Status() != LoadStatus::Succeeded) return nullptr;
    return found->second.Result();
}

}
