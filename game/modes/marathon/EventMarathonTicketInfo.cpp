#include "game/modes/marathon/EventMarathonTicketInfo.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/Names.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

static void ShowItem(const Ref<Image>& icon, int id, int type) {
    ShowPicture({}, SystemUtility::GetItemIconAddressName(id, ItemType(type)), icon).Forget();
}

void EventMarathonTicketInfo::Initialize(MasterRow<EventStaminaMasterData> inStamina, ItemData inSkipTicket) {
    const bool is_known =
        _staminaMasterData && _staminaMasterData->staminaGroupId == inStamina->staminaGroupId;
    _staminaMasterData = std::move(inStamina);
    if (is_known) return;
    _skipTicketItemId = inSkipTicket.itemId;
    ShowItem(_staminaIcon, _staminaMasterData->staminaItemId, _staminaMasterData->staminaItemType);
    if (_skipTicketIcon) ShowItem(_skipTicketIcon, inSkipTicket.itemId, inSkipTicket.itemType);
    _recoverTimeUI->Initialize(SystemUtility::GetMenuName("COUNT_RECOVERY_TIME"));
}

void EventMarathonTicketInfo::UpdateStamina(const ClientAPI::BattleTicketInfo& inBattleTicketInfo) {
    _nextRecoverTime = inBattleTicketInfo.nextRecoverTime;
    _maxRecoverTime = inBattleTicketInfo.maxRecoverTime;
}

void EventMarathonTicketInfo::UpdateStaminaTime(int64_t now) {
    if (_maxRecoverTime == 0 || now < _nextRecoverTime) return;
    const EventStaminaMasterData& stamina = *_staminaMasterData;
    const int64_t step = std::max(stamina.recoverTime, 1) * int64_t(1000);
    const int64_t steps = (now - _nextRecoverTime) / step + 1;
    const int missing = stamina.staminaMax - SystemUtility::GetItemNum(stamina.staminaItemId);
    const bool is_full = now >= _maxRecoverTime || steps * stamina.recoverNum >= missing;
    if (missing > 0)
        SystemUtility::AddItem(stamina.staminaItemId, is_full ? missing : int(steps) * stamina.recoverNum);
    _nextRecoverTime += steps * step;
    if (is_full) _nextRecoverTime = _maxRecoverTime = 0;
}

void EventMarathonTicketInfo::OnFrame() {
    if (!_staminaMasterData) return;
    const int64_t now = GameNowMilliseconds();
    UpdateStaminaTime(now);
    const auto texts = LocalizeManager::instance();
    _staminaCountLabel->text = fmt::format(
        "{}/{}", texts->ToStringInteger(SystemUtility::GetItemNum(_staminaMasterData->staminaItemId)),
        texts->ToStringInteger(_staminaMasterData->staminaMax));
    _diaCountLabel->text = texts->ToStringInteger(SystemUtility::GetGemNumPaidAndFree());
    if (_skipTicketCountLabel)
        _skipTicketCountLabel->text = texts->ToStringInteger(SystemUtility::GetItemNum(_skipTicketItemId));
    _recoverTimeUI->SetVisible(_maxRecoverTime != 0);
    if (_maxRecoverTime != 0) _recoverTimeUI->SetTime((_nextRecoverTime - now) / 1000);
}

}
