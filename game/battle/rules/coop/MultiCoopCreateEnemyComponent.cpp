#include "game/battle/rules/coop/MultiCoopCreateEnemyComponent.h"

#include "game/battle/pawn/BattleParameter.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"

namespace solvane::Battle::BattleContext {

static constexpr uint8_t first_wave = 1;

Task<> MultiCoopCreateEnemyComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    const auto room = MultiManager::instance()->GetRoom();
    waves = Make<CoopWaves>(in_context_data);
    targets = in_context_data.As<ITargetEnemyList>();
    room->AddEemyDeadAction({this, &MultiCoopCreateEnemyComponent::EnemyDead});
    if (room->HasStateAuthority()) {
        co_await waves->Lead(first_wave);
        co_return;
    }
    is_called = false;
    room->AddCreateWaveEnemyAction({this, [this](uint8_t wave) { is_called |= wave == first_wave; }});
    co_await Until([this] { return is_called || IsDestroyed(); });
    if (is_called) co_await waves->Follow(first_wave);
}

void MultiCoopCreateEnemyComponent::EnemyDead(std::string in_enemy_user_id, int, glm::vec3) {
    if (!targets) return;
    std::erase_if(targets->target_list, [&](const auto& enemy) {
        return !enemy || enemy->GetBattleParameter()->user_id == in_enemy_user_id;
    });
}

}
