/*
 * Fills in the account requests and carries successful data link replies over into the local game
 * data. The setters start from a reset record, so nothing from an earlier call stays behind.
 * Linking and unlinking share one helper, which changes the login flag and then saves at once.
 */
#include "game/net/api/AccountServiceAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"

namespace solvane::ClientAPI {

static void KeepPlatformLogin(bool linked) {
    GameDataAccessor::instance()->system->is_platform_login = linked;
    // Without a save manager, the flag changes in memory only.
    if (auto save = SaveDataManager::instance()) save->Save();
}

AccountDeleteReservationCanselAPI::AccountDeleteReservationCanselAPI()
    : ClientAPIBase("/user/delete/cancel", noMasterCheck) {
    // The base constructor has already filled in the common fields. A later SetRequestParam would
    // reset the record and drop this token.
    _requestParam.deviceToken = GameDataAccessor::instance()->system->web.device_token;
}

void DataLinkCheckAPI::SetRequestParam(int type, std::string token, int64_t playerId) {
    // The qualified name is needed because this class's own SetRequestParam hides the inherited
    // one.
    auto& request = ClientAPIBase::SetRequestParam();
    request.linkageType = type;
    request.token = std::move(token);
    request.playerId = playerId;
}

void DataLinkExecutionAPI::SetRequestParam(int type, std::string token, int64_t playerId) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.linkageType = type;
    request.playerId = playerId;
    request.token = std::move(token);
    request.deviceToken = GameDataAccessor::instance()->system->web.device_token;
}

void DataLinkExecutionAPI::Success(const ResponseDataLinkExecutionData&) {
    auto data = GameDataAccessor::instance();
    data->system->isLink = true;
    data->game->valid = false;
}

void DataLinkRescissionAPI::Success(const ResponseDataLinkRescissionData&) { KeepPlatformLogin(false); }

void DataLinkSettingsAPI::SetRequestParam(int type, std::string token) {
    auto& request = ClientAPIBase::SetRequestParam();
    request.linkageType = type;
    request.token = std::move(token);
}

void DataLinkSettingsAPI::Success(const ResponseDataLinkSettingsData&) { KeepPlatformLogin(true); }

}
