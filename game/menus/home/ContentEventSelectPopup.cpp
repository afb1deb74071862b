/*
 * Shows open events and then ended ones in a scrolling list, and hands the chosen schedule id to
 * the caller. Choose waits in Ask, while Open resets the result and refreshes the list. A tap on a
 * banner stores its id and closes the pop-up, after which Choose returns that id.
 */
#include "game/menus/home/ContentEventSelectPopup.h"

#include "engine/ui/Controls.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"

namespace solvane {

// Returns whether to show the event's end date. Co-op quests with `coopType` 1 have no end date.
static bool ShowsTime(const EventQuestScheduleMasterData& event) {
    if (event.eventQuestType != EventQuestType::MulitiCoop) return true;
    const auto group =
        MasterDataAccessor::instance()->GetMultiCoopQuestGroupMasterData(event.eventQuestScheduleId);
    // A co-op event without a group row still shows its date.
    return !group || group->coopType != 1;
}

void ContentEventSelectPopup::OnCreate() {
    for (auto& button : {_okButton, _backgroundButton})
        button->AddClickEvent({this, &ContentEventSelectPopup::ClickToClose});
}

Task<int> ContentEventSelectPopup::Choose() {
    co_await Ask();
    co_return result_quest_id;
}

void ContentEventSelectPopup::Open() {
    // Reset on each opening, or closing without a choice would return the previous one.
    result_quest_id = 0;
    object().SetActive(true);
    CreateList();
    PopupTransition::Open();
}

// Builds the list. If no event has begun or ended since the last time, the old list stays, with its scroll
// position.
void ContentEventSelectPopup::CreateList() {
    const int64_t now = GameDataAccessor::instance()->system->GetNowTime();
    const auto master = MasterDataAccessor::instance();
    const auto open = master->GetOpenEventQuestScheduleMasterDatas(now),
               closed = master->GetCloseEventQuestScheduleMasterDatas(now);
    std::vector<int> schedules;
    for (const auto& event : open)
        schedules.push_back(event->eventQuestScheduleId);
    // The sign makes a change of state visible: when event 7 ends, the ids go from {7} to {-7},
    // and the list is rebuilt.
    for (const auto& event : closed)
        schedules.push_back(-event->eventQuestScheduleId);
    if (std::exchange(listedSchedules_, schedules) == schedules) return;
    SceneObject& list = _scroll_rect->content->object();
    // The children must be gone at once, since the loop runs until none is left.
    while (!list.Children().empty())
        SceneObject::RemoveNow(list.Children().back().Get());
    _scroll_rect->SetOffset({0, 0});
    AddEvents(*_open_event_title, open);
    AddEvents(*_close_event_title, closed);
}

void ContentEventSelectPopup::AddEvents(const Template& title,
                                        const MasterRows<EventQuestScheduleMasterData>& events) {
    // No title is shown for an empty group.
    if (events.empty()) return;
    SceneObject& list = _scroll_rect->content->object();
    title.Instantiate(list);
    SceneObject* row = nullptr;
    for (size_t i = 0; i < events.size(); ++i) {
        // Starts a new row at every second event: five events make rows at 0, 2 and 4, the last
        // with one banner.
        if (i % BANNER_CELL_MAX == 0) row = &_banner_scroll_view_cell->Instantiate(list);
        auto& banner = _bannerTemplate.Instantiate(*row);
        banner.Initialize({this,
                           [this](int schedule) {
                               // Taps during the opening or closing animation are ignored, so a
                               // choice can't change once made.
                               if (IsOpening() || IsClosing()) return;
                               result_quest_id = schedule;
                               Close();
                           }},
                          *events[i], ShowsTime(*events[i]));
    }
}

void ContentEventSelectPopup::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::Content, CONTROLLER_NAME);
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Cancel, _okButton, &_okButton->object());
    _controllerData->SetFinished();
}

}
