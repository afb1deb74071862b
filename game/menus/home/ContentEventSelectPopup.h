#pragma once

#include "game/menus/home/ContentEventSelectBannerItem.h"
#include "game/ui/WindowBase.h"

namespace engine {
class ScrollView;
}

namespace solvane {

// Lets the player choose an event that is open, or one whose results are still shown.
class ContentEventSelectPopup final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    static constexpr const char* CONTROLLER_NAME = "ContentEventSelectPopup";
    static constexpr size_t BANNER_CELL_MAX = 2;

    Ref<CustomButton> _okButton, _backgroundButton;
    Ref<ScrollView> _scroll_rect;
    std::shared_ptr<const Template> _open_event_title, _close_event_title, _banner_scroll_view_cell;
    TemplateOf<ContentEventSelectBannerItem> _bannerTemplate;

    // Shows the pop-up until the player closes it. Returns the schedule id of the chosen event, or 0 if the
    // player has chosen none.
    Task<int> Choose();
    void Open() override;

protected:
    void OnCreate() override;
    void OnController() override;

private:
    void CreateList();
    void AddEvents(const Template& title, const MasterRows<EventQuestScheduleMasterData>& events);

    int result_quest_id = 0;
    // The schedule ids of the listed events. Those of events that have ended are negative.
    std::vector<int> listedSchedules_;
};

}
