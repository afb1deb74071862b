/*
 * Loads a rewarded video ad with the ad id for the current platform and then shows it; LoadMovie
 * has to succeed before PlayMovie can show anything.
 */
#include "game/menus/home/ADMovieReward.h"

#include "engine/device/LocalDevice.h"
#include "engine/files/Cipher.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/APIUtility.h"

namespace solvane {

static constexpr double LOAD_TIMEOUT = 30;

Task<bool> ADMovieReward::LoadMovie() {
    const std::string player = std::to_string(GameDataAccessor::instance()->system->user.player_id);
    // The player's id is sent along under a key that is the MD5 hash of that same id in hex.
    rewardUtility.trackingId = {{ToHex(Md5(player)), player}};
    const ClientAPI::ApiSettings& ids = ClientAPI::ApiSettings::Get();
    try {
        co_await rewardUtility.Load(LocalDevice::CurrentPlatform() == LocalDevice::Platform::IPhone
                                        ? ids.adIOSAppID
                                        : ids.adAndroidAppID,
                                    LOAD_TIMEOUT);
    } catch (const Cancelled&) {
        // Cancellation must reach the caller. Other errors are only logged, and the result then
        // depends on IsReady.
        throw;
    } catch (const std::exception& error) {
        log::Info("{}", error.what());
    }
    co_return rewardUtility.IsReady();
}

Task<bool> ADMovieReward::PlayMovie() {
    if (!rewardUtility.IsReady()) co_return false;
    co_return co_await rewardUtility.Show();
}

}
