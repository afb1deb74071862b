/*
 * Runs the menu of a battle event, which has a list of stages and a page for one stage. Begin
 * looks up the event's master data, binds the buttons, fetches the player's progress and then
 * opens the menu. `_selected` decides which page is current: null means the list. Select and
 * GoBack change it and let SwitchPage animate the change. Skipping, recovering stamina and
 * visiting other menus send requests or wait for popups, then bring stamina, stages and the
 * mission badge up to date from the server's replies.
 */
#include "game/modes/marathon/EventMarathonMenuScene.h"

#include "game/battle/ui/EventQuestResultPopup.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/daily/SkipResultPopup.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/rewards/EventMissions.h"
#include "game/menus/rewards/MissionMenuScene.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/modes/marathon/EventBonusListPopup.h"
#include "game/modes/marathon/EventMarathonAreaInfo.h"
#include "game/modes/marathon/EventMarathonCommonInfo.h"
#include "game/modes/marathon/EventMarathonMenuSceneInitParameter.h"
#include "game/modes/marathon/EventMarathonSkipPopup.h"
#include "game/modes/marathon/EventMarathonStageInfo.h"
#include "game/modes/marathon/EventMarathonStaminaPopups.h"
#include "game/modes/marathon/EventMarathonTicketInfo.h"
#include "game/net/api/EventBattleAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/EventBannerListCtrl.h"
#include "game/ui/TipsButton.h"
#include "game/ui/Toast.h"

