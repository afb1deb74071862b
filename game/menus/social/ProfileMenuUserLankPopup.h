#pragma once

#include "game/ui/CommonWindow.h"

namespace solvane {

class StatusAddItemCell;
struct PlayerRankMasterData;

// What the player's rank adds to all of his members.
class ProfileMenuUserLankPopup final : public CommonWindow {
public:
    static constexpr const char* address = "ProfileMenu/UserLankPopup";

    Ref<Label> _playerRankLabel, _playerRankNumLabel;
    Ref<StatusAddItemCell> _hpData, _atkData, _defData;

    using CommonWindow::Initialize;
    void Initialize(const PlayerRankMasterData& rank);
};

}
