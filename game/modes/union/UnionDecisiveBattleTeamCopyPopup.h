/*
 * Declares a popup that returns a chosen team, together with the row data and the cell for its
 * list.
 */
#pragma once

#include "game/modes/team-editor/TeamData.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/ItemList.h"

namespace solvane {

class StyleIcon;

struct UnionDecisiveBattleCopyCellData {
    std::string name;
    TeamData partyData;
};

class UnionDecisiveBattleCopyCell final : public ItemCell<UnionDecisiveBattleCopyCellData> {
public:
    Ref<Label> _teamName, _totalPowerNum;
    std::vector<Ref<StyleIcon>> _styleIcons;

    void Show(const UnionDecisiveBattleCopyCellData& data) override;
};

// Lets the player choose a team to copy from another game mode, the team conflict.
class UnionDecisiveBattleTeamCopyPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Event/UnionDecisiveBattle/TeamCopyPopup";

    Ref<ItemList<UnionDecisiveBattleCopyCellData>> _scroller;

    // The result is empty if the player declines or the list has no current row.
    static Task<std::optional<TeamData>> AskTeam(Ref<SceneObject> popupParent);
    using CommonWindow::Initialize;
    // Sets the window's title and then fills the list. The using declaration keeps the base
    // class's overloads visible, one of which this method calls.
    void Initialize(const std::vector<ClientAPI::IoTeamStruggleTeamData>& teams);
};

}
