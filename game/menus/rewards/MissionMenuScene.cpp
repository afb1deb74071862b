/*
 * Shows missions in tabs and collects their rewards through server requests. Refresh replaces the
 * shared list `missions_`, and the display is then rebuilt from it and from `type_` and
 * `event_group_`, which choose the tab and the event. The event tab has two levels: a list of
 * events, then the missions of one event. Receiving rewards ends with another Refresh, so the
 * screen follows the server's state. Badges also depend on the time, so ShowMarks notes the next
 * deadline and OnFrame calls it again when that passes.
 */
#include "game/menus/rewards/MissionMenuScene.h"

#include "game/core/SoundManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/rewards/Receipt.h"
#include "game/platform/SystemAchievements.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/TimeLimitInfo.h"

namespace solvane {

// The largest number of missions that the server accepts in one request.
static constexpr size_t atOnce = 100;

Task<> MissionMenuScene::Begin() {
    PlayMusic("sv_bgm_mission", "Sound/bgm_mission");
    if (const auto parameter =
            MenuManager::instance()->GetSceneInitParameter<MissionMenuSceneInitParameter>())
        type_ = parameter->current_mission_type;
    // Starts with an empty list, because Refresh reads `missions_` even when its request fails.
    missions_ = std::make_shared<ClientAPI::ResponceMissionListData>();
    co_await Prepare(KeyGuideType::Mission,
                     {"MissionMenu", "MissionName", "MissionGroupName", "HonourName", "ItemName", "PieceName",
                      "Equip_Name", "StyleName"},
                     "MISSION");
    tab_bar->SetTextList({Text("DAILY"), Text("MAIN"), Text("TITLE"), Text("EVENT")});
    // The tab number is the position in `tabs`, not the enum value: Title has the value 4 but is
    // tab 2.
    tab_bar->Select(int(std::ranges::find(tabs, type_) - tabs));
    tab_bar->SetCallback({this, [this](int tab) { SwitchList(tabs[tab]); }});
    mission_list->chosen = {this, [this](const MissionListScrollItemData& row) {
                                RunExclusive(
                                    [&] { return Receive({row.response_mission_data.challengeId}); });
                            }};
    mission_list->cursorMoved = {this, [this](const auto&) { BindChase(); }};
    // Choosing an event stays on the Limited type and sets its group id, which makes
    // IsShowingEvents false and brings up the mission list.
    event_mission_list->chosen = {
        this, [this](const EventMissionListScrollItemData& row) {
            SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Decide);
            SwitchList(MissionType::Limited, row.mission_group_master_data.challengeGroupId);
        }};
    mission_menu_button->AddClickEvent({this, &MissionMenuScene::ReceiveAll});
    // Fills the lists before the menu opens.
    co_await Refresh();
    Open();
}

void MissionMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    RunExclusive([this] { return TellExpired(); });
}

void MissionMenuScene::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    // ShowTab hides the tab bar while the missions of one event are shown, so its controls aren't
    // bound then either.
    if (event_group_ == 0) data.SetTabs(tab_bar);
    // The list of events has neither the button for all rewards nor a mission to track, so the
    // remaining bindings are left out.
    if (IsShowingEvents()) return data.ChangeKeyGuide(KeyGuideType::MissionEvent);
    data.SetUICommonButton(Type::RightStickPress, mission_menu_button);
    // Kept so that BindChase can change the binding whenever the cursor moves. The weak pointer
    // doesn't prolong the life of the controls.
    controls_ = data.weak_from_this();
    BindChase();
}

// Binds the key that tracks the selected mission. In free mode, the HUD shows the tracked mission. If the
// mission can't be tracked, the hint for the key is hidden.
void MissionMenuScene::BindChase() {
    // There may be no controls yet, for example when Begin fills the list. SetupController calls
    // this method again once they exist.
    const auto controls = controls_.lock();
    if (!controls) return;
    const auto* row = mission_list->Current();
    // Captures the id by value, because the row belongs to the list and can be replaced before the
    // key is pressed. The 0 for a missing row is never used, since no action is bound then.
    const auto chase = [this, id = row ? row->mission_master_data.challengeId : 0] {
        MissionListScrollViewCell::Chase(id, *mission_list);
    };
    controls->SetUICommonAction(ControllerData::UICommonType::West,
                                row && row->IsChasable() ? Callback<>(this, chase) : Callback<>());
    if (controls->IsOn()) controls->RefreshKeyGuide();
}

