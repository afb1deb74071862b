/*
 * Runs a co-op battle on each client, with room messages marking its start and end and the rule
 * components doing the work in between. Update moves the phase from Waiting through Beginning to
 * Fighting. While a room exists, only the client with state authority may turn the rules' result
 * into a decision, which it sends through the room. The announcement, not the local result, then
 * makes ShowResult run the rules' exit. The component class prepares the texts, setup and data
 * that the context needs before it is made.
 */
#include "game/battle/rules/coop/MultiCoopBattleContext.h"

#include "game/battle/flow/BattleSteps.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/rules/coop/CoopWaves.h"
#include "game/battle/ui/MultiPlayBattleUI.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkUtility.h"

namespace solvane {

using namespace Battle::BattleContext;

MultiCoopBattleContext::MultiCoopBattleContext(BattleSetup in_setup, Own<Data> in_data,
                                               Controller::Components in_context_comps)
    : solvane::BattleContext(std::move(in_setup)), data(std::move(in_data)),
      rules(Make<Controller>(std::move(in_context_comps))) {
    MultiRoom& room = MultiRoom::OfBattle();
    // The reset must come before the actions below and before Enter, because rule components add
    // their own room actions in Init and would lose them.
    room.ResetAllCallBackEvent();
    room.AddBattleStartAction({this, &MultiCoopBattleContext::MultiCoopBattleStart});
    // The action only sets a flag. Update acts on it, so an announcement that arrives during
    // Beginning is kept until the phase is Fighting.
    room.AddBattlEendAtion({this, [this](BattleResult, float, int) { is_announced = true; }});
}

Ref<Battle::MultiPlayBattleUI> MultiCoopBattleContext::Display() const {
    return data->ui_obj ? data->ui_obj->Get<Battle::MultiPlayBattleUI>() : nullptr;
}

Task<> MultiCoopBattleContext::TellToWait() {
    constexpr double patience = 2;
    const double late = Time::UnscaledNow() + patience;
    // After two seconds the wait goes on until the battle UI exists, as Init may still be loading
    // it. So if the battle is neither destroyed nor started below, Display() has returned a UI.
    co_await Until(
        [=, this] { return IsDestroyed() || is_started || (Time::UnscaledNow() > late && Display()); });
    const auto room = MultiManager::instance()->GetRoom();
    // A player who is alone in the room has nobody to wait for and gets no notice.
    if (!IsDestroyed() && !is_started && room && room->players_token->size() > 1)
        Display()->waiting->SetActive(true);
}

Task<> MultiCoopBattleContext::Enter() {
    // Runs alongside Init, so the two seconds include the time that loading takes.
    TellToWait().Forget();
    return rules->Init(data);
}

Task<> MultiCoopBattleContext::Begin() {
    // Set before the first co_await, so that the next Update doesn't call Begin again.
    phase = Phase::Beginning;
    if (const auto display = Display()) display->BattleStart();
    co_await rules->Enter();
    if (auto room = MultiManager::instance()->GetRoom()) room->ChangeTimer(data->time_limit);
    phase = Phase::Fighting;
}

void MultiCoopBattleContext::Update(float in_delta_time) {
    if (is_over) return;
    if (phase == Phase::Waiting && is_started) return Begin().Forget();
    // Checked before the local result, so the host's announcement ends the battle even if this
    // client's rules still see a fight. Decided is included for the client that made the
    // announcement itself.
    if (is_announced && (phase == Phase::Fighting || phase == Phase::Decided)) return ShowResult();
    if (IsForgotten(in_delta_time)) {
        is_over = true;
        return NetworkUtility::OpenErrorPopup(true, "System", "PHOTON_TIMEOUT_TITLE", "System",
                                              "PHOTON_TIMEOUT_ERROR_MESSAGE");
    }
    if (phase != Phase::Fighting) return;
    const BattleResult result = rules->Result();
    // On a client without state authority Decide returns at once and the phase stays Fighting. The
    // rules then get no PlayableUpdate while they report this result, and the client waits for the
    // announcement.
    if (result == BattleResult::Clear || result == BattleResult::GameOver)
        Decide(result);
    else if (result != BattleResult::Done)
        rules->PlayableUpdate(in_delta_time);
}

// Whether the host has failed to announce the start or the end of the fight in time. The end is due when the
// battle's time is up.
bool MultiCoopBattleContext::IsForgotten(float delta_time) {
    constexpr float after_the_time = 10;
    const auto room = MultiManager::instance()->GetRoom();
    // The client with state authority makes the announcements itself, so it has nobody to wait
    // for.
    if (!room || room->HasStateAuthority()) return false;
    if (phase == Phase::Waiting) return !room->SpendWaitingTime(delta_time);
    const bool isDue = phase == Phase::Fighting && room->current_time_value <= 0;
    // Counts only while the time is up, and starts again from 0 if the room's time rises above 0.
    // With updates of 0.5 seconds, the 20th gives 10, which isn't enough, and the 21st gives 10.5
    // and returns true.
    silence = isDue ? silence + delta_time : 0;
    return silence > after_the_time;
}

static std::vector<Ref<BattleController>> EnemiesOfAllWaves() {
    return ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy);
}

