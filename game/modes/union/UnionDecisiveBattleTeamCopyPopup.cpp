/*
 * Offers the player's team conflict teams in a list and returns the one that was picked. AskTeam
 * creates the popup with the saved teams, waits for the answer and then reads the list's current
 * row. Each row shows a team's name, power and style icons.
 */
#include "game/modes/union/UnionDecisiveBattleTeamCopyPopup.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

void UnionDecisiveBattleCopyCell::Show(const UnionDecisiveBattleCopyCellData& data) {
    _teamName->text = data.name;
    _totalPowerNum->text = LocalizeManager::instance()->ToStringInteger(data.partyData.Power());
    for (size_t i = 0; i < _styleIcons.size(); ++i) {
        // Places beyond the team's members use style 0. An icon is hidden if its style has no
        // master row.
        const int style = i < data.partyData.members.size() ? data.partyData.members[i].style_id : 0;
        const auto row = MasterDataAccessor::instance()->GetStyleMaster(style);
        _styleIcons[i]->object().SetActive(bool(row));
        if (row) _styleIcons[i]->SetData(GameDataAccessor::instance()->GetStyleParameter(style), row);
    }
}

Task<std::optional<TeamData>> UnionDecisiveBattleTeamCopyPopup::AskTeam(Ref<SceneObject> popupParent) {
    const auto popup = co_await CreatePopup<UnionDecisiveBattleTeamCopyPopup>(
        address, popupParent, GameDataAccessor::instance()->system->team_conflict_data.player_all_party_data);
    const bool is_agreed = co_await popup->Ask() == Choice::Ok;
    const auto* chosen = popup->_scroller->Current();
    // The result is a copy of the team, so it doesn't depend on the popup's list.
    co_return is_agreed&& chosen ? std::optional(chosen->partyData) : std::nullopt;
}

void UnionDecisiveBattleTeamCopyPopup::Initialize(
    const std::vector<ClientAPI::IoTeamStruggleTeamData>& teams) {
    CommonWindowInitData window;
    window._titleText = SystemUtility::GetUnionSystemText("COPY_BY_TEAM_CONFLICT");
    Initialize(window);
    std::vector<UnionDecisiveBattleCopyCellData> cells;
    for (const auto& team : teams)
        cells.push_back({team.name, team});
    _scroller->Set(std::move(cells));
    // Without teams there is nothing to copy, so this button is turned off.
    _button2->interactable = !_scroller->Items().empty();
}

}
