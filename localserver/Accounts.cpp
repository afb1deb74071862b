/*
 * Answers the two calls that need no player: the server's state and the index of the master data.
 */
#include "engine/files/Cipher.h"
#include "game/net/api/SystemAPI.h"
#include "localserver/GameServer.h"

namespace localserver {

void GameServer::AddAccountAnswers() {
    api.On<ReqAccessServer, ResAccessServer>("/system/state", [](auto&, auto&, auto&) {});
    api.On<ReqMasterIndex, ResMasterIndex>("/system/index", [this](auto&, ResMasterIndex& reply, auto&) {
        // Held for all three copies, so that they describe the same index.
        std::lock_guard lock(mutex_);
        reply.masterIndexName = master_.indexName;
        reply.masterIndexRawSize = master_.rawSize;
        reply.masterIndexDlSize = master_.downloadSize;
    });
}

}
