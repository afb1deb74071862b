#include "game/battle/flow/EnemyGroupAI.h"

#include "engine/core/Random.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/EnemyGroupAIStates.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/skill/DamageFormula.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/platform/ShuffleExtensions.h"

namespace solvane {

using Enemies = std::vector<Ref<EnemyController>>;

void EnemyGroupAI::Initialize(EnemyGroupAISettingData in_data) {
    Initialize(std::move(in_data), BattleManager::instance()->battle_data_assessor->GetGoadData());
}

void EnemyGroupAI::Initialize(EnemyGroupAISettingData in_data, GoadData in_goad_data) {
    data_ = std::move(in_data);
    goad_data = std::move(in_goad_data);
    CreateMovePointData();
    ResetEnemyList();
    StateMachineInitialize();
}

void EnemyGroupAI::StateMachineInitialize() {
    state_machine = Make<StateMachine<EnemyGroupAI>>(*this);
    state_machine->AddTransition<EnemyGroupAIMoveState, EnemyGroupAIAttackerSelectorState>(AttackerSelector);
    state_machine->AddTransition<EnemyGroupAIAttackerSelectorState, EnemyGroupAIAttackState>(Attack);
    state_machine->AddAnyTransition<EnemyGroupAIMoveState>(Move);
    state_machine->SetStartState<EnemyGroupAIMoveState>();
}

void EnemyGroupAI::ResetEnemyList() {
    const auto enemies =
        ObjectManager::instance()->object_generator->GetCreateObjectController<EnemyController>(
            data_.generate_id);
    if (enemies.empty()) return;
    enemy_list.clear();
    AddEnemies(enemies);
}

void EnemyGroupAI::AddEnemies(const Enemies& in_enemies) {
    CreateMovePointData();
    for (const auto& enemy : in_enemies) {
        enemy->SetTargetDistance(Random::Range(data_.target_distance_min * data_.target_distance_min,
                                               data_.target_distance_max * data_.target_distance_max));
        enemy->SetMoveWaitTime(Random::Range(data_.move_wait_time_min, data_.move_wait_time_max));
        enemy->SetDirectionLotteryList(data_.direction_lotter);
        enemy_list.push_back(enemy);
    }
}

void EnemyGroupAI::ChangeEnemyGroupAISettingData(std::optional<EnemyGroupAISettingData> in_data) {
    if (in_data) next_group_ai_setting_data = std::move(in_data);
}

void EnemyGroupAI::SendStateMachineMoveState() {
    if (!state_machine->IsCurrentState<EnemyGroupAIMoveState>()) SendEvent(Move);
}

void EnemyGroupAI::PlayableUpdate(float in_delta_time) {
    if (next_group_ai_setting_data) data_ = *std::exchange(next_group_ai_setting_data, {});
    delta_time_ = in_delta_time;
    std::erase_if(enemy_list, [](const Ref<EnemyController>& enemy) {
        return !enemy || !enemy->GetBattleParameter() || enemy->GetBattleParameter()->IsDead();
    });
    state_machine->Update();
}

// The points around the player to which enemies move

void EnemyGroupAI::CreateMovePointData() {
    point_data_list.clear();
    for (const EnemyMovePointRange& range : data_.move_point_data.data) {
        const float x = Random::Range(range.min.x, range.max.x);
        const float y = Random::Range(range.min.y, range.max.y);
        const float z = Random::Range(range.min.z, range.max.z);
        point_data_list.push_back({x, y, z});
    }
    ShuffleExtensions::Shuffle(point_data_list);
}

glm::vec3 EnemyGroupAI::GetWaitPoint(const EnemyController& in_enemy) {
    if (point_data_list.empty()) return {0, 0, 0};
    const glm::vec3 way = in_enemy.GetTargetPos() - in_enemy.GetOwner()->transform().Position();
    float best = std::numeric_limits<float>::max();
    glm::vec3 place = {0, 0, 0};
    // Find the place that is nearest to the enemy, but not too near, and remove this place from the list.
    // Each call uses up a place: if no place is suitable, remove the first place and return {0, 0, 0}.
    auto chosen = point_data_list.begin();
    for (auto point = chosen; in_enemy.GetTargetObj() && point != point_data_list.end(); ++point) {
        const float distance = glm::dot(way + *point, way + *point);
        if (distance <= min_wait_point_distance || distance >= best) continue;
        best = distance;
        place = *point;
        chosen = point;
    }
    point_data_list.erase(chosen);
    return place;
}

// Choosing the enemies' taunts

template <class T> static const T* Draw(const std::vector<T>& choices) {
    std::vector<int> weights;
    for (const T& choice : choices)
        weights.push_back(choice.weight);
    return choices.empty() ? nullptr : &choices[size_t(skill::SkillUtility::Lottery(weights))];
}

static Ref<EnemyController> AnyOf(const Enemies& enemies) {
    return enemies.empty() ? nullptr : enemies[size_t(Random::Below(int(enemies.size())))];
}

void EnemyGroupAI::GoadLottery() {
    if (goad_time > 0) return;
    goad_time = goad_data.cool_time;
    const auto* drawn = Draw(goad_data.goad_lottery_list);
    if (!drawn || drawn->type == GoadType::Not_Goad) {
        goad_enemy = nullptr;
        return;
    }
    // If the last enemy that was chosen to taunt hasn't done so yet, `goad_enemy` is still set. Prefer
    // another attacker this time.
    Enemies others = attacker;
    std::erase(others, goad_enemy);
    goad_enemy = GetGoadEnmey(others);
}

Ref<EnemyController> EnemyGroupAI::GetGoadEnmey(const Enemies& in_enemy_list) const {
    if (in_enemy_list.size() == 1) return in_enemy_list.front();
    const auto* drawn = Draw(goad_data.goad_chara_lottery_list);
    if (drawn && drawn->chara_type == GoadCharaType::Attacker) return AnyOf(in_enemy_list);
    Enemies others = enemy_list;
    std::erase_if(others, [&](const auto& enemy) {
        return std::ranges::find(in_enemy_list, enemy) != in_enemy_list.end();
    });
    return AnyOf(others);
}

void EnemyGroupAI::PlayGoadVoice() {
    const Ref<EnemyController> enemy = std::exchange(goad_enemy, nullptr);
    const bool canSpeak =
        enemy && !enemy->IsPlayVoice() &&
        enemy->IsCurrentState({"PawnIdleActionState", "PawnWalkActionState", "PawnRunActionState",
                               "PawnAttackActionState", "PawnGrappleSkillActionState",
                               "PawnSASkillActionState", "PawnSpecialSkillActionState",
                               "PawnTrampleAttackState", "PawnGuardActionState"});
    if (canSpeak) enemy->PlayVoice(BattleReactionVoiceType::Goad);
}

}
