#include "game/menus/daily/DailyQuestMenuScene.h"

#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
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
#include "game/platform/OwnedThings.h"
#include "game/ui/BackButton.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

using ClientAPI::GetUserInfoAPI;

static constexpr const char* music = "Sound/bgm_daily_quest_01";
static constexpr auto sprites = SpriteAtlasNameEnum::DailyQuestMenuSpriteAtlas;

// Groups open and close, and tries come back, on the hour.
static int64_t ThisHour() { return GameNowMilliseconds() / (60 * 60 * 1000); }

static std::vector<DailyQuestListCellData> OpenGroups() {
    const auto master = MasterDataAccessor::instance();
    const int64_t now = GameNowMilliseconds();
    const int rate = master->IsDailyCampaign(now) ? DailyQuestCampaignMasterData::RATE : 0;
    std::vector<DailyQuestListCellData> groups;
    for (const auto& group : master->GetOpenDailyQuestGroupMaster(JapanTime(now)))
        if (!master->GetDailyQuestMasters(group->dailyQuestGroupId).empty()) groups.push_back({group, rate});
    return groups;
}

// The way through the menu

Task<> DailyQuestMenuScene::Begin() {
    SetCanvasEnabled(false);
    // It stays as long as the menu does, so that the key never reaches the screen below.
    AndroidBackKeyManager::instance()->AddEvent({this, &DailyQuestMenuScene::OnClickBackButton});
    _backButton->SetCallback({this, &DailyQuestMenuScene::OnClickBackButton});
    _tipsButton->Initialize(TipsType::DailyQuestMenu, [] {
        SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Close);
    });
    const auto parameter = MenuManager::instance()->GetSceneInitParameter<DailyQuestMenuSceneInitParameter>();
    co_await Load();
    co_await UpdateQuests(GetUserInfoAPI::Quest);
    SaveDataManager::instance()->Save();
    if (parameter) _dailyQuestId = parameter->_lastDairyQuestId;
    const auto last = MasterDataAccessor::instance()->GetDailyQuestMaster(_dailyQuestId);
    _groupId = last ? last->dailyQuestGroupId : 0;

    SetCanvasEnabled(true);
    UIManager::instance()->OpenTipsWindow(TipsType::DailyQuestMenu, true);
    Open();
    while (co_await SelectQuest())
        while (co_await SelectDifficulty()) {
        }
    Close();
}

Task<> DailyQuestMenuScene::Load() {
    const auto sound = SoundManager::instance();
    sound->LoadCRI(music);
    sound->PlayStreamCRI("sv_bgm_daily_quest_01", music, true, true, 1);
    const auto texts = LocalizeManager::instance();
    for (const char* table : {"Menu", "DailyQuestMenu", "DailyQuestGroup", "DailyQuestGroupExplanation"})
        co_await texts->LoadStringTableAsync(table);
    co_await UIManager::instance()->LoadSpriteAtlas(sprites);
}

Task<bool> DailyQuestMenuScene::SelectQuest() {
    while (!Group()) {
        const auto groups = OpenGroups();
        const auto choose = [this, groups](int index) {
            _groupId = groups.at(size_t(index))._masterData->dailyQuestGroupId;
            Send(StateEvent::Next);
        };
        _dailyQuestList->Open(GetDailyQuestText("DAILY_QUEST_TITLE"));
        _dailyQuestList->SetData(groups, {this, choose});
        const StateEvent event = co_await NextEvent();
        _dailyQuestList->Close();
        if (event == StateEvent::Back) co_return false;
        if (event == StateEvent::Update) co_await UpdateQuests(GetUserInfoAPI::Quest);
    }
    co_return true;
}

Task<bool> DailyQuestMenuScene::SelectDifficulty() {
    const auto group = Group();
    // It may have closed meanwhile.
    if (!group) co_return false;
    _dailyQuestDifficultyList->Open(GetDailyQuestGroupName(*group));
    _dailyQuestDifficultyList->SetData(*group, _dailyQuestId);
    const StateEvent event = co_await NextEvent();
    _dailyQuestId = _dailyQuestDifficultyList->GetSelected()._masterData->dailyQuestId;
    const int skip_count = _dailyQuestDifficultyList->_details->GetSkipCount();
    _dailyQuestDifficultyList->Close();
    // However that ends, the player is here again.
    const Task<> done = Do(event, skip_count);
    co_await Until([this, done] { return IsDestroyed() || done.IsDone(); });
    if (IsDestroyed()) throw Cancelled();
    co_return _groupId != 0;
}

