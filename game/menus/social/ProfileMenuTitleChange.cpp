/*
 * Lets the player choose a title to wear and shows how each one is earned. Choose fetches the
 * title missions, builds the list from master data, owned titles and those missions, and returns
 * the chosen id if the player confirms. Selecting an entry runs SetTitleSelected, which shows the
 * title with its mission's progress, or a hint if the title is secret or missing. The fetched
 * missions are shared state: they decide which unowned titles are known, and they supply the
 * progress.
 */
#include "game/menus/social/ProfileMenuTitleChange.h"

#include "engine/core/Ranges.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/TitleIcon.h"

namespace solvane {
namespace {

constexpr int titleChallenges = 4;

std::string SystemText(const char* key) {
    return LocalizeManager::instance()->GetLocalizedString("System", key);
}

std::string OutOf(int64_t number, int64_t all) {
    const auto texts = LocalizeManager::instance();
    return fmt::format("{} / {}", texts->ToStringInteger(number), texts->ToStringInteger(all));
}

}

// Logs faults in the master data, so that its editors can correct them.
static void WarnOfFaults(const ProfileTitleData& title) {
    // Requires a title with master data, which the caller checks.
    const int id = title._honour_master_data->title_id, challenge = title._honour_master_data->challenge_Id;
    if (challenge == 0)
        log::Warning("HonourMasterData の challenge_Id が 0 です。 titleId:[{0}], challenge_Id:[{1}]", id,
                     challenge);
    const auto master = MasterDataAccessor::instance();
    // Only a title that the player doesn't own needs a way to earn it, so owned ones are skipped.
    if (!title._is_possession &&
        !Contains(master->GetChallengeRewardMaster(), challenge, &ChallengeRewardMasterData::challengeId))
        log::Warning("称号未取得状態で取得条件がありません。一度マスタを見直してください:[{0}]", id);
    const auto conditions = master->GetChallengeMasterData(challenge);
    if (conditions && conditions->conditionsRequiredNum < 1)
        log::Error("条件値が0になってます。ChallengeMasterの見直しをお願いします : {0}", challenge);
}

void ProfileMenuTitleSelectCell::Show(const ProfileTitleData& title) {
    _title_icon->SetData(title._honour_master_data, title._isCondition).Forget();
    _title_icon->SetLockActive(title._is_possession);
    // The mark for the current title also requires that the player owns it.
    _setting_image->SetActive(title._is_setting && title._is_possession);
}

void ProfileMenuTitleChange::SetupButtons() {
    _title_scroll_view->id = [](const ProfileTitleData& title) {
        return title._honour_master_data->title_id;
    };
    _title_scroll_view->chosen = {this, &ProfileMenuTitleChange::SetTitleSelected};
    _decision_button->AddClickEvent({this, [this] {
                                         isOk = true;
                                         GoBack();
                                     }});
}

Task<std::optional<int>> ProfileMenuTitleChange::Choose(int title_id) {
    // The list has no `id` function until SetupButtons sets it, so this runs the setup once.
    // Running it again would add the click event a second time.
    if (!_title_scroll_view->id) SetupButtons();
    co_await Prepare(KeyGuideType::Profile_Title, {"Menu", "HonourName", "MissionName", "System"},
                     "PROFILE_TITLE_CHANGE");
    // The missions must be there before MakeTitles, which looks them up for each title. They are
    // kept for later visits, while a failed or empty reply is requested again next time.
    if (_titleMission.empty())
        if (const auto reply = co_await Fetch<ClientAPI::MissionListAPI>(titleChallenges))
            _titleMission = reply->titleChallengeList;
    isOk = false;
    _setting_title->SetDataMyTitle(title_id);
    _title_scroll_view->Set(MakeTitles(title_id));
    const auto& titles = _title_scroll_view->Items();
    // Both numbers cover only the titles in the list, so an owned title that MakeTitles leaves out
    // isn't counted.
    _title_num_label->text =
        OutOf(std::ranges::count(titles, true, &ProfileTitleData::_is_possession), int64_t(titles.size()));
    // Scroll to the top and remove the cursor. MoveTo then scrolls down only as far as needed to show the
    // current title.
    _title_scroll_view->MoveCursor(0);
    _title_scroll_view->MoveCursor(-1);
    _title_scroll_view->MoveTo(title_id);
    // The current title is made anew instead of taken from the list, because it may be missing
    // there, for example if no mission gives it or the player uses none.
    SetTitleSelected(MakeTitle(title_id, true));
    co_await ShowModal();
    // There may be no current entry, as the cursor was removed above. Confirming then changes
    // nothing.
    const ProfileTitleData* chosen = _title_scroll_view->Current();
    co_return isOk&& chosen ? std::optional(chosen->_honour_master_data->title_id) : std::nullopt;
}

ProfileTitleData ProfileMenuTitleChange::MakeTitle(int id, bool is_setting) const {
    auto row = MasterDataAccessor::instance()->GetHonourMasterData(id);
    if (!row) {
        // Id 0 stands for using no title, so only other ids without a row are logged. Both cases
        // return a title without master data, which callers must expect.
        if (id != 0) log::Warning("HonourMasterData なし。一度マスタを見直してください");
        return {};
    }
    const bool is_owned = std::ranges::count(GameDataAccessor::instance()->system->title, id) > 0;
    // An unowned title is known only if the server listed its mission. Otherwise it is treated as
    // secret.
    const bool is_known = is_owned || MissionOf(row->challenge_Id);
    return {std::move(row), is_setting, is_owned, is_known};
}

// Returns all titles that missions ("challenges" in the data) give as rewards. `title_id` is the title that
// the player uses now, which is marked in the list.
std::vector<ProfileTitleData> ProfileMenuTitleChange::MakeTitles(int title_id) const {
    const auto master = MasterDataAccessor::instance();
    // Maps each reward to the challenge that gives it. If several challenges give the same title,
    // the first row wins: with rows (7, 30) and (7, 41), title 7 belongs to challenge 30.
    std::map<int, int> challenges;
    for (const auto& reward : master->GetChallengeRewardMaster())
        challenges.try_emplace(reward.itemId, reward.challengeId);
    std::set<int> earned;
    for (const auto& conditions : master->GetChallengeConditionsMaster())
        earned.insert(conditions.challengeId);
    std::vector<ProfileTitleData> titles;
    for (const auto& row : master->GetHonourMasterDataArray()) {
        const auto challenge = challenges.find(row.title_id);
        // Leave out titles that no challenge gives, and those whose challenge has no conditions.
        if (challenge == challenges.end() || !earned.contains(challenge->second)) continue;
        titles.push_back(MakeTitle(row.title_id, row.title_id == title_id));
    }
    // The id breaks ties, which keeps the order the same on each visit. Titles with (order, id) of
    // (2, 15), (2, 9) and (1, 40) are listed as 40, 9, 15.
    std::ranges::sort(titles, {}, [](const ProfileTitleData& title) {
        return std::pair(title._honour_master_data->displayOrder, title._honour_master_data->title_id);
    });
    return titles;
}

// The pointer leads into `_titleMission` and is valid only until that list is replaced. Null means
// that the server didn't list the challenge.
const ClientAPI::MissionData* ProfileMenuTitleChange::MissionOf(int challenge_id) const {
    const auto mission = std::ranges::find(_titleMission, challenge_id, &ClientAPI::MissionData::challengeId);
    return mission == _titleMission.end() ? nullptr : &*mission;
}

// Shows `title` and how to earn this title. If the player uses no title yet, `title` has no master data, and
// the page shows a hint instead.
void ProfileMenuTitleChange::SetTitleSelected(const ProfileTitleData& title) {
    _select_title->SetData(title._honour_master_data, title._isCondition).Forget();
    // Show the lock on a title that the player doesn't have, unless the title is secret. `true` removes the
    // lock.
    _select_title->SetLockActive(title._is_possession || !title._isCondition);
    _decision_button->interactable = title._is_possession;
    _badgeImage->SetActive(title._is_possession);
    _progress->SetActive(title._isCondition);
    // This is the text for a secret title or for no title. For a known title, SetProgress replaces
    // it with the mission's name, so it must run afterwards.
    _conditions_text->text =
        Text(title._honour_master_data ? "PROFILE_TITLE_UNKNOWN" : "PROFILE_TITLE_CHOOSE");
    if (title._isCondition) SetProgress(title);
    if (title._honour_master_data) WarnOfFaults(title);
}

void ProfileMenuTitleChange::SetProgress(const ProfileTitleData& title) {
    const int challenge_id = title._honour_master_data->challenge_Id;
    _conditions_text->text = LocalizeManager::instance()->GetLocalizedString(
        "MissionName", fmt::format("MISSION_NAME_{}", challenge_id));
    const auto challenge = MasterDataAccessor::instance()->GetChallengeMasterData(challenge_id);
    const auto* mission = MissionOf(challenge_id);
    // At least 1 is needed, which avoids a division by zero below. Progress is capped at that
    // number, and an owned title counts as complete whatever the server reports. With 10 needed, a
    // progress of 4 fills 0.4 of the bar and shows "4 / 10", while 12 becomes 10, fills the bar
    // and shows that the title is complete but not yet acquired.
    const int64_t needed = std::max(challenge ? challenge->conditionsRequiredNum : 1, 1);
    const int64_t done = title._is_possession ? needed : std::min(mission ? mission->progress : 0, needed);
    _progress_fill->fillAmount = float(done) / float(needed);
    _progress_fill->color = done == needed ? _full_color : _part_color;
    _progress_label->text = title._is_possession ? SystemText("COMPLETED")
                            : done == needed     ? SystemText("COMPLETED_UNACQUIRED")
                                                 : OutOf(done, needed);
}

}
