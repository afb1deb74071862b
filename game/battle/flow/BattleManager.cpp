/*
 * Drives battles with a state machine that PlayableUpdate advances once per frame. Begin sends the
 * event for a new battle and parks its rules in `next_rules`; TakeNextRules later moves them to
 * `rules` and sets the typed references `battle_context_` and `battle_context2_`. Field battles
 * first pass IsFieldBattlePossible and then run as a FieldBattleEvent. Many questions about the
 * battle are passed on to the rules, with a default for the time before there are any.
 */
#include "game/battle/flow/BattleManager.h"

#include "engine/core/Ranges.h"

#include "game/battle/flow/BattleArea.h"
#include "game/battle/flow/BattleStates.h"
#include "game/battle/flow/BattleSteps.h"
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/BattleEvent.h"
#include "game/battle/ui/FieldBattleEvent.h"
#include "game/battle/ui/HPBar.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/QuestBaseEvent.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

using Id = BattleManager::BattleStateId;

void BattleManager::OnCreate() {
    SingletonBehaviour::OnCreate();
    state_machine = BattleStates::Make(*this);
    state_machine->Update();
}

void BattleManager::OnRemove() { SetBackKey(false); }

void BattleManager::PlayableUpdate(float in_delta_time) {
    delta_time_ = in_delta_time;
    // Stops at 0: with 0.01 seconds left and a frame of 0.016, the result is 0 and IsSparing turns
    // false.
    sparing_seconds = std::max(0.0f, sparing_seconds - in_delta_time);
    state_machine->Update();
}

// Starting battles

bool BattleManager::Begin(Own<IEventBattleEnd> in_rules, BattleStateId in_event) {
    // The rules are stored only after the state machine has accepted the event. On refusal,
    // `in_rules` is destroyed with the call, and the present battle keeps its rules, its sparing
    // time and its back key.
    if (BattleStates::IsBusy(*state_machine) || !SendEvent(in_event)) return false;
    next_rules = std::move(in_rules);
    sparing_seconds = 0;
    SetBackKey(true);
    return true;
}

bool BattleManager::StartBattle(Own<BattleContext> in_battle_context) {
    return Begin(std::move(in_battle_context), Id::BattleStart);
}

bool BattleManager::StartBattle(Own<BattleContext2> in_battle_context) {
    // Enters through BattleContextInit, the same event that BattleRetry sends to run this kind of
    // battle again.
    return Begin(std::move(in_battle_context), Id::BattleContextInit);
}

void BattleManager::TakeNextRules() {
    // A retry keeps the present rules.
    if (!next_rules) return;
    rules = std::move(next_rules);
    // One of these two becomes null, and other methods tell the kind of battle by that. Both must
    // be renewed together with `rules`, since they refer to the object it owns.
    battle_context_ = Ref(rules).As<BattleContext>();
    battle_context2_ = Ref(rules).As<BattleContext2>();
    ForgetLowestHp();
}

// If `in_battle` is true, the back key only shows a message from now on. If false, the back key works as
// usual again.
void BattleManager::SetBackKey(bool in_battle) {
    const auto keys = AndroidBackKeyManager::instance();
    const auto ui = UIManager::instance();
    // The exchange comes last, so the flag changes only if both managers exist and the event
    // really is added or removed. Calling this twice with true adds the message once, and a single
    // call with false removes it.
    if (!keys || !ui || std::exchange(is_back_key_held, in_battle) == in_battle) return;
    const Callback<> message = {ui.Get(), &UIManager::ShowInoperableMessage};
    in_battle ? keys->AddEvent(message) : keys->RemoveEvent(message);
}

std::shared_ptr<void> BattleManager::BlockFieldBattles() {
    std::shared_ptr<void> held = field_battle_block.lock();
    // All callers share one object, and the member only watches it. If two windows hold the block
    // and one closes, the block lasts until the other lets go too. The int's value has no meaning.
    if (!held) field_battle_block = held = std::make_shared<int>();
    return held;
}

bool BattleManager::IsFieldBattlePossible(int in_generate_id) {
    const auto temp = GameDataAccessor::instance()->temp;
    // A battle that was accepted in this frame still counts as waiting until the next update, so
    // IsBattle alone would miss it. The pending transition reveals it.
    if (!field_battle_block.expired() || temp->debug_parameter.player_stealth || IsBattle() ||
        state_machine->IsTransitionPending())
        return false;
    // Scenes without an EventManager have no field battles, and only one field battle runs at a time.
    const auto events = EventManager::instance();
    if (!events || events->SearchEvent("field_battle")) return false;
    // Refuse the battle while the player can't move and so couldn't fight back, and while an event would
    // interrupt the battle.
    if (!PlayerUI::instance()->IsPlayerMove || QuestBaseEvent::IsAnyPlayed() || events->CheckEvent())
        return false;
    const auto& groups = temp->field_move_parameter.enemyDatas;
    if (Contains(groups, in_generate_id, &ClientAPI::EnemyDataAPI::generateId)) return true;
    // Enemies of a quest's battle may notice the player just as that battle ends. They can't start a field
    // battle, but that is no error.
    const bool is_quests = events->IsAny(
        [](const IEvent& event) { return dynamic_cast<const BattleEvent*>(&event) != nullptr; });
    // `insert` reports true only for an id that is new to the set. During a quest's battle the id
    // isn't inserted, so a later attempt outside that battle can still log the error.
    if (!is_quests && unlisted_generate_ids.insert(in_generate_id).second)
        log::Error("GenarateIDが無いためフィールドバトルを開始出来ません。[{}]", in_generate_id);
    return false;
}

