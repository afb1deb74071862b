#include "game/modes/union/UnionDecisiveBattlePrepareMenu.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/modes/team-editor/UnionDecisiveBattleTeamStruggleEXSelectMenu.h"
#include "game/modes/union/UnionDecisiveBattleFinalMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenu.h"
#include "game/modes/union/UnionDecisiveBattleTeamCopyPopup.h"
#include "game/modes/union/UnionThemes.h"
#include "game/platform/BattlePower.h"
#include "game/platform/OwnedThings.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

int64_t UnionPartyPower(const ClientAPI::PartyFormationData& team) {
    int64_t power = 0;
    for (const auto& member : team.detailList)
        power += SystemUtility::CalcUnionStruggleBattlePower(member);
    return power;
}

// An opponent

void UnionDecisiveBattlePrepareOpponentCell::OnCreate() {
    _sideButton->AddClickEvent(
        {this, [this] {
             object().GetInParents<UnionDecisiveBattlePrepareMenu>()->DifficultyButtonEvent(playerId_);
         }});
}

void UnionDecisiveBattlePrepareOpponentCell::Show(const UnionDecisiveBattlePrepareOpponentCellData& data) {
    playerId_ = data._info.playerId;
    ShowFavorite(_styleIcon, data._info.favoriteStyleId);
    _userName->text = data._info.name;
    _totalPowerNum->text = LocalizeManager::instance()->ToStringInteger(data.power);
    _destroyImage->SetActive(data._info.destroy);
    _weakAnimation->SetActive(data._info.weak && !data._info.destroy);
    for (size_t i = 0; i < _difficultyImageList.size(); ++i)
        _difficultyImageList[i]->color.a = int(i) < data._difficulty ? 1 : 0.25f;
}

// The page

void UnionDecisiveBattlePrepareMenu::OnCreate() {
    _teamTabBer->SetCallback({this, &UnionDecisiveBattlePrepareMenu::ChangeTeam});
    _scroller->id = [](const UnionDecisiveBattlePrepareOpponentCellData& data) {
        return data._info.playerId;
    };
    _scroller->chosen = {this, [this](const UnionDecisiveBattlePrepareOpponentCellData& data) {
                             Do([&] { return Fight(data._info, data._difficulty); });
                         }};
    for (const auto& [button, mode] :
         {std::pair(_selectMemberButton, Mode(&Editor::SelectStyleMenuInitialize)),
          {_selectFormationButton, Mode(&Editor::SelectFormationMenuInitialize)},
          {_selectAbilityButton, Mode(&Editor::SelectAbilityMenuInitialize)},
          {_selectEquipButton, Mode(&Editor::SelectEquipMenuInitialize)}})
        button->AddClickEvent({this, [this, mode] { Do([&] { return Edit(mode); }); }});
    _copyButton->AddClickEvent({this, [this] { Do([this] { return CopyTeam(); }); }});
}

Task<> UnionDecisiveBattlePrepareMenu::Edit(Mode mode) {
    UpdateTeamData(co_await (_selectMenu.Get()->*mode)(GetCurrentTeamData()));
}

void UnionDecisiveBattlePrepareMenu::SetData(const ClientAPI::ResponseUnionStruggleGetInfo& info) {
    _myTeamList = info.partyDataList;
    team_ = std::min(team_, _myTeamList.empty() ? 0 : _myTeamList.size() - 1);
    std::vector<UnionDecisiveBattlePrepareOpponentCellData> opponents;
    for (const auto& opponent : info.opponentList)
        opponents.push_back({opponent, SystemUtility::CalcOpponentBattlePower(opponent)});
    _scroller->Set(std::move(opponents));
}

Task<> UnionDecisiveBattlePrepareMenu::PrepareBattle() {
    co_await Prepare(KeyGuideType::UnionDecisiveBattleMenuPrepare,
                     {"UnionStruggleThemeSystem", "TeamStruggleSystem"}, "PREPARE_UNION_DECISIVE_BATTLE");
    for (int i = 0; i < _teamTabBer->GetTabCount(); ++i)
        if (size_t(i) < _myTeamList.size()) _teamTabBer->SetText(i, _myTeamList[size_t(i)].name);
    if (!_myTeamList.empty()) _teamTabBer->Select(int(team_));
    // Whoever comes anew finds everybody as strong as at first.
    _scroller->Change([](auto& opponent) { opponent._difficulty = 2; });
    co_await Visit();
}

void UnionDecisiveBattlePrepareMenu::SetupController(ControllerData& data) { data.SetTabs(_teamTabBer); }

void UnionDecisiveBattlePrepareMenu::ChangeTeam(int number) {
    if (size_t(number) >= _myTeamList.size()) return;
    team_ = size_t(number);
    _partyInfo->SetFormation(GetCurrentTeamData());
    _partyTotalPower->text =
        LocalizeManager::instance()->ToStringInteger(UnionPartyPower(GetCurrentTeamData()));
}

