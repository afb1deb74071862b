/*
 * Lets the player pick and edit a team, set a difficulty for each opponent and start a battle.
 * SetData fills the team list and the opponent list from the server's reply, and PrepareBattle
 * then shows them until the player leaves. The editing pages and the copying of teams work on the
 * current team through a getter, and afterwards ChangeTeam redraws it. Choosing an opponent runs
 * Fight, which puts the team, opponent and difficulty into the shared UnionData before the final
 * page opens.
 */
#include "game/modes/union/UnionDecisiveBattlePrepareMenu.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/modes/team-editor/TeamEditor.h"
#include "game/modes/union/UnionDecisiveBattleFinalMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenu.h"
#include "game/modes/union/UnionDecisiveBattleTeamCopyPopup.h"
#include "game/modes/union/UnionThemes.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

// The cell of an opponent

void UnionDecisiveBattlePrepareOpponentCell::OnCreate() {
    _sideButton->AddClickEvent(
        {this, [this] {
             // The id is read at the click, not when the handler is bound, so the click applies to
             // the opponent last given to Show.
             object().GetInParents<UnionDecisiveBattlePrepareMenu>()->DifficultyButtonEvent(playerId_);
         }});
}

void UnionDecisiveBattlePrepareOpponentCell::Show(const UnionDecisiveBattlePrepareOpponentCellData& data) {
    playerId_ = data._info.playerId;
    ShowFavorite(_styleIcon, data._info.favoriteStyleId);
    _userName->text = data._info.name;
    _totalPowerNum->text = LocalizeManager::instance()->ToStringInteger(data.power);
    _destroyImage->SetActive(data._info.destroy);
    _weakAnimation->SetActive(data._info.weak);
    // With difficulty 2 and three images, indexes 0 and 1 are opaque and index 2 gets an alpha of
    // 0.25.
    for (size_t i = 0; i < _difficultyImageList.size(); ++i)
        _difficultyImageList[i]->color.a = int(i) < data._difficulty ? 1 : 0.25f;
}

// The menu

void UnionDecisiveBattlePrepareMenu::OnCreate() {
    _teamTabBer->SetCallback({this, &UnionDecisiveBattlePrepareMenu::ChangeTeam});
    _scroller->id = [](const UnionDecisiveBattlePrepareOpponentCellData& data) {
        return data._info.playerId;
    };
    _scroller->chosen = {this, [this](const UnionDecisiveBattlePrepareOpponentCellData& data) {
                             RunExclusive([&] { return Fight(data._info, data._difficulty); });
                         }};
    using Editor = UnionDecisiveBattleTeamStruggleEXSelectMenu;
    for (const auto& [button, edit] : {std::pair(_selectMemberButton, &Editor::SelectStyleMenuInitialize),
                                       {_selectFormationButton, &Editor::SelectFormationMenuInitialize},
                                       {_selectAbilityButton, &Editor::SelectAbilityMenuInitialize},
                                       {_selectEquipButton, &Editor::SelectEquipMenuInitialize}})
        button->AddClickEvent({this, [this, edit] { RunExclusive([&] { return Edit(edit); }); }});
    _copyButton->AddClickEvent({this, [this] { RunExclusive([this] { return CopyTeam(); }); }});
}

Task<> UnionDecisiveBattlePrepareMenu::Edit(
    Task<> (UnionDecisiveBattleTeamStruggleEXSelectMenu::*page)(UnionTeam::Record)) {
    // Pass a getter instead of a reference to the team: SetData replaces `_myTeamList`, and a
    // reference kept across a wait would then dangle.
    co_await (_selectMenu.Get()->*page)([menu = Ref(this)]() -> auto& { return menu->GetCurrentTeamData(); });
    // Selecting the same team again redraws its formation and power with the edited data.
    ChangeTeam(int(team_));
    ResetDifficulties();
}

void UnionDecisiveBattlePrepareMenu::SetData(const ClientAPI::ResponseUnionStruggleGetInfo& info) {
    _myTeamList = info.partyDataList;
    // Keep the selected team if it still exists. With index 4 and only three teams left, the
    // selection becomes 2. The empty list needs its own case, because `size() - 1` is unsigned and
    // would wrap around to a huge index.
    team_ = std::min(team_, _myTeamList.empty() ? 0 : _myTeamList.size() - 1);
    std::vector<UnionDecisiveBattlePrepareOpponentCellData> opponents;
    for (const auto& opponent : info.opponentList)
        opponents.push_back({opponent, SystemUtility::CalcOpponentBattlePower(opponent)});
    // The new entries carry the default difficulty, so loading the data again also drops the
    // levels chosen before.
    _scroller->Set(std::move(opponents));
}

Task<> UnionDecisiveBattlePrepareMenu::PrepareBattle() {
    co_await Prepare(KeyGuideType::UnionDecisiveBattleMenuPrepare,
                     {"UnionStruggleThemeSystem", "TeamStruggleSystem"}, "PREPARE_UNION_DECISIVE_BATTLE");
    for (int i = 0; i < _teamTabBer->GetTabCount(); ++i)
        if (size_t(i) < _myTeamList.size()) _teamTabBer->SetText(i, _myTeamList[size_t(i)].name);
    if (!_myTeamList.empty()) _teamTabBer->Select(int(team_));
    // Called directly as well, so that the formation and power are up to date whether or not
    // Select runs the tab bar's callback.
    ChangeTeam(int(team_));
    ResetDifficulties();
    co_await ShowModal();
}

