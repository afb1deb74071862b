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
    return run.HasFailed() ? MainStateEvent::None : run.Result();
}

void TaskEvent::Exit() {
    EventBase::Exit();
    if (const auto hud = PlayerUI::instance())
        hud->RemoveOverrideActionMappings(std::exchange(no_input_mapping, {}));
}

void TaskEvent::Override(const ActionMappingStack::Mappings& mappings) {
    PlayerUI::instance()->AddOverrideActionMappings(mappings);
    no_input_mapping.insert(no_input_mapping.end(), mappings.begin(), mappings.end());
}

void TaskEvent::BlockMenus() {
    using enum ButtonActionMapping;
    Override(PlayerUI::no_attack_action_id_list);
    Override(ActionMappingStack::Blocked({SubMenu, Pause, AutoBattle, MiniMap, Hume, Toast, Take}));
}

void TaskEvent::BlockButtons() {
    ActionMappingStack::Mappings all;
    for (int button = 1; button < int(ButtonActionMapping::Max); ++button)
        all.push_back({ButtonActionMapping(button), ButtonActionMapping::None});
    Override(all);
}

void TaskEvent::Raise(SceneObject& window) { window.GetOrAdd<Canvas>().sortingOrder = 15; }

}
