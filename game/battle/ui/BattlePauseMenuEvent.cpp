#include "game/battle/ui/BattlePauseMenuEvent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/CutInUI.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/MainUtility.h"

namespace solvane {

EventType BattlePauseMenuEvent::GetEventType() const {
    return MainUtility::IsMulti() ? EventType::Playable : EventType::Event;
}

void BattlePauseMenuEvent::Init(std::shared_ptr<const EventData> in_event_data) {
    using enum ButtonActionMapping;
    EventBase::Init(std::move(in_event_data));
    no_attack_mapping = PlayerUI::no_attack_action_id_list;
    for (const auto button : {SubMenu, Pause, AutoBattle, Take})
        no_attack_mapping.push_back({button, None});
    for (const auto& mapping : no_attack_mapping)
        PlayerUI::instance()->AddOverrideActionMapping(mapping);
    open_task = Open();
}

// Whether a cut-in is on the screen. It hides the HUD, and would hide the pause menu as well.
static bool IsCutInShown() {
    const auto pictures = BattleManager::instance()->battle_data_assessor->GetCutInCanvasTransform();
    return !PlayerUI::instance()->IsCanvasEnabled() || (pictures && pictures->GetInChildren<CutInUI>());
}

Task<bool> BattlePauseMenuEvent::Open() {
    co_await Until([] { return !IsCutInShown(); });
    // The battle may have been won during the cut-in.
    if (IsDestroyed() || BattleManager::instance()->IsDecided()) co_return false;
    co_return co_await BattleManager::instance()->Pause({this, &BattlePauseMenuEvent::OnEndBattlePauseMenu});
}

// Normally the pause menu's callback ends this event. If the menu couldn't be opened, there is no callback,
// so Proc() ends the event.
MainStateEvent BattlePauseMenuEvent::Proc() {
    if (open_task.IsDone() && !BattleManager::instance()->IsEnableBattlePauseMenu()) OnEndBattlePauseMenu();
    return MainStateEvent::None;
}

void BattlePauseMenuEvent::OnEndBattlePauseMenu() { EventManager::instance()->DestroyEvent(this); }

void BattlePauseMenuEvent::Exit() {
    EventBase::Exit();
    const auto hud = PlayerUI::instance();
    for (const auto& mapping : std::exchange(no_attack_mapping, {}))
        if (hud) hud->RemoveOverrideActionMapping(mapping);
}

void TeamConflictBattlePauseMenuEvent::OnEndBattlePauseMenu() {
    std::exchange(_pause_menu_close_action, {})();
    BattlePauseMenuEvent::OnEndBattlePauseMenu();
}

}