void UnionDecisiveBattlePrepareMenu::ResetDifficulties() {
    _scroller->Change([](auto& opponent) {
        // Read the default from a fresh entry, so that the struct's initializer stays the only
        // place that defines it.
        opponent._difficulty = UnionDecisiveBattlePrepareOpponentCellData()._difficulty;
    });
}

// On the first visit, moves the cursor to the button that selects the team's members. On later visits, the
// cursor stays where it was.
void UnionDecisiveBattlePrepareMenu::OnShown() {
    auto& cursor = object().GetRequired<PageCursor>();
    if (!cursor.HasLastFocus()) cursor.MoveTo(_selectMemberButton);
}

void UnionDecisiveBattlePrepareMenu::SetupController(ControllerData& data) {
    data.SetTabs(_teamTabBer);
    data.SetUICommonAction(ControllerData::UICommonType::North,
                           {this, [this] {
                                const SceneObject* focused = object().GetRequired<PageCursor>().Focused();
                                if (!focused) return;
                                using Cell = UnionDecisiveBattlePrepareOpponentCell;
                                // The focus can be on the cell itself or on something inside it,
                                // so search upwards. If the focus is elsewhere on the page, the
                                // button does nothing.
                                if (const auto opponent = focused->GetInParents<Cell>())
                                    opponent->_sideButton->ClickEventController();
                            }});
}

void UnionDecisiveBattlePrepareMenu::ChangeTeam(int number) {
    // A negative number turns into a huge `size_t` and is rejected too. With no teams every number
    // is rejected, which keeps GetCurrentTeamData below from throwing.
    if (size_t(number) >= _myTeamList.size()) return;
    team_ = size_t(number);
    _partyInfo->SetFormation(GetCurrentTeamData());
    _partyTotalPower->text =
        LocalizeManager::instance()->ToStringInteger(TeamData(GetCurrentTeamData()).Power());
}

void UnionDecisiveBattlePrepareMenu::DifficultyButtonEvent(int64_t playerId) {
    _scroller->Change([playerId](auto& opponent) {
        // The remainder comes before the addition, so the level stays within 1 to 3: 2 % 3 + 1 =
        // 3, and 3 % 3 + 1 = 1.
        if (opponent._info.playerId == playerId)
            opponent._difficulty = opponent._difficulty % difficulties + 1;
    });
}

// `opponent` is a copy, because the list's entries can be replaced while this coroutine waits.
Task<> UnionDecisiveBattlePrepareMenu::Fight(ClientAPI::OpponentInfo opponent, int difficulty) {
    if (TeamData(GetCurrentTeamData()).CountMembers() == 0) co_return co_await ShowMessage("NOBODY_IN_TEAM");
    // ShowTeams takes no arguments, so store the choices first.
    UnionData().SetPlayerParty(GetCurrentTeamData());
    UnionData().SetOpponentInfo(std::move(opponent));
    UnionData().SetStrength(difficulty);
    co_await _finalMenu->ShowTeams();
    ResetDifficulties();
}

// Copying a team from the game mode "team conflict"

Task<> UnionDecisiveBattlePrepareMenu::CopyTeam() {
    const auto chosen = co_await UnionDecisiveBattleTeamCopyPopup::AskTeam(_popups);
    if (!chosen) co_return;
    co_await Copy(*chosen);
    // Redraw even if Copy stopped early, because the changes made until then remain in the team.
    ChangeTeam(int(team_));
}

// Copies `from` into the current team. If the server refuses a change, stops and keeps the earlier changes.
Task<> UnionDecisiveBattlePrepareMenu::Copy(TeamData from) {
    const auto team = Make<UnionTeam>([menu = Ref(this)]() -> auto& { return menu->GetCurrentTeamData(); });
    std::vector<int> styles;
    // Empty places are copied as well, so that index `i` means the same member in `from` and in
    // the team below.
    std::ranges::transform(from.members, std::back_inserter(styles), &PartyStyleParameter::style_id);
    // The members must be in place before the loop, which sets abilities and equipment by member
    // index.
    if (!co_await team->ChangeMembers(styles) || !co_await team->ChangeFormation(from.formationId)) co_return;
    for (size_t i = 0; i < from.members.size(); ++i) {
        const PartyStyleParameter& member = from.members[i];
        if (!TeamData::IsMember(member.style_id)) continue;
        // Send no request for abilities that already match.
        if (team->Get().members.at(i).ability_ids != member.ability_ids &&
            !co_await team->ChangeAbilities(int(i), member.ability_ids))
            co_return;
        // Copy only the normal equipment. Teams in this event have no slots for memory souls.
        const auto worn = team->Get().members.at(i).equip_instance_ids;
        // Start from what the member wears now, so that the slots after the first EQUIP_NORMAL_MAX
        // keep their contents. The unchanged `worn` then shows whether a request is needed at all.
        auto pieces = worn;
        std::copy_n(member.equip_instance_ids.begin(), GameDefine::EQUIP_NORMAL_MAX, pieces.begin());
        if (pieces != worn && !co_await team->ChangeEquips(int(i), pieces)) co_return;
    }
}

}