void MultiCoopBattleContext::Decide(BattleResult result) {
    const auto room = MultiManager::instance()->GetRoom();
    // The phase stays Fighting here, so that IsForgotten keeps checking whether the host's
    // announcement is overdue.
    if (room && !room->HasStateAuthority()) return;
    phase = Phase::Decided;
    data->result = result;
    if (!room) return;
    // After another client's hit, an enemy reports its death only in its next update. That would be too late
    // to count the enemy for the result.
    for (const auto& enemy : EnemiesOfAllWaves())
        if (const auto* parameter = enemy->GetBattleParameter(); parameter && parameter->IsDead())
            enemy->Dead();
    // Must be read after the loop above, whose calls of Dead let late deaths into the list. The
    // other clients can compare their own count with this number.
    const auto dead = Ref(data).As<IEnemyDeadCountData>();
    const bool isClear = result == BattleResult::Clear;
    if (isClear) room->enemy_count = 0;
    // Only a clear reports the time left: with 42.5 seconds on the timer, Clear sends 42.5 and
    // GameOver sends 0.
    room->RpcBattleEnd(result, isClear ? room->current_time_value : 0,
                       dead ? int(dead->dead_enemy_id_list.size()) : 0);
}

void MultiCoopBattleContext::ShowResult() {
    // Makes each later Update return at once, so the rules' Exit is started only once from here.
    is_over = true;
    ClosePauseMenu();
    BattleSteps::EndNotice(EnemiesOfAllWaves());
    rules->Exit().Forget();
}

// Leaves out `dead` by its address, whatever its state, and skips null entries. With targets A and
// B, the death of A is the last one only if B is no longer alive. An empty target list gives true.
bool MultiCoopBattleContext::IsLast(const BattleController* dead) const {
    return std::ranges::none_of(data->target_list, [&](const auto& enemy) {
        return enemy && enemy.Get() != dead && Battle::BattleUtility::IsAlive(*enemy);
    });
}

// Slow motion interrupts all players, so it is only used for the death of the last enemy that must be
// defeated, and only if this enemy is a boss.
void MultiCoopBattleContext::PlayLastHit(LastHit in_last_hit, Callback<bool> in_end_action) {
    // Must be worked out before `in_last_hit` is moved from. In the other branch the end action
    // runs at once, without slow motion, and still learns whether this was the last enemy.
    const bool isLast = IsLastEnemy(*in_last_hit.dead_battle_controller);
    if (isLast && in_last_hit.enemy_type == EnemyType::Boss)
        solvane::BattleContext::PlayLastHit(std::move(in_last_hit), std::move(in_end_action));
    else
        in_end_action(isLast);
}

void MultiCoopBattleContext::DebugBattleEnd() {
    for (const auto& check : rules->Find<IDebugBattleEndComponent>())
        check->ForceBattleEnd(true);
}

// Starting the battle

BattleInfoData MultiCoopBattleContextComponent::CreateBattleInfoData() {
    return {.addressable_name = "MultiPlayInfoPopUp",
            .title = {"System", "INFORMATION"},
            .sub_title = {"Battle", "INFO_SUB_TITLE"},
            .body = {"Battle", "MULTI_PLAY_INFO"},
            .button = {"System", "CLOSE"}};
}

// CreateData fills whatever object this returns, so an event quest only has to supply another data
// type.
Own<MultiCoopBattleContext::Data> MultiCoopBattleContextComponent::NewData() const {
    return Make<MultiCoopBattleContextData>();
}

Own<MultiCoopBattleContext::Data> EventMultiCoopBattleContextComponent::NewData() const {
    return Make<EMultiCoopBattleContextData>();
}

Own<MultiCoopBattleContext::Data>
MultiCoopBattleContextComponent::CreateData(const BattleSetup& setup) const {
    auto data = NewData();
    data->battle_enemy_group_id = setup.battle_enemy_group_id;
    if (const auto room = MultiManager::instance()->GetRoom()) data->wave_data_list = room->wave_list;
    data->time_limit = float(MasterDataAccessor::instance()
                                 ->GetMultiCoopQuestMasterData(GameDataAccessor::instance()->game->quest_id)
                                 ->timeLimit);
    data->battle_area_data = setup.battle_area_data;
    data->battle_ui_data = setup.battle_ui_data;
    data->battle_bgm_data = setup.battle_bgm_data;
    data->battle_move_anim_data = setup.battle_move_anim_data;
    data->result_ui_addressable_name = battle_result_ui_addressable_name;
    data->chain_ui_addressable_name = chain_ui_addressable_name;
    data->enemy_visible_time = enemy_visible_time;
    return data;
}

// LoadTexts and OnRemove share this list, so that the tables loaded for the battle are also the
// ones unloaded after it.
static constexpr const char* text_tables[] = {"Multiplay", "DailyQuestMenu"};

Task<> MultiCoopBattleContextComponent::LoadTexts() {
    for (const char* table : text_tables)
        co_await LocalizeManager::instance()->LoadStringTableAsync(table);
}

Task<Own<BattleContext>> MultiCoopBattleContextComponent::CreateBattleContext(int in_generate_id) {
    co_await LoadTexts();
    BattleSetup setup = MakeSetup(in_generate_id);
    // A reference into `setup`, so these changes reach both the data made by CreateData and the
    // context itself.
    BattleUIData& ui = setup.battle_ui_data;
    ui.end_menu_wg = false;
    ui.pause_menu_addressable_name = "MultiPlaySubMenu";
    ui.battle_ui_menu_addressable_name = battle_ui_addressable_name;
    ui.info_data = CreateBattleInfoData();
    // Must run before the animation data in `setup` is cleared, because the context data takes it
    // from there.
    auto data = CreateData(setup);
    // BattleMoveUIComponent plays the start and end animations, so the BattleContext must not play them too.
    setup.battle_move_anim_data = {};
    co_return Make<MultiCoopBattleContext>(std::move(setup), std::move(data),
                                           BattleContextController::ComponentsOf(object()));
}

void MultiCoopBattleContextComponent::OnRemove() {
    BattleContextComponent::OnRemove();
    // The LocalizeManager may already be gone when the component is removed.
    if (auto texts = LocalizeManager::instance())
        for (const char* table : text_tables)
            texts->UnloadStringTable(table);
}

}
