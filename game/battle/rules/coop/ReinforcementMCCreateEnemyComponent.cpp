#include "game/battle/rules/coop/ReinforcementMCCreateEnemyComponent.h"

#include "game/battle/flow/EnemyGroupAI.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkUtility.h"

namespace solvane::Battle::BattleContext {

namespace {

// Sets a flag, and clears it at the end of the scope, even if an error ends the scope.
struct FlagScope {
    explicit FlagScope(bool& in_flag) : flag(in_flag) { flag = true; }
    FlagScope(const FlagScope&) = delete;
    ~FlagScope() { flag = false; }
    bool& flag;
};

}

Task<> ReinforcementMCCreateEnemyComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    data = in_context_data;
    waves = data.As<IMultiCoopWaveData>();
    if (!ParticipateIf(bool(waves))) co_return;
    maker = Make<CoopWaves>(data, CoopWaves::Targets::None);
    is_creating = is_following = false;
    waves->reinforcement_enemy_time_data_list = add_enemy_time;
    // An entry for wave 0 is the default for all waves. Add `default_add_enemy_time` last, so that an entry
    // for wave 0 in `add_enemy_time` is found first.
    waves->reinforcement_enemy_time_data_list.push_back({0, default_add_enemy_time});
}

Task<> ReinforcementMCCreateEnemyComponent::Enter() {
    MultiRoom& room = MultiRoom::OfBattle();
    const auto limit = data.As<IBCGameOverTimeData>();
    NextWaveBattleStart(limit ? limit->time_limit : room.current_time_value);
    room.AddNextWaveStartAction({this, &ReinforcementMCCreateEnemyComponent::NextWaveBattleStart});
    co_return;
}

void ReinforcementMCCreateEnemyComponent::FollowWaves() {
    MultiRoom& room = MultiRoom::OfBattle();
    // Skip the first wave, which MultiCoopCreateEnemyComponent creates.
    room.AddCreateWaveEnemyAction({this, [this](uint8_t wave) {
                                       if (wave > CoopWaves::first_wave) Follow(wave).Forget();
                                   }});
    if (!room.HasStateAuthority()) CatchUp().Forget();
}

Task<> ReinforcementMCCreateEnemyComponent::Follow(uint8_t wave) {
    const int begun_before = begun_waves;
    co_await Until([this] { return IsDestroyed() || !maker || !is_creating; });
    if (!maker) co_return;
    const FlagScope scope(is_creating);
    co_await maker->Follow(wave);
    // The host may have begun the wave without waiting for this client.
    if (begun_waves != begun_before) StartFight();
}

Task<> ReinforcementMCCreateEnemyComponent::CatchUp() {
    const FlagScope scope(is_creating);
    for (int wave = CoopWaves::first_wave + 1;; ++wave) {
        const auto room = MultiManager::instance()->GetRoom();
        if (!room || !maker || wave > room->wave_count) break;
        co_await maker->Follow(uint8_t(wave));
        StartFight();
    }
}

void ReinforcementMCCreateEnemyComponent::StartFight() {
    if (!maker) return;
    maker->ChangeEnemyAlpha().Forget();
    if (const auto group = data.As<IEnemyGroupAI>(); group && group->enemy_group_ai)
        CoopWaves::StartFight(*group->enemy_group_ai, data->battle_enemy_group_id);
}

void ReinforcementMCCreateEnemyComponent::NextWaveBattleStart(float in_wave_start_time) {
    ++begun_waves;
    waves->next_create_enemy_group_time =
        in_wave_start_time - waves->GetNextCreateEnemyGroupTime(waves->current_wave_num);
    if (maker) maker->ChangeEnemyAlpha().Forget();
}

bool ReinforcementMCCreateEnemyComponent::IsNextCreateEnemyGroup() const {
    const float left = NetworkUtility::GetCurrentBattleTime();
    return left > 0 && left <= waves->next_create_enemy_group_time &&
           waves->current_wave_num < waves->GetMaxWaveNum();
}

void ReinforcementMCCreateEnemyComponent::PlayableUpdate(float) {
    const auto room = MultiManager::instance()->GetRoom();
    if (!room) return;
    // Not in Enter: a new wave changes `battle_enemy_group_id`, which the other rules still need in their
    // Enter to begin the fight against the first wave.
    if (!std::exchange(is_following, true)) FollowWaves();
    if (room->HasStateAuthority() && !is_creating && IsNextCreateEnemyGroup())
        CreateWave(uint8_t(room->wave_count + 1)).Forget();
}

Task<> ReinforcementMCCreateEnemyComponent::CreateWave(uint8_t in_wave_num) {
    const FlagScope scope(is_creating);
    co_await maker->Lead(in_wave_num);
}

// Removing `maker` also cancels a wave that is still being created.
Task<> ReinforcementMCCreateEnemyComponent::Exit() {
    maker = nullptr;
    co_return;
}

}