// Leads from the missions of an event back to the list of events, and from the other lists out of the menu.
void MissionMenuScene::GoBack() {
    if (event_group_ == 0) return MenuSceneBase::GoBack();
    SwitchList(MissionType::Limited);
}

// Requests to the server

Task<> MissionMenuScene::Refresh() {
    // If the request fails, the previous list stays and is drawn again below, with the event tab
    // checked against the current time.
    if (const auto missions = co_await Fetch<ClientAPI::MissionListAPI>(int(MissionType::All))) {
        missions_ = missions;
        PlatformAchivements achievements;
        // Reports every cleared mission in the list, whether or not its reward has been received.
        // This happens on each successful refresh, so the same mission is reported repeatedly.
        const auto report = [&](const std::vector<ClientAPI::MissionData>& list) {
            for (const auto& mission : list)
                if (mission.clearStatus != 0) achievements.ClearMission(mission.challengeId);
        };
        for (const auto* list :
             {&missions->dailyChallengeList, &missions->mainChallengeList, &missions->titleChallengeList})
            report(*list);
        for (const auto& group : missions->eventChallengeList)
            report(group.challengeList);
    }
    const int64_t now = GameNowMilliseconds();
    // An event counts as open strictly between its two dates. Events that the master data doesn't
    // know don't count.
    const auto is_open = [&](const ClientAPI::EventMissionData& entry) {
        const auto group =
            MasterDataAccessor::instance()->GetChallengeGroupMasterData(entry.challengeGroupId);
        return group && group->GetOpenDateEpoch() < now && now < group->GetCloseDateEpoch();
    };
    // The event tab is active only while at least one event is open.
    tab_bar->SetActive(int(std::ranges::find(tabs, MissionType::Limited) - tabs),
                       std::ranges::any_of(missions_->eventChallengeList, is_open));
    // Passes the current selection back in, so a refresh keeps the player within the same tab or
    // event.
    ShowTab(type_, event_group_);
}

Task<> MissionMenuScene::TellExpired() {
    // Takes the list and leaves an empty one before the pop-up is awaited, so the same missions
    // aren't announced twice.
    auto expired = std::exchange(GameDataAccessor::instance()->temp->expired_missions, {});
    if (!expired.empty()) co_await ShowExpired(_popups, std::move(expired));
}

// Sends the ids in rounds and adds up the rewards, so that the player sees a single receipt at the
// end. If mission 5 opens missions 6 and 7, and only 6 is cleared and belongs to the visible list,
// then with `takesNext` the second round sends just 6.
Task<> MissionMenuScene::Receive(std::vector<int> missionIds, bool takesNext) {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Decide);
    ClientAPI::IoItemResult received;
    std::optional<ExpGain> exp;
    while (!missionIds.empty()) {
        // Empties `missionIds` while sending it, so that it then collects only the next round. The
        // loop ends when nothing was added.
        const auto reply = co_await Change<ClientAPI::MissionGetAPI>(std::exchange(missionIds, {}));
        // A failure ends the rounds, but the rewards of earlier rounds are still shown below.
        if (!reply) break;
        // A copy, because the experience amount is changed before it is added. With a total of 100
        // before and 150 after, the item shows 50.
        ClientAPI::IoItemResult reward = reply->rewardList;
        // The server sends experience as the new total, not as the gain.
        for (auto& item : reward.addItemList)
            if (ItemType(item.itemType) == ItemType::PlayerExperience)
                item.itemNum = reply->playerExp.after - reply->playerExp.before;
        received.Add(reward);
        // Keeps the start of the first round and the end of the last: 100 to 150 followed by 150
        // to 180 becomes 100 to 180.
        exp = {exp ? exp->before : reply->playerExp.before, reply->playerExp.after};
        if (!takesNext) break;
        for (const ClientAPI::MissionData& opened : reply->newChallengeList)
            if (opened.clearStatus == 1 && BelongsHere(opened)) missionIds.push_back(opened.challengeId);
    }
    // `exp` is empty if no request succeeded, and then there is nothing to show.
    if (exp) co_await ShowReceipt(_popups, std::move(received), *exp);
    QueueBackPresses();
    co_await Refresh();
    co_await TellExpired();
}

