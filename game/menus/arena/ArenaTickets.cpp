/*
 * Turns ticket records from the server into the cells that the arena lists show, and sorts them.
 * The player's own tickets and those of friends both pass through Describe, which adds the rewards
 * from the master data; a friend's record is first converted to the form of an own ticket. The
 * toast helper at the end serves the arena pages.
 */
#include "game/menus/arena/ArenaTickets.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/Toast.h"

namespace solvane {

// Follows the master data from the grade to its reward group, and from each entry of the group to
// the items. A grade without a row gives no rewards.
static std::vector<ItemData> FixedRewards(int grade) {
    const auto master = MasterDataAccessor::instance();
    std::vector<ItemData> rewards;
    const auto row = master->GetArenaTicketGradeMasterData(grade);
    if (!row) return rewards;
    for (const auto& group : master->GetQuestRewardGroupMasterData(row->rewardGroupId))
        for (const auto& reward : master->GetQuestRewardTableMasterData(group->rewardId))
            rewards.push_back({reward->itemType, reward->itemId, reward->itemNum});
    return rewards;
}

static ArenaTicketCellData Describe(const ClientAPI::ArenaTicketInfo& ticket) {
    ArenaTicketCellData cell = SystemUtility::CreateArenaTicketListCellData(ticket, true);
    cell.createDate = ticket.createDate;
    cell.parameter.createPlayerName = ticket.createUserName;
    cell.parameter.rewardItems = FixedRewards(ticket.grade);
    // Copy the list to add the boss at the end, so its drop comes last. Enemies without master
    // data add no drop, so drops and enemies don't match by index.
    std::vector<int> enemies = ticket.enemyIdList;
    enemies.push_back(ticket.bossEnemyId);
    for (int enemy : enemies)
        if (const auto drop = MasterDataAccessor::instance()->GetArenaEnemyMasterData(enemy))
            cell.parameter.dropRewardItems.push_back({drop->itemType, drop->itemId, drop->itemNum});
    return cell;
}

std::vector<ArenaTicketCellData> OwnArenaTickets(bool to_share) {
    std::vector<ArenaTicketCellData> cells;
    for (const auto& ticket : GameDataAccessor::instance()->system->arena_ticket_infos) {
        cells.push_back(Describe(ticket));
        // Outside the sharing page no ticket is masked. On it, only tickets that the player has
        // won with stay unmasked.
        cells.back().shareEnabled = ticket.clear || !to_share;
    }
    // The tuple is compared from left to right, with larger values first. For sharing, a won
    // ticket of grade 2 thus comes before an unwon one of grade 5. The ticket id settles ties, so
    // the order stays the same between refreshes.
    std::ranges::sort(cells, std::greater(), [&](const ArenaTicketCellData& cell) {
        return std::tuple(to_share && cell.parameter.clear, cell.parameter.grade, cell.createDate,
                          cell.parameter.ticketId);
    });
    return cells;
}

ArenaTicketCellData SharedArenaTicket(const ClientAPI::FriendTicketInfo& ticket) {
    // Fields that a friend's record doesn't supply, such as `clear` and `share`, keep their
    // defaults.
    ArenaTicketCellData cell = Describe({.ticketId = ticket.ticketId,
                                         .enemyIdList = ticket.enemyIdList,
                                         .bossEnemyId = ticket.bossEnemyId,
                                         .createUserName = ticket.createUserInfo,
                                         .getType = int(ClientAPI::ArenaTicletGetType::Share),
                                         .creator = ticket.creator,
                                         .shareCnt = ticket.shareCnt,
                                         .grade = ticket.grade});
    cell.parameter.friendData = ticket.friendUserData;
    return cell;
}

std::vector<ArenaTicketCellData>
FriendsArenaTickets(const std::vector<ClientAPI::FriendTicketInfo>& tickets) {
    std::vector<ArenaTicketCellData> cells;
    for (const auto& ticket : tickets)
        cells.push_back(SharedArenaTicket(ticket));
    std::ranges::sort(cells, {}, [](const ArenaTicketCellData& cell) {
        const ClientAPI::FriendData& sharer = *cell.parameter.friendData;
        // The login time is negated to put the latest first: 200 and 100 become -200 and -100, and
        // -200 sorts lower. The friend code keeps the order fixed when times are equal.
        return std::pair(-sharer.lastLoginedAt, sharer.friendCode);
    });
    return cells;
}

void ShowArenaToast(const char* key, float seconds) {
    const std::string text = SystemUtility::GetMenuName(key);
    const auto toast = std::make_shared<ToastData>(text, text);
    toast->_showTime = seconds;
    ToastManager::instance()->Show(ToastType::Normal, toast);
}

}
