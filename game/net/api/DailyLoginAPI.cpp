#include "game/net/api/DailyLoginAPI.h"

#include "game/data/GameDataAccessor.h"

namespace solvane::ClientAPI {

void LoginBonusAPI::Success(const ResponseLoginBonusData& reply) {
    GameDataAccessor::instance()->system->SetResLoginUtcTime(reply.timestamp);
}

}
