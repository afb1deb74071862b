/*
 * Shows an event's stamina, gems and skip tickets, and advances the stamina between replies from
 * the server. UpdateStamina stores the recovery times, and OnFrame first adds what has recovered
 * since then and afterwards writes the labels. Nothing is drawn until Initialize has supplied the
 * stamina row. Displays of the same stamina item share one record of the times, so whichever runs
 * first in a frame does the adding for all of them.
 */
#include "game/modes/marathon/EventMarathonTicketInfo.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

static void ShowItem(const Ref<Image>& icon, int id, int type) {
    ShowPicture({}, SystemUtility::GetItemIconAddressName(id, ItemType(type)), icon).Forget();
}

void EventStaminaCost::Show(const BattleEventQuestMasterData& stage) const {
    const auto master = MasterDataAccessor::instance();
    // The stage knows only the amount. The item and its icon are found through the stage's event
    // and that event's stamina group.
    const auto event = master->GetBattleEventMasterData(stage.battleEventId);
    const auto stamina = master->GetEventStaminaMasterData(event->staminaGroupId);
    ShowItem(icon, stamina->staminaItemId, stamina->staminaItemType);
    count->text = std::to_string(stage.consumeStamina);
}

void EventMarathonTicketInfo::Initialize(MasterRow<EventStaminaMasterData> inStamina, ItemData inSkipTicket) {
    // Compared before the move below replaces the old row. With the same group, only the row is
    // renewed, and the icons and the shared times stay.
    const bool is_known =
        _staminaMasterData && _staminaMasterData->staminaGroupId == inStamina->staminaGroupId;
    _staminaMasterData = std::move(inStamina);
    if (is_known) return;
    for (const auto& other : FindAll<EventMarathonTicketInfo>())
        if (other != this && other->_staminaMasterData &&
            other->_staminaMasterData->staminaItemId == _staminaMasterData->staminaItemId)
            _battleTicketInfo = other->_battleTicketInfo;
    _skipTicketItemId = inSkipTicket.itemId;
    ShowItem(_staminaIcon, _staminaMasterData->staminaItemId, _staminaMasterData->staminaItemType);
    if (_skipTicketIcon) ShowItem(_skipTicketIcon, inSkipTicket.itemId, inSkipTicket.itemType);
    _recoverTimeUI->Initialize(SystemUtility::GetMenuName("COUNT_RECOVERY_TIME"));
}

// Writes into the shared object instead of replacing it, so that the other displays see the new
// times too.
void EventMarathonTicketInfo::UpdateStamina(const ClientAPI::BattleTicketInfo& inBattleTicketInfo) {
    *_battleTicketInfo = inBattleTicketInfo;
}

void EventMarathonTicketInfo::UpdateStaminaTime(int64_t now) {
    int64_t& next = _battleTicketInfo->nextRecoverTime;
    int64_t& last = _battleTicketInfo->maxRecoverTime;
    if (last == 0 || now < next) return;
    const EventStaminaMasterData& stamina = *_staminaMasterData;
    // At least one second, since a step of 0 would break the division below. The times are in
    // milliseconds.
    const int64_t step = std::max(stamina.recoverTime, 1) * int64_t(1000);
    // Counts the step due at `next` plus the whole steps after it. With a step of 300000 and `now`
    // 650000 past `next`, that is 2 + 1 = 3, and `next` ends up 250000 ahead of `now`.
    const int64_t steps = (now - next) / step + 1;
    const int missing = stamina.staminaMax - SystemUtility::GetItemNum(stamina.staminaItemId);
    const bool is_full = now >= last || steps * stamina.recoverNum >= missing;
    // Adds no more than is missing: 3 steps of 2 with 5 missing add 5. After a refill beyond the
    // maximum nothing is missing, and nothing is added.
    if (missing > 0)
        SystemUtility::AddItem(stamina.staminaItemId, is_full ? missing : int(steps) * stamina.recoverNum);
    next += steps * step;
    // Zero times mark full stamina, which stops further adding and hides the countdown.
    if (is_full) next = last = 0;
}

void EventMarathonTicketInfo::OnFrame() {
    if (!_staminaMasterData) return;
    const int64_t now = GameNowMilliseconds();
    // Runs before the labels are written, so they include stamina recovered in this frame. It also
    // leaves `nextRecoverTime` later than `now` while stamina is missing, so the countdown can't
    // be negative.
    UpdateStaminaTime(now);
    const auto texts = LocalizeManager::instance();
    _staminaCountLabel->text = fmt::format(
        "{}/{}", texts->ToStringInteger(SystemUtility::GetItemNum(_staminaMasterData->staminaItemId)),
        texts->ToStringInteger(_staminaMasterData->staminaMax));
    _diaCountLabel->text = texts->ToStringInteger(SystemUtility::GetGemNumPaidAndFree());
    if (_skipTicketCountLabel)
        _skipTicketCountLabel->text = texts->ToStringInteger(SystemUtility::GetItemNum(_skipTicketItemId));
    const bool is_missing = _battleTicketInfo->maxRecoverTime != 0;
    _recoverTimeUI->SetVisible(is_missing);
    if (is_missing) _recoverTimeUI->SetTime((_battleTicketInfo->nextRecoverTime - now) / 1000);
}

}
