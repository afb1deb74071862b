#include "engine/async/Async.h"
#include "engine/core/Ranges.h"
#include "engine/network/SessionRunner.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/multiplayer/core/MultiRoom.h"

// The part of MultiRoom that takes all clients through a battle.
namespace solvane {

template <class... Args>
Task<> MultiRoom::Deliver(Event<Args...> MultiRoom::* event, std::type_identity_t<Args>... args) {
    const auto isTooLate = [this, battle = finished_battles] {
        return IsDestroyed() || finished_battles != battle;
    };
    co_await Until([this, event, isTooLate] { return isTooLate() || !(this->*event).Empty(); });
    if (!isTooLate()) (this->*event).Raise(std::move(args)...);
}

void MultiRoom::ResetAllCallBackEvent() {
    create_wave_enemy_action.Clear();
    enemy_dead_action.Clear();
    battle_start_action.Clear();
    next_wave_start_action.Clear();
    battle_end_ation.Clear();
}

void MultiRoom::ForgetBattle() {
    ++finished_battles;
    is_battle_decided = false;
    dead_enemies.clear();
}

void MultiRoom::ResetParameter() {
    ForgetBattle();
    if (!HasStateAuthority()) return;
    is_timer_start = false;
    wave_count = 0;
    chain_count = 0;
    wave_list.clear();
}

void MultiRoom::LeaveBattle() {
    ResetParameter();
    ResetAllCallBackEvent();
}

// Starting waves

void MultiRoom::ClientCreateWaveEnemy(uint8_t in_wave_count) {
    Deliver(&MultiRoom::create_wave_enemy_action, in_wave_count).Forget();
}

void MultiRoom::BeginBattle() { Deliver(&MultiRoom::battle_start_action).Forget(); }

void MultiRoom::NextWaveBattleStart(float in_wave_start_time) {
    Deliver(&MultiRoom::next_wave_start_action, in_wave_start_time).Forget();
}

// Counting dead enemies

void MultiRoom::NotifyEnemyDead(const std::string& in_user_id, int in_enemy_id, glm::vec3 in_pos) {
    RpcEnemyDead(in_user_id, in_enemy_id, in_pos);
    EnemyDead(in_user_id);
}

std::vector<int> MultiRoom::EnemiesOf(const ClientAPI::MultiCoopWaveData& wave) {
    const auto master = MasterDataAccessor::instance();
    const size_t places =
        master->GetOccurrencesEnemyPointMasterData(wave.enemyList.at(0).occurrencesPointId).size();
    std::vector<int> ids;
    for (const auto& group : wave.enemyList)
        for (auto row : master->GetMultiCoopEnemyGroupMasterData(group.enemyGroupId))
            if (ids.size() < places) ids.push_back(row->enemyId);
    return ids;
}

// `enemy_id` is the kind of enemy. `user_id` contains the id of the enemy group and the enemy's number in
// this group. If several waves have the same group, each wave continues the numbers of the previous wave.
int MultiRoom::WaveOf(const std::string& user_id, int enemy_id) const {
    std::map<int, int> counts;
    const auto found = std::ranges::find_if(wave_list, [&](const ClientAPI::MultiCoopWaveData& wave) {
        int& count = counts[wave.GetEnemyGroupId()];
        int number = count;
        const std::vector<int> ids = EnemiesOf(wave);
        count += int(ids.size());
        const bool isThere = Contains(ids, enemy_id);
        for (; isThere && number < count; ++number)
            if (user_id == fmt::format("enemy_user_{}_{}", wave.GetEnemyGroupId(), number)) return true;
        return false;
    });
    return found == wave_list.end() ? 0 : found->waveNum;
}

void MultiRoom::ReportEnemyDead(FixedText<64> in_enemy_user_id, int in_enemy_id, glm::vec3 in_pos) {
    const std::string& id = in_enemy_user_id;
    const int wave = WaveOf(id, in_enemy_id);
    if (runner().Caller() != runner().Host()) {
        // Disconnect a client that reports the death of an enemy that hasn't appeared. After the battle,
        // `wave_count` is 0, and late reports are ignored.
        if (HasStateAuthority() && wave_count > 0 && (wave == 0 || wave > wave_count))
            runner().ReportCheating(
                fmt::format("it reports the death of the enemy {}, which has not appeared", id));
        return;
    }
    if (wave == 0) return log::Warning("the dead enemy {} belongs to no wave", id);
    if (dead_enemies.insert(id).second)
        Deliver(&MultiRoom::enemy_dead_action, id, in_enemy_id, in_pos).Forget();
}

void MultiRoom::BattleEnd(BattleResult in_battle_result, float in_end_time, int in_dead_enemy_count) {
    is_battle_decided = true;
    BattleSession::BattleEnd(in_battle_result, in_end_time, in_dead_enemy_count);
    battle_end_ation.Raise(in_battle_result, in_end_time, in_dead_enemy_count);
}

Task<Ref<NetworkPawn>> MultiRoom::CreateNetworkPawn(std::string in_user_id) {
    // The host may create an enemy again after its death, so forget the death. On other clients, the report
    // of an enemy's death may arrive before the enemy is created. Such an enemy gets no pawn.
    if (HasStateAuthority())
        dead_enemies.erase(in_user_id);
    else if (dead_enemies.contains(in_user_id))
        co_return nullptr;
    co_return co_await BattleSession::CreateNetworkPawn(std::move(in_user_id));
}

}
