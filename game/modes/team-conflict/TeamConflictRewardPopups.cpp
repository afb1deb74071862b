/*
 * Fills two pop-ups about season rewards: one with the player's own result, the other with a list
 * of all grades. Both get their window settings from OnlyToClose and fill their reward icons
 * through ShowRewards. Names, icons and point limits of grades come from SeasonGrade and the
 * master data.
 */
#include "game/modes/team-conflict/TeamConflictRewardPopups.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/modes/team-conflict/EventTeamConflictMenu.h"
#include "game/modes/team-conflict/SeasonGrade.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

static std::string RewardText(const char* key, TextArguments arguments = {}) {
    return LocalizeManager::instance()->GetLocalizedString("TeamStruggleSystem", key, std::move(arguments));
}

static CommonWindowInitData OnlyToClose(const char* title, const char* button) {
    CommonWindowInitData window;
    window._titleTableName = "TeamStruggleSystem";
    window._titleKey = title;
    window._button1Parameter._key = button;
    // Without the second button, the window has just the one whose key the caller passes.
    window._button2Parameter._enable = false;
    window._key_guide_type = KeyGuideType::PopupCancel;
    return window;
}

static void ShowRewards(const std::vector<Ref<ItemIcon>>& icons, const std::vector<ItemData>& rewards) {
    for (size_t i = 0; i < icons.size(); ++i) {
        // The number of icons is fixed by the window. With 5 icons and 3 rewards, the last 2 are
        // hidden; rewards beyond the last icon aren't shown.
        icons[i]->object().SetActive(i < rewards.size());
        if (i >= rewards.size()) continue;
        const auto& [type, id, count] = rewards[i];
        icons[i]->SetData(id, ItemType(type), count, false);
    }
}

// The pop-up with the player's result in the previous season

void EarnRewardsPopup::Initialize(const ClientAPI::IoTeamStruggleResult& result) {
    // This calls the overload of CommonWindow, which the using declaration in the header keeps
    // visible beside this one.
    Initialize(OnlyToClose("EARN_REWARD", "CLOSE"));
    const SeasonGrade grade = SeasonGrade::Of(result.point);
    _gradeIcon->sprite = grade.icon;
    _playerGrade->text = grade.gradeName;
    _playerRank->text = grade.rankName;
    ShowRewards(_rewards, result.rewardList);
    _noRewardLabel->SetActive(result.rewardList.empty());
    SetNewSeason(result);
}

void EarnRewardsPopup::SetNewSeason(const ClientAPI::IoTeamStruggleResult& result) {
    const auto master = MasterDataAccessor::instance();
    // Points below every grade count as the lowest grade, so the comparison below always has an id
    // for both seasons.
    const auto begins_in = [&](int point) {
        const auto grade = master->GetTeamStruggleGradeMasterData(point);
        return grade ? grade->gradeId : master->GetTeamStruggleGradeMasterDataLeastGrade()->gradeId;
    };
    const int point = GameDataAccessor::instance()->system->team_conflict_data.point;
    const int grade = begins_in(point);
    // The grade counts as kept if the points rose or both totals lie in the same grade. If grades
    // begin at 1000 and 2000, going from 2500 to 2100 keeps the grade, but going from 2500 to 1900
    // doesn't.
    const bool is_kept = result.point < point || grade == begins_in(result.point);
    const bool is_short = result.battleCount < EventTeamConflictMenu::NEED_MATCH_COUNT;
    _previousSeasonWarningLabel->object().SetActive(is_short);
    _previousSeasonWarningLabel->text =
        RewardText(is_kept ? "NOT_ENOUGH_BATTLE_IN_SEASON" : "FORCED_DEMOTION");
    // Converts a colour part from the range 0 to 1 into a byte for the hexadecimal tag: 1 gives
    // 255, written FF, and 0.5 gives 128, written 80. A part outside that range would break the
    // two-digit format.
    const auto part = [](float value) { return int(std::lround(value * 255)); };
    const std::string name =
        fmt::format("<color=#{:02X}{:02X}{:02X}>{}</color>", part(_redText.r), part(_redText.g),
                    part(_redText.b), SeasonGrade::WithId(grade).rankName);
    _bodyLabel->text = RewardText("NEW_SEASON_RESTART", TextArguments(TextVariables{{"grade", name}}));
}

void EarnRewardsPopup::FinishOpen() {
    CommonWindow::FinishOpen();
    IgnoreHastyPresses();
}

// The pop-up with the rewards of all grades

void EventTeamConflictRewardListScrollViewCell::Show(const int& grade) {
    const auto master = MasterDataAccessor::instance();
    const SeasonGrade look = SeasonGrade::WithId(grade);
    _gradeIcon->sprite = look.icon;
    _gradeName->text = look.rankName;
    const auto row = master->GetTeamStruggleGradeMasterDataByGradeId(grade);
    const auto next = master->GetTeamStruggleGradeMasterDataByGradeId(grade + 1);
    // The lowest grade begins at 0 points, so it is described by its upper limit instead. If the
    // next grade begins at 100, the text is 99 with "LESS"; that next grade shows 100 with "MORE".
    // This relies on the ids of neighbouring grades differing by 1.
    const bool is_lowest = row && next && row->gradePoint == 0;
    const int point = is_lowest ? next->gradePoint - 1 : row ? row->gradePoint : 0;
    _conditionsPoint->text =
        LocalizeManager::instance()->ToStringInteger(point) + RewardText(is_lowest ? "LESS" : "MORE");
    std::vector<ItemData> rewards;
    for (const auto& reward : master->GetTeamStruggleRewardMaster(grade))
        rewards.push_back({reward->itemType, reward->itemId, reward->itemNum});
    ShowRewards(_itemData, rewards);
    _noRewardText->SetActive(rewards.empty());
}

void EventTeamConflictRewardListPopup::Initialize(const WindowInitDataBase&) {
    CommonWindowInitData window = OnlyToClose("REWARD_LIST", "CANCEL");
    // Replaces the key guide that OnlyToClose has set, so this must come before the window is
    // initialized.
    window._key_guide_type = KeyGuideType::TeamConflictMenuCheckReward;
    Initialize(window);
    std::vector<int> grades = MasterDataAccessor::instance()->GetTeamStruggleGradeListData();
    // The master data lists the lowest grade first, but the list shows the highest at the top.
    std::ranges::reverse(grades);
    _rewardList->Set(std::move(grades));
}

void EventTeamConflictRewardListPopup::Open() {
    CommonWindow::Open();
    object().GetRequired<PageCursor>().MoveTo(_rewardList);
}

}