namespace solvane {

static TempParameters& Temp() { return *GameDataAccessor::instance()->temp; }

// The key serves both to look up the text and as the second value of the toast's data.
static void Refuse(const char* key) {
    ToastManager::instance()->Show(ToastType::Normal,
                                   std::make_shared<ToastData>(SystemUtility::GetMenuName(key), key));
}

// Opening the menu

bool EventMarathonMenuScene::FindEvent() {
    const auto parameter =
        MenuManager::instance()->GetSceneInitParameter<EventMarathonMenuSceneInitParameter>();
    const auto master = MasterDataAccessor::instance();
    // Without a parameter the id is 0, and the lookups below decide whether that leads to an
    // event.
    const int id = parameter ? parameter->eventQuestScheduleId : 0;
    // Schedule, event and stamina data are looked up in a chain, each step only if the one before
    // was found. A gap anywhere leaves the last pointer null, so one test covers all three.
    _eventQuestScheduleMasterData = master->GetEventQuestScheduleMasterData(id);
    if (_eventQuestScheduleMasterData)
        _battleEventMasterData =
            master->GetBattleEventMasterData(_eventQuestScheduleMasterData->eventQuestId);
    if (_battleEventMasterData)
        _staminaMasterData = master->GetEventStaminaMasterData(_battleEventMasterData->staminaGroupId);
    if (!_staminaMasterData) {
        log::Error("there is no battle event with the schedule {}", id);
        return false;
    }
    _battleEventQuestMasterDatas =
        master->GetBattleEventQuestMasterDatas(_battleEventMasterData->battleEventId);
    // The order by id gives the list its order and makes front() the stage with the lowest id,
    // which Begin and the bonus button use.
    _battleEventQuestMasterDatas.SortBy<&BattleEventQuestMasterData::battleQuestId>();
    return true;
}

// The order matters: FindEvent sets the pointers that the later steps dereference, and Open comes
// last, when the pages are filled. If the event or the player's progress can't be had, the menu
// closes instead.
Task<> EventMarathonMenuScene::Begin() {
    if (!FindEvent()) co_return OnClosed();
    co_await Prepare(KeyGuideType::EventMarathonTop,
                     {"MarathonEvent", "EventQuestMenu", "MissionMenu", "Difficulty", "TeamStruggleSystem",
                      "DailyQuestMenu", "ItemName"},
                     _battleEventMasterData->name.c_str());
    const BattleEventMasterData& event = *_battleEventMasterData;
    BindButtons();
    // The skip ticket is taken from the first stage. An event without stages passes on an empty
    // item.
    ItemData ticket;
    if (!_battleEventQuestMasterDatas.empty())
        ticket = {_battleEventQuestMasterDatas.front()->skipConsumeItemType,
                  _battleEventQuestMasterDatas.front()->skipConsumeItemId};
    _eventMarathonCommonInfo->_eventMarathonTicketInfo->Initialize(_staminaMasterData, ticket);
    if (!co_await UpdateInfo()) co_return OnClosed();
    co_await UpdateGetableMissionReward();
    _eventMarathonCommonInfo->Initialize(event);
    _eventMarathonStageInfo->Initialize(event);
    // Has to follow UpdateInfo, which puts the stages into the list. The id is that of the stage
    // last selected, or 0 after the player has left the menu from the list.
    _eventMarathonStageInfo->_eventMarathonAreaList->MoveTo(Temp().event_marathon_select_stage_id);
    _tipsButton->Initialize(event.tipsGroupId);
    GameDataAccessor::instance()->changed.Add({this, &EventMarathonMenuScene::UpdateHoldings});
    // Gives `_isEndEvent` its first value, after which OnFrame starts to watch for changes.
    UpdatePeriod();
    Open();
}

void EventMarathonMenuScene::BindButtons() {
    // `work` is copied into the handler, which outlives this function. Like the list and banner
    // handlers, the buttons go through RunExclusive.
    const auto bind = [this](const Ref<CustomButton>& button, std::function<Task<>()> work) {
        button->AddClickEvent({this, [this, work] { RunExclusive([&] { return work(); }); }});
    };
    EventMarathonStageInfo& stages = *_eventMarathonStageInfo;
    // Identifies a stage by its battleQuestId, the same id that Select stores and Begin passes to
    // MoveTo.
    stages._eventMarathonAreaList->id = [](const EventMarathonArea& area) {
        return area.battleEventQuestMasterData->battleQuestId;
    };
    stages._eventMarathonAreaList->chosen = {
        this, [this](const EventMarathonArea& area) { RunExclusive([&] { return Select(area); }); }};
    stages.skipped = {this,
                      [this](const EventMarathonArea& area) { RunExclusive([&] { return Skip(area); }); }};
    bind(stages._missionButton, [this] {
        return VisitMenu(MenuScene::Mission, std::make_shared<MissionMenuSceneInitParameter>(
                                                 MissionMenuScene::MissionType::Limited));
    });
    bind(stages._shopButton, [this] {
        return VisitMenu(MenuScene::Shop,
                         std::make_shared<ShopMenuSceneInitParameter>(ShopMenuScene::ShopType::Event));
    });
    bind(_eventMarathonAreaInfo->_startButton, [this] { return Start(); });
    bind(_eventMarathonCommonInfo->_eventBonusButton, [this] {
        // Read when the button is pressed, not when it is bound. An event without stages passes 0.
        const auto& all = _battleEventQuestMasterDatas;
        return EventBonusListPopup::StartBonusList(_popups, all.empty() ? 0 : all.front()->battleQuestId,
                                                   QuestTypes::Event);
    });
    const EventMarathonTicketInfo& tickets = *_eventMarathonCommonInfo->_eventMarathonTicketInfo;
    bind(tickets._staminaButton, [this] { return RecoverStamina(false); });
    bind(tickets._diaButton, [this] { return VisitMenu(MenuScene::GemShop, nullptr, false); });
}

void EventMarathonMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    // The banner handler receives a reference, but FollowBanner takes the banner by value and can
    // keep it while it waits.
    _eventMarathonStageInfo->_eventBannerListCtrl->Initialize(
        _battleEventMasterData->battleEventId, {this, [this](const BannerMasterData& banner) {
                                                    RunExclusive([&] { return FollowBanner(banner); });
                                                }});
    UIManager::instance()->OpenTipsWindow(_battleEventMasterData->tipsGroupId, true);
}

void EventMarathonMenuScene::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    const auto bind = [&](Type type, const Ref<CustomButton>& button) {
        data.SetUICommonButton(type, button, &button->object());
    };
    const EventMarathonTicketInfo& tickets = *_eventMarathonCommonInfo->_eventMarathonTicketInfo;
    bind(Type::North, _eventMarathonCommonInfo->_eventBonusButton);
    bind(Type::LeftStickPress, tickets._staminaButton);
    bind(Type::RightStickPress, tickets._diaButton);
    // The buttons above belong to both pages. On a stage's page its own controls are added and the
    // list's bindings below are skipped.
    if (_selected) return _eventMarathonAreaInfo->SetupController(data);
    bind(Type::Filter, _eventMarathonStageInfo->_shopButton);
    bind(Type::Sort, _eventMarathonStageInfo->_missionButton);
    _eventMarathonStageInfo->_eventBannerListCtrl->SetController(data, Type::West, Type::ChangeTabLeft,
                                                                 Type::ChangeTabRight);
}

