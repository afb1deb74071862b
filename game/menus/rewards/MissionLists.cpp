/*
 * Fills the cells of the mission list and of the event list from their items. Show sets each part
 * both ways, visible or hidden, so nothing of an earlier item remains when a cell gets another
 * one. When the time of an item runs out, its cell takes back the badge by itself, without a new
 * Show. The tracked mission is stored outside the cells, so a change needs a refresh of the list.
 */
#include "game/menus/rewards/MissionLists.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/free/FreeChallengeList.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/TimeLimitInfo.h"
#include "game/ui/TitleIcon.h"

namespace solvane {

static std::string MissionText(const char* key) {
    return LocalizeManager::instance()->GetLocalizedString("MissionMenu", key);
}

// Returns an empty text if either date can't be read. The dates are in Japan time: 15:00 there
// appears as 06:00 on a device set to UTC.
std::string PeriodText(const ChallengeGroupMasterData& group) {
    const auto open = ReadDate(group.openDate), close = ReadDate(group.closeDate);
    if (!open || !close) return "";
    const auto text = [](DateTime time) {
        return SystemUtility::ConvertJapanTimeToLocalTime(time).Format("yyyy/MM/dd HH:mm");
    };
    return fmt::format("{} ～ {}", text(*open), text(*close));
}

void MissionListScrollViewCell::OnCreate() {
    // Registered once for each cell. The handler reads mission_ at the click, so it gets the
    // mission shown last. The cell must lie inside a list, as the result of the search is used
    // without a check.
    chase_button->AddClickEvent({this, [this] { Chase(mission_, *object().GetInParents<ItemListBase>()); }});
}

void MissionListScrollViewCell::Chase(int missionId, ItemListBase& list) {
    FreeChallengeList::Choose(missionId);
    // Refreshes the whole list, not just one cell, because the button of the mission tracked
    // before must become usable again.
    list.Refresh();
}

void MissionListScrollViewCell::Show(const MissionListScrollItemData& item) {
    const ChallengeMasterData& mission = item.mission_master_data;
    const ClientAPI::MissionData& state = item.response_mission_data;
    mission_ = mission.challengeId;
    mission_text->text = LocalizeManager::OneLine(
        LocalizeManager::instance()->GetLocalizedString("MissionName", mission.nameId));
    const int needed = mission.conditionsRequiredNum;
    progress_text->text = fmt::format("{} / {}", state.progress, needed);
    // 3 of 4 gives 0.75. If nothing is required, the bar is full, which also avoids a division by
    // zero.
    progress_bar_image->fillAmount = needed > 0 ? float(state.progress) / float(needed) : 1;
    const bool is_clear = state.clearStatus == 1;
    progress_bar_image->color = is_clear ? _clear_color : _open_color;

    // The button follows IsReceivable, but its label only IsReceived. So an uncleared mission
    // shows RECEIVE on a disabled button.
    _button->interactable = item.IsReceivable();
    select_button_label->text = MissionText(item.IsReceived() ? "RECEIVED" : "RECEIVE");
    badge_image->object().SetActive(item.IsReceivable());
    check_image->object().SetActive(item.IsReceived());
    chase_button->object().SetActive(item.IsChasable());
    // Only one id is stored, so at most one mission is tracked. Its button stays visible but is
    // disabled, as there is nothing left to choose.
    const bool is_chased =
        GameDataAccessor::instance()->system->free_mode_display_challenge == mission.challengeId;
    chase_button->interactable = !is_chased;
    chase_button_label->text = MissionText(is_chased ? "CHASED" : "CHASE");
    ShowRewards(mission.challengeId);
    ShowTime(item);
}

void MissionListScrollViewCell::ShowTime(const MissionListScrollItemData& item) {
    time_limit_info->AddFinishedTimerEvent({this, &MissionListScrollViewCell::OnTimeOver});
    time_limit_info->object().SetActive(!item.IsReceived());
    // A received mission needs no timer, so SetupTimer isn't even called for it. For the others,
    // the timer is hidden again if SetupTimer returns false.
    if (!item.IsReceived() && !time_limit_info->SetupTimer(item.close_time, GameNowMilliseconds()))
        time_limit_info->object().SetActive(false);
}

// Runs while the list is open. The reward can no longer be received, but the text, progress and
// icons stay as they are.
void MissionListScrollViewCell::OnTimeOver() {
    _button->interactable = false;
    badge_image->object().SetActive(false);
}

void MissionListScrollViewCell::ShowRewards(int missionId) {
    const auto rewards = MasterDataAccessor::instance()->GetChallengeRewardMasterDataList(missionId);
    // One title among the rewards is enough to hide all item icons, even if there are other
    // rewards beside it. Only the first title is shown.
    const auto title = std::ranges::find_if(
        rewards, [](const auto& reward) { return ItemType(reward->itemType) == ItemType::Title; });
    const bool has_title = title != rewards.end();
    title_icon->object().SetActive(has_title);
    if (has_title) title_icon->SetData((*title)->itemId);
    // Goes through the icons, so that unused ones are hidden. With 3 icons and 2 rewards the third
    // icon is hidden, and rewards beyond the number of icons aren't shown.
    for (size_t i = 0; i < item_icon_list.size(); ++i) {
        const bool is_there = !has_title && i < rewards.size();
        item_icon_list[i]->object().SetActive(is_there);
        if (is_there)
            item_icon_list[i]->SetData(rewards[i]->itemId, ItemType(rewards[i]->itemType),
                                       rewards[i]->itemNum, false);
    }
}

void EventMissionListScrollViewCell::Show(const EventMissionListScrollItemData& item) {
    const ChallengeGroupMasterData& group = item.mission_group_master_data;
    title_text->text = LocalizeManager::instance()->GetLocalizedString("MissionGroupName", group.nameId);
    period_text->text = PeriodText(group);
    badge_image->object().SetActive(item.badge_actieve);
    clear_image->object().SetActive(item.all_clear);
    // Only the badge goes when the group closes. The title, period and banner stay.
    time_limit_info->AddFinishedTimerEvent({this, [this] { badge_image->object().SetActive(false); }});
    // An earlier item may have hidden the timer, so it is switched on before each setup.
    time_limit_info->object().SetActive(true);
    if (!time_limit_info->SetupTimer(group.GetCloseDateEpoch(), GameNowMilliseconds()))
        time_limit_info->object().SetActive(false);
    // Not awaited, so the rest of the cell is visible while the banner still loads.
    ShowPicture(bannerRequest_, group.bannerImageId, eventBanner).Forget();
}

}
