#pragma once

#include "game/battle/ui/BattleResultPopup.h"
#include "game/field/events/EventBase.h"

namespace solvane {

// Shows the results of a battle in a main quest, and then ends the quest.
class MainBattleResultEvent final : public EventBase {
public:
    void Start(BattleResultPopup::InitData in_result) { show_task = Show(std::move(in_result)); }
    MainStateEvent Proc() override;

private:
    static Task<> Show(BattleResultPopup::InitData result);
    Task<> show_task;
};

}