// Going back

void EventMarathonMenuScene::GoBack() {
    // From the list, going back leaves the menu and forgets the stage, so the next visit starts
    // without one. From a stage, it returns to the list and the stored id stays.
    if (!_selected) {
        Temp().event_marathon_select_stage_id = 0;
        return MenuSceneBase::GoBack();
    }
    _eventMarathonAreaInfo->SaveAppearingEnemyCount();
    // Cleared before SwitchPage, which picks the page to hide and the page to show by this
    // pointer.
    _selected = nullptr;
    RunExclusive([this] { return SwitchPage(); });
}

// Updating what the menu shows

Task<bool> EventMarathonMenuScene::UpdateInfo() {
    const auto reply =
        co_await Fetch<ClientAPI::EventBattleGetInfoAPI>(_battleEventMasterData->battleEventId);
    // Without a reply the list and the stamina keep their old contents, and the caller learns of
    // it from the result.
    if (!reply) co_return false;
    _eventMarathonCommonInfo->_eventMarathonTicketInfo->UpdateStamina(reply->battleTicketInfo);
    std::vector<EventMarathonArea> areas;
    // Goes through the master data rather than the reply, so a stage that the server doesn't
    // mention is still listed, with default points and status. With stages 1, 2 and 3 and a reply
    // about 1, stages 2 and 3 keep the defaults.
    for (const auto& stage : _battleEventQuestMasterDatas) {
        const auto& known = reply->battleQuestList;
        const auto quest =
            std::ranges::find(known, stage->battleQuestId, &ClientAPI::BattleQuestInfo::battleQuestId);
        areas.push_back({stage});
        if (quest == known.end()) continue;
        areas.back().maxPoint = quest->maxEvaluation;
        areas.back().questStatus = quest->status;
    }
    _eventMarathonStageInfo->_eventMarathonAreaList->Set(std::move(areas));
    co_return true;
}

Task<> EventMarathonMenuScene::UpdateGetableMissionReward() {
    const bool is_getable = co_await HasEventMissionReward(_eventQuestScheduleMasterData->challengeGroupId);
    _eventMarathonStageInfo->SetMissionBadge(is_getable);
}

void EventMarathonMenuScene::UpdateHoldings() {
    // Called when the player's data changes. The stages are redrawn without another request to the
    // server.
    _eventMarathonStageInfo->UpdateItemCount();
    _eventMarathonStageInfo->_eventMarathonAreaList->Refresh();
}

// Also true before the event has opened. Both ends count as inside: for a period from 1000 to
// 5000, the times 999 and 5001 give true, 1000 and 5000 give false.
bool EventMarathonMenuScene::IsEndEvent() const {
    const int64_t now = GameNowMilliseconds();
    return now < ReadEpoch(_eventQuestScheduleMasterData->openDate) ||
           now > ReadEpoch(_eventQuestScheduleMasterData->closeDate);
}

void EventMarathonMenuScene::UpdatePeriod() {
    // Evaluated once and stored, so all parts of the menu show the same state even if the period
    // ends during the update.
    _isEndEvent = IsEndEvent();
    _eventMarathonCommonInfo->UpdatePeriod(*_eventQuestScheduleMasterData, *_isEndEvent);
    _eventMarathonStageInfo->UpdatePeriod(*_isEndEvent);
    _eventMarathonAreaInfo->UpdatePeriod(*_isEndEvent);
}

void EventMarathonMenuScene::OnFrame() {
    // `_isEndEvent` is empty until Begin has called UpdatePeriod. Testing it first matters,
    // because before that the schedule that IsEndEvent reads may still be null. Later the labels
    // and buttons are updated only when the state flips.
    if (_isEndEvent && *_isEndEvent != IsEndEvent()) UpdatePeriod();
}

static Task<> Hide(Ref<UISimpleAnimationPlayer> panel) {
    co_await panel->PlayToEnd("Out");
    // Switched off after the animation, which would otherwise be cut short.
    panel->object().SetActive(false);
}

static Task<> Show(Ref<UISimpleAnimationPlayer> panel) {
    // Switched on first, so that the panel is there while its animation plays.
    panel->object().SetActive(true);
    co_await panel->PlayToEnd("In");
}

