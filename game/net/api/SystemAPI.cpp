#include "game/net/api/SystemAPI.h"

#include "engine/core/Values.h"
#include "engine/device/LocalDevice.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/ReviewInfoManager.h"
#include "game/data/SaveDataManager.h"
#include "game/net/api/APIUtility.h"
#include "game/net/api/StatusCode.h"
#include "game/platform/CommandLineArgs.h"
#include "game/ui/Notices.h"
#include "game/ui/TipsType.h"

namespace solvane::ClientAPI {

static SystemParameters& SystemData() { return *GameDataAccessor::instance()->system; }

static void ChangePlayer(int64_t playerId) {
    SystemParameters& system = SystemData();
    if (std::exchange(system.user.player_id, playerId) == playerId) return;
    // Drop the notices and results that the previous player hasn't seen yet.
    NoticeManager::instance()->ForgetNotices();
    const auto data = GameDataAccessor::instance();
    TempParameters& temp = *data->temp;
    temp.main_story_result_parameter = {};
    temp.loginBonusRewardList.clear();
    temp.expired_missions.clear();
    temp.conversion_medal_info_list.clear();
    temp.use_generate_id_list.clear();
    // Drop the previous player's data: the position in the story, the sub quests and the team conflict.
    data->game->continued = {};
    system.subquest_actived_list.clear();
    system.team_conflict_data = {};
    system.team_conflict_opponent_list.clear();
    system.team_conflict_reset_matching_time.clear();
}

CheckAccessServerAPI::CheckAccessServerAPI() : ClientAPIBase("/system/state", beforeLogin) {
    _requestParam.romSignature = ApiSettings::Get().romSignature;
}

void CheckAccessServerAPI::Success(const ResAccessServer& reply) {
    if (!reply.info) return;
    ReviewInfoManager::instance().server_api = reply.info->apiHost;
    ReviewInfoManager::instance().server_resource = reply.info->staticHost;
}

CreateAccountAPI::CreateAccountAPI() : ClientAPIBase("/account/create", beforeLogin) {
    _requestParam.deviceId = APIUtility::NewNonce();
    _requestParam.osVersion = LocalDevice::GetInfo().os;
    _requestParam.model = LocalDevice::GetInfo().model;
}

void CreateAccountAPI::Success(const ResCreateAccount& reply) {
    SystemParameters& system = SystemData();
    system.web = {.device_token = reply.deviceToken, .session_token = reply.sessionToken};
    system.user.user_id = reply.userId;
    ChangePlayer(reply.playerId);
    system.user.friend_code = reply.friendCode;
}

// These errors mean that the account was deleted or moved to another device. The title screen tells the
// player, so ClientAPIManager shows no error pop-up.
constexpr StatusCode ofAccount[] = {StatusCode::CertificationError, StatusCode::FailedGetUserInfo};

GenerateSessionAPI::GenerateSessionAPI()
    : ClientAPIBase("/account/session",
                    {.needLogin = false, .checksMasterVersion = false, .callersErrors = ofAccount}) {
    _requestParam.osVersion = LocalDevice::GetInfo().os;
    _requestParam.model = LocalDevice::GetInfo().model;
    _requestParam.deviceToken = SystemData().web.device_token;
}

void GenerateSessionAPI::Success(const ResGenerateSession& reply) {
    SystemParameters& system = SystemData();
    system.web.session_token = reply.sessionToken;
    system.user.user_id = reply.userId;
    ChangePlayer(reply.playerId);
    system.user.init_type = reply.initType;
}

void TutorialAPI::Success(const ResponceTutorialEndData&) {
    SystemParameters& system = SystemData();
    for (int id : requestParam().finishIdList) {
        if (!GameDataAccessor::instance()->IsEndTutorial(id)) system.tutorial.push_back(id);
        if (id != int(TipsType::TutorialEnd) || !SaveDataManager::instance()) continue;
        // With `tutorial_skip`, the player can skip the tutorial after starting again with a new account.
        system.tutorial_data.is_tutorial_end = system.tutorial_skip = true;
        SaveDataManager::instance()->Save();
    }
}

DMMInitilizeAPI::DMMInitilizeAPI() : ClientAPIBase("/dmm/initialize", {.checksMasterVersion = false}) {
    CommandLineArgs launcher = CommandLineArgs::Load();
    StoreText(TypeInfoOf<int>::type, &_requestParam.dmmViewerId, launcher.ViewerId);
    _requestParam.dmmOnetimeToken = launcher.OneTimeToken;
}

void DMMInitilizeAPI::Success(const ResponseDMMInitilizeData& reply) {
    SystemData().web.device_token = reply.deviceToken;
}

}
