/*
 * Shows the state of the contest on the union's top menu: the shares of the unions, the opponents,
 * the union's members and its shared goals. UpdateData rebuilds all of this from one server
 * response. It stores the rows in `opponents_` and `members_` and then reselects the tab, and
 * SelectTab decides which part is visible. SetPowerMap also records the leading unions in
 * `leaders_`, which PlayAnimation uses later, so PlayAnimation has to come after UpdateData.
 */
#include "game/modes/union/UnionDecisiveBattleTopMenu.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/platform/BattlePower.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

static std::string Count(int64_t number) { return LocalizeManager::instance()->ToStringInteger(number); }

// Serves both lists. The title depends on `isMember`, because a member's number is a total
// reported by the server, while an opponent's is calculated from the opponent's data.
void UnionDecisiveBattleOpponentCell::Show(const UnionDecisiveBattleOpponentCellData& data) {
    ShowFavorite(_favoriteIcon, data.favoriteStyleId);
    _userName->text = data.userName;
    _totalPowerTitle->text =
        SystemUtility::GetUnionSystemText(data.isMember ? "TOTAL_COMBAT_POWER" : "COMBAT_POWER");
    _totalPowerNum->text = Count(data.power);
    _isDestroyImage->SetActive(data.isDestroy);
}

// The tab with the goals of the player's union

void UnionDecisiveBattleTheGoalCell::Initialize(std::string inGoal, std::string inTitle, int inReward) {
    _goalText->text = std::move(inGoal);
    _firstAchievementsTitle->text = std::move(inTitle);
    _itemNum->text = Count(inReward);
}

// A null `inFirst` puts the player in first place, with the player's own icon and name. The
// separate row for the player then disappears, since it would show the same person twice.
void UnionDecisiveBattleTheGoalCell::SetData(const ClientAPI::BonusRankingInfo& inRanking,
                                             const ClientAPI::MemberInfo* inFirst) {
    const UserParameter& user = GameDataAccessor::instance()->system->user;
    ShowFavorite(_fisrtUserStyleIcon, inFirst ? inFirst->favoriteStyleId : user.favorite_style_id);
    _firstUserName->text = inFirst ? inFirst->name : user.user_name;
    _firstAchievementsText->text = Count(inRanking.topScore);
    _playerParent->SetActive(bool(inFirst));
    ShowFavorite(_styleIcon, user.favorite_style_id);
    _userName->text = user.user_name;
}

void UnionDecisiveBattleSituationPanel::Initialize(int inThemeId, int inReward) {
    _rewardNum->text = fmt::format("×{}", inReward);
    const auto master = MasterDataAccessor::instance();
    const auto bonus = master->GetUnionStruggleBonusStyleMasterData(inThemeId);
    // Without a bonus row for the union, the style is null and passed on as such to the name
    // lookup below.
    const auto style = bonus ? master->GetStyleMaster(bonus->styleId) : nullptr;
    const std::string damage_by = LocalizeManager::instance()->GetLocalizedString(
        "UnionStruggleThemeSystem", "DAMAGE_BY",
        TextArguments(TextVariables{{"CharaName", SystemUtility::GetStyleCharacterName(style)}}));
    const auto text = &SystemUtility::GetUnionSystemText;
    // The order matters: cell i shows goal i, and UpdateChallengeCell assigns the server's ranking
    // types 1 to 4 in the same order. There must be no more than four cells, because the loop
    // below takes its limit from the cells.
    const std::pair<std::string, const char*> goals[] = {{text("DESTROY"), "DESTROY_COUNT"},
                                                         {text("FAME_POINT"), "EARNED_POINT"},
                                                         {text("DAMAGE_DEALT"), "DAMAGE_TOTAL"},
                                                         {damage_by, "DAMAGE_TOTAL"}};
    constexpr int first_place = 1000;
    for (size_t i = 0; i < _challengeCell.size(); ++i)
        _challengeCell[i]->Initialize(goals[i].first, text(goals[i].second), first_place);
}

void UnionDecisiveBattleSituationPanel::UpdateCurrentChallenge(int inCurrent, int inMaximum) {
    _currentChallengeCount->text = std::to_string(inCurrent);
    _maxChallengeCount->text = fmt::format("/{}", inMaximum);
    // The reward stays faint until the count reaches the maximum: at 3 of 5 its opacity is 0.35,
    // and at 5 of 5 it is 1.
    _reward->color.a = inCurrent >= inMaximum ? 1 : 0.35f;
}