// Expects `_selected` to hold the new page already, and reads it again after waiting, so it must
// not change until this task has ended.
Task<> EventMarathonMenuScene::SwitchPage() {
    const auto stages = _eventMarathonStageInfo->_animationPlayer,
               stage = _eventMarathonAreaInfo->_animationPlayer;
    const BattleEventMasterData& event = *_battleEventMasterData;
    // Kept as a task and awaited further down, so the controls are set up after both the character
    // and the new panel are in place.
    const Task<> met = _eventMarathonCommonInfo->ChangeChara(_selected ? _selected->bossAddressable
                                                                       : event.topBossAddressable);
    co_await Hide(_selected ? stages : stage);
    if (_selected)
        co_await Prepare(KeyGuideType::EventMarathonQuestInfo, {"Menu"}, "MARATHON_EVENT_STAGE_TITLE");
    else
        co_await Prepare(KeyGuideType::EventMarathonTop, {"MarathonEvent"}, event.name.c_str());
    co_await Show(_selected ? stage : stages);
    co_await met;
    SetController();
}

// Actions of the player

Task<> EventMarathonMenuScene::Select(EventMarathonArea area) {
    // Set before SwitchPage is called, which takes the boss and the page from it.
    _selected = area.battleEventQuestMasterData;
    Temp().event_marathon_select_stage_id = _selected->battleQuestId;
    _eventMarathonAreaInfo->Initialize(*_selected);
    return SwitchPage();
}

bool EventMarathonMenuScene::IsEnoughStamina(const BattleEventQuestMasterData& stage) const {
    // Holding exactly the cost is enough: a stage that costs 10 can be played with 10 but not with
    // 9.
    return SystemUtility::GetItemNum(_staminaMasterData->staminaItemId) >= stage.consumeStamina;
}

Task<> EventMarathonMenuScene::Start() {
    // Comes before the stamina check, so the chosen count is kept even if the player is sent to
    // recover stamina. After recovering, the player has to press start again.
    _eventMarathonAreaInfo->SaveAppearingEnemyCount();
    if (!IsEnoughStamina(*_selected)) co_return co_await RecoverStamina(true);
    auto parameter = std::make_shared<PartyMenuSceneInitParameter>();
    parameter->sceneType = PartyMenuScene::SceneType::Event;
    // The party menu receives the event's id as the first value and the stage's id as the second.
    parameter->value1 = _battleEventMasterData->battleEventId;
    parameter->value2 = _selected->battleQuestId;
    co_await VisitMenu(MenuScene::Party, std::move(parameter));
}

static Task<int> AskSkipCount(Ref<SceneObject> popupParent, EventMarathonSkipPopupInitData data) {
    const auto popup =
        co_await CreatePopup<EventMarathonSkipPopup>(EventMarathonSkipPopup::address, popupParent, data);
    co_return co_await popup->AskCount();
}

Task<> EventMarathonMenuScene::Skip(EventMarathonArea area) {
    // Refers to data reached through `area`, which is a copy held by this coroutine and so
    // survives the waits.
    const BattleEventQuestMasterData& stage = *area.battleEventQuestMasterData;
    // The checks run in this order, and the first that fails decides what the player sees: the
    // period, then a skip ticket, then stamina for at least one run.
    if (IsEndEvent()) co_return Refuse("EVENT_HAS_ENDED");
    if (SystemUtility::GetItemNum(stage.skipConsumeItemId) == 0) co_return Refuse("STATUS_CODE_2016");
    if (!IsEnoughStamina(stage)) co_return co_await RecoverStamina(false);
    const EventMarathonSkipPopupInitData data = {area.battleEventQuestMasterData,
                                                 _staminaMasterData->staminaItemId};
    int count = co_await AskSkipCount(_popups, data);
    // Nothing has been sent yet, so nothing needs updating. A 0 after a failed attempt ends the
    // loop below instead and still reaches the update.
    if (count == 0) co_return;
    // If the server hasn't accepted the skip, ShowSkipped returns false. Then ask for the count again.
    while (count > 0 && !co_await ShowSkipped(area, count) && !IsEndEvent())
        count = co_await AskSkipCount(_popups, data);
    // Reached after a successful skip, after giving up on a failed one, or when the event ends
    // between attempts.
    QueueBackPresses();
    co_await UpdateInfo();
    co_await UpdateGetableMissionReward();
}

