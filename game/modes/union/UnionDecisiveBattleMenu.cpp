#include "game/modes/union/UnionDecisiveBattleMenu.h"

#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/rewards/EventMissions.h"
#include "game/menus/rewards/MissionMenuScene.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/modes/marathon/EventBonusListPopup.h"
#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"
#include "game/modes/union/StaminaPurchasePopup.h"
#include "game/modes/union/UnionDecisiveBattleFinalMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenuInitParameter.h"
#include "game/modes/union/UnionDecisiveBattlePrepareMenu.h"
#include "game/modes/union/UnionDecisiveBattleResultAnnouncement.h"
#include "game/modes/union/UnionDecisiveBattleResultMenu.h"
#include "game/modes/union/UnionDecisiveBattleSelectTeamMenu.h"
#include "game/modes/union/UnionDecisiveBattleTopMenu.h"
#include "game/modes/union/UnionDecisiveBattleWindows.h"
#include "game/modes/union/UnionThemes.h"
#include "game/net/api/ShopAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

// Opening the menu

bool UnionDecisiveBattleMenu::FindEvent() {
    const auto opening =
        MenuManager::instance()->GetSceneInitParameter<UnionDecisiveBattleMenuInitParameter>();
    const UnionDecisiveBattleMenuInitParameter parameter =
        opening ? *opening : UnionDecisiveBattleMenuInitParameter();
    // `is_union_conflict` marks a return from a battle. Reset it at once, so that the next visit doesn't
    // count as a return, even if opening the menu fails now.
    GameDataAccessor::instance()->temp->is_union_conflict = false;
    isBackFromBattle_ = parameter.isBackFromBattle;
    schedule_ =
        MasterDataAccessor::instance()->GetEventQuestScheduleMasterData(parameter.eventQuestScheduleId);
    if (isBackFromBattle_)
        eventId_ = parameter.eventId;
    else if (schedule_)
        eventId_ = schedule_->eventQuestId;
    if (eventId_ == 0)
        log::Error("there is no union decisive battle with the schedule {}", parameter.eventQuestScheduleId);
    return eventId_ != 0;
}

Task<> UnionDecisiveBattleMenu::Begin() {
    if (!FindEvent()) co_return OnClosed();
    co_await MenuPage::Prepare(KeyGuideType::UnionDecisiveBattleTop,
                               {"UnionStruggleThemeSystem", "UnionStruggleThemeName",
                                "UnionStruggleThemeText", "TeamStruggleSystem", "Menu", "StyleName",
                                "CharacterName", "ItemName"},
                               "UNION_DECISIVE_BATTLE");
    for (const auto& purses :
         {_staminaAndGem, _prepareMenu->_staminaAndGem, _prepareMenu->_finalMenu->_staminaAndGem}) {
        purses->Initialize(GameDefine::UNION_DECISIVE_BATTLE_STAMINA_MAX,
                           [] { return UnionData().stamina + UnionData().addStamina; });
        purses->SetActiveButton(purses == _staminaAndGem);
    }
    BindButtons();
    ShowPicture({}, _backgroundAddress, _background).Forget();
    if (!co_await UpdateInfo()) co_return OnClosed();
    if (HasTheme()) {
        co_await EndBrokenBattle();
        co_await UpdateBadges();
    }
    // If the contest ended during the battle, no opponents are left: open the menu as if the player didn't
    // come from a battle.
    if (Info().opponentList.empty()) isBackFromBattle_ = false;
    _topMenu->Initialize(Info());
    // Show the first page if the player has joined a union (HasTheme) and isn't back from a battle.
    _top->SetActive(HasTheme() && !isBackFromBattle_);
    _dates->SetActive(!isBackFromBattle_);
    _tipsButton->Initialize(TipsType::UnionConflictMenu);
    PlayMusic("sv_bgm_kousou", "Sound/bgm_kousou");
    Open();
}

