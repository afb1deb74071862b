/*
 * Sets or clears the friends badge from a fresh friend list, and adds the friend points that a
 * greeting earns.
 */
#include "game/net/api/FriendAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/platform/ItemHoldings.h"

namespace solvane::ClientAPI {

void FriendListAPI::Success(const ResponseFriendListData& reply) {
    GameDataAccessor::instance()->badge->friend_ =
        !reply.approvalList.empty() || std::ranges::any_of(reply.friendList, &FriendData::receiveGreeting);
}

void FriendGreetingAPI::Success(const FriendPointReply& reply) { SystemUtility::AddItem(reply.friendPoint); }

}
