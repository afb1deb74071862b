#pragma once

#include "game/ui/CommonWindow.h"

namespace solvane {

class StatusAddItemCell;
struct PlayerRankMasterData;

// Shows what the player's rank adds to the stats of all of the player's characters.
class ProfileMenuUserLankPopup final : public CommonWindow {
public:
    static constexpr const char* address = "ProfileMenu/UserLankPopup";

    Ref<Label> _playerRankLabel, _playerRankNumLabel;
    Ref<StatusAddItemCell> _hpData, _atkData, _defData;

    using CommonWindow::Initialize;
    void Initialize(const PlayerRankMasterData& rank);
};

}
