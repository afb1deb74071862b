#pragma once

#include "game/menus/home/HomeScene.h"

namespace solvane {

// Loads the home screen's texts, and sets up its buttons and windows.
class HomeInitializeState final : public HomeState {
    void Enter() override;
    Task<> Prepare();
    void SetButtons();
    void SetWindows();
    Task<> UpdateModel();
    void StoryContinuationButtonClickEvent();
};

// If the player comes back from a quest, a battle or another scene that a menu has opened, opens that menu
// again. Otherwise shows the home screen.
class HomeConstructState final : public HomeState {
    void Enter() override;
    void Exit() override;
    Task<> Construct();
    Event ChooseNext();

    // Returns the schedule id of the event to which the quest belongs. Returns 0 if the quest belongs to no
    // event, or if the event isn't public at `time`.
    static int GetMarathonEventQuestScheduleId(int quest, int64_t time);

    Event _nextStateEvent = Event::None;
    bool _isFadeIn = true;
};

}
