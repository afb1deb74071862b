/*
 * Starts a story as a field event: Start() packs the script's id into the event's data, and Run()
 * plays it to the end.
 */
#include "game/devtools/DebugStoryEvent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/field/events/EventManager.h"

namespace solvane {

struct DebugStoryData final : EventData {
    explicit DebugStoryData(int script_id) : EventData("debugstory"), script_id(script_id) {}
    const int script_id;
};

void DebugStoryEvent::Start(int script_id) {
    const auto events = EventManager::instance();
    if (!events->CheckEvent() && !BattleManager::instance()->IsBattle())
        events->CreateEvent<DebugStoryEvent>(DebugStoryData(script_id));
}

Task<MainStateEvent> DebugStoryEvent::Run() {
    // The unchecked cast relies on Start(), which creates this event with DebugStoryData.
    co_await story->Play(static_cast<const DebugStoryData&>(*event_data).script_id);
    co_return MainStateEvent::None;
}

}