// The name must match the one that IsFieldBattlePossible searches for, as that search keeps a
// second field battle from starting. Call this only after that check has succeeded, because it
// also ensures that there is an EventManager.
static Ref<FieldBattleEvent> NewFieldBattle() {
    return EventManager::instance()->CreateEvent<FieldBattleEvent>(EventData("field_battle"));
}

bool BattleManager::TargetNotice(const Ref<FieldObject>& in_finder) {
    const int id = ObjectManager::instance()->object_generator->GetGenerateId(in_finder);
    // Only this way of starting a field battle respects the sparing time. Both versions of
    // StartFreeBattle work during it.
    if (IsSparing() || !IsFieldBattlePossible(id)) return false;
    first_finder = in_finder;
    NewFieldBattle()->StartEvent(in_finder->object(), id);
    return true;
}

bool BattleManager::StartFreeBattle(SceneObject& in_owner_obj, int in_generate_id) {
    if (!IsFieldBattlePossible(in_generate_id)) return false;
    const auto enemies = ObjectManager::instance()->object_generator->GetCreatedObject(in_generate_id);
    // No enemy has noticed the player here, so the group's first one stands in. If none has been
    // created, ShowFirstFinder has nothing to mark.
    first_finder = enemies.empty() ? nullptr : enemies.front();
    NewFieldBattle()->StartEvent(in_owner_obj, in_generate_id);
    return true;
}

bool BattleManager::StartFreeBattle(BattleContextComponent2& in_context_comp) {
    // This context serves only to read the group's id for the check. The event receives the
    // component itself.
    const auto looked_at = in_context_comp.CreateBattleContext();
    if (!looked_at || !IsFieldBattlePossible(looked_at->GetBattleEnemyGroupId())) return false;
    NewFieldBattle()->StartEvent(in_context_comp);
    return true;
}

Task<> BattleManager::ShowFirstFinder() {
    // Taking the finder out of the member means that it is marked at most once, even if
    // RepeatBattle runs again.
    const auto finder = std::exchange(first_finder, nullptr).As<PawnObject>();
    const auto controller = finder ? finder->GetController<BattleController>() : nullptr;
    if (!controller || !controller->hp_bar || !controller->hp_bar->exclamation_mark_parent) co_return;
    const auto mark = co_await SystemUtility::CreateAssetObject("Main/ExclamationMark",
                                                                controller->hp_bar->exclamation_mark_parent);
    // The mark removes itself when its animation ends. Nothing waits for that, so the caller goes
    // on while the mark is still visible.
    if (mark)
        mark->GetRequired<UISimpleAnimationPlayer>().Play("In", [mark] { SceneObject::Remove(mark.Get()); });
}

Task<> BattleManager::RepeatBattle() {
    const auto running = battle_context_;
    const auto hud = PlayerUI::instance();
    // The battle may end or be replaced during each `co_await`, so this is checked after every
    // one. Comparing with `running` also notices a new battle that is already in its fighting
    // state.
    const auto is_over = [this, running] { return !IsBattleState() || battle_context_ != running; };
    co_await Until([=, this] {
        // Without this condition, the wait would go on after the battle's end if the HUD or the
        // data never became ready.
        return is_over() ||
               (hud->GetPlayerTransform() && hud->IsBattleStart() && battle_data_assessor->is_load());
    });
    if (is_over()) co_return;
    co_await running->CreateEnemyGroupAI();
    if (is_over()) co_return;
    const int group = running->GetBattleEnemyGroupId();
    if (running->enemy_group_ai())
        running->enemy_group_ai()->Initialize(*battle_data_assessor->GetEnemyGroupAISetting(group, true));
    hud->camera_controller->BattleStart();
    BattleSteps::TargetPlayer(
        ObjectManager::instance()->object_generator->GetCreateObjectController<BattleController>(group));
    co_await ShowFirstFinder();
    if (is_over()) co_return;
    for (ObjectGroup side : {ObjectGroup::Enemy, ObjectGroup::Player})
        for (const auto& fighter : GetGroupControllerList(side))
            fighter->BattleStart();
    is_last_hit_stop = false;
}

