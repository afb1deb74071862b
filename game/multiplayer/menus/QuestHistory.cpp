/*
 * Shows past co-op battles and, for a chosen one, its players. The list page loads the battles of
 * a quest group and passes the chosen battle's key to the member page, which loads the team, draws
 * it and handles friend requests and profiles. Both pages keep the id they were opened with,
 * because they load again after a page opened from them has closed. A member's place in
 * `member_history_list` is also the index of its item on the page.
 */
#include "game/multiplayer/menus/QuestHistory.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/multiplayer/menus/MultiplayFriendUserInfoPopup.h"
#include "game/multiplayer/menus/MultiplayUserIcon.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/TitleIcon.h"

namespace solvane {

// The quest history: a list of past battles

std::string MultiplayQuestHistoryItem::GetClearTimeText(bool clear, int seconds) {
    // Minutes aren't split into hours: 125 seconds give "02:05" and 3725 seconds give "62:05". The
    // time of a lost battle is ignored.
    return clear ? fmt::format("{:02}:{:02}", seconds / 60, seconds % 60)
                 : NetworkUtility::GetLocalizeText("TIMEOVER");
}

std::string MultiplayQuestHistoryItem::GetBeforeTimeText(int64_t date) {
    // A date in the future, for example because of differing clocks, counts as 0 seconds ago.
    // Otherwise the largest unit that fits is used, rounded down: 7,260,000 ms are 7260 seconds,
    // less than a day, and 7260 / 3600 gives 2 hours.
    const int64_t seconds = std::max<int64_t>(SystemUtility::GetUnixTime() - date, 0) / 1000;
    for (const auto& [unit, key] : {std::pair(24 * 60 * 60, "DAYS"), {60 * 60, "HOURS"}, {60, "MINUTES"}})
        if (seconds >= unit) return std::to_string(seconds / unit) + NetworkUtility::GetLocalizeText(key);
    return std::to_string(seconds) + NetworkUtility::GetLocalizeText("SECONDS");
}

void MultiplayQuestHistoryItem::Show(const CoopQuestHistory& play) {
    const auto master = MasterDataAccessor::instance();
    const char* result = play.clear ? "Multiplay_Logo_Win" : "Multiplay_Logo_Lose";
    ShowPicture(resultRequest_, result, result_logo).Forget();
    // Lost battles have no rank.
    const std::string rank = play.rank > 0 ? master->GetRankIconAddresableName(play.rank) : "";
    ShowPicture(rankRequest_, rank, evaluation_icon).Forget();
    clear_time_text->text = GetClearTimeText(play.clear, play.clearTime);
    before_time_text->text = GetBeforeTimeText(play.clearDate);
    const auto quest = master->GetMultiCoopQuestMasterData(play.questId);
    // A battle whose quest is no longer in the master data stays in the list, with an empty name.
    difficulty_text->text =
        quest ? LocalizeManager::instance()->GetLocalizedString("MultiplayQuestName", quest->name) : "";
}

void MultiPlayUIQuestHistoryPopUp::OnCreate() {
    _scrollView->chosen = {this, [this](const CoopQuestHistory& play) {
                               RunExclusive([&] { return ShowMembers(play.coopKey); });
                           }};
}

Task<> MultiPlayUIQuestHistoryPopUp::Open(int quest_group_id) {
    quest_group_id_ = quest_group_id;
    co_await Prepare(KeyGuideType::MultiPlayPopup, {"Multiplay", "MultiplayQuestName"},
                     "LABEL_QUEST_HISTORY");
    if (co_await Load()) co_await ShowModal();
}

Task<bool> MultiPlayUIQuestHistoryPopUp::Load() {
    const auto history = co_await Fetch<ClientAPI::MultiCoopQuestHistoryApi>(quest_group_id_);
    if (!history) co_return false;
    // Empty the list first, so that it scrolls back to its top.
    _scrollView->Set({});
    _scrollView->Set(history->coopQuestHistoryList);
    co_return true;
}

Task<> MultiPlayUIQuestHistoryPopUp::ShowMembers(std::string coop_key) {
    // If the members can't be loaded, their page was never shown, so the list stays as it is.
    if (!co_await _members->Open(std::move(coop_key))) co_return;
    QueueBackPresses();
    co_await Load();
}

// The members of a battle

void MultiplayMemberHistoryItem::Open(const Member& member, bool is_leader) {
    name_text->text = member.userName;
    member_combat_power_text->text = LocalizeManager::instance()->ToStringInteger(member.combatPower);
    title_icon->SetData(member.titleId);
    user_icon->SetUserInfo(member.styleId, is_leader);
    SetFollowButtonInfo(member);
}

void MultiplayMemberHistoryItem::SetFollowButtonInfo(const Member& member) {
    const auto status = CoopMemberFriendStatus(member.friendStatus);
    const bool is_own = member.userId == GameDataAccessor::instance()->system->user.user_id;
    // The player's own entry offers neither a profile nor a request. A blocked player keeps the
    // profile button but loses the follow button, and for a friend that button is only a label, as
    // it can't be pressed.
    _button->SetEnabled(!is_own);
    follow_button->object().SetActive(!is_own && status != CoopMemberFriendStatus::BLOCK);
    follow_button->interactable = status != CoopMemberFriendStatus::FRIEND;
    const char* label = status == CoopMemberFriendStatus::APPLYING           ? "REQUEST"
                        : status == CoopMemberFriendStatus::APPROVAL_PENDING ? "APPROVAL"
                        : status == CoopMemberFriendStatus::FRIEND           ? "FRIEND"
                                                                             : "FRIEND_REQUEST";
    button_label->text = LocalizeManager::instance()->GetLocalizedString(LocalizeManager::FriendMenu, label);
}

void MultiPlayUIMemberHistoryPopUp::OnCreate() {
    for (size_t i = 0; i < member_history_items.size(); ++i) {
        const MultiplayMemberHistoryItem& item = *member_history_items[i];
        // `i` is captured by value, because the loop has ended when a click comes. The member is
        // looked up at the click, so the handlers remain valid after the list is loaded again.
        item.follow_button->AddClickEvent({this, [this, i] { RunExclusive([&] { return Follow(i); }); }});
        item._button->AddClickEvent({this, [this, i] { RunExclusive([&] { return ShowProfile(i); }); }});
    }
}

Task<bool> MultiPlayUIMemberHistoryPopUp::Open(std::string coop_key) {
    select_coop_key = std::move(coop_key);
    co_await Prepare(KeyGuideType::MultiPlayPopup, {"Multiplay", LocalizeManager::FriendMenu},
                     "LABEL_MEMBER_HISTORY");
    if (!co_await Load()) co_return false;
    co_await ShowModal();
    co_return true;
}

Task<bool> MultiPlayUIMemberHistoryPopUp::Load() {
    const auto team = co_await Fetch<ClientAPI::MultiCoopMemberHistoryApi>(select_coop_key);
    if (!team) co_return false;
    member_history_list = {team->hostUser};
    // A guest without a user id is an empty place. Skipping it closes the gap: if only the second
    // guest exists, that guest gets index 1, right after the host.
    for (const auto& guest : {team->tgt1User, team->tgt2User})
        if (!guest.userId.empty()) member_history_list.push_back(guest);
    ShowMembers();
    co_return true;
}

void MultiPlayUIMemberHistoryPopUp::ShowMembers() {
    int power = 0;
    for (size_t i = 0; i < member_history_items.size(); ++i) {
        const bool is_there = i < member_history_list.size();
        member_history_items[i]->object().SetActive(is_there);
        if (!is_there) continue;
        // Index 0 is the leader because Load puts the host first. The total covers the members
        // shown: with 12000 and 9500 it is 21500, and a third item is hidden.
        member_history_items[i]->Open(member_history_list[i], i == 0);
        power += member_history_list[i].combatPower;
    }
    total_combat_power_text->text = LocalizeManager::instance()->ToStringInteger(power);
}

Task<> MultiPlayUIMemberHistoryPopUp::Follow(size_t place) {
    const FriendStep step =
        FriendStep::RequestStep(CoopMemberFriendStatus(member_history_list.at(place).friendStatus));
    if (!co_await step.send(member_history_list.at(place).friendCode)) co_return;
    // Reached only if the request succeeded. The new status is entered here and drawn again
    // without another fetch.
    member_history_list.at(place).friendStatus = int(step.after);
    ShowMembers();
}

Task<> MultiPlayUIMemberHistoryPopUp::ShowProfile(size_t place) {
    const auto& member = member_history_list.at(place);
    co_await ShowCoopMember(_popups, member.userId, member.combatPower);
    // The friend status may have changed in the profile. If loading fails, the old members stay on
    // the page.
    co_await Load();
}

}