void MissionMenuScene::ReceiveAll() {
    // Collects ids in display order up to the server's limit. Of 130 receivable rows, the first
    // 100 are sent and the others have to wait for another press.
    std::vector<int> ids;
    for (const auto& row : mission_list->Items())
        if (row.IsReceivable() && ids.size() < atOnce) ids.push_back(row.response_mission_data.challengeId);
    if (!ids.empty()) RunExclusive([&] { return Receive(ids, true); });
}

// Judges a newly opened mission by the master data, since it isn't in `missions_` yet. A mission
// whose row or group is unknown doesn't belong to the list. The event is compared only while the
// missions of one event are shown.
bool MissionMenuScene::BelongsHere(const ClientAPI::MissionData& mission) const {
    const auto master = MasterDataAccessor::instance();
    const auto row = master->GetChallengeMasterData(mission.challengeId);
    const auto group = row ? master->GetChallengeGroupMasterData(row->challengeGroupId) : nullptr;
    return group && MissionType(group->challengeType) == type_ &&
           (event_group_ == 0 || group->challengeGroupId == event_group_);
}

// Showing the missions of a tab

void MissionMenuScene::SwitchList(MissionType type, int eventGroup) {
    // Must come first: it sets `type_` and `event_group_`, which SetupController and
    // IsShowingEvents read.
    ShowTab(type, eventGroup);
    SetController();
    object().GetRequired<PageCursor>().MoveTo(IsShowingEvents() ? Ref<Control>(event_mission_list)
                                                                : mission_list);
}

void MissionMenuScene::ShowTab(MissionType type, int eventGroup) {
    // Both fields have to be set before anything else here, because IsShowingEvents, Missions and
    // ShowMarks depend on them.
    type_ = type;
    event_group_ = eventGroup;
    const bool is_event = event_group_ != 0, shows_events = IsShowingEvents();
    tab_bar->object().SetActive(!is_event);
    event_name->object().SetActive(is_event);
    period->object().SetActive(is_event);
    mission_menu_button->object().SetActive(!shows_events);
    mission_list->object().SetActive(!shows_events);
    event_mission_list->object().SetActive(shows_events);
    shows_events ? ShowEvents() : ShowMissions();
    ShowMarks();
}

// The result refers into `missions_`, so it mustn't be kept across a Refresh, which replaces that
// object. For events, it is the list of the group `event_group_`.
const std::vector<ClientAPI::MissionData>& MissionMenuScene::Missions(MissionType type) const {
    if (type == MissionType::Daily) return missions_->dailyChallengeList;
    if (type == MissionType::Main) return missions_->mainChallengeList;
    if (type == MissionType::Title) return missions_->titleChallengeList;
    const auto& groups = missions_->eventChallengeList;
    const auto group =
        std::ranges::find(groups, event_group_, &ClientAPI::EventMissionData::challengeGroupId);
    // Static, so that the returned reference stays valid when no event matches, as when the server
    // no longer lists the event.
    static const std::vector<ClientAPI::MissionData> none;
    return group == groups.end() ? none : group->challengeList;
}

void MissionMenuScene::ShowMissions() {
    const auto master = MasterDataAccessor::instance();
    std::vector<MissionListScrollItemData> rows;
    for (const ClientAPI::MissionData& mission : Missions(type_)) {
        const auto known = master->GetChallengeMasterData(mission.challengeId);
        // A mission missing from the master data is still listed, with default values.
        const ChallengeMasterData row = known ? *known : ChallengeMasterData();
        rows.push_back({row, mission, CloseTime(row)});
    }
    // False sorts before true, so receivable missions come first, then unfinished ones, then
    // received ones. A receivable mission with display order 5 thus precedes an unfinished one
    // with order 2. The id settles equal orders.
    std::ranges::stable_sort(rows, {}, [](const MissionListScrollItemData& row) {
        return std::tuple(!row.IsReceivable(), row.IsReceived(), row.mission_master_data.displayOrder,
                          row.mission_master_data.challengeId);
    });
    mission_list->Set(std::move(rows));
    // Missions with a reward to receive are at the top, so move the cursor there.
    mission_list->MoveCursor(0);
    BindChase();
    if (event_group_ == 0) return;
    // The group must exist here. Its id comes from a row of ShowEvents, which leaves out unknown
    // groups.
    const auto group = master->GetChallengeGroupMasterData(event_group_);
    event_name->text = LocalizeManager::instance()->GetLocalizedString("MissionGroupName", group->nameId);
    period->text = PeriodText(*group);
}

