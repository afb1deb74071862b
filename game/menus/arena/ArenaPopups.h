#pragma once

#include "game/data/ArenaTicketCellData.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

class ArenaTicketListCellView;

// Asks in the party menu whether to begin the battle.
class ArenaStartCheckPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/ArenaMenu/Menu/ArenaStartCheckPopup.prefab";

    Ref<Label> _powerNumLabel;
    Ref<ArenaTicketListCellView> arenaTicketListCellView;

    using CommonWindow::Initialize;
    void Initialize(const std::string& ticket_id);
};

// Asks whether to fight against the enemies of an arena ticket, before the player chooses a party. Shows the
// price in reputation or retry points, which the player pays only after a victory.
class ArenaTicketUseCheckPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Assets/Prefabs/ArenaMenu/Menu/ArenaChallengeCheckPopup.prefab";

    // Shown in place of the price if the battle is free. With a ticket that the player has created, battles
    // are free until the first victory.
    Ref<Label> _warningLabel;
    Ref<SceneObject> _useItemObject, _reputationPointIcon, _retryPointIcon;
    HoldingLabels _itemCount;

    using CommonWindow::Initialize;
    void Initialize(const ArenaTicketParameter& ticket);
};

// Asks whether to pay gems to repeat a battle that the player has already won.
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
    // If true, gems are needed because the player has already created today's ticket; if false, because the
    // player has too few points.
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

// Shows a newly created ticket, until the player taps anywhere.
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
