/*
 * Runs one co-op battle from loading to result. The component loads the HUD, creates the battle
 * data and the rules, and then builds the context on that same data, so wave numbers, targets and
 * the result are shared between them. Entering the context only registers the battle with the
 * running MultiplayGame; the group AI stays idle until CallEnter has finished. When a result
 * arrives, the component plays its animation, reports the end of the quest and shuts the rules
 * down, in that order.
 */
#include "game/devtools/multiplayer/MultiplayBattleContext.h"

#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/rules/coop/CoopQuestEnd.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/ChainEvent.h"
#include "game/battle/ui/MultiPlayBattleUI.h"
#include "game/data/GameDataAccessor.h"
#include "game/devtools/multiplayer/MultiplayGame.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/core/MultiplayBossEnemyController.h"

namespace solvane {

using namespace Battle::BattleContext;

// `waves` reads the member `data`, which is already set because it is declared before `waves` in
// the class. Members are initialised in the order of their declaration, so keep that order.
MultiplayBattleContext::MultiplayBattleContext(BattleSetup in_setup, Ref<Data> in_data,
                                               MultiplayBattleContextComponent& in_place)
    : solvane::BattleContext(std::move(in_setup)), data(std::move(in_data)), place(&in_place),
      waves(Make<CoopWaves>(data, CoopWaves::Targets::All)) {}

Task<> MultiplayBattleContext::Enter() {
    // There is no game if the session was lost. MultiplayManager then tells the player.
    if (const auto game = MultiplayGame::Current()) game->SetBattleContext(*place);
    co_return;
}

Task<> MultiplayBattleContext::CallEnter() {
    // The flag is set before the first wait, so a second call returns at once, even while the
    // first is still entering.
    if (std::exchange(is_entered, true)) co_return;
    co_await solvane::BattleContext::Enter();
    // Set only after the base class has entered, so that Update doesn't drive the AI during that
    // time.
    is_enemy_group_ai_update = true;
}

void MultiplayBattleContext::Update(float in_delta_time) {
    if (is_enemy_group_ai_update && enemy_group_ai()) enemy_group_ai()->PlayableUpdate(in_delta_time);
}

Task<> MultiplayBattleContext::CreateEnemyGroupAI() {
    // Clears the pointer before the old object is removed. While the new AI loads, the null checks
    // in Update and NextWaveBattleStart then skip it instead of using a removed object.
    if (auto old = std::exchange(enemy_group_ai_, nullptr)) SceneObject::Remove(&old->object());
    enemy_group_ai_ = co_await BattleManager::instance()->battle_data_assessor->GetMultiPlayEnemyGroupAI(
        data->battle_enemy_group_id);
}

void MultiplayBattleContext::SetAutoBattle() {
    if (const auto controller = PlayerUI::instance()->GetPlayerController()) controller->is_auto = false;
}

// Waves

Task<> MultiplayBattleContext::CreateEnemy(uint8_t in_wave_num) {
    // If the former host had already begun this wave, remove its remaining enemies.
    if (in_wave_num <= data->current_wave_num) DeleteWaveEnemy(in_wave_num);
    return waves->Lead(in_wave_num);
}

void MultiplayBattleContext::NextWaveBattleStart() {
    if (enemy_group_ai()) CoopWaves::StartFight(*enemy_group_ai(), data->battle_enemy_group_id);
    // Nothing waits for the alpha change, so it runs alongside the fight.
    waves->ChangeEnemyAlpha().Forget();
}

void MultiplayBattleContext::StopFight() {
    is_over = true;
    is_enemy_group_ai_update = false;
    ClosePauseMenu();
}

void MultiplayBattleContext::DeleteWaveEnemy(uint8_t in_wave_num) {
    const ClientAPI::MultiCoopWaveData* wave = data->GetMultiCoopWaveData(in_wave_num);
    // For an unknown wave number, the target list stays as it is.
    if (!wave) return;
    const auto generator = ObjectManager::instance()->object_generator;
    generator->DestroyObject(wave->GetEnemyGroupId());
    // Takes the shared list away before destroying anything, so code that runs during the
    // destruction finds no half-removed targets. Entries that are null or have lost their owner
    // are skipped.
    for (const auto& enemy : std::exchange(data->target_list, {}))
        if (enemy && enemy->GetOwner()) generator->DestroyObject(enemy->GetOwner());
}

// Null and dead entries may stay in the list, as they aren't counted: one living, one dead and one
// null entry give 1.
int MultiplayBattleContext::GetSurvivalTarget() const {
    return int(std::ranges::count_if(data->target_list, [](const auto& enemy) {
        return enemy && Battle::BattleUtility::IsAlive(*enemy);
    }));
}

// With three waves and no survivors, wave 3 gives true here and false in IsNextCreateEnemyGroup,
// while waves 1 and 2 give the reverse. An empty target list also counts as no survivors.
bool MultiplayBattleContext::IsBattleEnd() const {
    return data->current_wave_num == data->GetMaxWaveNum() && GetSurvivalTarget() == 0;
}

bool MultiplayBattleContext::IsNextCreateEnemyGroup() const {
    return data->current_wave_num < data->GetMaxWaveNum() && GetSurvivalTarget() == 0;
}

void MultiplayBattleContext::DebugBattleEnd() {
    // These two changes together make IsBattleEnd true. The enemies' objects are not destroyed
    // here.
    data->target_list.clear();
    data->current_wave_num = data->GetMaxWaveNum();
}

void MultiplayBattleContext::PlayerDead() {
    if (BattleParameter* player = PlayerUI::instance()->battle_parameter()) player->SetCurrentHp(0);
}

// Starting a battle

Task<Own<BattleContext>> MultiplayBattleContextComponent::CreateBattleContext(int in_generate_id) {
    co_await LoadTexts();
    battle_ui = co_await LoadBattleUI<Battle::MultiPlayBattleUI>(battle_ui_addressable_name);
    battle_ui->BattleStart();
    BattleSetup setup = MakeSetup(in_generate_id);
    setup.battle_ui_data.end_menu_wg = false;
    setup.battle_ui_data.pause_menu_addressable_name = "MultiPlaySubMenu";
    setup.battle_ui_data.info_data = CreateBattleInfoData();
    // CreateData reads the setup, so it must run before the setup is moved into the context below.
    data = CreateData(setup);
    rules = Make<Controller>(Controller::ComponentsOf(object()));
    co_await rules->Init(data);
    SetTimeLimitText(data->time_limit);
    auto context = Make<MultiplayBattleContext>(std::move(setup), data, *this);
    context->battle_ui = &battle_ui->object();
    // The caller receives the context; this reference lets End play the result animation on it
    // later.
    battle_context_ = context;
    co_return context;
}

Task<> MultiplayBattleContextComponent::StartBattle(Callback<BattleResult> in_end_action) {
    // Created for the first battle and kept for later ones. Its UI is awaited, so that it exists
    // before the battle starts.
    if (!chain_event) {
        chain_event = EventManager::instance()->CreateEvent<ChainEvent>(EventData("ChainEvent"));
        co_await chain_event->CreateChainUI(chain_ui_addressable_name, PlayerUI::instance()->SafeAreaObject);
    }
    co_await MultiCoopBattleContextComponent::StartBattle(std::move(in_end_action));
}

void MultiplayBattleContextComponent::OnRemove() {
    MultiCoopBattleContextComponent::OnRemove();
    if (auto events = EventManager::instance(); events && chain_event) events->DestroyEvent(chain_event);
}

void MultiplayBattleContextComponent::SetWaveData(
    std::vector<ClientAPI::MultiCoopWaveData> in_wave_data_list) {
    // Call this only after CreateBattleContext has made `data`.
    data->wave_data_list = std::move(in_wave_data_list);
}

void MultiplayBattleContextComponent::SetTimeLimitText(float in_time) {
    if (battle_ui) battle_ui->timer_ui->SetTimerText(in_time);
}

void MultiplayBattleContextComponent::EnemyCountUpdate(int in_count) {
    if (!battle_ui) return;
    battle_ui->enemy_count_ui->enemy_count = in_count;
    battle_ui->enemy_count_ui->CountTextUpdate();
}

void MultiplayBattleContextComponent::SetChainCount(int in_count) {
    if (chain_event) chain_event->SetChainCount(in_count);
}

// The end of the battle

void MultiplayBattleContextComponent::DisplayResult(BattleResult in_result, float in_end_time) {
    if (data->result != BattleResult::None) return;
    data->result = in_result;
    for (const auto& boss : ObjectManager::instance()->GetObjectControllerGroup<MultiplayBossEnemyController>(
             ObjectGroup::Enemy))
        boss->DeleteTargetIndicator();
    // Any other result is recorded and removes the indicators, but starts no ending here.
    if (in_result == BattleResult::Clear || in_result == BattleResult::GameOver)
        End(in_result, in_end_time).Forget();
}

Task<> MultiplayBattleContextComponent::End(BattleResult result, float end_time) {
    // Turns the animation's callback into a task that can be awaited. The lambda holds a copy of
    // `shown` that shares its state, so SetResult on the copy completes the task awaited below.
    const TaskSource<> shown;
    const Callback<> end = [shown] { shown.SetResult(); };
    if (result == BattleResult::Clear)
        battle_context_->CreateBattleClearAnim(end);
    else
        battle_context_->CreateBattleGameOverAnim(end);
    co_await shown.task();
    // Reported only after the animation has finished, and before the rules exit.
    object().GetRequired<RequestMultiCoopQuestEndComponent>().BattleEnd(result, end_time, 0);
    co_await rules->Exit();
}

}