void MissionMenuScene::ShowEvents() {
    std::vector<EventMissionListScrollItemData> rows;
    for (const ClientAPI::EventMissionData& entry : missions_->eventChallengeList) {
        const auto group =
            MasterDataAccessor::instance()->GetChallengeGroupMasterData(entry.challengeGroupId);
        if (!group) {
            log::Error("mission_group_data_list not missionGroupId:{0}", entry.challengeGroupId);
            continue;
        }
        // True if no mission is left uncleared, which includes an event without missions.
        const bool is_all_clear = std::ranges::none_of(
            entry.challengeList, [](const auto& mission) { return mission.clearStatus == 0; });
        rows.push_back({*group, HasReward(entry.challengeList), is_all_clear});
    }
    event_mission_list->Set(std::move(rows));
}

// Deadlines

int64_t MissionMenuScene::CloseTime(const ChallengeMasterData& mission) const {
    // Daily missions end with the mission day of the server's timestamp, whatever the closing date
    // of their group. Without a group there is no real deadline, so a date in the placeholder year
    // is returned.
    const auto group = MasterDataAccessor::instance()->GetChallengeGroupMasterData(mission.challengeGroupId);
    if (!group) return FromJapanTime({TimeLimitInfo::InvalidYear, 1, 1});
    return MissionType(group->challengeType) == MissionType::Daily
               ? SystemUtility::EndOfMissionDay(missions_->timestamp)
               : group->GetCloseDateEpoch();
}

// A reward waits if the mission is cleared, not yet received and before its deadline. A mission
// without a master data row is treated as having no deadline.
bool MissionMenuScene::HasReward(const std::vector<ClientAPI::MissionData>& missions) const {
    const int64_t now = GameNowMilliseconds();
    return std::ranges::any_of(missions, [&](const ClientAPI::MissionData& mission) {
        if (mission.clearStatus != 1 || mission.receiveStatus == 1) return false;
        const auto row = MasterDataAccessor::instance()->GetChallengeMasterData(mission.challengeId);
        return !row || now < CloseTime(*row);
    });
}

// Works from the loaded list and the clock without asking the server, so OnFrame can call it at
// any time once `missions_` is set.
void MissionMenuScene::ShowMarks() {
    // Events that aren't in the master data aren't listed, so they need no badge.
    const auto waits = [this](const ClientAPI::EventMissionData& group) {
        return MasterDataAccessor::instance()->GetChallengeGroupMasterData(group.challengeGroupId) &&
               HasReward(group.challengeList);
    };
    for (size_t tab = 0; tab < std::size(tabs); ++tab) {
        // Missions(Limited) covers just the selected event, so the badge of the event tab checks
        // every group instead.
        const BadgeData badge{._active = tabs[tab] == MissionType::Limited
                                             ? std::ranges::any_of(missions_->eventChallengeList, waits)
                                             : HasReward(Missions(tabs[tab]))};
        tab_bar->SetBadge(int(tab), &badge);
    }
    mission_menu_button->interactable = !IsShowingEvents() && HasReward(Missions(type_));

    const int64_t now = GameNowMilliseconds();
    // This value means that no deadline lies ahead, so OnFrame has nothing to do.
    next_deadline_ = std::numeric_limits<int64_t>::max();
    // Skips past deadlines, which would otherwise make OnFrame update the badges every frame. At
    // time 1000, the deadlines 900, 1500 and 1200 give 1200.
    const auto add = [&](int64_t deadline) {
        if (deadline > now) next_deadline_ = std::min(next_deadline_, deadline);
    };
    add(SystemUtility::EndOfMissionDay(missions_->timestamp));
    for (const auto& group : MasterDataAccessor::instance()->GetChallengeGroupMaster())
        add(group.GetCloseDateEpoch());
}

void MissionMenuScene::OnFrame() {
    // `missions_` is null until Begin creates it. The comparison includes the deadline itself,
    // matching HasReward, which no longer counts a mission at that moment.
    if (missions_ && GameNowMilliseconds() >= next_deadline_) ShowMarks();
}

}
