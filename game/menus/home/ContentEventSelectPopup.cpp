#include "game/menus/home/ContentEventSelectPopup.h"

#include "engine/ui/Controls.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/ScrollControllerSetting.h"

namespace solvane {

// Co-op quests of the first type are always there.
static bool ShowsTime(const EventQuestScheduleMasterData& event) {
    if (event.eventQuestType != EventQuestType::MulitiCoop) return true;
    const auto group =
        MasterDataAccessor::instance()->GetMultiCoopQuestGroupMasterData(event.eventQuestScheduleId);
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
    result_quest_id = 0;
    object().SetActive(true);
    CreateList();
    PopupTransition::Open();
}

// Anew each time, as events begin and end while the player is here.
void ContentEventSelectPopup::CreateList() {
    SceneObject& list = _scroll_rect->content->object();
    while (!list.Children().empty())
        SceneObject::RemoveNow(list.Children().back().Get());
    _scroll_rect->SetOffset({0, 0});
    _banners.clear();
    const int64_t now = GameDataAccessor::instance()->system->GetNowTime();
    const auto master = MasterDataAccessor::instance();
    AddEvents(*_open_event_title, master->GetOpenEventQuestScheduleMasterDatas(now));
    AddEvents(*_close_event_title, master->GetCloseEventQuestScheduleMasterDatas(now));
    list_controller_data = std::make_shared<ListControllerData>();
    list_controller_data->SetRows(_banners);
    selected_index = 0;
}

void ContentEventSelectPopup::AddEvents(const Template& title,
                                        const MasterRows<EventQuestScheduleMasterData>& events) {
    if (events.empty()) return;
    SceneObject& list = _scroll_rect->content->object();
    title.Instantiate(list);
    SceneObject* row = nullptr;
    for (size_t i = 0; i < events.size(); ++i) {
        if (i % BANNER_CELL_MAX == 0) {
            row = &_banner_scroll_view_cell->Instantiate(list);
            _banners.emplace_back();
        }
        auto& banner = _bannerTemplate.Instantiate(*row);
        banner.Initialize({this,
                           [this](int schedule) {
                               if (IsOpening() || IsClosing()) return;
                               result_quest_id = schedule;
                               Close();
                           }},
                          *events[i], ShowsTime(*events[i]));
        _banners.back().push_back(&banner.GetButton()->object());
    }
}

// The list goes with the gamepad's cursor.
void ContentEventSelectPopup::OnFrame() {
    PopupTransition::OnFrame();
    const int index = list_controller_data ? list_controller_data->GetCurrentIndex() : -1;
    if (std::exchange(selected_index, index) == index) return;
    if (const auto* cell = list_controller_data->GetCell(index))
        ScrollRectExtension::ScrollToCentering(*_scroll_rect, *cell->GetMainObject());
}

void ContentEventSelectPopup::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::Content, CONTROLLER_NAME);
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Cancel, _okButton, &_okButton->object());
    _controllerData->SetListControllerData(list_controller_data);
    _controllerData->SetFinished();
}

}