void UnionDecisiveBattleSituationPanel::UpdateChallengeCell(
    const std::vector<ClientAPI::BonusRankingInfo>& inRankings,
    const std::vector<ClientAPI::MemberInfo>& inMembers) {
    const int64_t player = GameDataAccessor::instance()->system->user.player_id;
    for (const auto& ranking : inRankings) {
        // Types start at 1, so type 1 goes to cell 0. Types without a cell are skipped, which
        // keeps the index below in range.
        if (ranking.type < 1 || ranking.type > int(_challengeCell.size())) continue;
        const auto first =
            std::ranges::find(inMembers, ranking.topPlayerId, &ClientAPI::MemberInfo::playerId);
        // The leader is passed on if it is another member. If the player leads, or the leader
        // isn't in the member list, SetData gets null and shows the player.
        const bool is_other = first != inMembers.end() && ranking.topPlayerId != player;
        _challengeCell[size_t(ranking.type - 1)]->SetData(ranking, is_other ? &*first : nullptr);
    }
}

// The top menu

void UnionDecisiveBattleTopMenu::Initialize(const ClientAPI::ResponseUnionStruggleGetInfo& info) {
    _tabBer->SetTextList({SystemUtility::GetUnionSystemText("OPPONENT"),
                          SystemUtility::GetUnionSystemText("WAR_SITUATION"),
                          SystemUtility::GetUnionSystemText("COOP_MEMBER")});
    // The callback is connected before UpdateData, which reselects the tab at its end.
    _tabBer->SetCallback({this, &UnionDecisiveBattleTopMenu::SelectTab});
    GameDataAccessor::instance()->changed.Add({this, &UnionDecisiveBattleTopMenu::UpdateHoldings});
    UpdateData(info);
}

void UnionDecisiveBattleTopMenu::UpdateData(const ClientAPI::ResponseUnionStruggleGetInfo& info) {
    const auto period =
        MasterDataAccessor::instance()->GetUnionStruggleThemaPeriodMasterData(info.themaGroupId);
    // With an opening time of 100 and a closing time of 200, 99 is in the interval, 100 to 199
    // belong to the contest, and from 200 on it is over. A contest without a period row counts as
    // over.
    const bool is_interval = period && info.timestamp < ReadEpoch(period->openDate);
    const bool is_over = !period || info.timestamp >= ReadEpoch(period->closeDate);
    ShowAlly(info);
    SetPowerMap(info, is_interval);
    opponents_.clear();
    members_.clear();
    for (const auto& opponent : info.opponentList)
        opponents_.push_back({opponent.favoriteStyleId, opponent.name,
                              SystemUtility::CalcOpponentBattlePower(opponent), false, opponent.destroy});
    for (const auto& member : info.teamMemberList)
        members_.push_back({member.favoriteStyleId, member.name, member.totalCombatPower, true, false});
    // During the interval there is no fight even if the server already sends opponents.
    const bool can_fight = !is_interval && !opponents_.empty();
    // SelectTab reads this flag to decide whether to show the tabs' contents, so it has to be set
    // before Reselect below.
    _teamStruggleButton->interactable = can_fight;
    _intervalObject->SetActive(!can_fight);
    // The reasons are tried in this order, so an interval or a finished contest takes precedence
    // over a missing opponent. The label matters while no fight is possible.
    _intervalLabel->text = SystemUtility::GetUnionSystemText(is_interval ? "INTERVAL"
                                                             : is_over   ? "CONTEST_OVER"
                                                                         : "NO_OPPONENT");
    _situationPanel->Initialize(info.themaId, 100);
    // The challenge counts the defeated opponents out of all opponents, so its reward lights up
    // when the whole list is defeated.
    _situationPanel->UpdateCurrentChallenge(
        int(std::ranges::count(opponents_, true, &UnionDecisiveBattleOpponentCellData::isDestroy)),
        int(opponents_.size()));
    _situationPanel->UpdateChallengeCell(info.bonusRankingList, info.teamMemberList);
    // Also read by SelectTab, so it has to be current before the tab is reselected.
    has_rankings_ = !info.bonusRankingList.empty();
    _tabBer->Reselect();
    _tabBer->SetButtonEnabled(can_fight);
}

void UnionDecisiveBattleTopMenu::ShowAlly(const ClientAPI::ResponseUnionStruggleGetInfo& info) {
    _allyTeam.Show(info.themaId);
    const auto theme = MasterDataAccessor::instance()->GetUnionStruggleThemeResourceMasterData(info.themaId);
    _themeText->text = theme ? SystemUtility::GetUnionThemeText(theme->themeText) : "";
    _fameScore->text = Count(info.battlePoint);
    UpdateHoldings();
}

// Runs on each refresh and whenever the game data reports a change, so the number follows
// purchases without a new server response. The event's id serves as the item id of the points.
void UnionDecisiveBattleTopMenu::UpdateHoldings() {
    _shopPointText->text =
        Count(SystemUtility::GetItemNum(GameDataAccessor::instance()->system->union_struggle_data.eventId));
}

