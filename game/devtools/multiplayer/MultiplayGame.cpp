#include "game/devtools/multiplayer/MultiplayGame.h"

#include "engine/async/Async.h"
#include "engine/network/SessionRunner.h"
#include "game/battle/flow/BattleSteps.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/devtools/multiplayer/MultiplayBattleContext.h"
#include "game/devtools/multiplayer/MultiplayManager.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/multiplayer/lobby/CoopStart.h"
#include "game/net/api/Fetch.h"
#include "game/platform/BattlePower.h"

namespace solvane {

using Battle::BattleContext::CoopWaves;

static const UserParameter& Self() { return GameDataAccessor::instance()->system->user; }

void MultiplayGame::OnSpawned() {
    BattleSession::OnSpawned();
    if (HasStateAuthority() && !Members().empty()) {
        Pawns->clear();
        // This player is the new host. Replace the former host's name in the lobby.
        UpdateCustomProperties();
        // A room is hidden during a battle. The former host may have left before showing the room again.
        if (GameState == NetworkGameState::Lobby) runner().SetVisible(true);
        DropMissing().Forget();
    }
    // If the former host left during a battle, continue that battle.
    for (const auto& place : FindAll<MultiplayBattleContextComponent>())
        if (place->battle_context() && !place->HasResult()) SetBattleContext(*place);
}

// Players

std::vector<MultiplayGame::Member> MultiplayGame::Members() const {
    std::vector<Member> members;
    for (const auto& place : *Players)
        if (const auto player = place.Get(); player && player->Member().style_id != 0)
            members.push_back(player->Member());
    return members;
}

static auto IsOf(PlayerRef owner) {
    return [owner](const NetworkedRef<MultiplayPlayer>& place) {
        const auto player = place.Get();
        return player && player->networkedObject().InputAuthority() == owner;
    };
}

std::string MultiplayGame::GetConnectionToken(PlayerRef in_player) const {
    const auto found = std::ranges::find_if(*Players, IsOf(in_player));
    return found == Players->end() ? "" : (*found)->Member().user_id.Text();
}

Ref<MultiplayPlayer> MultiplayGame::GetPlayerObject(const std::string& in_user_id) const {
    for (const auto& place : *Players)
        if (const auto player = place.Get(); player && player->Member().user_id == in_user_id) return player;
    return nullptr;
}

Ref<MultiplayPlayer> MultiplayGame::GetMyPlayerObject() const { return GetPlayerObject(Self().user_id); }

Ref<NetworkedBehaviour> MultiplayGame::SetPawnOf(const std::string& in_user_id, Ref<NetworkPawn> in_pawn) {
    const auto player = GetPlayerObject(in_user_id);
    if (!player || !player->networkedObject().InputAuthority()) return nullptr;
    player->network_pawn = in_pawn;
    return player;
}

void MultiplayGame::AddPlayer(PlayerRef in_player) {
    const std::string user_id = runner().Token(in_player);
    if (const auto known = GetPlayerObject(user_id)) return known->networkedObject().GiveTo(in_player);
    const auto free = std::ranges::find_if(*Players, [](const auto& place) { return !place; });
    const bool is_too_late = GameState == NetworkGameState::Game && !GetPawnObject(user_id);
    if (free == Players->end() || is_too_late) return runner().Disconnect(in_player);
    *free = &runner().Spawn<MultiplayPlayer>(player_prefub, in_player);
    UpdateCustomProperties();
}

void MultiplayGame::RemovePlayer(PlayerRef in_player) {
    const auto place = std::ranges::find_if(*Players, IsOf(in_player));
    if (place == Players->end()) return;
    const auto player = place->Get();
    if (const auto pawn = player->network_pawn->Get(); pawn && GameState == NetworkGameState::Game)
        pawn->PlayOn(pawn->battle_contoroller);
    *place = nullptr;
    runner().Despawn(player->networkedObject());
    UpdateCustomProperties();
}

// Removes the players who haven't connected to the new host in time.
Task<> MultiplayGame::DropMissing() {
    constexpr double patience = 20;
    co_await Delay(patience);
    while (IsSpawned() && std::ranges::any_of(*Players, IsOf({})))
        RemovePlayer({});
}

void MultiplayGame::UpdateCustomProperties() {
    SessionProperties shown;
    int power = 0;
    for (size_t i = 0; i < Players->size(); ++i) {
        const auto player = (*Players)[i].Get();
        shown[fmt::format("user{}StyleId", i + 1)] = std::to_string(player ? player->Member().style_id : 0);
        if (player && player->Member().style_id != 0)
            power += SystemUtility::CalcNetworkCharacterParameterBattlePower(player->Member());
    }
    shown["totalPower"] = power;
    if (const auto own = GetMyPlayerObject()) shown["user1Name"] = own->Member().user_name.Text();
    runner().UpdateProperties(shown);
}

void MultiplayGame::GameStart() {
    if (!HasStateAuthority()) return;
    runner().SetVisible(false);
    // Remove the password, so that players can return to the battle without it. AddPlayer refuses everybody
    // else.
    runner().SetPassword("");
    for (const auto& place : *Players)
        if (const auto player = place.Get()) player->preparation_state = false;
    wave_count = 0;
    chain_count = 0;
    create_coop_key = FixedText<128>();
    GameState = NetworkGameState::Game;
}

// Starting a battle

BattleContextComponent& MultiplayGame::ChooseStarter(BattleContextComponent& in_usual) {
    return AuthoredTemplate::Find("Battle/MultiplayBattle")
        ->Instantiate(in_usual.object())
        .GetRequired<MultiplayBattleContextComponent>();
}

void MultiplayGame::SetBattleContext(MultiplayBattleContextComponent& in_component) {
    battle_context_component = &in_component;
    Fight().Forget();
}

static void GoBackToLobby() { SceneManager::instance()->SetNextScene(SceneManager::Scene::DEBUG_MULTIPLAY); }

Task<> MultiplayGame::Fight() {
    // Connect each fighter to a NetworkPawn, which synchronises the fighter between the clients.
    UpdateNetworkPawn().Forget();
    if (const auto player = GetMyPlayerObject(); player && !HasStateAuthority()) player->RpcClientResume();
    const bool is_ready = (create_coop_key->empty() && HasStateAuthority() ? co_await CoopKeyAPI() : true) &&
                          (battle_context_component->IsWavaData() || co_await EnterQuest());
    if (!IsSpawned()) co_return;
    if (!is_ready) co_return GoBackToLobby();
    if (HasStateAuthority())
        co_await Lead();
    else
        co_await Follow();
}

Task<bool> MultiplayGame::CoopKeyAPI() {
    std::vector<Member> team = Members();
    // The server accepts a team only from its first member, so put this player first.
    std::ranges::stable_partition(team,
                                  [](const Member& member) { return member.user_id == Self().user_id; });
    const std::string key = co_await CreateCoopKey(GameDataAccessor::instance()->game->quest_id, team);
    if (IsSpawned()) create_coop_key = key;
    co_return !key.empty();
}

Task<bool> MultiplayGame::EnterQuest() {
    const double latest = Time::UnscaledNow() + patience;
    co_await Until(
        [=, this] { return !IsSpawned() || !create_coop_key->empty() || Time::UnscaledNow() > latest; });
    if (!IsSpawned()) co_return false;
    const auto start = co_await Fetch<ClientAPI::MultiCoopQuestStartApi>(
        GameDataAccessor::instance()->game->quest_id, create_coop_key->Text(), runner().Info()->name);
    if (!start || !battle_context_component) co_return false;
    battle_context_component->SetWaveData(start->waveList);
    co_return true;
}

Task<> MultiplayGame::CallBattleContextEnter() {
    if (!battle_context_component) co_return;
    const auto battle = battle_context_component->battle_context();
    co_await battle->CallEnter();
    if (IsSpawned() && !timer->IsRunning()) ChangeTimer(battle->time_max_limit());
}

// Waves

Task<> MultiplayGame::Lead() {
    const auto battle = battle_context_component->battle_context();
    // A former host may have begun the battle, but left before the timer started. Then only start the timer.
    if (!battle->is_entered)
        co_await battle->CreateEnemy(CoopWaves::first_wave);
    else if (!is_timer_start)
        ChangeTimer(battle->time_max_limit());
    while (IsSpawned() && battle && !IsGameOver() && !battle->IsBattleEnd()) {
        if (battle->IsNextCreateEnemyGroup())
            co_await battle->CreateEnemy(uint8_t(battle->current_wave_num() + 1));
        co_await NextFrame();
    }
    if (!IsSpawned() || !battle) co_return;
    const bool is_clear = battle->IsBattleEnd();
    RpcBattleEnd(is_clear ? BattleResult::Clear : BattleResult::GameOver, is_clear ? current_time_value : 0,
                 0);
}

// Takes part in the host's battle. The battle may have begun already, if this player is late or returns to
// it.
Task<> MultiplayGame::Follow() {
    const auto battle = battle_context_component->battle_context();
    if (battle->is_entered) co_return;
    if (wave_count > 0) co_await FollowWave(wave_count);
    const double latest = Time::UnscaledNow() + 2 * patience;
    const auto is_over = [this] { return !IsSpawned() || GameState == NetworkGameState::Lobby; };
    co_await Until([=, this] {
        return is_over() || battle->is_entered || is_timer_start || Time::UnscaledNow() > latest;
    });
    if (!IsSpawned() || battle->is_entered) co_return;
    if (is_over() || !is_timer_start) co_return GoBackToLobby();
    co_await CallBattleContextEnter();
}

Task<> MultiplayGame::FollowWave(uint8_t wave) {
    return battle_context_component->battle_context()->ClientCreateWaveEnemy(wave);
}

// Creates the enemies of a wave. Does nothing while this client is still loading the battle: `Follow` creates
// the current wave's enemies after loading.
void MultiplayGame::ClientCreateWaveEnemy(uint8_t in_wave_count) {
    if (battle_context_component && battle_context_component->IsWavaData())
        FollowWave(in_wave_count).Forget();
}

void MultiplayGame::NextWaveBattleStart(float) {
    if (battle_context_component) battle_context_component->battle_context()->NextWaveBattleStart();
}

void MultiplayGame::OnRender() {
    const auto battle = battle_context_component ? battle_context_component->battle_context() : nullptr;
    if (!battle || !battle->is_entered || battle_context_component->HasResult()) return;
    if (HasStateAuthority()) enemy_count = battle->GetSurvivalTarget();
    if (timer->IsRunning()) battle_context_component->SetTimeLimitText(current_time_value);
    battle_context_component->EnemyCountUpdate(enemy_count);
    battle_context_component->SetChainCount(chain_count);
}

// The end of a battle

void MultiplayGame::BattleEnd(BattleResult in_battle_result, float in_end_time, int in_dead_enemy_count) {
    BattleSession::BattleEnd(in_battle_result, in_end_time, in_dead_enemy_count);
    // The next battle can begin now, even if some players haven't returned to the room yet. These players
    // join the battle when they return.
    if (HasStateAuthority()) GameState = NetworkGameState::Lobby;
    if (!battle_context_component) return;
    battle_context_component->battle_context()->StopFight();
    BattleSteps::EndNotice(
        ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy));
    // The last enemy may have fallen after the last update of the HUD.
    if (in_battle_result == BattleResult::Clear) battle_context_component->EnemyCountUpdate(0);
    battle_context_component->DisplayResult(in_battle_result, in_end_time);
}

void MultiplayGame::LeaveBattle() {
    MultiplayManager::instance()->is_result = true;
    battle_context_component = nullptr;
    if (!HasStateAuthority()) return;
    runner().SetVisible(true);
    runner().SetPassword(*session_passward);
}

}
