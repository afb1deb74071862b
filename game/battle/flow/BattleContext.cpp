/*
 * Carries a battle from its opening to its clean-up. Enter prepares the enemies, camera, music and
 * messages step by step, then waits for `start_end`, which is set at the end of a chain of
 * callbacks: start animation, opening messages, party buffs. Loading takes several frames, so the
 * battle can end or the context can be destroyed in between; EndIfLeft and `is_over` are checked
 * after such waits. BattleEnd reports the result, Exit takes down what the battle has put up, and
 * OnDestroy unloads the animations.
 */
#include "game/battle/flow/BattleContext.h"

#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/BattleSteps.h"
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/flow/PartyBuffs.h"
#include "game/battle/flow/SceneContexts.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/BattleSubMenu.h"
#include "game/battle/ui/DailyQuestBattleUI.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

using Battle::BattleUtility::IsAlive;

// `battle_start_save_pos` is read from `in_setup`, which is then moved from. Members are
// initialised in the order of their declaration, so keep it declared before `setup`.
BattleContext::BattleContext(BattleSetup in_setup)
    : battle_start_save_pos(in_setup.battle_start_save_pos), setup(std::move(in_setup)),
      game(GameDataAccessor::instance()->game) {}

BattleContext::~BattleContext() = default;

// Counts the objects that the enemy group has at this moment, so call this after the enemies have
// been spawned.
void BattleContext::SetEnemyCountUI(DailyQuestBattleUI& in_quest_ui) {
    enemy_count_ui.SetUI(in_quest_ui.enemy_count_ui);
    enemy_count_ui.SetCount(
        int(ObjectManager::instance()->object_generator->GetCreatedObject(GetBattleEnemyGroupId()).size()));
    in_quest_ui.enemy_count_ui->object().SetActive(true);
}

// The start of a battle

void BattleContext::EndIfLeft() const {
    // An exception ends the whole of Enter from any step, so no later step touches a battle that
    // is gone. Call this after each wait in Enter.
    if (IsDestroyed()) throw Cancelled();
}

Task<> BattleContext::Enter() {
    const auto battle = BattleManager::instance();
    const auto hud = PlayerUI::instance();
    SetAutoBattle();
    SetPlayerUIButtonActive();
    if (battle_ui) battle_ui->SetActive(true);
    if (!escape) ShowArea();
    if (battle_timer) battle_timer->Reset();
    // Field battles need this load. In other battles it does nothing, because the animations have been loaded
    // before the battle.
    co_await setup.battle_move_anim_data.LoadBattleMoveAnim();
    // The later steps read the player and the battle data, so wait for both. The check of
    // IsDestroyed keeps this from waiting forever when the battle is left early; EndIfLeft then
    // cancels.
    co_await Until([=, this] {
        return IsDestroyed() ||
               (hud->GetPlayerTransform() && hud->IsBattleStart() && battle->battle_data_assessor->is_load());
    });
    EndIfLeft();
    if (battle_start_save_pos) hud->TemporarySave();
    battle->ResetChainCount();
    co_await CreateEnemyGroupAI();
    EndIfLeft();
    co_await SetTarget();
    EndIfLeft();
    co_await hud->camera_controller->CreateLockOnMarkerUI();
    EndIfLeft();
    // This replaces the list, so it must happen before OnStartAnimEnd appends the messages about
    // buffs and auto battle.
    if (opening_message_context)
        if (std::string words = co_await opening_message_context->GetOpeningMessageText(); !words.empty())
            start_message_dic = {{0, {words}}};
    EndIfLeft();
    StartNotice();
    StartCamera();
    BattleStartVoice();
    CreateBattleStartAnim();
    if (enemy_group_ai_)
        enemy_group_ai_->Initialize(
            *battle->battle_data_assessor->GetEnemyGroupAISetting(GetBattleEnemyGroupId(), true));
    hud->BattleStart();
    battle->music.Play(setup.battle_bgm_data);
    // Not awaited, so that the sound doesn't delay the start.
    PlayEnvironmenSound().Forget();
    battle->is_last_hit_stop = false;
    // Make a new list instead of clearing the old one, which others may still share.
    battle->battle_report_data = std::make_shared<std::vector<BattleReportData>>();
    PartyBuffs::SetBattleSafety(battle_safety_data_list);
    SetActionMap();
    SolvaneActionsAssessor::instance()->SetCurrentActionMap(battle_action_map_id);
    // Set by the callback in PlayOpeningMessage, after the last message.
    co_await Until([this] { return start_end || IsDestroyed(); });
    EndIfLeft();
}

// The message is only stored here. OnStartAnimEnd shows it, unless it is empty.
void BattleContext::SetAutoBattle() { auto_battle_message = BattleSteps::SetAutoBattle(); }

void BattleContext::SetPlayerUIButtonActive() {
    PlayerUI::instance()->ShowBattleButtons(setup.battle_ui_data);
}