void UnionDecisiveBattleTopMenu::SetPowerMap(const ClientAPI::ResponseUnionStruggleGetInfo& info,
                                             bool isInterval) {
    const int event = GameDataAccessor::instance()->system->union_struggle_data.eventId;
    const auto themes =
        MasterDataAccessor::instance()->GetUnionStruggleMasterGroupData(event, info.themaGroupId);
    // Limits the work to unions that have both a master row and a place on the page. The remaining
    // places are hidden below.
    const size_t count = std::min(themes.size(), _unionThemeTeamDataList.size());
    std::vector<int64_t> points;
    for (size_t i = 0; i < count; ++i) {
        const auto own =
            std::ranges::find(info.themaPointList, themes[i]->themaId, &ClientAPI::ThemaPoint::themaId);
        // During the interval all unions count as 0, so points in the response don't show up yet.
        // A union missing from the server's list also gets 0.
        points.push_back(isInterval || own == info.themaPointList.end() ? 0 : own->point);
    }
    const int64_t total = std::accumulate(points.begin(), points.end(), int64_t(0));
    const std::vector<float> pieces = UnionPieces(points, _minFillNum);
    // Unions that tie for the most points all lead: with 40, 40 and 20 points, the list becomes 0
    // and 1. If nobody has points, it stays empty.
    leaders_.clear();
    float begun = 0;
    for (size_t i = 0; i < _unionThemeTeamDataList.size(); ++i) {
        const UnionThemeTeamData& team = _unionThemeTeamDataList[i];
        team.row->SetActive(i < count);
        team.gauge->object().SetActive(i < count);
        // `themes`, `points` and `pieces` are read by index below and cover just the first `count`
        // places, so the others have to stop here.
        if (i >= count) continue;
        team.look.Show(themes[i]->themaId);
        team.look.name->color = themes[i]->themaId == info.themaId ? _allyTeam.name->color : Color(1);
        team._teamScore->text = UnionShareText(points[i], total, count);
        const auto color = SystemUtility::GetUnionColorData(themes[i]->themaId);
        ShowPicture({}, color ? color->unionRoundGaugeAddressableName : "", team.gauge).Forget();
        team.gauge->fillAmount = pieces[i];
        // Each gauge starts where the previous one ends. Pieces of 0.5, 0.3 and 0.2 begin at 0,
        // 0.5 and 0.8 of the circle, which gives rotations of 0, -180 and -288 degrees. `begun`
        // therefore grows after the rotation is set.
        team.gauge->transform().SetLocalRotation(FromDegrees({0, 0, -360 * begun}));
        begun += pieces[i];
        // PlayAnimation shows the marks of the unions in `leaders_`. Hide the marks of all other unions.
        if (total > 0 && points[i] == *std::ranges::max_element(points))
            leaders_.push_back(i);
        else
            team._teamSuperiority->object().SetActive(false);
    }
}

// SetPowerMap leaves the leaders' marks as they are and hides the others, so the leaders' marks
// are switched on here, just before their animation.
void UnionDecisiveBattleTopMenu::PlayAnimation() {
    for (const size_t leader : leaders_) {
        const auto& mark = _unionThemeTeamDataList[leader]._teamSuperiority;
        mark->object().SetActive(true);
        mark->Play("In");
    }
    _sdCharaAnimation->Play("SuperiorityIn");
}

// Called for clicks on the tab bar and relies on what UpdateData stored. While no fight is
// possible, the text, the list and the panel are all hidden, whichever tab is selected.
void UnionDecisiveBattleTopMenu::SelectTab(int tab) {
    const bool is_usable = _teamStruggleButton->interactable;
    const bool is_situation = Tab(tab) == Tab::WarSituation;
    _explanatoryText->object().SetActive(is_usable);
    _scroller->object().SetActive(is_usable && !is_situation);
    // Without rankings the goals would have no leaders to show, so the panel stays hidden even on
    // its own tab.
    _situationPanel->object().SetActive(is_usable && is_situation && has_rankings_);
    _explanatoryText->text =
        SystemUtility::GetUnionSystemText(is_situation ? "EXPLANATORY_WARINING_TEXT" : "EXPLANATORY_TEXT");
    // The situation tab doesn't use the list, so its rows are left alone.
    if (!is_usable || is_situation) return;
    _scroller->Set(Tab(tab) == Tab::Opponent ? opponents_ : members_);
    // The two tabs share one list, so the cursor returns to the first row instead of keeping a
    // place from the other tab.
    _scroller->MoveCursor(0);
}

void UnionDecisiveBattleTopMenu::SetupController(ControllerData& data) {
    data.SetTabs(_tabBer);
    data.SetStickScrollArea(_scroller->object().Get<ScrollView>());
}

}
