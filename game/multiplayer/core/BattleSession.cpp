/*
 * Keeps a battle's shared state in step between the host and the other clients. UpdateNetworkPawn
 * binds each fighter that isn't linked to its pawn yet: the host picks or spawns a pawn and
 * assigns it to the fighter's user id, while the other clients wait until that id turns up in the
 * list. For a wave, the ids of the clients that are ready are collected, and
 * IsAllPlayerCreateEnemyEnd compares them with the players. All waiting draws on one time budget,
 * which starts afresh when a battle begins or ends.
 */
#include "game/multiplayer/core/BattleSession.h"

#include "engine/async/Async.h"
#include "engine/core/RunLocal.h"
#include "engine/network/SessionRunner.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/UIManager.h"
#include "game/multiplayer/core/MultiplayPlayerController.h"
#include "game/ui/SystemUI.h"
#include "game/world/ObjectManager.h"
#include "game/world/PawnObject.h"

namespace solvane {

static RunLocal<Ref<BattleSession>> currentSession;

Ref<BattleSession> BattleSession::Current() {
    const Ref<BattleSession>& session = *currentSession;
    // currentSession can still refer to a session that has ended, so test it at each read.
    return session && session->IsSpawned() ? session : nullptr;
}

void BattleSession::OnSpawned() { *currentSession = this; }

// Waiting for other clients

bool BattleSession::SpendWaitingTime(double seconds) {
    waited_seconds += seconds;
    // The limit is for the sum of the waits: on the host, a wait of 20 seconds leaves 15 for the
    // next.
    return waited_seconds < (HasStateAuthority() ? host_patience : patience);
}

// Can show a text on the loading screen, which says that the game waits for other players. The destructor
// hides the text.
struct WaitingText {
    WaitingText() = default;
    // A copy's destructor would hide the text while the original still needs it.
    WaitingText(const WaitingText&) = delete;
    ~WaitingText() { Show(false); }
    void Show(bool shown = true) const {
        if (const auto ui = UIManager::instance()) ui->SystemUI()->_loadUICtrl->waiting->SetActive(shown);
    }
};

Task<bool> BattleSession::AwaitOthers(std::function<bool()> condition) {
    constexpr double seconds_before_text = 3;
    const auto is_over = [this] { return IsDestroyed() || !IsSpawned(); };
    const WaitingText text;
    double last = Time::UnscaledNow();
    co_await Until([&] {
        if (is_over() || condition()) return true;
        const double now = Time::UnscaledNow();
        const bool has_time = SpendWaitingTime(now - std::exchange(last, now));
        if (waited_seconds >= seconds_before_text) text.Show();
        return !has_time;
    });
    // The wait ends for one of three reasons, so ask again which one it was. A condition that
    // comes true at the last moment still counts as success.
    co_return !is_over() && condition();
}

// The pawns of players and enemies

Ref<NetworkPawn> BattleSession::FindPawn(FunctionRef<bool(const NetworkPawn&)> test) const {
    for (const NetworkedRef<NetworkPawn>& entry : *Pawns)
        if (const Ref<NetworkPawn> pawn = entry.Get(); pawn && test(*pawn)) return pawn;
    return nullptr;
}

Ref<NetworkPawn> BattleSession::GetPawnObject(const std::string& user_id) const {
    return FindPawn([&](const NetworkPawn& pawn) { return *pawn.user_id == user_id; });
}

Ref<NetworkPawn> BattleSession::GetPawnObjectForNetworkId(int in_id) const {
    return FindPawn([&](const NetworkPawn& pawn) { return pawn.networkedObject().Id() == in_id; });
}

bool BattleSession::CheckCreatedNetworkPawn(const std::string& in_user_id) const {
    return bool(GetPawnObject(in_user_id));
}

NetworkPawn& BattleSession::SpawnPawn() {
    auto gone = std::ranges::find_if(*Pawns, [](const auto& entry) { return !entry; });
    // Throw before spawning, so that a failure leaves no pawn outside the list. A full list still
    // has room if one of its entries is empty.
    if (Pawns->IsFull() && gone == Pawns->end()) throw Error("the session has no free slot for another pawn");
    NetworkPawn& pawn = runner().Spawn<NetworkPawn>(pawn_prefub);
    if (Pawns->IsFull())
        *gone = &pawn;
    else
        Pawns->push_back(&pawn);
    return pawn;
}

Task<Ref<NetworkPawn>> BattleSession::CreateNetworkPawn(std::string in_user_id) {
    if (!HasStateAuthority()) {
        const bool is_there = co_await AwaitOthers([&] { return bool(GetPawnObject(in_user_id)); });
        co_return is_there ? GetPawnObject(in_user_id) : nullptr;
    }
    // Put no co_await between finding the free pawn and assigning it: UpdateNetworkPawn can have
    // several Binds under way, and two of them could take the same pawn.
    Ref<NetworkPawn> pawn = FindPawn([](const NetworkPawn& pawn) { return pawn.IsFree(); });
    if (!pawn) pawn = &SpawnPawn();
    pawn->Assign(in_user_id);
    co_return pawn;
}

Task<> BattleSession::Bind(Ref<BattleController> in_fighter) {
    // Copy the id before the wait, because the fighter can disappear meanwhile. That is also why
    // the fighter is tested again below.
    const std::string user_id = in_fighter->GetBattleParameter()->user_id;
    const auto pawn = co_await CreateNetworkPawn(user_id);
    if (!pawn || !in_fighter) co_return;
    // Only a fighter with a MultiplayPlayerController has a player behind it, whose object tells
    // whether this client has the input authority. SetPawnOf returns null if that player has left.
    if (!in_fighter.As<MultiplayPlayerController>())
        pawn->SetNetworkParameter(in_fighter);
    else if (const auto player = SetPawnOf(user_id, pawn))
        pawn->SetNetworkParameter(player->HasInputAuthority(), in_fighter);
    else
        pawn->PlayOn(in_fighter);
}

Task<> BattleSession::UpdateNetworkPawn() {
    std::vector<Task<>> bound;
    for (ObjectGroup side : {ObjectGroup::Player, ObjectGroup::Enemy}) {
        const ObjectManager::Group now = ObjectManager::instance()->GetObjectGroup(side);
        for (const Ref<FieldObject>& object : now) {
            if (!object) continue;
            const std::string& name = object->object().name;
            const auto pawn = object.As<PawnObject>();
            if (!pawn) {
                log::Info("Pawn以外は弾く:{} object_list.Key:{}", name, EnumName(side));
                continue;
            }
            const Ref<BattleController> controller = pawn->GetController<BattleController>();
            if (!controller || !controller->GetBattleParameter()) {
                log::Info("コントローラが無い:{}", name);
                continue;
            }
            const auto known = GetPawnObject(controller->GetBattleParameter()->user_id);
            // A pawn with the right user id isn't enough: on a client other than the host, it can
            // be in the list before it is linked to the local fighter. Bind then finds it and
            // makes the link.
            if (known && known->battle_contoroller == controller)
                log::Info("生成済み:{}", name);
            else
                bound.push_back(Bind(controller));
        }
    }
    co_await WhenAll(std::move(bound));
}

void BattleSession::DeleteAllNetworkPawn() {
    if (!HasStateAuthority()) return;
    for (const auto& entry : *Pawns)
        if (const Ref<NetworkPawn> pawn = entry.Get()) runner().Despawn(pawn->networkedObject());
    Pawns->clear();
}

void BattleSession::NotifyEnemyDead(const std::string& in_user_id, int, glm::vec3) { EnemyDead(in_user_id); }

void BattleSession::EnemyDead(const std::string& in_enemy_user_id) {
    if (!HasStateAuthority()) return;
    const Ref<NetworkPawn> pawn = FindPawn([&](const NetworkPawn& pawn) {
        const auto* parameter =
            pawn.battle_contoroller ? pawn.battle_contoroller->GetBattleParameter() : nullptr;
        return parameter && parameter->user_id == in_enemy_user_id;
    });
    if (!pawn) return;
    // Announce the death before freeing the pawn, because CreateNetworkPawn can give a free pawn
    // to another fighter.
    pawn->RpcSendDeadAction();
    pawn->Disconnected();
}

// Waves

// `ready` contains the user ids of the clients that have created the enemies of the current wave.
static bool HasCreatedEnemies(const std::array<FixedText<64>, 3>& ready, const std::string& user_id) {
    return std::ranges::find(ready, user_id, &FixedText<64>::Text) != ready.end();
}

void BattleSession::CrateEnemyComplete(FixedText<64> in_user_id) {
    // A client may report only for itself: the caller's token must equal the id that it sends.
    if (runner().Token(runner().Caller()) != in_user_id.Text())
        return runner().ReportCheating(fmt::format("it acts for the user {}", in_user_id.Text()));
    auto& ready = *wave_preparation_user_ids;
    // Ignore late replies for an earlier wave. Replies for the current wave arrive only after the host has
    // added its own id to `ready`.
    if (!HasCreatedEnemies(ready, runner().Token(runner().Host())) || HasCreatedEnemies(ready, in_user_id))
        return;
    auto free = std::ranges::find_if(ready, &FixedText<64>::empty);
    if (free != ready.end()) *free = in_user_id;
}

bool BattleSession::IsAllPlayerCreateEnemyEnd() const {
    // Asks only the players who are in the session now, so a client that leaves no longer holds up
    // the wave: if two of three have reported, the third one's departure completes it.
    return std::ranges::all_of(runner().Players(), [this](PlayerRef player) {
        return HasCreatedEnemies(*wave_preparation_user_ids, runner().Token(player));
    });
}

void BattleSession::SendBattleStart() {
    if (wave_count == 1)
        RpcBattleStart();
    else
        RpcNextWaveBattleStart(current_time_value);
}

void BattleSession::BattleStart() {
    waited_seconds = 0;
    if (HasStateAuthority()) {
        chain_count = 0;
        is_timer_start = false;
        // This removes the host's id too, so late replies are ignored until the host adds it again
        // for the next wave.
        wave_preparation_user_ids = {};
    }
    if (auto ui = UIManager::instance())
        ui->SystemUI()->DisplayLoadScreen(false, {this, [this] { BeginBattle(); }});
    else
        BeginBattle();
}

// The timer and the end of the battle

void BattleSession::OnTick() {
    current_time_value = timer->Remaining(runner());
    if (HasStateAuthority() && timer->IsExpired(runner())) timer = TickTimer();
}

void BattleSession::ChangeTimer(float in_new_time) {
    if (!HasStateAuthority()) return;
    timer = TickTimer::In(runner(), in_new_time);
    // Update the copy now, because SendBattleStart could otherwise send the old value before the
    // next tick.
    current_time_value = timer->Remaining(runner());
    is_timer_start = true;
}

bool BattleSession::IsGameOver() const {
    return HasStateAuthority() && is_timer_start && timer->Remaining(runner()) <= 0;
}

void BattleSession::AddChainCount() {
    if (HasStateAuthority()) chain_count = chain_count + 1;
}

void BattleSession::BattleEnd(BattleResult, float in_end_time, int) {
    // The time spent waiting for clients between this battle's waves must not count for the next battle.
    waited_seconds = 0;
    if (HasStateAuthority()) {
        timer = TickTimer();
        is_timer_start = false;
    }
    // Take the host's value rather than the local current_time_value, so that all clients agree on
    // the seconds left.
    result_time = in_end_time;
}

}
