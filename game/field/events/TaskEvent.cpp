/*
 * Runs a coroutine as a field event. `Init` starts it, `Proc` polls it and destroys the event when
 * it has ended, and `Exit` gives the HUD its buttons back. `Override` records each blocked button
 * for that purpose.
 */
#include "game/field/events/TaskEvent.h"

#include "engine/ui/Canvas.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

void TaskEvent::Init(std::shared_ptr<const EventData> in_event_data) {
    EventBase::Init(std::move(in_event_data));
    run = Run();
}

MainStateEvent TaskEvent::Proc() {
    if (!run.IsDone()) return MainStateEvent::None;
    EventManager::instance()->DestroyEvent(this);
    // Check for failure first, because Result would throw the error.
    return run.HasFailed() ? MainStateEvent::None : run.Result();
}

void TaskEvent::Exit() {
    EventBase::Exit();
    const auto hud = PlayerUI::instance();
    const auto added = std::exchange(no_input_mapping, {});
    // Remove the mappings only if the field hasn't been built again meanwhile. Otherwise the old mappings are
    // gone already, and this call would remove equal mappings of the new field.
    if (hud && hud->TimesOverridesCleared() == times_cleared) hud->RemoveOverrideActionMappings(added);
}

void TaskEvent::Override(const ActionMappingStack::Mappings& mappings) {
    const auto hud = PlayerUI::instance();
    // Forget mappings that the HUD has dropped itself. If they were added at count 3 and the count
    // is now 4, the list starts empty again and belongs to count 4.
    if (times_cleared != hud->TimesOverridesCleared()) no_input_mapping.clear();
    times_cleared = hud->TimesOverridesCleared();
    hud->AddOverrideActionMappings(mappings);
    no_input_mapping.insert(no_input_mapping.end(), mappings.begin(), mappings.end());
}

void TaskEvent::BlockMenus() {
    using enum ButtonActionMapping;
    Override(PlayerUI::no_attack_action_id_list);
    Override(ActionMappingStack::Blocked({SubMenu, Pause, AutoBattle, MiniMap, Hume, Toast, Take}));
}

void TaskEvent::BlockButtons() {
    ActionMappingStack::Mappings all;
    // Covers the values from 1 to Max - 1.
    for (int button = 1; button < int(ButtonActionMapping::Max); ++button)
        all.push_back({ButtonActionMapping(button), ButtonActionMapping::None});
    Override(all);
}

void TaskEvent::BringToFront(SceneObject& window) { window.GetOrAdd<Canvas>().sortingOrder = 15; }

}
