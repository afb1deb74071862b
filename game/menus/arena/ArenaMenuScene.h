#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/arena/ArenaTicketSelectTop.h"

namespace solvane {

class ArenaMenuTop;

// The arena's menu. The player creates tickets for battles, uses them, and shares them with friends.
class ArenaMenuScene final : public MenuSceneBase {
public:
    Ref<ArenaPointInfoView> _arenaPointInfoView;
    Ref<ArenaMenuTop> _arenaMenuTop;
    Ref<ArenaTicketSelectTop> _arenaTicketSelectTop;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void OnFrame() override;
    void SetupController(ControllerData& data) override;

private:
    Task<bool> UpdateInfo();
    void BindButtons();
    Task<> VisitShop();
    // Creates a ticket. The first ticket of a day costs arena points. Later ones cost gems, and so does the
    // first if the player has too few points.
    Task<> CreateTicket();
    Task<bool> ConfirmGems(bool is_created);

    int64_t _dayEnds = 0;
};

}
