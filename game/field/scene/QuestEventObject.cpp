#include "game/field/scene/QuestEventObject.h"

#include "game/battle/flow/BattleContextComponent.h"
#include "game/battle/ui/BattleEvent.h"
#include "game/field/events/EventManager.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

void QuestEventObject::StartQuestEvent() {
    using enum QuestTypes;
    const QuestTypes kind = QuestUtility::GetQuestType(quest_id);
    const EventData data("quest", quest_id, int(kind), quest_step);
    const auto events = EventManager::instance();
    Ref<BattleEvent> event;
    if (kind == Multi) {
        event = events->CreateEvent<MultiplayBattleEvent>(data);
    } else {
        event = events->CreateEvent<BattleEvent>(data);
        event->create_battle_end_api_event = kind == Main || kind == Sub;
        event->is_battle_end_keep_bgm = kind == Main || kind == Daily || kind == Arena;
    }
    event->SetBattleContextComponent(object().Need<BattleContextComponent>());
}

}