void UnionDecisiveBattlePrepareMenu::UpdateTeamData(ClientAPI::PartyFormationData team) {
    _myTeamList.at(team_) = std::move(team);
    ChangeTeam(int(team_));
}

void UnionDecisiveBattlePrepareMenu::DifficultyButtonEvent(int64_t playerId) {
    _scroller->Change([playerId](auto& opponent) {
        if (opponent._info.playerId == playerId)
            opponent._difficulty = opponent._difficulty % difficulties + 1;
    });
}

Task<> UnionDecisiveBattlePrepareMenu::Fight(ClientAPI::OpponentInfo opponent, int difficulty) {
    const bool is_empty = std::ranges::none_of(GetCurrentTeamData().detailList,
                                               [](const auto& member) { return member.styleId > 0; });
    if (is_empty) co_return co_await Tell("NOBODY_IN_TEAM");
    UnionData().SetPlayerParty(GetCurrentTeamData());
    UnionData().SetOpponentInfo(std::move(opponent));
    UnionData().SetStrength(difficulty);
    co_await _finalMenu->Meet();
}

// The copy of a team from the team conflict

Task<> UnionDecisiveBattlePrepareMenu::CopyTeam() {
    const auto chosen = co_await UnionDecisiveBattleTeamCopyPopup::AskTeam(_popups);
    if (!chosen || !co_await CopyMembers(*chosen)) co_return;
    for (size_t i = 0; i < GetCurrentTeamData().detailList.size() && i < chosen->detailList.size(); ++i)
        if (!co_await CopyEquipment(chosen->detailList[i], i)) co_return;
}

// Each step shows what the server has accepted; the first that it refuses ends the copy.
Task<bool> UnionDecisiveBattlePrepareMenu::CopyMembers(ClientAPI::PartyFormationData copied) {
    ClientAPI::PartyFormationData team = GetCurrentTeamData();
    std::vector<ClientAPI::TeamIndexData> members;
    for (const auto& member : copied.detailList)
        members.push_back({member.partyIndex, member.styleId});
    if (!co_await Change<UnionStruggleChangeTeamMemberAPI>(UnionData().eventId, team.teamNum, members))
        co_return false;
    for (size_t i = 0; i < team.detailList.size() && i < copied.detailList.size(); ++i)
        team.detailList[i].styleId = copied.detailList[i].styleId;
    UpdateTeamData(team);
    if (!co_await Change<UnionStruggleChangeFormationAPI>(UnionData().eventId, team.teamNum, copied.formationId))
        co_return false;
    team.formationId = copied.formationId;
    UpdateTeamData(team);
    for (size_t i = 0; i < team.detailList.size() && i < copied.detailList.size(); ++i) {
        const auto& abilities = copied.detailList[i].abilityIdList;
        if (abilities.empty() || team.detailList[i].styleId <= 0 ||
            abilities == team.detailList[i].abilityIdList)
            continue;
        if (!co_await Change<UnionStruggleChangeAbilityAPI>(UnionData().eventId, team.teamNum,
                                                            team.detailList[i].styleId, abilities))
            co_return false;
        team.detailList[i].abilityIdList = abilities;
        UpdateTeamData(team);
    }
    co_return true;
}

Task<bool> UnionDecisiveBattlePrepareMenu::CopyEquipment(ClientAPI::PartyFormationDetailData copied,
                                                         size_t place) {
    ClientAPI::PartyFormationData team = GetCurrentTeamData();
    auto& worn = team.detailList.at(place).slotEquipInsIdList;
    worn.resize(GameDefine::EQUIP_MAX);
    copied.slotEquipInsIdList.resize(GameDefine::EQUIP_MAX);
    const auto normal = [](const std::vector<int64_t>& slots) {
        return std::vector(slots.begin(), slots.begin() + GameDefine::EQUIP_NORMAL_MAX);
    };
    const std::vector<int64_t> before = normal(worn), after = normal(copied.slotEquipInsIdList);
    if (copied.styleId <= 0 || before == after) co_return true;
    std::vector<ClientAPI::StyleEquipData> slots;
    for (size_t i = 0; i < after.size(); ++i)
        slots.push_back({int(i) + 1, after[i]});
    if (!co_await Change<UnionStruggleChangeEquipmentAPI>(UnionData().eventId, team.teamNum, copied.styleId,
                                                          slots))
        co_return false;
    const auto mark = [&](const std::vector<int64_t>& pieces, bool is_worn) {
        for (const int64_t piece : pieces)
            SystemUtility::UpdateEquipPartyUseStatus(piece, team.teamNum,
                                                     EquipPatyUseStatusType::UnionConflict, is_worn);
    };
    // A piece is worn by one member of a team.
    for (auto& member : team.detailList)
        for (int64_t& piece : member.slotEquipInsIdList)
            if (std::ranges::find(after, piece) != after.end()) piece = 0;
    mark(before, false);
    mark(after, true);
    std::ranges::copy(after, worn.begin());
    UpdateTeamData(team);
    co_return true;
}

}
