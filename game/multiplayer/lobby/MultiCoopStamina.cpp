/*
 * Drives the lobby's ticket display from the ticket row that Initialize receives. Without a row
 * the object is hidden, HasEnough accepts any number and Recover does nothing. With one, Recover
 * hands Refill to the shared stamina pop-ups, which is how the request for co-op tickets gets into
 * them.
 */
#include "game/multiplayer/lobby/MultiCoopStamina.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/modes/marathon/EventMarathonStaminaPopups.h"
#include "game/modes/marathon/EventMarathonTicketInfo.h"
#include "game/net/api/CoopAPI.h"
#include "game/net/api/Fetch.h"
#include "game/platform/ItemHoldings.h"

namespace solvane {

// Set this callback here and not in Initialize: after a battle the server sends the tickets before any page
// calls Initialize.
void MultiCoopStamina::OnCreate() {
    GameDataAccessor::instance()->temp->stamina_update_action = {
        this, [this](const ClientAPI::BattleTicketInfo& info) { ticket_info->UpdateStamina(info); }};
}

void MultiCoopStamina::Initialize(MasterRow<EventStaminaMasterData> in_master) {
    master = std::move(in_master);
    object().SetActive(bool(master));
    if (master) ticket_info->Initialize(master);
}

void MultiCoopStamina::SetUIAcive(bool in_buttons) {
    ticket_info->_staminaButton->object().SetActive(in_buttons);
    dia_root->SetActive(in_buttons);
}

// Holding exactly the number asked for is enough: with 3 tickets, 3 passes and 4 fails. An event
// without a ticket row passes whatever the number.
bool MultiCoopStamina::HasEnough(int in_tickets) const {
    return !master || SystemUtility::GetItemNum(master->staminaItemId) >= in_tickets;
}

static Task<bool> Refill() {
    co_return bool(co_await Change<ClientAPI::MultiEventBattleRecoverAPI>(
        GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id));
}

Task<> MultiCoopStamina::Recover(bool is_point_missing) {
    if (master) co_await RecoverEventStamina(popup_parent, {master, is_point_missing}, &Refill);
}

}
