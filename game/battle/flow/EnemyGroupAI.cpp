#include "game/battle/flow/EnemyGroupAI.h"

#include "engine/core/Random.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/skill/DamageFormula.h"

namespace solvane {

using Order = EnemyController::OrderType;

void EnemyGroupAI::Initialize(EnemyGroupAISettingData in_data,
                              std::vector<Ref<EnemyController>> in_enemy_list) {
    data = std::move(in_data);
    enemy_list = std::move(in_enemy_list);
    for (const auto& enemy : enemy_list) {
        enemy->SetTargetDistance(Random::Range(data.target_distance_min * data.target_distance_min,
                                               data.target_distance_max * data.target_distance_max));
        enemy->SetMoveWaitTime(Random::Range(data.move_wait_time_min, data.move_wait_time_max));
        enemy->SetDirectionLotteryList(data.direction_lotter);
    }
    Move();
}

void EnemyGroupAI::PlayableUpdate(float in_delta_time) {
    std::erase_if(enemy_list, [](const Ref<EnemyController>& enemy) {
        return !enemy || !enemy->GetBattleParameter() || enemy->GetBattleParameter()->IsDead();
    });
    attack_interval -= in_delta_time;
    if (attack_interval > 0 || enemy_list.empty()) return;
    if (attackers > 0)
        Move();
    else
        Attack();
}

void EnemyGroupAI::Move() {
    attackers = 0;
    ++round;
    attack_interval = Random::Range(data.attack_interval_min, data.attack_interval_max);
    const auto& places = data.move_point_data.data;
    for (size_t index = 0; index < enemy_list.size(); ++index) {
        if (!places.empty()) {
            const EnemyMovePointRange& place = places[index % places.size()];
            enemy_list[index]->SetWaitPoint({Random::Range(place.min.x, place.max.x),
                                             Random::Range(place.min.y, place.max.y),
                                             Random::Range(place.min.z, place.max.z)});
        }
        enemy_list[index]->SetOrder(Order::Move);
    }
}

void EnemyGroupAI::Attack() {
    std::vector<int> weights;
    for (const auto& lottery : data.chara_lotter)
        weights.push_back(lottery.weight);
    const int chosen = skill::SkillUtility::Lottery(weights);
    const int most = chosen < 0 ? 1 : std::max(1, data.chara_lotter[size_t(chosen)].max_attacker);
    attackers = std::min(Random::Range(1, most + 1), int(enemy_list.size()));
    attack_interval = data.attack_order_cancel_time;
    // The nearest first.
    std::ranges::stable_sort(enemy_list, {}, [](const auto& enemy) {
        return glm::distance(enemy->GetOwner()->transform().Position(), enemy->GetTargetPos());
    });
    const auto members = enemy_list;
    for (int index = 0; index < int(members.size()); ++index) {
        const auto& enemy = members[size_t(index)];
        enemy->filed_last_enemy = members.size() < 2;
        if (index >= attackers)
            enemy->SetOrder(Order::Direction);
        else
            enemy->SetOrder(Order::Attack, {this, [this, current = round] {
                                                if (current == round && --attackers == 0) Move();
                                            }});
    }
}

}
