#include "game/battle/rules/coop/CoopWaves.h"

#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkUtility.h"

namespace solvane::Battle::BattleContext {

static const std::string& OwnUserId() { return GameDataAccessor::instance()->system->user.user_id; }

// Waiting for other clients

Task<bool> CoopWaves::Await(std::function<bool()> condition) const {
    const bool came =
        co_await BattleSession::OfBattle().AwaitOthers([&] { return IsDestroyed() || condition(); });
    if (IsDestroyed() || !BattleSession::Current()) throw Cancelled();
    co_return came;
}

Task<> CoopWaves::RunOrLeave(Task<> step) {
    try {
        co_await step;
    } catch (const Cancelled&) {
        throw;
    } catch (...) {
        // Tell the player about the error, unless the session has ended: MultiBattleUpdateEvent reports that.
        if (!IsDestroyed() && BattleSession::Current())
            NetworkUtility::OpenErrorPopup(true, "System", "PHOTON_TIMEOUT_TITLE", "System",
                                           "PHOTON_TIMEOUT_ERROR_MESSAGE");
        throw;
    }
}

Task<> CoopWaves::Lead(uint8_t in_wave_num) { return RunOrLeave(LeadAll(in_wave_num)); }
Task<> CoopWaves::FollowFirst() { return RunOrLeave(AwaitFirstCall()); }
Task<> CoopWaves::Follow(uint8_t in_wave_num) { return RunOrLeave(FollowOne(in_wave_num)); }

Task<> CoopWaves::LeadAll(uint8_t wave_num) {
    BattleSession::OfBattle().wave_count = wave_num;
    BattleSession::OfBattle().wave_preparation_user_ids = {};
    co_await Create(wave_num);
    std::array<FixedText<64>, 3> ready;
    ready.front() = OwnUserId();
    BattleSession::OfBattle().wave_preparation_user_ids = ready;
    BattleSession::OfBattle().RpcClientCreateWaveEnemy(wave_num);
    // Wait until all clients have created the enemies. Await also returns if a client takes too long.
    co_await Await([] { return BattleSession::OfBattle().IsAllPlayerCreateEnemyEnd(); });
    BattleSession::OfBattle().SendBattleStart();
}

Task<> CoopWaves::AwaitFirstCall() {
    const auto isCalled = std::make_shared<bool>(false);
    MultiRoom::OfBattle().AddCreateWaveEnemyAction(
        {this, [isCalled](uint8_t wave) { *isCalled |= wave == first_wave; }});
    if (!co_await Await([isCalled] { return *isCalled; }))
        throw Error("the host did not announce the first wave in time");
    co_await FollowOne(first_wave);
}

Task<> CoopWaves::FollowOne(uint8_t wave_num) {
    if (wave_num > waves->current_wave_num)
        co_await Create(wave_num);
    else if (wave_num > ready_wave)
        co_return;
    BattleSession::OfBattle().RpcCrateEnemyComplete(OwnUserId());
}

// Enemies

// Returns the number of the wave's first enemy. Enemies of earlier waves with the same group id may still be
// alive, so their numbers aren't used again.
int CoopWaves::FirstNumber(const ClientAPI::MultiCoopWaveData& wave) const {
    size_t earlier = 0;
    for (const auto& other : waves->wave_data_list) {
        if (&other == &wave) break;
        if (other.GetEnemyGroupId() == wave.GetEnemyGroupId()) earlier += MultiRoom::EnemiesOf(other).size();
    }
    return int(earlier);
}

static void TellDead(MasterRow<EnemyDataMasterData> row, Ref<EnemyController> enemy) {
    if (const auto session = BattleSession::Current())
        session->NotifyEnemyDead(enemy->GetBattleParameter()->user_id, row->enemy_id,
                                 enemy->GetPawnTransform()->Position());
}

Task<> CoopWaves::Create(uint8_t in_wave_num) {
    const ClientAPI::MultiCoopWaveData* wave = waves->GetMultiCoopWaveData(in_wave_num);
    if (!wave && in_wave_num == first_wave) throw Error("the battle has no first wave");
    waves->current_wave_num = in_wave_num;
    // Wave numbers may have gaps, for which there are no enemies.
    if (!wave) {
        ready_wave = in_wave_num;
        co_return;
    }
    // `enemyList` contains groups of enemies. All enemies of the wave use the spawn points and the group id
    // of the first group.
    data->battle_enemy_group_id = wave->GetEnemyGroupId();
    const int point = wave->enemyList.front().occurrencesPointId;
    const auto master = MasterDataAccessor::instance();
    const auto objects = ObjectManager::instance();
    SceneObject& place = objects->object().scene()->Add(fmt::format("EnemyCreatePoint_Wave{}", in_wave_num));
    place.transform.SetPosition(master->GetOccurrencesPoint(point));
    const auto enemies = co_await objects->object_generator->MultiplayEnemyCreateObject(
        data->battle_enemy_group_id, master->GetOccurrencesEnemyPointMasterData(point), &place,
        MultiRoom::EnemiesOf(*wave), {}, true, &TellDead, FirstNumber(*wave));
    if (IsDestroyed()) throw Cancelled();
    co_await Bind(enemies);
    ready_wave = in_wave_num;
}

Task<> CoopWaves::Bind(std::vector<Ref<MultiplayEnemyController>> enemies) {
    const auto list = data.As<ITargetEnemyList>();
    for (const auto& enemy : enemies) {
        if (const auto session = BattleSession::Current()) {
            co_await session->Bind(enemy);
            // An enemy without a network id has died on the host already, or the host's NetworkPawn for the
            // enemy didn't arrive in time. Treat the enemy as dead in both cases.
            if (enemy && enemy->GetNetworkID() == 0) SetHpToZero(*enemy);
        }
        if (!enemy) continue;
        if (list && IsTarget(*enemy)) list->AddTarget(enemy);
    }
}

void CoopWaves::SetHpToZero(MultiplayEnemyController& enemy) {
    enemy.GetBattleParameter()->current_hp_gauge = 1;
    enemy.GetBattleParameter()->SetCurrentHp(0);
}

bool CoopWaves::IsTarget(const EnemyController& enemy) const {
    return targets == Targets::All ||
           (targets == Targets::Bosses && enemy.GetEnemyType() == EnemyController::EnemyType::Boss);
}

void CoopWaves::StartFight(EnemyGroupAI& in_group, int in_enemy_group_id) {
    in_group.ChangeEnemyGroupAISettingData(
        BattleManager::instance()->battle_data_assessor->GetEnemyGroupAISetting(in_enemy_group_id, false));
    in_group.ResetEnemyList();
    const auto player = PlayerCharacter();
    for (const auto& enemy :
         ObjectManager::instance()->object_generator->GetCreateObjectController<BattleController>(
             in_enemy_group_id)) {
        if (enemy->IsBattle()) continue;
        enemy->SetTargetObj(player->Get<FieldObject>());
        // BattleStart makes the enemy fully visible. Restore its transparency, as it may still be fading in.
        PawnObject& pawn = *enemy->GetOwner();
        const float alpha = pawn.GetMeshAlpha();
        enemy->BattleStart();
        pawn.SetAlpha(alpha, true);
    }
}

Task<> CoopWaves::ChangeEnemyAlpha() const {
    auto pawns = ObjectManager::instance()->object_generator->GetCreatedObject<PawnObject>(
        data->battle_enemy_group_id);
    // Leave out enemies that are already visible: they belong to an earlier wave with the same group id.
    std::erase_if(pawns, [](const auto& pawn) { return !pawn || pawn->GetMeshAlpha() > 0; });
    const auto visible = data.As<IAppearanceEnemyVisibleTime>();
    const float seconds = visible ? visible->enemy_visible_time : 0;
    for (float elapsed = Time::Delta();; elapsed += Time::Delta()) {
        const float alpha = elapsed < seconds ? elapsed / seconds : 1;
        for (const auto& pawn : pawns)
            if (pawn) pawn->SetAlpha(alpha, true);
        if (alpha >= 1) co_return;
        co_await NextFrame();
    }
}

}
