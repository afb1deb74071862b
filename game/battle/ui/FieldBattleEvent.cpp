/*
 * Starts a field battle and waits in Proc for its outcome. With an owner object, the battle's end
 * event stores a result, which the next Proc handles: a victory is reported to the server, a retry
 * starts the battle again, and other results just end the event. With a context component no
 * result is stored here, so the end is recognized only through `rules`.
 */
#include "game/battle/ui/FieldBattleEvent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/GroupBattleContext.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/battle/rules/BattleSettingComponents.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/BattleEndAPIEvent.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"

namespace solvane {

BattleSetup FieldBattleEvent::SetupOf(const SceneObject& owner, int generate_id) {
    BattleSetup setup;
    setup.battle_enemy_group_id = generate_id;
    // A BattleUISettingComponent on the owner replaces this whole struct below.
    setup.battle_ui_data.arena_menu_wg = false;
    if (auto place = owner.Get<Battle::BattleAreaSettingComponent>()) setup.battle_area_data = place->area;
    // Applies to the default area as well, so the battle takes place around the owner even without
    // an area component.
    setup.battle_area_data = setup.battle_area_data.At(owner.transform.Position());
    if (auto place = owner.Get<Battle::BattleBGMSettingComponent>()) setup.battle_bgm_data = place->bgm;
    if (auto place = owner.Get<Battle::BattleMoveAnimSettingComponent>())
        setup.battle_move_anim_data = place->move_anim;
    // Always show the banner for a victory: outside of quests, nothing else tells the player.
    setup.battle_move_anim_data.clearAnim = true;
    if (auto place = owner.Get<Battle::BattleUISettingComponent>()) setup.battle_ui_data = place->ui;
    return setup;
}

void FieldBattleEvent::StartEvent(SceneObject& in_owner_obj, int in_generate_id) {
    setup = SetupOf(in_owner_obj, in_generate_id);
    setup.BattleEndEvent = {this, [this](BattleResult in_result) {
                                log::Info("is_battle_clear:{}", EnumName(in_result));
                                result = in_result;
                            }};
    Begin();
}

void FieldBattleEvent::Begin() {
    // Recorded before each start, since BattleRetry brings the player back to this place.
    start_place = BattleRestart::StartPlace::OfPlayer();
    // Passes a copy, because a retry needs the setup again.
    auto context = Make<GroupBattleContext>(setup);
    rules = context;
    BattleManager::instance()->StartBattle(std::move(context));
}

void FieldBattleEvent::StartEvent(Battle::BattleContext::BattleContextComponent2& in_context_comp) {
    auto context = in_context_comp.CreateBattleContext();
    rules = context;
    // The component may create no context. Then `rules` is null, and UpdateEvent leaves it to
    // IsOver to end the event.
    if (context) in_context_comp.StartBattle(std::move(context));
}

MainStateEvent FieldBattleEvent::Proc() {
    if (UpdateEvent()) EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::None;
}

bool FieldBattleEvent::UpdateEvent() {
    switch (result) {
    case BattleResult::None:
        // Some battles end without reporting a result to this event, and BattleManager may have refused to
        // start the battle. IsOver covers both cases.
        return !BattleManager::instance() || BattleManager::instance()->IsOver(rules);
    case BattleResult::Retry:
        // BattleRetry first resets `result`, so that the next Proc doesn't start a second retry.
        BattleRetry().Forget();
        return false;
    case BattleResult::Clear:
        SendBattleEnd();
        BattleRestart::ResetPartyState().Forget();
        return true;
    default:
        return true;
    }
}

void FieldBattleEvent::SendBattleEnd() const {
    const int id = setup.battle_enemy_group_id;
    // The lambda copies the id instead of capturing this event, which Proc destroys right after
    // the request, possibly before the reply arrives.
    BattleEndAPIEvent::Create()->StartEvent(id, true, [id](const BattleEndAPIEvent::Reply& reply) {
        BattleEndAPIEvent::TakeOutOfField(id, reply);
    });
}

void FieldBattleEvent::Exit() {
    EventBase::Exit();
    // The retry action must not outlast the event.
    if (const auto battle = BattleManager::instance()) battle->free_battle_retry_action = nullptr;
}

Task<> FieldBattleEvent::BattleRetry() {
    result = BattleResult::None;
    const bool is_back = co_await BattleRestart::BringBack(setup.battle_enemy_group_id, start_place);
    // The event may have been destroyed during the wait, and then its members must not be used.
    if (IsDestroyed()) co_return;
    if (is_back) {
        Begin();
    } else {
        // The player couldn't be brought back. Escape makes the next UpdateEvent return true,
        // which ends the event without a report to the server.
        result = BattleResult::Escape;
        BattleManager::instance()->EndRetry();
    }
    BattleRestart::Uncover();
}

}
