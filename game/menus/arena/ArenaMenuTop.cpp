/*
 * Keeps the arena's first page in step with the player's data. Initialize subscribes to changes
 * and draws once. Later changes run the same UpdateInfo, which sets the price and the shared
 * ticket anew from GameDataAccessor. GetCrateTicketState decides how a ticket can be paid for,
 * both for the price shown here and for the scene that creates the ticket.
 */
#include "game/menus/arena/ArenaMenuTop.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/arena/ArenaTicketListCellView.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {

void ArenaMenuTop::Initialize() {
    GameDataAccessor::instance()->changed.Add(this, &ArenaMenuTop::UpdateInfo);
    UpdateInfo();
}

ArenaMenuTop::CrateTicketState ArenaMenuTop::GetCrateTicketState(int reputation_points) {
    using enum CrateTicketState;
    const SystemParameters& system = *GameDataAccessor::instance()->system;
    const bool has_room = system.arena_ticket_infos.size() < GameDefine::ARENA_TICKET_MAX;
    // The daily flag is tested first: once it is set, the points don't matter, even if the player
    // has enough. With a full list, the state still tells how the ticket would be paid for, so the
    // right price can be shown.
    if (system.daily_create_ticket) return has_room ? Created : OverTicketDia;
    if (reputation_points >= GameDefine::CREATE_TICKET_ARENA_REPUTATION_POINT)
        return has_room ? Possible : OverTicket;
    return has_room ? ShortagePoint : OverTicketDiaShortagePoint;
}

void ArenaMenuTop::UpdateInfo() {
    UpdateArenaReputationPoint();
    UpdateShareInfo();
}

void ArenaMenuTop::UpdateArenaReputationPoint() {
    using enum CrateTicketState;
    const auto texts = LocalizeManager::instance();
    const int points = SystemUtility::GetItemNum(GameDefine::ARENA_REPUTATION_POINT_ITEM_ID);
    const CrateTicketState state = GetCrateTicketState(points);
    const bool is_created = state == Created || state == OverTicketDia;
    const bool is_short = state == ShortagePoint || state == OverTicketDiaShortagePoint;
    _createButton->SetActiveBadge(state == Possible, 0);
    // Points are hidden once today's ticket has been created, and gems are hidden while the points
    // suffice. A player who is short of points sees both. If the price were 100, 40 points would
    // show as "40 / 100" with the 40 in red.
    _arenaReputationPointObj->SetActive(!is_created);
    _arenaReputationDiaObj->SetActive(is_created || is_short);
    _createdTicketObj->SetActive(is_created);
    const std::string held = texts->ToStringInteger(points);
    _arenaReputationPointLabel->text =
        fmt::format("{} / {}", is_short ? fmt::format("<color=red>{}</color>", held) : held,
                    GameDefine::CREATE_TICKET_ARENA_REPUTATION_POINT);
    _arenaReputationDiaLabel->text =
        std::to_string(MasterDataAccessor::instance()->GetSettingMasterInt("ArenaTicketCreateConsumeStone"));
}

void ArenaMenuTop::UpdateShareInfo() {
    const auto ticket = GameDataAccessor::instance()->GetShareArenaTicketInfo();
    _notShareLabel->SetActive(!ticket);
    _shareButtonLabel->text =
        SystemUtility::GetMenuName(ticket ? "ARENA_TICKET_CHANGE_SHARE" : "ARENA_TICKET_REGISTER_SHARE");
    // The cell gets an empty optional when no ticket is shared, so it doesn't keep the previous
    // one.
    _shareArenaTicket->SetData(
        ticket ? std::optional(SystemUtility::CreateArenaTicketListCellData(*ticket, false)) : std::nullopt);
    _shareCountNumLabel->text = ticket ? SystemUtility::GetArenaShareCountString(ticket->shareCnt) : "-";
}

}
