/*
 * Logs a player in by filling in what is missing, step by step: account, session, master data,
 * user data, resources and finally the player's own data. Later steps build on earlier ones, and a
 * failure found on the way ends the sequence with false.
 */
#include "game/devtools/SignIn.h"

#include "game/core/DownloadManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataManager.h"
#include "game/net/api/Fetch.h"
#include "game/net/api/SystemAPI.h"
#include "game/net/api/UserInfoAPI.h"

namespace solvane {

// Turns the download's callback into a task that can be awaited. The version is recorded only
// after a download without error, so a failed one is tried again at the next sign-in.
static Task<bool> LoadResources() {
    VersionParameter& version = GameDataAccessor::instance()->system->version;
    if (version.resource_version == version.server_resource_version) co_return true;
    const auto downloads = DownloadManager::instance();
    TaskSource<> done;
    downloads->DownloadResource("Download", [done] { done.SetResult(); });
    co_await done.task();
    if (downloads->isDownloadError()) {
        downloads->OpenErrorPopup({});
        co_return false;
    }
    version.SetDownloadedVersion(version.server_resource_version);
    co_return true;
}

Task<bool> SignIn() {
    const auto player = GameDataAccessor::instance()->system;
    // A filled style list counts as a sign that the player's data is already loaded, so repeated
    // jumps skip the login.
    if (!player->style.empty()) co_return true;
    if (!player->IsActiveAccount() && !co_await Fetch<ClientAPI::CreateAccountAPI>()) co_return false;
    const auto session = co_await Fetch<ClientAPI::GenerateSessionAPI>();
    if (!session) co_return false;
    player->SetResLoginUtcTime(session->timestamp);
    const auto master = MasterDataManager::instance();
    master->RequestMasterDataIndex();
    co_await Until([master] { return !master->isConfirmingMaster(); });
    if (master->isFailure()) {
        master->OpenErrorPopup({});
        co_return false;
    }
    if (!player->user.IsCreateUserData()) {
        constexpr int without_tutorials = 1;
        if (!co_await Fetch<ClientAPI::CreateInitUserDataAPI>(without_tutorials)) co_return false;
        player->user.init_type = without_tutorials;
    }
    if (!co_await LoadResources()) co_return false;
    co_await RefreshPlayer();
    co_return !player->style.empty();
}

}
