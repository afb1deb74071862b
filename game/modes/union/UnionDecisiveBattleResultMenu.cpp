/*
 * Lists an event's contests and shows for each how its unions did. Show combines the master data's
 * periods and unions with the points from the server, sorts each contest into past, present or
 * future, and hands the rows to the scroll list. The cells draw from that row alone. The `time` of
 * a contest decides what they reveal: points and a winner for past contests, and placeholders
 * instead of theme and unions for future ones.
 */
#include "game/modes/union/UnionDecisiveBattleResultMenu.h"

#include "game/data/GameClock.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

#include <ranges>

namespace solvane {

using When = UnionDecisiveBattleResultCellData::When;

// max_element returns the first of equal elements, so searching backwards finds the last one: with
// 50, 70 and 70 points, the third union wins. The pointer leads into `_resultData` and is valid as
// long as that vector doesn't change.
const UnionDecisiveBattleResultTeamData* UnionDecisiveBattleResultCellData::Winner() const {
    if (time != When::Past || _resultData.empty()) return nullptr;
    // If unions have the same points, the last of them in `_resultData` wins, as on the server.
    return &*std::ranges::max_element(_resultData | std::views::reverse, {},
                                      &UnionDecisiveBattleResultTeamData::resultNum);
}

void UnionDecisiveBattleResultCell::Show(const UnionDecisiveBattleResultCellData& data) {
    _detailPreiod->text =
        fmt::format("{}{}  {}", data._battleCount, SystemUtility::GetUnionSystemText("BATTLE_MATCH"),
                    UnionPeriodText(data._openTime, data._closeTime));
    _detailPreiod->color = data.time == When::Present ? _nowTimeColor : Color(1);
    // The first union's row supplies the theme text for the whole contest. If no row is found, the
    // question marks appear as for a future contest.
    const auto theme = MasterDataAccessor::instance()->GetUnionStruggleThemeResourceMasterData(
        data._resultData.empty() ? 0 : data._resultData.front().themeId);
    _themeName->text =
        data.time == When::Future || !theme ? "??????" : SystemUtility::GetUnionThemeText(theme->themeText);
    for (size_t i = 0; i < _teams.size(); ++i) {
        _teams[i].root->SetActive(i < data._resultData.size());
        // The "VS" at index i - 1 belongs to union i, so `_vsObjects` needs at least one entry
        // fewer than `_teams`.
        if (i > 0) _vsObjects[i - 1]->SetActive(i < data._resultData.size());
        if (i < data._resultData.size()) ShowTeam(_teams[i], data, i);
    }
}

void UnionDecisiveBattleResultCell::ShowTeam(const Team& team, const UnionDecisiveBattleResultCellData& data,
                                             size_t place) const {
    const UnionDecisiveBattleResultTeamData& own = data._resultData[place];
    const bool is_future = data.time == When::Future;
    // The placeholders for a future contest are set after this call, so that they replace whatever
    // it put in the name and picture.
    team.look.Show(is_future ? 0 : own.themeId);
    if (is_future) {
        team.look.name->text = "??????";
        team.look.picture->sprite = _unKnownTheme;
        team.look.picture->SetEnabled(true);
    }
    team.look.name->color = own.isSelected ? _nowTimeColor : Color(1);
    int64_t total = 0;
    for (const auto& one : data._resultData)
        total += one.resultNum;
    team.score->text =
        data.time == When::Past ? UnionShareText(own.resultNum, total, data._resultData.size()) : "";
    team.selected->SetActive(own.isSelected && !is_future);
    // Compares addresses, not points, so a tie still marks one winner. Winner returns null unless
    // the contest is past, and then no union matches.
    team.win->SetActive(data.Winner() == &own);
}

Task<> UnionDecisiveBattleResultMenu::Show(int eventId, ClientAPI::ResponseUnionStruggleGetInfo info) {
    co_await Prepare(KeyGuideType::UnionDecisiveBattlePastResult, {"UnionStruggleThemeSystem"},
                     "UNION_DECISIVE_BATTLE");
    _tipsButton->Initialize(TipsType::UnionConflictMenu);
    const auto master = MasterDataAccessor::instance();
    const auto present = master->GetUnionStruggleThemaPeriodMasterData(info.themaGroupId);
    // The reference point is the opening time of the contest that the server names, not the clock.
    // That contest thus counts as present even before it opens.
    const int64_t now = present ? ReadEpoch(present->openDate) : info.timestamp;
    std::vector<UnionDecisiveBattleResultCellData> contests;
    for (const auto& period : master->GetUnionStruggleThemaPeriodMasterDatas(eventId)) {
        const int64_t open = ReadEpoch(period->openDate);
        const bool is_over = info.timestamp >= ReadEpoch(period->closeDate);
        auto& contest = contests.emplace_back();
        // If contests open at 100, 200 and 300 and the server names the second, they become past,
        // present and future. Once the server's time reaches the second one's closing time, it is
        // past too.
        contest.time = open > now ? When::Future : open < now || is_over ? When::Past : When::Present;
        contest._themeGroup = period->themaGroupId;
        // The new contest is already in the list, so the numbers start at 1 and follow the order
        // of the master data.
        contest._battleCount = int(contests.size());
        contest._openTime = period->openDate;
        contest._closeTime = period->closeDate;
        for (const auto& theme : master->GetUnionStruggleMasterGroupData(eventId, period->themaGroupId)) {
            const auto found =
                std::ranges::find(info.themaPointList, theme->themaId, &ClientAPI::ThemaPoint::themaId);
            // A union without an entry in the server's list keeps the defaults: 0 points, and not
            // the player's own.
            if (found == info.themaPointList.end())
                contest._resultData.push_back({theme->themaId});
            else
                contest._resultData.push_back({theme->themaId, found->affiliated, found->point});
        }
    }
    // Keep the scroll position of the last visit exactly, also if the first row was only half visible.
    const float position = _scroll->_scroller->ScrollPosition();
    _scroll->Set(std::move(contests));
    _scroll->_scroller->SetScrollPosition(position);
    co_await ShowModal();
}

void UnionDecisiveBattleResultMenu::SetupController(ControllerData& data) {
    data.SetStickScrollArea(_scroll->object().Get<ScrollView>());
}

}
