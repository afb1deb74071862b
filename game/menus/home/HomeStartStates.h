#pragma once

#include "game/menus/home/HomeScene.h"

namespace solvane {

// Makes the screen ready.
class HomeInitializeState final : public HomeState {
    void Enter() override;
    Task<> Prepare();
    void SetButtons();
    void SetWindows();
    Task<> UpdateModel();
    void StoryContinuationButtonClickEvent();
};

// Brings the player to where he left for the field, or to the home itself.
class HomeConstructState final : public HomeState {
    void Enter() override;
    void Exit() override;
    Task<> Construct();
    Event ChooseNext();

    // Of an event quest's schedule that is public at that time; 0 for none.
    static int GetMarathonEventQuestScheduleId(int quest, int64_t time);

    Event _nextStateEvent = Event::None;
    bool _isFadeIn = true;
};

}