void UnionDecisiveBattleMenu::BindButtons() {
    const auto bind = [this](const Ref<CustomButton>& button, std::function<Task<>()> work) {
        button->AddClickEvent({this, [this, work] { RunExclusive([&] { return Use(work); }); }});
    };
    bind(_topMenu->_teamStruggleButton, [this] { return Prepare(); });
    bind(_topMenu->_resultButton, [this] { return ShowResults(); });
    bind(_topMenu->_shopButton, [this] {
        return VisitMenu(MenuScene::Shop,
                         std::make_shared<ShopMenuSceneInitParameter>(ShopMenuScene::ShopType::Event));
    });
    bind(_topMenu->_missionButton, [this] {
        return VisitMenu(MenuScene::Mission, std::make_shared<MissionMenuSceneInitParameter>(
                                                 MissionMenuScene::MissionType::Limited));
    });
    bind(_topMenu->_eventBonusButton,
         [this] { return EventBonusListPopup::StartBonusList(_popups, eventId_, QuestTypes::Event); });
    bind(_staminaAndGem->_staminaButton, [this] { return RecoverStamina(_popups, false); });
    bind(_staminaAndGem->_gemButton, [this] { return VisitMenu(MenuScene::GemShop); });
}

// Runs the action of a button. Then Arrive shows new rewards (HasNews). If a new contest has begun, the
// player has no union yet (HasTheme), and Arrive lets the player choose a union.
Task<> UnionDecisiveBattleMenu::Use(std::function<Task<>()> work) {
    co_await work();
    if (HasNews() || !HasTheme()) co_await Arrive(false);
}

void UnionDecisiveBattleMenu::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    const auto bind = [&](Type type, const Ref<CustomButton>& button) {
        data.SetUICommonButton(type, button, &button->object());
    };
    bind(Type::North, _topMenu->_resultButton);
    bind(Type::West, _topMenu->_eventBonusButton);
    bind(Type::LeftStickPress, _staminaAndGem->_staminaButton);
    bind(Type::RightStickPress, _staminaAndGem->_gemButton);
    _topMenu->SetupController(data);
}

void UnionDecisiveBattleMenu::OnOpened() {
    MenuSceneBase::OnOpened();
    FocusBattleButton();
    RunExclusive([this] { return Arrive(std::exchange(isBackFromBattle_, false)); });
}

void UnionDecisiveBattleMenu::FocusBattleButton() {
    // The focus would otherwise begin on the list of opponents, which can only be read.
    object().GetRequired<PageCursor>().FocusWhenUsable(_topMenu->_teamStruggleButton);
}

Task<> UnionDecisiveBattleMenu::Arrive(bool is_back_from_battle) {
    if (HasTheme() && is_back_from_battle) {
        co_await _prepareMenu->PrepareBattle();
        _top->SetActive(true);
        _dates->SetActive(true);
        _topMenu->UpdateData(Info());
        FocusBattleButton();
    }
    co_await ShowNews();
    if (!HasTheme()) {
        _top->SetActive(false);
        co_await _selectTeamMenu->Choose();
        if (!HasTheme()) co_return GoBack();
        const auto welcome = co_await CreatePopup<UnionDecisiveBattleDetermine>(
            UnionDecisiveBattleDetermine::address, _popups, Info().themaId);
        co_await welcome->Ask();
        QueueBackPresses();
        co_await UpdateBadges();
        _top->SetActive(true);
        FocusBattleButton();
    }
    _topMenu->PlayAnimation();
}

// The event's data

bool UnionDecisiveBattleMenu::HasTheme() const {
    return bool(MasterDataAccessor::instance()->GetUnionStruggleMasterData(Info().themaId));
}

Task<bool> UnionDecisiveBattleMenu::UpdateInfo() {
    const auto reply = co_await Fetch<UnionStruggleGetInfoAPI>(eventId_);
    if (!reply) co_return false;
    data_.info = *reply;
    // The server sends each reward only once, so keep it until the player has seen it.
    if (!reply->oneDayReward.addItemList.empty()) {
        data_.oneDayReward = reply->oneDayReward;
        data_.oneDayRewardThemaId = reply->oneDayRewardThemaId;
        data_.beforeThemaPoint = reply->beforeThemaPoint;
    }
    if (reply->themaReward.winThemaId > 0 && reply->themaReward.userThemaId > 0)
        data_.themeReward = reply->themaReward;
    const auto period =
        MasterDataAccessor::instance()->GetUnionStruggleThemaPeriodMasterData(Info().themaGroupId);
    const int64_t begin = period ? ReadEpoch(period->openDate) : 0;
    battlesBegin_ = Info().timestamp < begin ? begin : 0;
    ShowPeriod();
    _topMenu->UpdateData(Info());
    _prepareMenu->SetData(Info());
    co_return true;
}

