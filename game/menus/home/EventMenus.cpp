/*
 * Sends the player to the screen that fits the event's type. Two types open a menu over the
 * present screen and return once it has closed, while co-op changes the scene and ends by
 * throwing.
 */
#include "game/menus/home/EventMenus.h"

#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/modes/marathon/EventMarathonMenuSceneInitParameter.h"
#include "game/modes/union/UnionDecisiveBattleMenuInitParameter.h"

namespace solvane {

Task<bool> VisitEvent(int eventQuestScheduleId, Callback<bool> show, std::function<Task<>()> beforeShown) {
    const auto data = GameDataAccessor::instance();
    const auto schedule =
        MasterDataAccessor::instance()->GetEventQuestScheduleMasterData(eventQuestScheduleId);
    // A union battle just played takes precedence over the schedule, which may then be missing.
    // That branch works without it, as the event id comes from the system data.
    const EventQuestType type = data->temp->is_union_conflict ? EventQuestType::UnionStruggle
                                : schedule                    ? schedule->eventQuestType
                                                              : EventQuestType{};
    switch (type) {
    case EventQuestType::UnionStruggle: {
        auto parameter = std::make_shared<UnionDecisiveBattleMenuInitParameter>();
        parameter->eventQuestScheduleId = eventQuestScheduleId;
        parameter->eventId = data->system->union_struggle_data.eventId;
        parameter->isBackFromBattle = data->temp->is_union_conflict;
        co_await MenuManager::instance()->ShowMenuModal(MenuScene::EventUnionConflict, std::move(parameter),
                                                        show, true, false, std::move(beforeShown));
        co_return true;
    }
    case EventQuestType::BattleEvent:
        co_await MenuManager::instance()->ShowMenuModal(
            MenuScene::EventMarathon,
            std::make_shared<EventMarathonMenuSceneInitParameter>(eventQuestScheduleId), show, true, false,
            std::move(beforeShown));
        // The player has closed the event's menu. Make HomeContentMenu open the list of events.
        data->temp->home_content_open = true;
        co_return true;
    case EventQuestType::MulitiCoop:
        data->temp->selected_multi_coop_quest_group_id = eventQuestScheduleId;
        SceneManager::instance()->SetNextScene(SceneManager::Scene::MULTI_COOP);
        // The scene change takes time. Waiting until `show` has lost its target, and then
        // throwing, keeps the caller from going on as if the player had come back from a menu.
        co_await Until([show] { return !show; });
        throw Cancelled();
    default:
        co_return false;
    }
}

}