void BattleContext::ShowArea() {
    BattleSteps::ShowArea(setup.battle_area_data.battle_area_pos, setup.battle_area_data.battle_area_range);
}

Task<> BattleContext::CreateEnemyGroupAI() {
    // Clear the member before removing the object, so that it doesn't refer to a removed AI during
    // the load below.
    if (auto old = std::exchange(enemy_group_ai_, nullptr)) SceneObject::Remove(&old->object());
    const auto made =
        co_await BattleManager::instance()->battle_data_assessor->GetEnemyGroupAI(GetBattleEnemyGroupId());
    // Exit has already run and found no AI to remove, so remove the late one here.
    if (made && is_over) co_return SceneObject::Remove(&made->object());
    enemy_group_ai_ = made;
}

void BattleContext::TargetPlayer() const { BattleSteps::TargetPlayer(Enemies()); }

Task<> BattleContext::SetTarget() {
    TargetPlayer();
    co_await BattleManager::instance()->ShowFirstFinder();
}

void BattleContext::StartNotice() { BattleSteps::StartNotice(Enemies()); }

void BattleContext::StartCamera() {
    BattleSteps::StartCamera();
    ChangeCameraParam();
}

// Applies the parameters that the index selects at this moment, so call this again after changing
// the index.
void BattleContext::ChangeCameraParam() {
    const auto data = BattleManager::instance()->battle_data_assessor;
    PlayerUI::instance()->camera_controller->CameraParamChange(
        data->GetCameraParameters(data->battle_camera_parameter_index));
}

void BattleContext::BattleStartVoice() {
    const auto players =
        ObjectManager::instance()->GetObjectControllerGroup<PlayerController>(ObjectGroup::Player);
    if (!players.empty()) players.front()->PlayVoice(BattleReactionVoiceType::Battle_Start);
}

void BattleContext::CreateBattleStartAnim() {
    setup.battle_move_anim_data.Play(setup.battle_move_anim_data.start,
                                     *PlayerUI::instance()->player_ui_canvas,
                                     {this, &BattleContext::OnStartAnimEnd});
}

// The messages appear in this order: opening words, bonus buffs, auto battle. If there are none,
// `start_end` is already set when `start_anim_end` is called.
void BattleContext::OnStartAnimEnd() {
    std::ranges::move(PartyBuffs::GetStartMessages(PartyBuffs::GetBonusBuffs(GetBattleEnemyGroupId())),
                      std::back_inserter(start_message_dic));
    if (!auto_battle_message.empty()) start_message_dic.push_back({0, {auto_battle_message}});
    PlayOpeningMessage();
    start_anim_end();
}

void BattleContext::PlayOpeningMessage() {
    // Add the buffs before setting `start_end`, so that they are in place when Enter finishes and
    // the timer may run.
    const Callback<> end = {this, [this] {
                                AddPartySpecialBuff();
                                start_end = true;
                            }};
    if (start_message_dic.empty()) return end();
    // Taking the messages out of the list keeps a second call from showing them again.
    EventManager::instance()
        ->CreateEvent<OpeningMessageEvent>(EventData())
        ->Start(std::exchange(start_message_dic, {}), end);
}

// The bonus buffs are fetched in the same way as for the messages in OnStartAnimEnd. The event
// effects aren't announced there.
void BattleContext::AddPartySpecialBuff() {
    PartyBuffs::AddSpecialBuffs(PartyBuffs::GetEventSpecialEffects());
    PartyBuffs::AddSpecialBuffs(PartyBuffs::GetBonusBuffs(GetBattleEnemyGroupId()));
}

// Enemies, time limit and pause menu

std::vector<Ref<BattleController>> BattleContext::Enemies() const {
    return ObjectManager::instance()->object_generator->GetCreateObjectController<BattleController>(
        GetBattleEnemyGroupId());
}

std::vector<Ref<BattleController>> BattleContext::LivingEnemies() const {
    auto enemies = Enemies();
    std::erase_if(enemies, [](const auto& enemy) { return !IsAlive(*enemy); });
    return enemies;
}

int BattleContext::CurrentEnemyCount() { return int(LivingEnemies().size()); }

// Works whether or not the dying enemy still counts as alive. With A and B alive, the death of A
// gives false; with only A left, or nobody, it gives true.
bool BattleContext::IsLastEnemy(const BattleController& in_dead_enemy) {
    return std::ranges::all_of(LivingEnemies(), [&](const auto& enemy) { return enemy == &in_dead_enemy; });
}

bool BattleContext::IsPartyDead() { return Battle::BattleUtility::IsPartyDead(); }

// Time stands still until the opening messages are over.
void BattleContext::BattleTimerUpdate() {
    if (start_end && battle_timer && !is_timer_pause) battle_timer->Update();
}

