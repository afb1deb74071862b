/*
 * Connects the game's shop to the DMM portal: login, online services and purchasing each run as a
 * task that the caller doesn't wait for. Login reports only errors, through its own callback,
 * while the other two share the callbacks of AddInitializeEvent. Set those before starting either
 * one, and the products before InitializePurchasing, which hands them to the store.
 */
#include "game/platform/DmmIAP.h"

#include "engine/device/PlatformServices.h"
#include "engine/files/Settings.h"
#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"

namespace solvane {
namespace {

struct DmmSettings {
    std::string appId;
    bool storeLogin = true;
    std::string dummyProduct = "dmm_dummy_item";
    FIELDS(DmmSettings, appId, storeLogin, dummyProduct)
};

DmmSettings Dmm() { return LoadSettings<DmmSettings>("dmm"); }

}

void SVShopIAP::AddInitializeEvent(Callback<> success, Callback<std::string> failure) {
    success_ = std::move(success);
    failure_ = std::move(failure);
}

void SVShopIAP::SetPurchaseItems(std::vector<std::string> consumables,
                                 std::vector<std::string> subscriptions) {
    consumables_ = std::move(consumables);
    subscriptions_ = std::move(subscriptions);
}

bool DmmIAP::IsThisBuild() { return !Dmm().appId.empty(); }
std::string DmmIAP::GetDummyPurhcaseItem() const { return Dmm().dummyProduct; }
void DmmIAP::Login(Callback<> onError) { RunLogin(std::move(onError)).Forget(); }
void DmmIAP::InitializeOnlineServices() { RunServices().Forget(); }
void DmmIAP::InitializePurchasing() { RunPurchasing().Forget(); }

Task<> DmmIAP::RunLogin(Callback<> onError) {
    try {
        // Thrown inside the try block, so that a login switched off in the settings ends in
        // onError like a failed one.
        if (!Dmm().storeLogin) throw Error("the store settings allow no login");
        co_await DmmPortal::Login(Dmm().appId);
        isLogin_ = true;
    } catch (const Cancelled&) {
        // A cancelled login is not an error for the player, so it skips onError.
        throw;
    } catch (const std::exception& error) {
        log::Warning("DMM login: {}", error.what());
        onError();
    }
}

Task<> DmmIAP::RunServices() {
    // Keeps the reason until the try block is left. If Succeed ran inside it, an exception from
    // the success callback would be caught and reported as a failed start.
    std::string failure;
    try {
        co_await DmmPortal::StartServices("production");
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        failure = error.what();
    }
    failure.empty() ? Succeed() : Fail(failure);
}

Task<> DmmIAP::RunPurchasing() {
    std::string failure;
    try {
        co_await Store::Start(consumables_, subscriptions_);
        gamesId_ = DmmPortal::GamesId();
        gamesIdSignature_ = DmmPortal::GamesIdSignature();
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        failure = error.what();
    }
    // Runs after success and failure alike, before the callback hears of the result.
    UIManager::instance()->SystemUI()->ConnectUIDisp(false);
    failure.empty() ? Succeed() : Fail(failure);
}

}