void UnionDecisiveBattleMenu::OnFrame() {
    const bool have_begun = battlesBegin_ != 0 && GameNowMilliseconds() >= battlesBegin_;
    // Leave the menu alone while it opens or closes.
    if (have_begun && InteractivityOf(object()) == Interactivity::Usable)
        RunExclusive([this] { return Use([this] { return LoadOpponents(); }); });
}

Task<> UnionDecisiveBattleMenu::LoadOpponents() {
    QueueBackPresses();
    if (co_await UpdateInfo()) _topMenu->PlayAnimation();
    // If the request has failed, try again after a minute.
    if (battlesBegin_ != 0) battlesBegin_ = GameNowMilliseconds() + 60'000;
}

void UnionDecisiveBattleMenu::ShowPeriod() {
    _preiod->text =
        schedule_ ? UnionPeriodText(schedule_->openDate, schedule_->closeDate) + Text("HELD") : "";
    const auto periods = MasterDataAccessor::instance()->GetUnionStruggleThemaPeriodMasterDatas(eventId_);
    for (size_t i = 0; i < periods.size(); ++i) {
        const UnionStruggleThemaPeriodMasterData& period = *periods[i];
        if (period.themaGroupId != Info().themaGroupId) continue;
        _detailPreiod->text = fmt::format("{}{}  {}", i + 1, Text("BATTLE_MATCH"),
                                          UnionPeriodText(period.openDate, period.closeDate));
        _detailPreiod->color = Info().timestamp < ReadEpoch(period.openDate) ? _intervalColor : Color(1);
    }
}

Task<> UnionDecisiveBattleMenu::EndBrokenBattle() {
    if (!Info().inBattle) co_return;
    const auto reply = co_await Change<UnionStruggleEndBattleAPI>(
        Info().themaId, 2, 0, std::vector<ClientAPI::BattleDamageDealtSp>(), 0, 0);
    if (reply) co_await UpdateInfo();
}

// Whether the player can buy this item of the event's shop now.
static bool IsPayable(const ShopData& goods, int event_id) {
    const auto row = MasterDataAccessor::instance()->GetShopItemMaster(goods.shopItemId);
    return goods.remainCount != 0 && row && row->needItemID == event_id &&
           SystemUtility::GetItemNum(row->needItemID) >= row->needItemNum;
}

Task<> UnionDecisiveBattleMenu::UpdateBadges() {
    const auto shops = co_await Fetch<ClientAPI::ShopListDataAPI>();
    bool is_payable = false;
    if (shops)
        for (const auto& shop : shops->shopInfoList)
            if (shop.type == int(ShopMenuScene::ShopType::Event))
                is_payable |= std::ranges::any_of(
                    shop.shopList, [this](const auto& goods) { return IsPayable(goods, eventId_); });
    _topMenu->SetBadgeShopButton(is_payable);
    // Don't move this wait into the call below. The call would read `_topMenu` before the wait, and use a
    // removed page if the player leaves the menu during the wait.
    const bool has_reward = co_await HasEventMissionReward(schedule_ ? schedule_->challengeGroupId : 0);
    _topMenu->SetBadgeMissionButton(has_reward);
}

Task<bool> UnionDecisiveBattleMenu::Join(int theme_id) {
    const auto reply = co_await Change<UnionStruggleTeamSelectAPI>(theme_id);
    // The server may have stored the player's choice although its reply was lost, so load the data again.
    co_await UpdateInfo();
    if (reply && !HasTheme()) data_.info.themaId = theme_id;
    co_return HasTheme();
}

Task<> UnionDecisiveBattleMenu::RecoverStamina(Ref<SceneObject> popups, bool is_missing) {
    // Load the current stamina, because a new day may have refilled it. If `is_missing` is set (the player
    // has too little stamina for a battle), the caller has already loaded the current stamina.
    if (!is_missing && !co_await UpdateInfo()) co_return;
    const int before = UnionData().stamina + UnionData().addStamina;
    const int points = co_await StaminaPurchasePopup::AskPoints(
        popups, {.title = Text("STAMINA_RECOVER_TITLE"),
                 .body = Text("STAMINA_RECOVER_BODY"),
                 .warning = is_missing ? Text("STAMINA_RECOVER_WARNING") : "",
                 .stamina = before,
                 .maximum = GameDefine::UNION_DECISIVE_BATTLE_STAMINA_MAX,
                 .price = GameDefine::UNION_DECISIVE_BATTLE_GEM_CONSUMED,
                 .remaining = UnionData().staminaRecoverCount,
                 .remainingTitle = Text("STAMINA_RECOVER_REMAINING")});
    if (points == 0) co_return;
    // Buy nothing if the stamina has changed while the pop-up was open: a new day may have refilled it.
    if (!co_await UpdateInfo() || UnionData().stamina + UnionData().addStamina != before) co_return;
    if (!co_await Change<UnionStruggleRecoverStaminaAPI>(UnionData().themeId, points)) {
        // The server may have sold the stamina although its reply was lost, so load the data again.
        co_await UpdateInfo();
        co_return;
    }
    const auto result =
        co_await CreatePopup<UnionStaminaResultPopup>(UnionStaminaResultPopup::address, popups, before);
    co_await result->Ask();
}

