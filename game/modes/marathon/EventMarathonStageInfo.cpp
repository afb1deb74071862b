/*
 * Fills the list of an event's stages and the page around it. For each entry, Show writes the
 * stage's own facts and then lets ShowLock and ShowSkip choose what is visible, based on IsLocked
 * and Rank. These two combine the player's progress with the master tables and store nothing. A
 * press on an entry's skip button goes up to the page, which passes the stage on through its
 * callback. The page also shows the player's event points, and swaps the list for a message when
 * the event is over.
 */
#include "game/modes/marathon/EventMarathonStageInfo.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/EventBannerListCtrl.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/SmallIcons.h"

namespace solvane {

static std::string EventText(const char* key, TextArguments arguments = {}) {
    return LocalizeManager::instance()->GetLocalizedString("EventQuestMenu", key, std::move(arguments));
}

static std::string StageName(const BattleEventQuestMasterData& stage) {
    return LocalizeManager::instance()->GetLocalizedString("MarathonEvent", stage.name);
}

// Fills a text with a rank and the points that the rank needs on a stage. The master table has these points
// in the row of the next lower rank.
static std::string NeedText(const char* key, const BattleEventQuestMasterData& stage, int evaluation) {
    // For rank 3 this reads the row of rank 2. If there is no lower row, the text asks for 1
    // point, which agrees with Rank(), where a score below 1 has no rank.
    const auto below = MasterDataAccessor::instance()->GetMarathonEventEvaluationMasterDataFromEevaluationt(
        stage.evaluationGroupId, evaluation - 1);
    return EventText(key, {EventText(fmt::format("MARATHON_EVENT_EVALUATION_{}", evaluation).c_str()),
                           below ? below->point : 1});
}

int EventMarathonArea::Rank() const {
    if (maxPoint < 1) return -1;
    const auto rank = MasterDataAccessor::instance()->GetMarathonEventEvaluationMasterDataFromPoint(
        battleEventQuestMasterData->evaluationGroupId, maxPoint);
    return rank ? rank->evaluationTypeId : -1;
}

// Status 0 alone doesn't lock a stage. It must also name a starting condition whose stage exists
// in the master table, so a stage without such a condition is open from the start.
bool EventMarathonArea::IsLocked() const {
    return questStatus == 0 && MasterDataAccessor::instance()->GetBattleEventQuestMasterData(
                                   battleEventQuestMasterData->startConditionQuestId);
}

// An entry in the list of stages (areas)

void EventMarathonAreaListCellView::OnCreate() {
    _sideButton->AddClickEvent({this, [this] {
                                    // The entry remembers only the id of its stage, so the press
                                    // looks up the current data in the page's list. The callback
                                    // gets a copy, which stays valid during the call even if the
                                    // list changes meanwhile. If the id is no longer in the list,
                                    // nothing happens.
                                    const auto panel = object().GetInParents<EventMarathonStageInfo>();
                                    for (const EventMarathonArea& area :
                                         panel->_eventMarathonAreaList->Items())
                                        if (area.battleEventQuestMasterData->battleQuestId == _battleQuestId)
                                            return panel->skipped(EventMarathonArea(area));
                                }});
}

void EventMarathonAreaListCellView::Show(const EventMarathonArea& area) {
    const BattleEventQuestMasterData& stage = *area.battleEventQuestMasterData;
    _battleQuestId = stage.battleQuestId;
    _nameLabel->text = StageName(stage);
    _maxPointCountLabel->text = EventText("MARATHON_EVENT_BEST_POINT", {area.maxPoint});
    _playTicket.Show(stage);
    _difficulty->SetDifficulty(stage.difficulty);
    ShowPicture(_handle, stage.iconAddressable, _bossIcon).Forget();
    // Rank -1 is raised to 0 only so that the conversion to an unsigned index can't wrap around.
    // The next line still hides the image for -1, and also for a rank without an icon: with 5
    // icons, rank 4 shows the last one and rank 5 shows none.
    const auto rank = size_t(std::max(area.Rank(), 0));
    _rankImage->SetEnabled(area.Rank() >= 0 && rank < _evaluationRankIcons.size());
    if (_rankImage->Enabled()) _rankImage->sprite = _evaluationRankIcons[rank];
    ShowLock(area);
    ShowSkip(area);
}

void EventMarathonAreaListCellView::ShowLock(const EventMarathonArea& area) {
    const bool is_locked = area.IsLocked();
    _button->interactable = !is_locked;
    _lock.root->SetActive(is_locked);
    _facts->SetActive(!is_locked);
    if (!is_locked) return;
    const BattleEventQuestMasterData& stage = *area.battleEventQuestMasterData;
    const auto before =
        MasterDataAccessor::instance()->GetBattleEventQuestMasterData(stage.startConditionQuestId);
    // The row is certain to exist here, because IsLocked() returns true only if the same lookup
    // finds it.
    _lock.nameLabel->text = StageName(*before);
    _lock.difficulty->SetDifficulty(before->difficulty);
    _lock.lockLabel->text =
        NeedText("BATTLE_EVENT_START_EVALUATION", *before, stage.startConditionEvaluation);
}

void EventMarathonAreaListCellView::ShowSkip(const EventMarathonArea& area) {
    const BattleEventQuestMasterData& stage = *area.battleEventQuestMasterData;
    // A player without a rank has -1, so a stage that needs rank 0 can be skipped only after a
    // score of at least 1.
    const bool can_skip = area.Rank() >= stage.skipEvaluation;
    _sideButton->object().SetActive(can_skip);
    // A locked stage shows neither the skip button nor this text if the rank is too low, since the
    // lock already states what has to be done first.
    _skipLockLabel->object().SetActive(!can_skip && !area.IsLocked());
    _skipLockLabel->text = NeedText("MARATHON_EVENT_SKIP_EVALUATION", stage, stage.skipEvaluation);
    const int tickets = SystemUtility::GetItemNum(stage.skipConsumeItemId);
    _skipTicketCountLabel->text = std::to_string(tickets);
    // Without tickets the button only looks disabled. Pressing it says what is missing.
    _sideButton->object().GetOrAdd<CanvasGroup>().alpha = tickets > 0 ? 1 : 0.5f;
    ShowPicture(
        _ticketHandle,
        SystemUtility::GetItemIconAddressName(stage.skipConsumeItemId, ItemType(stage.skipConsumeItemType)),
        _skipTicketImage)
        .Forget();
}

// The page with all stages

void EventMarathonStageInfo::Initialize(const BattleEventMasterData& event) {
    // Must be set before UpdateItemCount, which reads the id from this field.
    _eventItemId = event.itemId;
    ShowPicture({}, SystemUtility::GetItemIconAddressName(_eventItemId, ItemType::Event), _eventItemIcon)
        .Forget();
    UpdateItemCount();
}

// The label doesn't follow the holdings by itself, so call this again whenever the player's event
// points change.
void EventMarathonStageInfo::UpdateItemCount() {
    _eventItemCountLabel->text =
        LocalizeManager::instance()->ToStringInteger(SystemUtility::GetItemNum(_eventItemId));
}

void EventMarathonStageInfo::UpdatePeriod(bool inIsEnd) {
    _eventMarathonAreaList->object().SetActive(!inIsEnd);
    _endMessage->SetActive(inIsEnd);
    _eventBannerListCtrl->object().SetActive(!inIsEnd);
}

}