Task<> DailyQuestMenuScene::Do(StateEvent event, int skip_count) {
    if (event == StateEvent::Next) co_await SelectParty();
    if (event == StateEvent::Skip) co_await Skip(skip_count);
    if (event == StateEvent::BuyClearCount) co_await BuyTries();
    if (event == StateEvent::Update) co_await UpdateQuests(GetUserInfoAPI::Quest);
    if (event == StateEvent::Back) _groupId = 0;
}

Task<DailyQuestMenuScene::StateEvent> DailyQuestMenuScene::NextEvent() {
    co_await _opened.task();
    _event = {};
    co_return co_await _event.task();
}

void DailyQuestMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    _opened.SetResult();
}

void DailyQuestMenuScene::OnFrame() {
    if (ThisHour() != _updatedHour) Send(StateEvent::Update);
}

void DailyQuestMenuScene::OnRemove() {
    if (const auto keys = AndroidBackKeyManager::instance())
        keys->RemoveEvent({this, &DailyQuestMenuScene::OnClickBackButton});
    if (const auto ui = UIManager::instance()) ui->UnLoadSpriteAtlas(sprites);
}

// What is done there

Task<> DailyQuestMenuScene::SelectParty() {
    auto parameter = std::make_shared<PartyMenuSceneInitParameter>();
    parameter->sceneType = PartyMenuScene::SceneType::DailyQuest;
    parameter->value1 = _dailyQuestId;
    parameter->value2 = DailyQuestTries(*Group()).remaining;
    co_await MenuManager::instance()->Visit(MenuScene::Party, parameter);
}

Task<> DailyQuestMenuScene::BuyTries() {
    const auto group = Group();
    const auto question = co_await CreatePopup<DailyQuestBuyPopup>(DailyQuestBuyPopup::address, _popupParent,
                                                                   DailyQuestTries(*group));
    const int count = co_await question->AskCount();
    if (count == 0) co_return;
    auto api = std::make_shared<ClientAPI::DailyQuestRecoverAPI>();
    api->SetRequestParam(_groupId, count);
    if (!co_await Ask(api)) co_return;
    SaveDataManager::instance()->Save();
    const DailyQuestBuyResultPopupInitData bought = {count, DailyQuestTries(*group)};
    const auto result = co_await CreatePopup<DailyQuestBuyResultPopup>(DailyQuestBuyResultPopup::address,
                                                                       _popupParent, bought);
    co_await result->Ask();
}

Task<> DailyQuestMenuScene::Skip(int count) {
    const DailyQuestSkipPopupInitData data = {
        SystemUtility::GetItemNum(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET),
        DailyQuestTries(*Group()).Skippable(), count};
    const auto question =
        co_await CreatePopup<DailyQuestSkipPopup>(DailyQuestSkipPopup::address, _popupParent, data);
    if (co_await question->Ask() != Choice::Ok) co_return;
    auto api = std::make_shared<ClientAPI::SkipDailyQuestAPI>();
    api->SetRequestParam(_dailyQuestId, 1, count);
    if (!co_await Ask(api)) co_return;

    for (const auto& member : GameDataAccessor::instance()->game->party)
        member->UpdateStatus();
    SaveDataManager::instance()->Save();
    std::vector<SkippedFight> fights;
    for (const auto& reward : api->response()->skipRewardList)
        fights.push_back({reward.addItemList, {}});
    const auto result = co_await CreatePopup<SkipResultPopup>(SkipResultPopup::address, _popupParent, fights);
    co_await result->Ask();
    co_await PlayerRankUp::Celebrate(api->response()->playerExp, _popupParent);
}

Task<bool> DailyQuestMenuScene::Ask(ClientAPI::EndpointRef api) {
    if (co_await ClientAPI::ClientAPIManager::instance()->Ask(api)) co_return true;
    // It may have been carried out all the same.
    co_await UpdateQuests(GetUserInfoAPI::UserData | GetUserInfoAPI::Quest | GetUserInfoAPI::PossessionItem |
                          GetUserInfoAPI::Stone);
    co_return false;
}

Task<> DailyQuestMenuScene::UpdateQuests(int parts) {
    auto api = std::make_shared<GetUserInfoAPI>();
    api->SetRequestUserData(parts);
    co_await ClientAPI::ClientAPIManager::instance()->Insist(this, api);
    _updatedHour = ThisHour();
}

MasterRow<DailyQuestGroupMasterData> DailyQuestMenuScene::Group() const {
    const auto group = MasterDataAccessor::instance()->GetDailyQuestGroupMaster(_groupId);
    return group && group->IsOpen(JapanNow()) ? group : nullptr;
}

}
