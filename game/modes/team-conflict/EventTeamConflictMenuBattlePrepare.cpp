/*
 * Lets the player pick a team, edit or rename it, and challenge an opponent. Initialize connects
 * the controls on its first run and fetches opponents if needed. The edit, name, reset and
 * opponent buttons go through Act, which first checks for a new day and for due opponents. The
 * teams, the chosen index and the opponents live in the shared system parameters, and the Show
 * methods read them from there. Challenge copies both sides into the battle data, from which the
 * final page takes them.
 */
#include "game/modes/team-conflict/EventTeamConflictMenuBattlePrepare.h"

#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/modes/team-conflict/EventTeamConflictMenu.h"
#include "game/modes/team-conflict/EventTeamConflictMenuFinalPrepare.h"
#include "game/modes/team-conflict/EventTeamConflictOpponentCell.h"
#include "game/modes/team-conflict/OpponentDraws.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/net/api/TeamStruggleAPI.h"
#include "game/platform/BattlePower.h"
#include "game/platform/SystemUtility.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/InputWindow.h"
#include "game/ui/Toast.h"

namespace solvane {

using ClientAPI::IoOpponentInfo;
using ClientAPI::IoTeamStruggleTeamData;

static SystemParameters& Player() { return *GameDataAccessor::instance()->system; }

// Returns a reference into the shared data, so assigning to the result changes the player's own
// team. `at` throws if the index is outside the list.
static IoTeamStruggleTeamData& TeamAt(int index) {
    return Player().team_conflict_data.player_all_party_data.at(size_t(index));
}

void EventTeamConflictMenuBattlePrepare::SetupButtons() {
    using Self = EventTeamConflictMenuBattlePrepare;
    using enum TeamEditor::StateMenu;
    // The work keeps its own copy of `page`, because it runs after a wait in ActUnlessDue, when
    // this loop has long ended.
    for (const auto& [button, page] : {std::pair(_partyButton, MemberSelect),
                                       {_formationButton, FormationTop},
                                       {_abilityButton, AbilityTop},
                                       {_equipButton, EquipTop}})
        button->AddClickEvent({this, [this, page] { Act([this, page] { return Edit(page); }); }});
    for (const auto& [button, work] :
         {std::pair(_changeTeamNameButton, &Self::ChangeName), {_opponentResetButton, &Self::DrawByHand}})
        button->AddClickEvent({this, [this, work] { Act([this, work] { return (this->*work)(); }); }});
    // The opponent is copied into the work, so the work doesn't depend on the cell's reference
    // staying valid during the wait.
    for (const auto& cell : _opponentCell)
        cell->chosen = {this, [this](const IoOpponentInfo& opponent) {
                            Act([this, opponent] { return Challenge(opponent); });
                        }};
    _menu->_checkLoginTime = [menu = _manager] { return menu->CheckLoginTime(); };
    _teamTabButton->SetTextList({"1", "2", "3", "4", "5"});
    // The tabs don't go through Act, because ChooseTeam has to move the selection back itself if a
    // draw replaces the press.
    _teamTabButton->SetCallback(
        {this, [this](int index) { RunExclusive([&] { return ChooseTeam(index); }); }});
}

Task<> EventTeamConflictMenuBattlePrepare::Initialize() {
    co_await Prepare(KeyGuideType::TeamConflictMenuPrepare, {"TeamStruggleSystem", "Menu"},
                     "TEAM_CONFLICT_PREPARATION");
    // `exchange` returns the old value, so the handlers are added only on the first call. Adding
    // them again on each visit would run them several times per press.
    if (!std::exchange(is_set_up_, true)) SetupButtons();
    // A free draw left over from the last visit ends here. Draw(false) below grants a new one.
    _isUpdateOpponent = false;
    // An unknown or due time leads to a full draw, which stores the time and grants a free draw by
    // hand. If only the number of stored opponents doesn't fit the cells, they are fetched without
    // restarting the waiting time.
    if (!OpponentDraws::IsKnown() || OpponentDraws::IsDue())
        co_await Draw(false);
    else if (Player().team_conflict_opponent_list.size() != _opponentCell.size())
        co_await UpdateOpponents();
    // Still needed after the fetches above: there may have been none, or it may have failed, and
    // then the stored list is shown.
    ShowOpponents();
    // With five tabs, a stored index of 7 selects tab 4, and -1 selects tab 0.
    _teamTabButton->Select(std::clamp(Player().team_conflict_index, 0, _teamTabButton->GetTabCount() - 1));
}

// Moves the focus to the weakest opponent, or to the button for the members if the team is empty or no
// opponent can be chosen.
void EventTeamConflictMenuBattlePrepare::OnShown() {
    Ref<CustomButton> start = _partyButton;
    // ShowOpponents puts the weakest opponent last.
    if (TeamData(TeamAt(Player().team_conflict_index)).CountMembers() > 0)
        for (const auto& cell : _opponentCell)
            if (cell->_button->IsUsable()) start = cell->_button;
    object().GetRequired<PageCursor>().MoveTo(start);
}

void EventTeamConflictMenuBattlePrepare::SetupController(ControllerData& data) {
    data.SetTabs(_teamTabButton);
    data.SetUICommonButton(ControllerData::UICommonType::West, _opponentResetButton);
}

// A press while the page is busy is dropped.
void EventTeamConflictMenuBattlePrepare::Act(std::function<Task<>()> work) {
    RunExclusive([&] { return ActUnlessDue(std::move(work)); });
}

// `work` is taken by value so that it and its captures live in the coroutine until the end. A
// reference could dangle after the first wait.
Task<> EventTeamConflictMenuBattlePrepare::ActUnlessDue(std::function<Task<>()> work) {
    co_await _manager->CheckLoginTime();
    if (!co_await DrawIfDue()) co_await work();
}

void EventTeamConflictMenuBattlePrepare::GoBack() {
    RunExclusive([this] { return Leave(); });
}

// If opponents were due, the press only replaces them and the page stays open. The player has to
// press again to leave.
Task<> EventTeamConflictMenuBattlePrepare::Leave() {
    if (!co_await DrawIfDue()) MenuPage::GoBack();
}

// Choosing an opponent

static void Inform(const std::string& text, const char* key) {
    ToastManager::instance()->Show(ToastType::Normal, std::make_shared<ToastData>(text, key));
}

// Returns true if a draw was due, even if the server didn't answer. Callers then drop or end their
// own action.
Task<bool> EventTeamConflictMenuBattlePrepare::DrawIfDue() {
    if (!OpponentDraws::IsDue()) co_return false;
    Inform(Text("FORCED_UPDATE_OPPONENT"), "FORCED_UPDATE_OPPONENT");
    co_await Draw(false);
    co_return true;
}

Task<> EventTeamConflictMenuBattlePrepare::DrawByHand() {
    if (SecondsToWait() > 0) co_return Inform(Text("WAIT_TEXT"), "WAIT_TEXT");
    co_await Draw(true);
}

Task<> EventTeamConflictMenuBattlePrepare::Draw(bool is_by_hand) {
    // Store the time before asking the server for new opponents. If the time were stored after the answer and
    // no answer came, the next automatic request would stay due and block all other actions.
    OpponentDraws::Store();
    // Set before the answer arrives, so after a failed automatic draw the player can still ask by
    // hand at once. A draw by hand uses up this right.
    _isUpdateOpponent = !is_by_hand;
    return UpdateOpponents();
}

Task<> EventTeamConflictMenuBattlePrepare::UpdateOpponents() {
    const auto reply = co_await Fetch<TeamStruggleDrawOpponentAPI>();
    // Without an answer, the old opponents stay stored and visible.
    if (!reply) co_return;
    Player().team_conflict_opponent_list = reply->opponentUserList;
    SaveDataManager::instance()->Save();
    ShowOpponents();
}

// Sorts by rank, then by falling power, then by id, so that ties keep a fixed order. For example,
// rank 2 with power 900 comes before rank 2 with power 700, and both come before rank 5 with power
// 950.
void EventTeamConflictMenuBattlePrepare::ShowOpponents() {
    const auto order = [](const IoOpponentInfo& opponent) {
        return std::tuple(opponent.ranking, -SystemUtility::CalcOpponentBattlePower(opponent),
                          opponent.playerId);
    };
    // Sorts a copy, so the stored list keeps the server's order.
    std::vector<IoOpponentInfo> opponents = Player().team_conflict_opponent_list;
    std::ranges::sort(opponents, {}, order);
    // Cells beyond the end of the list are given no opponent, and opponents beyond the last cell
    // aren't shown.
    for (size_t i = 0; i < _opponentCell.size(); ++i)
        _opponentCell[i]->SetData(i < opponents.size() ? std::optional(opponents[i]) : std::nullopt);
}

// Both the countdown and DrawByHand use this, so the button looks ready exactly when a press would
// draw.
int EventTeamConflictMenuBattlePrepare::SecondsToWait() const {
    return _isUpdateOpponent ? 0 : OpponentDraws::SecondsToWait();
}

void EventTeamConflictMenuBattlePrepare::OnFrame() {
    const int left = SecondsToWait();
    _opponentResetTimeImage->SetActive(left > 0);
    // Only dim the button, but don't disable it: pressing it shows a message that the player has to wait.
    _opponentResetLook->alpha = left > 0 ? 0.5f : 1;
    // One minute is shown as 00:60, two minutes as 01:60.
    const int minutes = std::max(left - 1, 0) / 60;
    // With 125 seconds left, `minutes` is 124 / 60 = 2 and the label shows 02:05.
    _opponentResetTimeNumLabel->text = fmt::format("{:02}:{:02}", minutes, left - 60 * minutes);
}

Task<> EventTeamConflictMenuBattlePrepare::Challenge(IoOpponentInfo opponent) {
    const IoTeamStruggleTeamData team = TeamAt(Player().team_conflict_index);
    if (TeamData(team).CountMembers() == 0) co_return co_await ShowMessage("TEAM_IS_EMPTY");
    // Both sides must be stored before Initialize, which reads them from there.
    Player().team_conflict_data.SetBattlePartyData(team);
    Player().team_conflict_data.SetBattlePartyData(opponent);
    co_await _finalPrepare->Initialize(_manager->PlayerRank());
    co_await _finalPrepare->ShowModal();
    _finalPrepare->Release();
    // Opponents may have become due while the final page was open.
    co_await DrawIfDue();
}

// Preparing the team

Task<> EventTeamConflictMenuBattlePrepare::ChooseTeam(int index) {
    int& chosen = Player().team_conflict_index;
    // Choosing the current team again never triggers a draw. If a draw replaces the press, the tab
    // bar returns to the stored team.
    if (index != chosen && co_await DrawIfDue()) co_return _teamTabButton->Select(chosen);
    chosen = index;
    ShowTeam();
}

void EventTeamConflictMenuBattlePrepare::ShowTeam() {
    const IoTeamStruggleTeamData& team = TeamAt(Player().team_conflict_index);
    _teamName->text = team.name;
    _combatPower->text = LocalizeManager::instance()->ToStringInteger(TeamData(team).Power());
    _formations->SetFormation(team);
}

Task<> EventTeamConflictMenuBattlePrepare::Edit(TeamEditor::StateMenu page) {
    // `auto&` makes the lambda return the team itself. With plain `auto`, the editor would get a
    // copy and its changes would be lost.
    co_await _menu->SetData(page, []() -> auto& { return TeamAt(Player().team_conflict_index); });
    ShowTeam();
    co_await DrawIfDue();
}

Task<> EventTeamConflictMenuBattlePrepare::ChangeName() {
    // The index is kept so that the answer is stored in the team for which the name was asked.
    const int index = Player().team_conflict_index;
    const InputWindowInitData change = {.title = "CHANGE_TEAM_NAME",
                                        .body = "CHANGE_TEAM_NAME_TEXT",
                                        .warning = "PARTY_NAME_CHANGE_WARNING",
                                        .text = TeamAt(index).name,
                                        .allowsUnchanged = true,
                                        .table = "TeamStruggleSystem",
                                        .usesFullWidthCharacters = true};
    const auto popup = co_await CreatePopup<InputWindow>(InputWindow::address, _popups, change);
    popup->_input_field->placeholder->text = Text("ENTER_TEAM_NAME");
    const std::string name = co_await popup->AskText();
    if (name.empty() || name == TeamAt(index).name) co_return;
    const auto reply = co_await Change<TeamStruggleChangeTeamNameAPI>(
        TeamAt(index).teamNum, SystemUtility::ConvertToFullWidth(name));
    if (!reply) co_return;
    // Stores the name from the server's answer, which may differ from the typed one, at least
    // through the conversion to full width.
    TeamAt(index).name = reply->teamName;
    ShowTeam();
}

}
