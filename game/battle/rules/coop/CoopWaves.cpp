#include "game/battle/rules/coop/CoopWaves.h"

#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/world/ObjectGenerator.h"

namespace solvane::Battle::BattleContext {

static const std::string& OwnUserId() { return GameDataAccessor::instance()->system->user.user_id; }

Task<> CoopWaves::Lead(uint8_t in_wave_num) { return OrLeave(LeadAll(in_wave_num)); }
Task<> CoopWaves::Follow(uint8_t in_wave_num) { return OrLeave(FollowOne(in_wave_num)); }

Task<> CoopWaves::OrLeave(Task<> step) {
    try {
        co_await step;
        co_return;
    } catch (const std::exception& error) {
        // Who has left the battle needs no enemies.
        if (IsDestroyed() || !MultiManager::instance()->GetRoom()) co_return;
        log::Error("a wave of the co-op battle could not be made: {}", error.what());
    }
    NetworkUtility::OpenErrorPopup(true, "System", "PHOTON_TIMEOUT_TITLE", "System",
                                   "PHOTON_TIMEOUT_ERROR_MESSAGE");
}

Task<> CoopWaves::LeadAll(uint8_t wave_num) {
    const auto room = MultiManager::instance()->GetRoom();
    room->wave_count = wave_num;
    room->wave_preparation_user_ids = {};
    co_await Create(wave_num);
    std::array<FixedText<64>, 3> ready;
    ready.front() = OwnUserId();
    room->wave_preparation_user_ids = ready;
    room->RpcClientCreateWaveEnemy(wave_num);
    co_await Until([room] { return room->IsAllPlayerCreateEnemyEnd(); });
    room->SendBattleStart();
}

Task<> CoopWaves::FollowOne(uint8_t wave_num) {
    co_await Create(wave_num);
    MultiManager::instance()->GetRoom()->RpcCrateEnemyComplete(OwnUserId());
}

Task<> CoopWaves::Create(uint8_t wave_num) {
    const auto master = MasterDataAccessor::instance();
    const ClientAPI::MultiCoopWaveData* wave = waves->GetMultiCoopWaveData(wave_num);
    if (!wave) throw Error(fmt::format("the battle has no wave {}", wave_num));
    waves->current_wave_num = wave_num;
    // The first entry says where they come from, and names them all.
    data->battle_enemy_group_id = wave->GetEnemyGroupId();
    const int point = wave->enemyList.front().occurrencesPointId;
    std::vector<int> enemy_ids;
    for (const auto& entry : wave->enemyList)
        for (const auto& enemy : master->GetMultiCoopEnemyGroupMasterData(entry.enemyGroupId))
            enemy_ids.push_back(enemy->enemyId);

    const auto objects = ObjectManager::instance();
    SceneObject& owner = objects->object().scene()->Add(fmt::format("EnemyCreatePoint_Wave{}", wave_num));
    owner.transform.SetPosition(master->GetOccurrencesPoint(point));
    const auto tell = [](const MasterRow<EnemyDataMasterData>& row, const Ref<EnemyController>& enemy) {
        const auto room = MultiManager::instance()->GetRoom();
        if (!room) return;
        const std::string& user_id = enemy->GetBattleParameter()->user_id;
        room->RpcEnemyDead(user_id, row->enemy_id, enemy->GetPawnTransform()->Position());
        room->EnemyDead(user_id);
    };
    const auto enemies = co_await objects->object_generator->MultiplayEnemyCreateObject(
        data->battle_enemy_group_id, master->GetOccurrencesEnemyPointMasterData(point), &owner, enemy_ids, {},
        true, tell);
    co_await Bind(enemies, data.As<ITargetEnemyList>());
}

Task<> CoopWaves::Bind(std::vector<Ref<MultiplayEnemyController>> enemies, Ref<ITargetEnemyList> targets) {
    for (const auto& enemy : enemies) {
        const auto pawn = co_await MultiManager::instance()->GetRoom()->CreateNetworkPawn(
            enemy->GetBattleParameter()->user_id);
        pawn->SetNetworkParameter(enemy);
        if (targets && enemy->GetEnemyType() == EnemyController::EnemyType::Boss) targets->AddTarget(enemy);
    }
}

}