// Rewards that the player hasn't seen yet

bool UnionDecisiveBattleMenu::HasNews() const {
    return !data_.oneDayReward.addItemList.empty() || data_.themeReward.winThemaId > 0;
}

Task<> UnionDecisiveBattleMenu::ShowNews() {
    if (!data_.oneDayReward.addItemList.empty()) co_await ShowOneDayReward();
    if (data_.themeReward.winThemaId > 0) co_await ShowThemeReward();
}

static int64_t PointsOf(const std::vector<ClientAPI::ThemaPoint>& points, int theme_id) {
    const auto found = std::ranges::find(points, theme_id, &ClientAPI::ThemaPoint::themaId);
    return found == points.end() ? 0 : found->point;
}

Task<> UnionDecisiveBattleMenu::ShowOneDayReward() {
    const int theme = data_.oneDayRewardThemaId;
    const UnionDecisiveBattleReceiveRewardData data = {theme, PointsOf(Info().themaPointList, theme),
                                                       data_.beforeThemaPoint,
                                                       std::exchange(data_.oneDayReward, {}).addItemList};
    const auto window = co_await CreatePopup<UnionDecisiveBattleReceiveReward>(
        UnionDecisiveBattleReceiveReward::address, _popups, data);
    co_await window->Ask();
    co_await ShowTitles(data._getItems);
}

Task<> UnionDecisiveBattleMenu::ShowThemeReward() {
    const ClientAPI::ThemaReward result = std::exchange(data_.themeReward, {});
    const auto master = MasterDataAccessor::instance();
    UnionDecisiveBattleResultAnnouncementData data = {result.userThemaId, result.winThemaId, {}};
    if (const auto winner = master->GetUnionStruggleMasterData(result.winThemaId))
        for (const auto& theme :
             master->GetUnionStruggleMasterGroupData(winner->eventId, winner->themaGroupId))
            data._themeList.push_back({theme->themaId, PointsOf(Info().themaPointList, theme->themaId)});
    if (UnionDecisiveBattleResultAnnouncement::CanShow(data)) {
        const auto window = co_await CreatePopup<UnionDecisiveBattleResultAnnouncement>(
            UnionDecisiveBattleResultAnnouncement::address, _popups, data);
        co_await window->Ask();
    }
    co_await ShowTitles(result.reward.addItemList);
}

Task<> UnionDecisiveBattleMenu::ShowTitles(std::vector<ClientAPI::InsItemData> rewards) {
    for (const auto& item : rewards) {
        if (ItemType(item.itemType) != ItemType::Title) continue;
        const auto window = co_await CreatePopup<UnionDecisiveBattleResultReward>(
            UnionDecisiveBattleResultReward::address, _popups, item.itemId);
        co_await window->Ask();
    }
}

// Other pages and menus

Task<> UnionDecisiveBattleMenu::Prepare() {
    co_await _prepareMenu->PrepareBattle();
    _topMenu->UpdateData(Info());
    _topMenu->PlayAnimation();
    SetController();
}

Task<> UnionDecisiveBattleMenu::ShowResults() {
    co_await _resultMenu->Show(eventId_, Info());
    _topMenu->PlayAnimation();
}

Task<> UnionDecisiveBattleMenu::VisitMenu(MenuScene menu, MenuSceneInitParameterPtr parameter) {
    co_await ShowMenuOver(this, menu, std::move(parameter), {}, menu != MenuScene::GemShop);
    QueueBackPresses();
    // The player may have used up equipment of his teams in the menu that was open, so load the teams again.
    if (co_await UpdateInfo()) co_await UpdateBadges();
}

}