void BattleManager::BattleRetry() {
    // No `next_rules` are set here, so TakeNextRules leaves the present rules in place.
    if (battle_context2_) SendEvent(Id::BattleContextInit);
}

void BattleManager::BreakOff() {
    if (!IsAnyBattle()) return;
    // Covers a running battle as well as one that was accepted but hasn't begun. Both must hear of
    // the end while their rules still exist.
    for (const auto& fight : {Ref(rules), Ref(next_rules)})
        if (fight) fight->BattleEnd(BattleResult::Retire);
    state_machine->SendEvent(int(Id::Wait), true);
    // Carries out the change now instead of in the next frame, so that the old state is left
    // before its rules are destroyed below.
    state_machine->Update();
    rules = nullptr;
    next_rules = nullptr;
    const auto hud = PlayerUI::instance();
    hud->BattleEnd();
    // IsFieldBattlePossible refuses battles while this is false.
    hud->IsPlayerMove = true;
}

// State of the battle

bool BattleManager::IsBattle() const { return !BattleStates::IsWaiting(*state_machine); }
bool BattleManager::IsOver(const Ref<IEventBattleEnd>& in_rules) const {
    if (!in_rules) return true;
    // Rules that still wait in `next_rules` match neither reference. Their battle therefore isn't
    // over, although IsBattle may be false at that moment.
    const bool has_begun = in_rules == battle_context_ || in_rules == battle_context2_;
    return has_begun && !IsBattle();
}
bool BattleManager::IsBattleState() const { return BattleStates::IsFighting(*state_machine); }
bool BattleManager::IsDecided() const {
    // Checked before the state, so the answer stays true while a death is being shown, even if the
    // fighting state has been left.
    if (last_hit_direction->is_last_hit_direction) return true;
    if (!IsBattleState()) return false;
    return battle_context_ ? battle_context_->IsLastEnemy() : battle_context2_->IsWon();
}
bool BattleManager::IsBattleStartState() const { return BattleStates::IsStarting(*state_machine); }
bool BattleManager::IsRetireState() const { return BattleStates::IsRetiring(*state_machine); }

Task<bool> BattleManager::Pause(Callback<> in_close_action) {
    // `rules` is null until the first battle starts, but the player may press the pause button before.
    if (!rules) co_return false;
    co_return co_await rules->Pause(std::move(in_close_action));
}

void BattleManager::PauseTimeLimit() {
    if (rules) rules->PauseTimeLimit();
}

void BattleManager::UnPauseTimeLimit() {
    if (rules) rules->UnPauseTimeLimit();
}

// A battle with a BattleContext2 uses the default, here and in GetBattleAreaRange. After a battle
// with a BattleContext, its values remain in effect until other rules are taken.
SolvaneActionsAssessor::ActionMapID BattleManager::GetBattleContextActionMapID() const {
    return battle_context_ ? battle_context_->GetActionMapID() : SolvaneActionsAssessor::ActionMapID::Main;
}

float BattleManager::GetBattleAreaRange() const {
    return battle_context_ ? battle_context_->battle_area_data().battle_area_range
                           : BattleAreaData::default_area_range;
}

// The deaths of enemies, and the camera's distance

bool BattleManager::IsLastHitStop(EnemyController::EnemyType in_enemy_type) {
    if (is_last_hit_stop) return false;
    // Without rules, only a boss gets the slow motion.
    return rules ? rules->IsLastHitStop(in_enemy_type) : in_enemy_type == EnemyController::EnemyType::Boss;
}

void BattleManager::CharaDead(EnemyController& in_controller, int in_character_id, SkillType in_skill_type,
                              bool is_player_root_trans) {
    const SceneObject& dead = in_controller.GetOwner()->object();
    // Comes before the check of `rules`, so that the camera lets go of a dead enemy outside
    // battles too.
    if (const auto camera = PlayerCamera(); camera && camera->IsLockOnParent(dead)) camera->EndLockOn();
    if (!rules) return;
    rules->PlayLastHit({&in_controller, in_controller.GetEnemyType(), is_player_root_trans},
                       {this, [this, in_character_id, in_skill_type](bool is_last_enemy) {
                            if (is_last_enemy) AddLastHitReport(in_character_id, in_skill_type);
                        }});
}

void BattleManager::CameraRigParameterChange(int in_enemy_count) {
    const auto camera = PlayerCamera();
    const auto rig = battle_data_assessor->GetCameraRigRadius(in_enemy_count);
    const Curve* blend = battle_data_assessor->GetCameraRigRadiusBlendTime();
    // If the camera, a radius for this number of enemies or the curve is missing, the distance
    // stays as it is.
    if (camera && rig && blend) camera->CameraRigRadiusChange(*rig, *blend);
}

}
