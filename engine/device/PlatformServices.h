#pragma once

#include "engine/device/ServiceStubs.h"

namespace engine {

struct StoreProduct {
    std::string id;
    std::string title;
    std::string currency = "JPY";
    double price = 0;
    bool subscription = false;
};

struct StorePurchase {
    std::string productId;
    std::string transactionId;
    // The proofs of the purchase for the game server. `signature` is the shop's signature of `purchaseData`.
    std::string receipt, purchaseData, signature;
    std::string currency = "JPY";
    double price = 0;
    // Whether the player still has to pay, outside the game.
    bool deferred = false;
    FIELDS(StorePurchase, productId, transactionId, receipt, purchaseData, signature, currency, price)
};

// The platform's shop. It is simulated: ServiceStubs::Answer decides whether Start ("store.start") and
// Purchase ("store.purchase") succeed. The prices are in content/settings/store.json.
class Store {
public:
    // Throws an error with the reason if the shop can't be used.
    static Task<std::vector<StoreProduct>> Start(std::vector<std::string> consumables,
                                                 std::vector<std::string> subscriptions);
    // Returns no purchase if the player has cancelled it. Throws if the purchase has failed.
    static Task<std::optional<StorePurchase>> Purchase(std::string productId);
    // The purchases that the game hasn't confirmed yet, including those from before a restart.
    static std::vector<StorePurchase> Pending();
    // Marks a purchase as delivered. Throws if this can't be saved; the purchase then stays pending.
    static void Confirm(const std::string& transactionId);
    // Returns the shop's signature for StorePurchase::purchaseData.
    static std::string Signature(const std::string& purchaseData);
};

struct PortalAccount {
    std::string openId;
    std::string accessToken;
};

// The DMM GAMES portal. It is simulated: ServiceStubs::Answer decides whether Login ("dmm.login") and
// StartServices ("dmm.services") succeed.
class DmmPortal {
public:
    static Task<PortalAccount> Login(std::string appId);
    static Task<> StartServices(std::string environment);
    static std::string GamesId();
    enum class Page : uint8_t { Store, Charge, Terms, Inquiry };
    static void OpenPage(Page page);
    static std::string GamesIdSignature();
};

// Signs the player in with an account of a platform: "google", "gamecenter" or "apple". The platforms are
// simulated: ServiceStubs::Answer("signin.google") decides whether the sign-in with "google" succeeds.
class SignIn {
public:
    struct Account {
        std::string id;
        // Proves to the game server who the player is.
        std::string idToken;
    };
    // Returns no account if the player has cancelled the sign-in. Throws if the sign-in has failed.
    static Task<std::optional<Account>> Start(std::string platform);
    static bool IsSignedIn(const std::string& platform);
    static void SignOut(const std::string& platform);
};

// The platform's achievements and leaderboards. They are simulated: ServiceStubs::Answer decides whether
// ReportAchievement ("achievements"), ShowAchievements ("achievements.show") and ShowLeaderboards
// ("leaderboards.show") return true.
Task<bool> ReportAchievement(std::string id, double percent);
Task<bool> ShowAchievements();
Task<bool> ShowLeaderboards();

// The settings with which the install-attribution service is started.
struct AttributionConfig {
    std::string appToken;
    std::string environment;
    // Whether `logLevel` may turn all messages off.
    bool allowSuppressLogLevel = false;
    std::string logLevel;
    bool sendInBackground = false, eventBufferingEnabled = false;
    std::string defaultTracker;
    bool launchDeferredDeeplink = true;
    std::string urlStrategy;
    std::array<int64_t, 5> appSecret{};
    double delayStart = 0;
    bool needsCost = false, preinstallTrackingEnabled = false;
    std::string preinstallFilePath;
    bool allowAdServicesInfoReading = true, allowIdfaReading = true;
    bool coppaCompliantEnabled = false, playStoreKidsAppEnabled = false, linkMeEnabled = false;
    bool skAdNetworkHandling = true;
};
void StartAttribution(const AttributionConfig& config);
// Report an event by its token. TrackRevenue also reports the money that the player has paid.
void TrackEvent(const std::string& token);
void TrackRevenue(const std::string& token, double amount, const std::string& currency);

// An advertisement that the player watches for a reward. It is simulated: ServiceStubs::Answer decides
// whether Load ("ad.load") and Show ("ad.watch") succeed. With the settings in content/settings/device.json,
// Load fails.
class RewardedAd {
public:
    // Identifies the player to the advertising service in all later loads.
    std::map<std::string, std::string> trackingId;
    // Throws when no advertisement has loaded in time.
    Task<> Load(std::string unit, double timeoutSeconds = 30);
    bool IsReady() const { return ready_; }
    // Shows the advertisement. Returns whether the player has watched enough of it to get the reward.
    Task<bool> Show();

private:
    bool ready_ = false;
};

}
