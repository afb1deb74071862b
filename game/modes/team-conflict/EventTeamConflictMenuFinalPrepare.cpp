/*
 * Shows the two teams stored for the next battle and starts it. Initialize fills both sides and
 * waits a limited time for the figures, OnShown plays the opening animation, and StartBattle makes
 * the last checks before it changes the scene. Both sides come from the shared battle data, which
 * must be set before Initialize. The figures stay until the caller uses Release.
 */
#include "game/modes/team-conflict/EventTeamConflictMenuFinalPrepare.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/styles/VersusFigure.h"
#include "game/modes/team-conflict/EventTeamConflictMenu.h"
#include "game/modes/team-conflict/OpponentDraws.h"
#include "game/modes/team-conflict/SeasonGrade.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/platform/BattlePower.h"
#include "game/ui/SystemUI.h"
#include "game/ui/Toast.h"

namespace solvane {

static TeamConflictParameter& NextBattle() {
    return GameDataAccessor::instance()->system->team_conflict_data;
}

static std::string Number(int64_t value) { return LocalizeManager::instance()->ToStringInteger(value); }

// These two overloads let ShowFigure work with both member types, which store the style id in
// different places.
static int StyleOf(const ClientAPI::IoTeamStruggleTeamDetailData& member) { return member.styleId; }
static int StyleOf(const ClientAPI::IoTeamStruggleOpponentTeamDetail& member) { return member.style.styleId; }

// Shows a random member of a team.
template <class Member> static void ShowFigure(VersusFigure& figure, const std::vector<Member>& members) {
    // Only members whose style is in the master data can be shown. If two of five are missing
    // there, the choice is among the other three. The pointers refer to `members`, which outlives
    // this call.
    std::vector<const Member*> known;
    for (const Member& member : members)
        if (MasterDataAccessor::instance()->GetStyleMaster(StyleOf(member))) known.push_back(&member);
    // Without this, the random choice below would have no member to pick from.
    if (known.empty()) return figure.Show(0, {});
    const Member& member = *known[size_t(Random::Below(int(known.size())))];
    figure.Show(StyleOf(member), member.costumeList);
}

void EventTeamConflictMenuFinalPrepare::OnCreate() {
    _battleStartButton->AddClickEvent({this, [this] { RunExclusive([this] { return StartBattle(); }); }});
}

void EventTeamConflictMenuFinalPrepare::SetupController(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::Decide, _battleStartButton);
}

// Waits until both figures have loaded, but only for a few seconds.
static Task<> Arrive(Ref<VersusFigure> player, Ref<VersusFigure> opponent) {
    constexpr double patience = 5;
    const double latest = Time::UnscaledNow() + patience;
    // After the time limit the wait simply ends, so a figure that loads slowly or never can't keep
    // the page from opening.
    co_await Until(
        [=] { return (player->IsReady() && opponent->IsReady()) || Time::UnscaledNow() > latest; });
}

Task<> EventTeamConflictMenuFinalPrepare::Initialize(int64_t player_ranking) {
    co_await Prepare(KeyGuideType::TeamConflictBattleStart, {"TeamStruggleSystem", "Menu"},
                     "FINAL_CONFIRMATION");
    // Both sides are filled before the wait, so the two figures can load at the same time.
    ShowPlayer(player_ranking);
    ShowOpponent();
    co_await Arrive(player.figure, opponent.figure);
}

void EventTeamConflictMenuFinalPrepare::ShowPlayer(int64_t ranking) {
    const ClientAPI::IoTeamStruggleTeamData& team = NextBattle().player_party_data;
    player.formation->SetFormationByFinalMenu(team);
    player.teamName->text = team.name;
    player.userName->text = GameDataAccessor::instance()->system->user.user_name;
    player.battlePower->text = Number(TeamData(team).Power());
    player.teamScore->text = Number(NextBattle().point);
    player.ranking->Show(ranking);
    // The player's grade comes from the stored id, while ShowOpponent derives the opponent's grade
    // from the points.
    player.gradeIcon->sprite = SeasonGrade::WithId(NextBattle().grade_id).icon;
    ShowFigure(*player.figure, team.detailList);
}

void EventTeamConflictMenuFinalPrepare::ShowOpponent() {
    const ClientAPI::IoOpponentInfo& team = NextBattle().enemy_party_data;
    opponent.formation->SetFormationByFinalMenuOpponent(team);
    opponent.teamName->text = team.teamName;
    opponent.userName->text = team.userName;
    opponent.battlePower->text = Number(SystemUtility::CalcOpponentBattlePower(team));
    opponent.teamScore->text = Number(team.point);
    opponent.ranking->Show(team.ranking);
    opponent.gradeIcon->sprite = SeasonGrade::Of(team.point).icon;
    ShowFigure(*opponent.figure, team.detailList);
}

void EventTeamConflictMenuFinalPrepare::Release() {
    player.figure->Clear();
    opponent.figure->Clear();
}

void EventTeamConflictMenuFinalPrepare::OnShown() {
    // While the animation runs, it is the page's one task, so a press on the start button doesn't
    // start the battle yet.
    RunExclusive([this] { return _sequencePlayer->PlayToEnd("VS"); });
}

Task<> EventTeamConflictMenuFinalPrepare::StartBattle() {
    co_await _manager->CheckLoginTime();
    // Checked again here, because the season can end while the page is open.
    if (EventTeamConflictMenu::IsSeasonOver()) co_return co_await ShowMessage("AGGREGATING_TEXT");
    // Both kinds of stamina count together: 0 and 1 are enough, 0 and 0 are not. After the offer
    // to buy stamina, the player has to press the button again.
    if (NextBattle().staminat + NextBattle().addStaminat <= 0)
        co_return co_await _manager->RecoverStamina(true);
    // The server must accept the battle first. If it doesn't, the page stays as it is and the draw
    // data isn't forgotten.
    if (!co_await Change<TeamStruggleStartBattleAPI>(NextBattle().player_party_data.teamNum,
                                                     NextBattle().enemy_party_data.playerId))
        co_return;
    OpponentDraws::Forget();
    // Waits for both figures to finish before the screen is covered, as the cover would hide them.
    co_await WhenAll(std::vector{player.figure->Start(), opponent.figure->Start()});
    co_await UIManager::instance()->Cover();
    SoundManager::instance()->StopBGM(false, 0);
    UIManager::instance()->SystemUI()->DisplayLoadScreen(true);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::TeamConflict);
    // Keep the page busy until the scene has changed.
    co_await Until([page = Ref(this)] { return !page; });
}

}
