#pragma once

#include "game/data/ArenaTicketCellData.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

class ArenaTicketListCellView;

// Before a battle begins, in the party's menu.
class ArenaStartCheckPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/ArenaMenu/Menu/ArenaStartCheckPopup.prefab";

    Ref<Label> _powerNumLabel;
    Ref<ArenaTicketListCellView> arenaTicketListCellView;

    using CommonWindow::Initialize;
    // With one of the player's tickets.
    void Initialize(const std::string& ticket_id);
};

// Before the player chooses a party for a ticket's battle: what it will cost if he wins.
class ArenaTicketUseCheckPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/ArenaMenu/Menu/ArenaChallengeCheckPopup.prefab";

    // Instead of the cost, where there is none.
    Ref<Label> _warningLabel;
    Ref<SceneObject> _useItemObject, _reputationPointIcon, _retryPointIcon;
    HoldingLabels _itemCount;

    using CommonWindow::Initialize;
    void Initialize(const ArenaTicketParameter& ticket);
};

// The same for gems.
class ArenaTicketUseDiaCheckPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/ArenaMenu/Menu/ArenaChallengeDiaCheckPopup.prefab";

    HoldingLabels _itemCount;

    using CommonWindow::Initialize;
    void Initialize(int cost);
};

class ArenaTicketCreateCheckPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/ArenaMenu/Menu/TicketGenerateCheckPopUp.prefab";

    void Initialize(const WindowInitDataBase& data);
    using CommonWindow::Initialize;
};

struct ArenaTicketCreateCheckDiaPopupInitData {
    int haveDia = 0, cost = 0;
    // Today's ticket; otherwise the points are too few for it.
    bool ticketCreated = false;
};

class ArenaTicketCreateDiaCheckPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/ArenaMenu/Menu/TicketGenerateDiaCheckPopUp.prefab";

    HoldingLabels _dia;

    using CommonWindow::Initialize;
    void Initialize(const ArenaTicketCreateCheckDiaPopupInitData& data);
};

class ArenaTicketDeleteCheckPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/ArenaMenu/Menu/ArenaTicketDeleteCheckPopUp.prefab";

    Ref<ArenaTicketListCellView> arenaTicketListCellView;

    using CommonWindow::Initialize;
    void Initialize(const ArenaTicketCellData& ticket);
};

// Shows a ticket that was made, until the player taps anywhere.
class ArenaTicketCreateResult final : public WindowBase<ArenaTicketCellData, PopupTransition> {
public:
    static constexpr const char* address = "Assets/Prefabs/ArenaMenu/Menu/TicketGenerateScreen.prefab";

    Ref<CustomButton> _screenButton;
    Ref<Label> _tapLabel;
    Ref<ArenaTicketListCellView> _arenaTicketListCellView;

    void Initialize(const ArenaTicketCellData& ticket) override;

protected:
    void OnCreate() override;
    void OnController() override;
};

}
