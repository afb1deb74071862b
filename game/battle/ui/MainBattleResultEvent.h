#pragma once

#include "game/battle/ui/BattleResultPopup.h"
#include "game/field/events/EventBase.h"

namespace solvane {

// Shows what a battle of the story brought, and then ends its quest.
class MainBattleResultEvent final : public EventBase {
public:
    void Start(BattleResultPopup::InitData in_result) { shown = Show(std::move(in_result)); }
    MainStateEvent Proc() override;

private:
    static Task<> Show(BattleResultPopup::InitData result);
    Task<> shown;
};

}
