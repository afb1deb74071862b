/*
 * Runs the daily quest menu: the carousel of open groups, the page with a group's difficulties,
 * and the actions on the selected difficulty. `_groupId` tells which of the two is in use: 0 means
 * the carousel, any other value the page of that group. Begin loads the data and may prepare a
 * group's page, which OnOpened then makes usable; later visits go through VisitGroup. Each action
 * runs through RunAndUpdate, and OnFrame reloads the data when the hour changes. Both end in
 * ShowChanges, which redraws whichever view is in use.
 */
#include "game/menus/daily/DailyQuestMenuScene.h"

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/field/main/MainUtility.h"
#include "game/menus/daily/DailyQuestBuyPopup.h"
#include "game/menus/daily/DailyQuestDifficultyDetails.h"
#include "game/menus/daily/DailyQuestDifficultyList.h"
#include "game/menus/daily/DailyQuestList.h"
#include "game/menus/daily/DailyQuestSkipPopup.h"
#include "game/menus/daily/SkipResultPopup.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/BackButton.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

using ClientAPI::GetUserInfoAPI;

static constexpr auto sprites = SpriteAtlasNameEnum::DailyQuestMenuSpriteAtlas;

// Returns the hours since 1970. The menu is updated when this number changes: quests open and close, and
// attempts are restored, only on the hour.
static int64_t ThisHour() { return GameNowMilliseconds() / (60 * 60 * 1000); }

static std::vector<DailyQuestListCellData> OpenGroups() {
    const auto master = MasterDataAccessor::instance();
    const int64_t now = GameNowMilliseconds();
    // A rate of 0 makes the tiles hide their campaign label.
    const int rate = master->IsDailyCampaign(now) ? DailyQuestCampaignMasterData::RATE : 0;
    std::vector<DailyQuestListCellData> groups;
    // Groups without quests are left out: their page would have no difficulty to select, and
    // GetSelected needs one.
    for (const auto& group : master->GetOpenDailyQuestGroupMaster(JapanTime(now)))
        if (!master->GetDailyQuestMasters(group->dailyQuestGroupId).empty()) groups.push_back({group, rate});
    return groups;
}

// Opening and navigation

void DailyQuestMenuScene::OnCreate() {
    const DailyQuestDifficultyDetails& details = *_dailyQuestDifficultyList->_details;
    // All three actions run exclusively on the difficulty page, not on this one, because that is
    // the page the player is using when the buttons are pressed.
    for (const auto& [button, step] : {std::pair(details._decideButton, &DailyQuestMenuScene::SelectParty),
                                       {details._skipButton, &DailyQuestMenuScene::Skip},
                                       {details._buybutton, &DailyQuestMenuScene::BuyTries}})
        button->AddClickEvent(
            {this,
             [this, step] { _dailyQuestDifficultyList->RunExclusive([&] { return RunAndUpdate(step); }); }});
}

Task<> DailyQuestMenuScene::Begin() {
    // The canvas stays off until everything below is loaded and filled in, so the player doesn't
    // see a half-built menu.
    SetCanvasEnabled(false);
    AndroidBackKeyManager::instance()->AddEvent({this, &DailyQuestMenuScene::KeepBackKey});
    for (const auto& tips : {_tipsButton, _dailyQuestDifficultyList->_tipsButton})
        tips->Initialize(TipsType::DailyQuestMenu,
                         [] { SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Close); });
    const auto parameter = MenuManager::instance()->GetSceneInitParameter<DailyQuestMenuSceneInitParameter>();
    PlayMusic("sv_bgm_daily_quest_01", "Sound/bgm_daily_quest_01");
    co_await Prepare(KeyGuideType::Content,
                     {"DailyQuestMenu", "Menu", "DailyQuestGroup", "DailyQuestGroupExplanation"},
                     "DAILY_QUEST_TITLE");
    co_await UIManager::instance()->LoadSpriteAtlas(sprites);
    // The hour is stored before the request. If it changes while the data is loading, OnFrame
    // notices the difference and loads again; stored afterwards, that change would be missed.
    _updatedHour = ThisHour();
    co_await UpdateQuests(GetUserInfoAPI::Quest);
    SaveDataManager::instance()->Save();
    // Without a parameter, `_dailyQuestId` keeps the value it had.
    if (parameter) _dailyQuestId = parameter->_lastDairyQuestId;
    const auto last = MasterDataAccessor::instance()->GetDailyQuestMaster(_dailyQuestId);
    _groupId = last ? last->dailyQuestGroupId : 0;

    ShowGroups();
    // If the player comes back from a quest, begin on the page of the quest's group.
    if (const auto group = Group()) {
        // The difficulty page isn't modal yet, so the parts it covers are hidden by hand.
        // VisitGroup shows them again when the player leaves the page.
        SetGroupsShown(false);
        co_await _dailyQuestDifficultyList->Show(group, _dailyQuestId);
    } else {
        // The group is unknown or has closed. The reset keeps OnOpened from visiting it, so the
        // menu begins with the carousel.
        _groupId = 0;
    }
    SetCanvasEnabled(true);
    Open();
}

void DailyQuestMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    _isOpen = true;
    // Begin has already filled the page, so `is_seen` is true and VisitGroup goes straight to
    // ShowModal.
    if (_groupId != 0) RunExclusive([this] { return VisitGroup(_groupId, true); });
    // Open the tips last, as the back key goes to the window that was opened last.
    UIManager::instance()->OpenTipsWindow(TipsType::DailyQuestMenu, true);
}

void DailyQuestMenuScene::SetupController(ControllerData& data) { _dailyQuestList->SetupController(data); }

void DailyQuestMenuScene::ShowGroups(int group_id) {
    const auto groups = OpenGroups();
    // The callback keeps its own copy of the groups shown, so an index from the carousel refers to
    // the same list even if a group closes before the press.
    const auto choose = [this, groups](int index) {
        RunExclusive([&] { return VisitGroup(groups.at(size_t(index))._masterData->dailyQuestGroupId); });
    };
    _dailyQuestList->SetData(groups, {this, choose}, group_id);
}

// Lasts for the whole visit: it waits until the player leaves the difficulty page, then returns to
// the carousel. If the group has closed since the carousel was drawn, the page isn't opened and
// the carousel is just refreshed.
Task<> DailyQuestMenuScene::VisitGroup(int group_id, bool is_seen) {
    _groupId = group_id;
    // Null if the group's quests are no longer available.
    const auto group = Group();
    if (!is_seen && group) co_await _dailyQuestDifficultyList->Show(group, _dailyQuestId);
    if (is_seen || group) co_await _dailyQuestDifficultyList->ShowModal(is_seen);
    // This must be reset before anything else redraws the menu, since ShowChanges and OnFrame
    // would otherwise still address the difficulty page.
    _groupId = 0;
    SetGroupsShown(true);
    // The group's id is passed on so that the carousel turns to the page of the group just left.
    ShowGroups(group_id);
}

void DailyQuestMenuScene::SetGroupsShown(bool is_shown) {
    for (const auto& part : _dailyQuestDifficultyList->_covered)
        part->SetActive(is_shown);
}

// Waits for OnOpened, as Begin does its own loading. The update runs on the page in use, so that
// it doesn't overlap with an action on that page.
void DailyQuestMenuScene::OnFrame() {
    if (!_isOpen || ThisHour() == _updatedHour) return;
    MenuPage& page = _groupId != 0 ? static_cast<MenuPage&>(*_dailyQuestDifficultyList) : *this;
    page.RunExclusive([this] { return Update(); });
}

Task<> DailyQuestMenuScene::Update() {
    _updatedHour = ThisHour();
    co_await UpdateQuests(GetUserInfoAPI::Quest);
    ShowChanges();
}

void DailyQuestMenuScene::ShowChanges() {
    if (_groupId == 0) return ShowGroups();
    // The selected quest's id is passed back in, so a refresh keeps the player's selection. If the
    // group has closed meanwhile, the page is left instead.
    if (const auto group = Group())
        _dailyQuestDifficultyList->SetData(
            *group, _dailyQuestDifficultyList->GetSelected()._masterData->dailyQuestId);
    else
        _dailyQuestDifficultyList->Leave();
}

// Undoes what Begin set up. The managers are checked for null because they may already be gone
// when the scene is removed.
void DailyQuestMenuScene::OnRemove() {
    MenuSceneBase::OnRemove();
    if (const auto keys = AndroidBackKeyManager::instance())
        keys->RemoveEvent({this, &DailyQuestMenuScene::KeepBackKey});
    if (const auto ui = UIManager::instance()) ui->UnLoadSpriteAtlas(sprites);
}

// Starting a quest, buying attempts, and skipping fights

Task<> DailyQuestMenuScene::RunAndUpdate(Task<> (DailyQuestMenuScene::*step)()) {
    // The steps read `_dailyQuestId`, so it must be set before they run. VisitGroup also uses it
    // later to select the same difficulty again.
    _dailyQuestId = _dailyQuestDifficultyList->GetSelected()._masterData->dailyQuestId;
    co_await (this->*step)();
    // Runs even if the step was cancelled or failed, as the step may have reloaded the data.
    ShowChanges();
}

