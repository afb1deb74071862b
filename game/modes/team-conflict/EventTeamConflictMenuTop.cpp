/*
 * Fills the season's main page with the player's standing, the ranking and a countdown to the
 * season's end. Initialize takes the rank, battle count and list from the server's answer, but the
 * points and season id from the shared player data. It also sets the end time, which UpdateTimer
 * compares with the game clock in each frame to switch between the running and the ended season.
 */
#include "game/modes/team-conflict/EventTeamConflictMenuTop.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/modes/team-conflict/EventTeamConflictMenu.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

static std::string SeasonText(const char* key, TextArguments arguments = {}) {
    return LocalizeManager::instance()->GetLocalizedString("TeamStruggleSystem", key, std::move(arguments));
}

// Returns the ranked player's favourite style. If that player hasn't chosen a favourite, returns a stand-in:
// the style that the player on this device has owned for the longest time.
static int FavouriteOf(const ClientAPI::IoTeamStruggleRankingInfo& player) {
    const auto& styles = GameDataAccessor::instance()->system->style;
    // The check for an empty list also protects the search below, whose result couldn't be
    // dereferenced. In that case -1 is returned.
    if (player.favoriteStyleId != -1 || styles.empty()) return player.favoriteStyleId;
    return std::ranges::min_element(styles, {}, &StyleParameter::acquisition_date)->style_id;
}

void EventTeamConflictRankingScrollViewCell::Show(const ClientAPI::IoTeamStruggleRankingInfo& player) {
    _playerRank->Show(player.ranking);
    _favoriteIcon->SetData(nullptr, MasterDataAccessor::instance()->GetStyleMaster(FavouriteOf(player)));
    _userName->text = player.userName;
    _currentPoint->text = LocalizeManager::instance()->ToStringInteger(player.point);
    const SeasonGrade grade = SeasonGrade::Of(player.point);
    _gradeName->text = grade.rankName;
    _gradeIcon->sprite = grade.icon;
}

void EventTeamConflictMenuTop::Initialize(const ClientAPI::ResponceTeamStruggleGetRanking& season) {
    const auto texts = LocalizeManager::instance();
    const TeamConflictParameter& player = GameDataAccessor::instance()->system->team_conflict_data;
    const SeasonGrade grade = SeasonGrade::Of(player.point);
    _playerGrade->text = grade.gradeName;
    _playerScesonRank->text = grade.rankName;
    _gradeIcon->sprite = grade.icon;
    _currentConflictPoint->text = texts->ToStringInteger(player.point);
    // The rank is 0 before the first battle, which is shown as a dash.
    _playerRank->text = season.ranking > 0 ? texts->ToStringInteger(season.ranking) : "-";
    _currentMatchCount->text = texts->ToStringInteger(season.battleCount);
    // After 18 battles, 25 - 18 = 7 are missing. From 25 battles on, the result is 0 or less and
    // the warning is hidden.
    const int missing = EventTeamConflictMenu::NEED_MATCH_COUNT - season.battleCount;
    // There is no grade below the lowest one, so a player with the lowest grade needs no warning.
    _warningStatement->object().SetActive(missing > 0 && grade.gradeId != SeasonGrade::Of(0).gradeId);
    _warningStatement->text =
        SeasonText("DEMOTION_CONDITIONS", TextArguments(TextVariables{{"needMatch", missing}}));
    _scroller->Set(season.rankingList);
    const auto row = MasterDataAccessor::instance()->GetTeamStruggleMasterData(player.seasonId);
    // Without master data for the season, the end time is 0 and the page shows the season as over.
    _remainTime = row ? row->GetEndDateEpoch() : 0;
    // The timer never yields -1 minutes, so the next UpdateTimer is sure to write the labels.
    shown_minutes_ = -1;
    UpdateTimer();
}

void EventTeamConflictMenuTop::OnFrame() { UpdateTimer(); }

void EventTeamConflictMenuTop::UpdateTimer() {
    // Never negative, so after the end the countdown stays at zero.
    const int64_t left = std::max<int64_t>(_remainTime - GameNowMilliseconds(), 0);
    const bool is_over = left == 0;
    _totallingObject->SetActive(is_over);
    _buttonTotallingBaseObject->SetActive(is_over);
    _scroller->object().SetActive(!is_over);
    const int64_t minutes = left / 60'000;
    // The objects above are switched in each frame, but the labels are only rewritten when the
    // minute changes.
    if (std::exchange(shown_minutes_, minutes) == minutes) return;
    // Parts of a minute are dropped. For example, 93,784,000 ms are 1563 minutes, shown as 1 day,
    // 02 hours and 03 minutes. In the last minute all values are 0, although the season is still
    // running.
    _remainingDayTime->text = std::to_string(minutes / (24 * 60));
    _remainingTime->text =
        fmt::format("{:02}{}{:02}{}", minutes / 60 % 24, SystemUtility::GetMenuName("TIMELIMIT_HOUR"),
                    minutes % 60, SystemUtility::GetMenuName("TIMELIMIT_MINUTE"));
}

}
