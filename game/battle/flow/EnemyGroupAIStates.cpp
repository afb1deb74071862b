#include "game/battle/flow/EnemyGroupAIStates.h"

#include "engine/core/Random.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/DamageFormula.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/ShuffleExtensions.h"

namespace solvane {

using Enemies = std::vector<Ref<EnemyController>>;
using Order = EnemyController::OrderType;
using EnemyType = EnemyController::EnemyType;
namespace Search = Battle::BattleUtility;

// Sending the enemies to their places

void EnemyGroupAIMoveState::Enter() {
    index = 0;
    context().CreateMovePointData();
    attack_interval =
        Random::Range(context().data().attack_interval_min, context().data().attack_interval_max);
}

void EnemyGroupAIMoveState::Update() {
    context().GoadTimeUpdate();
    if (index < context().enemy_list.size()) {
        const Ref<EnemyController> enemy = context().enemy_list[index++];
        enemy->SetWaitPoint(context().GetWaitPoint(*enemy));
        enemy->SetOrder(Order::Move);
    } else if (attack_interval <= 0 && !BattleManager::instance()->IsSparing()) {
        context().SendEvent(EnemyGroupAI::AttackerSelector);
    } else {
        attack_interval -= context().delta_time();
    }
}

// Choosing the attackers

static Enemies Shuffled(Enemies enemies) {
    ShuffleExtensions::Shuffle(enemies);
    return enemies;
}

static Enemies Joined(Enemies first, const Enemies& others) {
    first.insert(first.end(), others.begin(), others.end());
    return first;
}

// Sorts by the distance to the player's character or, while there is none, to each enemy's own target.
static Enemies Nearest(Enemies enemies) {
    const auto player = PlayerCharacter();
    std::ranges::stable_sort(enemies, {}, [player](const auto& enemy) {
        return player ? glm::distance(enemy->GetOwner()->transform().Position(), player->transform.Position())
                      : enemy->TargetDistance();
    });
    return enemies;
}

Enemies EnemyGroupAIAttackerSelectorState::Members() const {
    return Search::GetEnemyPawnList(context().enemy_list, false);
}

Enemies EnemyGroupAIAttackerSelectorState::Members(std::initializer_list<EnemyType> in_ranks) const {
    return Search::GetSelectEnemyTypePawn(context().enemy_list, in_ranks, false);
}

Enemies EnemyGroupAIAttackerSelectorState::InPlayersSight() const {
    constexpr float distance = 20, angle = 60;
    const auto player = PlayerCharacter();
    if (!player) return {};
    return Search::GetLookAtEnemyPawnList(context().enemy_list, player->GetRequired<PawnObject>(), distance,
                                          angle);
}

Enemies EnemyGroupAIAttackerSelectorState::Candidates(EnemyAttackCharaLotteryType in_type) const {
    using enum EnemyAttackCharaLotteryType;
    Enemies chosen;
    switch (in_type) {
    case NearestEnemy:
        chosen = Nearest(InPlayersSight());
        break;
    case Boss:
        chosen = Nearest(Members({EnemyType::Boss}));
        break;
    case PriorityBossEnemy:
        chosen =
            Joined(Members({EnemyType::Boss}), Shuffled(Members({EnemyType::Normal, EnemyType::MidBoss})));
        break;
    case PriorityMidBossEnemy:
        chosen = Joined(Shuffled(Members({EnemyType::MidBoss})), Shuffled(Members({EnemyType::Normal})));
        if (!chosen.empty()) break;
        [[fallthrough]];
    case Random:
        chosen = Shuffled(Members());
        break;
    default:
        break;
    }
    return chosen.empty() ? Nearest(Members()) : chosen;
}

void EnemyGroupAIAttackerSelectorState::Enter() {
    const auto& choices = context().data().chara_lotter;
    if (choices.empty()) return;
    std::vector<int> weights;
    for (const EnemyGroupAIAttackCharaLottery& choice : choices)
        weights.push_back(choice.weight);
    const EnemyGroupAIAttackCharaLottery& drawn = choices[size_t(skill::SkillUtility::Lottery(weights))];
    const int most = std::min(drawn.max_attacker, int(context().enemy_list.size()));
    const size_t count = size_t(most > 0 ? Random::Range(1, most + 1) : 1);
    Enemies chosen = Candidates(drawn.type);
    chosen.resize(std::min(chosen.size(), count));
    context().attacker = std::move(chosen);
    context().GoadLottery();
}

void EnemyGroupAIAttackerSelectorState::Update() {
    context().SendEvent(context().enemy_list.empty() ? EnemyGroupAI::Move : EnemyGroupAI::Attack);
}

// Attack

void EnemyGroupAIAttackState::Enter() {
    order_end = 0;
    ++round;
    cancel_time = context().data().attack_order_cancel_time;
    const Enemies attackers = context().attacker;
    for (const Ref<EnemyController>& enemy : attackers) {
        if (!enemy) continue;
        enemy->filed_last_enemy = context().enemy_list.size() < 2;
        enemy->SetOrder(Order::Attack, {this, [this, current = round] {
                                            if (current == round && ++order_end >= context().attacker.size())
                                                End();
                                        }});
    }
    for (const Ref<EnemyController>& enemy : Enemies(context().enemy_list))
        if (std::ranges::find(attackers, enemy) == attackers.end()) enemy->SetOrder(Order::Direction);
}

void EnemyGroupAIAttackState::Update() {
    if (cancel_time <= 0) return End();
    cancel_time -= context().delta_time();
    context().GoadTimeUpdate();
}

void EnemyGroupAIAttackState::End() {
    // The round is over. Attackers that finish later aren't counted any more.
    ++round;
    context().PlayGoadVoice();
    context().SendEvent(EnemyGroupAI::Move);
}

}