Task<> DailyQuestMenuScene::SelectParty() {
    auto parameter = std::make_shared<PartyMenuSceneInitParameter>();
    parameter->sceneType = PartyMenuScene::SceneType::DailyQuest;
    parameter->value1 = _dailyQuestId;
    parameter->value2 = DailyQuestTries(*Group()).remaining;
    co_await ShowMenuOver(this, MenuScene::Party, parameter);
}

Task<> DailyQuestMenuScene::BuyTries() {
    const auto group = Group();
    const auto question = co_await CreatePopup<DailyQuestBuyPopup>(DailyQuestBuyPopup::address, _popups,
                                                                   DailyQuestTries(*group));
    const int count = co_await question->AskCount();
    if (count == 0) co_return;
    // The server restores the attempts on each new day. If the hour has changed while the popup was open, a
    // new day may have begun, so load the attempts again.
    if (ThisHour() != _updatedHour) co_await UpdateQuests(GetUserInfoAPI::Quest);
    // The tries may have changed while the popup was open. If the player asked for 3 and only 2
    // can be bought now, nothing is bought. `_updatedHour` is left alone, so OnFrame still does
    // its own update after a change of hour.
    if (count > DailyQuestTries(*group).buyable) co_return;
    auto api = std::make_shared<ClientAPI::DailyQuestRecoverAPI>();
    api->SetRequestParam(_groupId, count);
    if (!co_await SendRequest(api)) co_return;
    SaveDataManager::instance()->Save();
    // The tries are computed anew here, because those shown in the first popup date from before
    // the purchase.
    const DailyQuestBuyResultPopupInitData bought = {count, DailyQuestTries(*group)};
    const auto result =
        co_await CreatePopup<DailyQuestBuyResultPopup>(DailyQuestBuyResultPopup::address, _popups, bought);
    co_await result->Ask();
}

Task<> DailyQuestMenuScene::Skip() {
    // The count is read once, so the number the player confirms is the number sent to the server.
    const int count = _dailyQuestDifficultyList->_details->GetSkipCount();
    const DailyQuestSkipPopupInitData data = {
        SystemUtility::GetItemNum(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET),
        DailyQuestTries(*Group()).Skippable(), count};
    const auto question =
        co_await CreatePopup<DailyQuestSkipPopup>(DailyQuestSkipPopup::address, _popups, data);
    if (co_await question->Ask() != Choice::Ok) co_return;
    auto api = std::make_shared<ClientAPI::SkipDailyQuestAPI>();
    api->SetRequestParam(_dailyQuestId, 1, count);
    if (!co_await SendRequest(api)) co_return;

    MainUtility::UpdateParty();
    SaveDataManager::instance()->Save();
    SkipResultPopupInitData skipped;
    skipped.playerExp = api->response()->playerExp;
    // Each entry in the reply becomes one fight in the result popup, with the second part of its
    // data left empty.
    for (const auto& reward : api->response()->skipRewardList)
        skipped.fights.push_back({reward.addItemList, {}});
    const auto result = co_await CreatePopup<SkipResultPopup>(SkipResultPopup::address, _popups, skipped);
    co_await result->Ask();
}

// Returns false if the request failed, after reloading the data that an action may have changed.
// Callers can then simply stop, and RunAndUpdate shows the reloaded state.
Task<bool> DailyQuestMenuScene::SendRequest(ClientAPI::EndpointPtr api) {
    if (co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api)) co_return true;
    // The server may have carried out the request although its reply was lost, so load the data again.
    co_await UpdateQuests(GetUserInfoAPI::UserData | GetUserInfoAPI::Quest | GetUserInfoAPI::PossessionItem |
                          GetUserInfoAPI::Stone);
    co_return false;
}

// `parts` says what to load: flags of GetUserInfoAPI, joined with `|` to load several at once.
Task<> DailyQuestMenuScene::UpdateQuests(int parts) {
    auto api = std::make_shared<GetUserInfoAPI>();
    api->SetRequestUserData(parts);
    co_await ClientAPI::ClientAPIManager::instance()->SendRequired(this, api);
}

// Looks the group up again on each call and checks it against the current time in Japan, so a
// result kept across a wait may be out of date. Null means that the id is unknown or the group
// isn't open now.
MasterRow<DailyQuestGroupMasterData> DailyQuestMenuScene::Group() const {
    const auto group = MasterDataAccessor::instance()->GetDailyQuestGroupMaster(_groupId);
    return group && group->IsOpen(JapanNow()) ? group : nullptr;
}

}
