#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

// Base for the shop of a platform: holds the products, and the callbacks for the end of each initialization.
class SVShopIAP : public Behaviour {
public:
    // Despite its name, AddInitializeEvent replaces the previous callbacks.
    void AddInitializeEvent(Callback<> success, Callback<std::string> failure);
    void RemoveInitializeEvent() { AddInitializeEvent({}, {}); }
    void SetPurchaseItems(std::vector<std::string> consumables, std::vector<std::string> subscriptions);

protected:
    void Succeed() { success_(); }
    void Fail(std::string reason) { failure_(std::move(reason)); }
    std::vector<std::string> consumables_, subscriptions_;

private:
    Callback<> success_;
    Callback<std::string> failure_;
};

// The shop of the DMM GAMES portal.
class DmmIAP final : public SVShopIAP {
public:
    // Whether this build is made for the DMM GAMES portal. The setting "dmm" then holds the game's
    // application id at that portal.
    static bool IsThisBuild();
    void Login(Callback<> onError);
    bool IsLogin() const { return isLogin_; }
    void InitializeOnlineServices();
    void InitializePurchasing();
    std::string GetDummyPurhcaseItem() const;
    // The player's id at the DMM GAMES portal, and the signature of this id. Both are empty until
    // InitializePurchasing has succeeded.
    std::string GetDMMGamesId() const { return gamesId_; }
    std::string GetDMMGamesIdSignature() const { return gamesIdSignature_; }

private:
    Task<> RunLogin(Callback<> onError);
    Task<> RunServices();
    Task<> RunPurchasing();

    bool isLogin_ = false;
    std::string gamesId_, gamesIdSignature_;
};

}