Task<bool> EventMarathonMenuScene::ShowSkipped(EventMarathonArea area, int count) {
    const BattleEventQuestMasterData& stage = *area.battleEventQuestMasterData;
    const auto reply =
        co_await Change<ClientAPI::EventBattleSkipAPI>(stage.battleEventId, stage.battleQuestId, count);
    if (!reply) co_return false;
    // The stamina is updated from the reply before the result popup opens, so the menu behind it
    // already shows the new amount.
    _eventMarathonCommonInfo->_eventMarathonTicketInfo->UpdateStamina(reply->battleTicketInfo);
    const auto master = MasterDataAccessor::instance();
    SkipResultPopupInitData skipped = {{}, KeyGuideType::EventMarathonPopup2, reply->playerExp};
    for (const auto& result : reply->skipResult) {
        // The reference stays valid for this round alone, since adding the next fight may move the
        // vector's elements.
        SkippedFight& fight = skipped.fights.emplace_back();
        // Points are listed first, and left out if the fight gave none.
        if (result.point.itemNum > 0)
            fight.items.push_back({.itemType = result.point.itemType,
                                   .itemId = result.point.itemId,
                                   .itemNum = result.point.itemNum});
        // The evaluation reward comes before the drops, which fixes the order of the items in the
        // fight's list.
        for (const auto* reward : {&result.evaluationReward, &result.dropReward.dropReward})
            std::ranges::copy(reward->addItemList, std::back_inserter(fight.items));
        const auto rank = master->GetMarathonEventEvaluationMasterDataFromEevaluationt(
            stage.evaluationGroupId, result.evaluation);
        // Skips the marking of rare items alone. The fight and its items have already been added.
        if (!rank || !result.dropReward.rareFlag) continue;
        // Only drops are compared with the rank's rare rewards; items from the evaluation reward
        // aren't tested.
        for (const auto& item : result.dropReward.dropReward.addItemList)
            if (EventQuestResultPopup::IsRare(item, rank->skipRareDropRewardGroupId))
                fight.rareIds.insert(item.itemId);
    }
    const auto popup = co_await CreatePopup<SkipResultPopup>(SkipResultPopup::address, _popups, skipped);
    co_await popup->Ask();
    co_return true;
}

Task<> EventMarathonMenuScene::RecoverStamina(bool is_stamina_missing) {
    // Recovery is refused outside the event's period, whichever button or check led here.
    if (IsEndEvent()) co_return Refuse("EVENT_HAS_ENDED");
    // The popup flow gets the refill as a callback, so the request is made from there and its
    // success is reported back.
    co_await RecoverEventStamina(_popups, {_staminaMasterData, is_stamina_missing},
                                 [this] { return RefillStamina(); });
}

Task<bool> EventMarathonMenuScene::RefillStamina() {
    const auto reply =
        co_await Change<ClientAPI::EventBattleRecoverAPI>(_battleEventMasterData->battleEventId);
    if (reply)
        _eventMarathonCommonInfo->_eventMarathonTicketInfo->UpdateStamina(reply->battleTicketInfo);
    else
        co_await UpdateInfo();
    co_return bool(reply);
}

Task<> EventMarathonMenuScene::FollowBanner(BannerMasterData banner) {
    // Store the event: after a gacha, the home screen uses this to open the event's menu again.
    if (banner.transition_type == TransitionType::Gacha &&
        SceneManager::instance()->IsIn(SceneManager::Scene::Home))
        Temp().event_marathon_quest_schedule_id = _eventQuestScheduleMasterData->eventQuestScheduleId;
    // Turns the banner's callback into something that can be awaited. The callback holds a copy of
    // the source, and this task goes on only once it has been called.
    const TaskSource<> followed;
    _eventMarathonStageInfo->_eventBannerListCtrl->ExecuteBannerAction([followed] { followed.SetResult(); });
    co_await followed.task();
}

Task<> EventMarathonMenuScene::VisitMenu(MenuScene menu, MenuSceneInitParameterPtr parameter, bool is_fade) {
    co_await MenuManager::instance()->ShowMenuModal(
        menu, std::move(parameter), {this, &EventMarathonMenuScene::SetCanvasEnabled}, is_fade);
    QueueBackPresses();
    // Stamina, progress and mission rewards may have changed in the other menu, so they are
    // fetched again on return.
    co_await UpdateInfo();
    co_await UpdateGetableMissionReward();
}

}