void BattleContext::Kill(BattleController& in_enemy) {
    // Empty all HP gauges but the last, which the blow empties.
    in_enemy.GetBattleParameter()->current_hp_gauge = 1;
    BattleComponent::Change blow;
    // Use the maximum HP, not the current HP, so that the blow is large enough for a full gauge.
    blow.damage = in_enemy.GetBattleParameter()->GetMaxHpBuffContainValue();
    blow.hit_position = in_enemy.GetPawnTransform()->Position();
    in_enemy.battle_component->Damage(blow);
    StartDeath(in_enemy);
}

void BattleContext::StartDeath(BattleController& in_enemy) {
    in_enemy.Dead();
    in_enemy.SendDeadStartState();
    in_enemy.LastHit(0, SkillType::Normal, true);
}

// Sets the HP directly instead of dealing damage as Kill does. Does nothing if there is no player
// parameter.
void BattleContext::PlayerDead() {
    if (BattleParameter* player = PlayerUI::instance()->battle_parameter()) player->SetCurrentHp(0);
}

// Loads the menu on first use and keeps it for later calls. Returns false, without calling
// `in_close_action`, if the menu can't be loaded or the battle ends during the load.
Task<bool> BattleContext::Pause(Callback<> in_close_action) {
    if (!battle_pause_menu) {
        const Ref<SceneObject> canvas = PlayerUI::instance()->player_ui_canvas;
        const auto menu = co_await SystemUtility::InstantiateAssetObject<BattleSubMenu>(
            setup.battle_ui_data.pause_menu_addressable_name, canvas);
        // ClosePauseMenu couldn't remove this menu, as the member wasn't set yet.
        if (menu && is_over) SceneObject::Remove(&menu->object());
        if (!menu || is_over) co_return false;
        battle_pause_menu = menu;
        battle_pause_menu->Initialize();
    }
    battle_pause_menu->Open(std::move(in_close_action), setup.battle_ui_data.info_data);
    co_return true;
}

// The menu is kept between pauses, so its existence alone doesn't mean that the battle is paused.
bool BattleContext::IsPause() const { return battle_pause_menu && battle_pause_menu->object().IsActive(); }

// Ending

void BattleContext::Exit() {
    // Set this first: loads that are still running check it and remove what they have created.
    is_over = true;
    const auto hud = PlayerUI::instance();
    hud->ShowFieldButtons(setup.battle_ui_data);
    if (battle_ui) battle_ui->SetActive(false);
    hud->camera_controller->DeleteLockOnMarkerUI();
    ClosePauseMenu();
    if (auto brain = std::exchange(enemy_group_ai_, nullptr)) SceneObject::Remove(&brain->object());
    StopEnvironmenSound();
    RestoreBGM();
    PawnBattleEnd();
    hud->camera_controller->BattleEnd();
}

void BattleContext::ClosePauseMenu() {
    if (auto menu = std::exchange(battle_pause_menu, nullptr)) SceneObject::Remove(&menu->object());
}

void BattleContext::RestoreBGM() {
    if (!is_battle_end_keep_bgm) BattleManager::instance()->music.Restore(setup.battle_bgm_data);
}

void BattleContext::PawnBattleEnd() { BattleSteps::EndNotice(Enemies()); }

void BattleContext::NotifyEnd(BattleResult in_result) {
    // The event is taken out before the call, so it is sent at most once, even if the receiver
    // ends the battle again. The first result counts.
    if (auto told = std::exchange(setup.BattleEndEvent, nullptr)) told(in_result);
}

void BattleContext::BattleEnd(BattleResult in_result) {
    NotifyEnd(in_result);
    CheckAchievementCall();
    if (in_result == BattleResult::Retry) ResetMainStoryBattleReport();
    if (in_result == BattleResult::Clear) CheckBattleChallenge();
}

// The sound is stopped here too, for a context that is destroyed without Exit. The animations stay
// loaded until now, as those for the ending may play late.
void BattleContext::OnDestroy() {
    setup.battle_move_anim_data.UnLoad();
    StopEnvironmenSound();
}

void BattleContext::CreateBattleLoseAnim(Callback<> in_end_action) {
    setup.battle_move_anim_data.Play(setup.battle_move_anim_data.lose,
                                     *PlayerUI::instance()->player_ui_canvas, std::move(in_end_action));
}

void BattleContext::CreateBattleTimeUpAnim(Callback<> in_end_action) {
    setup.battle_move_anim_data.Play(setup.battle_move_anim_data.time_up,
                                     *PlayerUI::instance()->player_ui_canvas, std::move(in_end_action));
}

// Unlike the other two endings, this one uses a fixed animation instead of a name from the setup,
// and has its own parent object.
void BattleContext::CreateBattleClearAnim(Callback<> in_end_action) {
    setup.battle_move_anim_data.Play(BattleMoveAnimData::STORY_BATTLE_CLEAR,
                                     *PlayerUI::instance()->resultParent, std::move(in_end_action));
}

}
