#include "game/modes/union/UnionDecisiveBattleTeamCopyPopup.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/BattlePower.h"
#include "game/platform/Names.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

void UnionDecisiveBattleCopyCell::Show(const UnionDecisiveBattleCopyCellData& data) {
    _teamName->text = data.partyData.name;
    _totalPowerNum->text = LocalizeManager::instance()->ToStringInteger(data.power);
    for (size_t i = 0; i < _styleIcons.size(); ++i) {
        const int style = i < data.partyData.detailList.size() ? data.partyData.detailList[i].styleId : 0;
        const auto row = MasterDataAccessor::instance()->GetStyleMaster(style);
        _styleIcons[i]->object().SetActive(bool(row));
        if (row) _styleIcons[i]->SetData(GameDataAccessor::instance()->GetStyleParameter(style), row);
    }
}

Task<std::optional<ClientAPI::PartyFormationData>>
UnionDecisiveBattleTeamCopyPopup::AskTeam(Ref<SceneObject> popupParent) {
    const auto popup = co_await CreatePopup<UnionDecisiveBattleTeamCopyPopup>(
        address, popupParent, GameDataAccessor::instance()->system->team_conflict_data.player_all_party_data);
    const bool is_agreed = co_await popup->Ask() == Choice::Ok;
    const auto* chosen = popup->_scroller->Current();
    co_return is_agreed&& chosen ? std::optional(chosen->partyData) : std::nullopt;
}

void UnionDecisiveBattleTeamCopyPopup::Initialize(
    const std::vector<ClientAPI::IoTeamStruggleTeamData>& teams) {
    CommonWindowInitData window;
    window._titleText = SystemUtility::GetUnionSystemText("COPY_BY_TEAM_CONFLICT");
    Initialize(window);
    std::vector<UnionDecisiveBattleCopyCellData> cells;
    for (const auto& team : teams) {
        auto& cell = cells.emplace_back();
        cell.partyData = {.teamNum = team.teamNum, .name = team.name, .formationId = team.formationId};
        for (const auto& member : team.detailList) {
            cell.partyData.detailList.push_back(
                {member.teamIndex, member.styleId, ClientAPI::EquipmentOf(member), member.abilityIdList, {}});
            cell.power += SystemUtility::CalcTeamStruggleBattlePower(member);
        }
    }
    _scroller->Set(std::move(cells));
    _button2->interactable = !_scroller->Items().empty();
}

}
