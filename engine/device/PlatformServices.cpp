/*
 * Simulates the shop, the portal, sign-ins, achievements, attribution and advertisements of a
 * platform. Calls that can fail await an outcome from ServiceStubs, while calls that merely report
 * something leave a note there. Purchases pass through a file in the data folder: Purchase() adds
 * an entry before handing it to the game, Pending() lists the entries, and Confirm() removes one
 * after delivery. An advertisement must be loaded before each showing.
 */
#include "engine/device/PlatformServices.h"

#include "engine/async/Async.h"
#include "engine/core/Error.h"
#include "engine/core/RunLocal.h"
#include "engine/files/Cipher.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"

namespace engine {
namespace {

struct PendingFile {
    std::vector<StorePurchase> pending;
    FIELDS(PendingFile, pending)
};

const std::string pendingName = "store_pending.json";

// Reads the pending purchases. A damaged file is renamed. Throws if the file can't be renamed or opened: the
// reason may be temporary, so the file must not be overwritten.
PendingFile LoadPending() {
    // No file means that nothing is pending.
    if (!DataFolder::Exists(pendingName)) return {};
    // Reading stands outside the `try`, so an error here goes to the caller. Only text that was
    // read but can't be parsed causes the file to be set aside.
    const Bytes text = DataFolder::Read(pendingName);
    try {
        return FromJson<PendingFile>(text);
    } catch (const Error& error) {
        const std::string aside = DataFolder::SetAside(pendingName);
        log::Warning("{} can't be read and was set aside as {}: {}", pendingName, aside, error.what());
        return {};
    }
}

void SavePending(const PendingFile& file) { DataFolder::Write(pendingName, ToJson(file)); }

// The platforms with a sign-in at present. Several can be signed in side by side.
RunLocal<std::set<std::string>> signedIn;
// Its `openId` is empty until the first successful login; GamesId() and GamesIdSignature() rely on
// this.
RunLocal<PortalAccount> portal;

struct StoreSettings {
    std::string currency = "JPY";
    // The prices, by the product's id.
    std::map<std::string, double> prices;
    FIELDS(StoreSettings, currency, prices)
};

// A product without an entry in the settings gets the price 0 instead of an error. The id also
// serves as the title.
StoreProduct ProductOf(const std::string& id) {
    const auto settings = LoadSettings<StoreSettings>("store");
    const auto price = settings.prices.find(id);
    return {.id = id,
            .title = id,
            .currency = settings.currency,
            .price = price == settings.prices.end() ? 0 : price->second};
}

// Joins a word and 8 random bytes in hex, so that ids made in different runs don't collide in
// practice. Confirm() finds a purchase by such an id.
std::string Made(std::string_view what) { return fmt::format("{}-{}", what, ToHex(RandomBytes(8))); }

}

Task<std::vector<StoreProduct>> Store::Start(std::vector<std::string> consumables,
                                             std::vector<std::string> subscriptions) {
    if (co_await ServiceStubs::Answer("store.start") != Outcome::Succeed)
        throw Error("PurchasingUnavailable");
    // The consumables come first, then the subscriptions, each in the order given.
    std::vector<StoreProduct> products;
    for (auto& id : consumables)
        products.push_back(ProductOf(id));
    // emplace_back() returns the element inside the vector, so the flag is set on the stored
    // product.
    for (auto& id : subscriptions)
        products.emplace_back(ProductOf(id)).subscription = true;
    co_return products;
}

// Needs `transactionId` and `productId` to be set. The signature covers the exact text of
// `purchaseData`, so changing even a space in it afterwards would make the two disagree.
static void Sign(StorePurchase& purchase) {
    purchase.purchaseData =
        fmt::format(R"({{"orderId":"{}","productId":"{}"}})", purchase.transactionId, purchase.productId);
    purchase.signature = Store::Signature(purchase.purchaseData);
}

Task<std::optional<StorePurchase>> Store::Purchase(std::string productId) {
    // Make sure that the file can be written before the player pays: the purchase must be saved.
    SavePending(LoadPending());
    Outcome outcome = co_await ServiceStubs::Answer("store.purchase");
    if (outcome == Outcome::Cancel) co_return std::nullopt;
    if (outcome == Outcome::Fail) throw Error("{} could not be bought", productId);
    // A deferred purchase has no transaction id, receipt or signature yet, and it isn't added to
    // the pending file.
    if (outcome == Outcome::Defer) co_return StorePurchase{.productId = productId, .deferred = true};
    const StoreProduct product = ProductOf(productId);
    StorePurchase purchase{.productId = productId,
                           .transactionId = Made("transaction"),
                           .currency = product.currency,
                           .price = product.price};
    purchase.receipt = fmt::format(R"({{"Store":"Local","TransactionID":"{}","Payload":"{}"}})",
                                   purchase.transactionId, productId);
    Sign(purchase);
    // Save the purchase before returning it to the game, so that it is never lost.
    PendingFile file = LoadPending();
    // The list was read again after the wait, because Confirm() or another purchase may have
    // changed the file meanwhile; saving an older list would undo that. No wait may come between
    // this reading and the saving.
    file.pending.push_back(purchase);
    SavePending(file);
    co_return purchase;
}

// The same text always gives the same signature, so a purchase signed later in Pending() gets the
// one that it would have had from the start.
std::string Store::Signature(const std::string& purchaseData) {
    return ToHex(HmacSha256(purchaseData, "store"));
}

// An empty result can also mean that the file couldn't be read, since that is only logged.
// Signatures added here go into the returned copies, not into the file.
std::vector<StorePurchase> Store::Pending() {
    std::vector<StorePurchase> pending;
    try {
        pending = LoadPending().pending;
    } catch (const Error& error) {
        log::Warning("the list of pending purchases can't be read: {}", error.what());
    }
    // Older versions of the game have saved purchases without a signature.
    for (StorePurchase& purchase : pending)
        if (purchase.signature.empty()) Sign(purchase);
    return pending;
}

// Unlike Pending(), this lets a reading error through: going on with an empty list would overwrite
// the other purchases. An unknown id removes nothing and raises no error.
void Store::Confirm(const std::string& transactionId) {
    PendingFile file = LoadPending();
    std::erase_if(file.pending, [&](auto& entry) { return entry.transactionId == transactionId; });
    SavePending(file);
}

Task<PortalAccount> DmmPortal::Login(std::string appId) {
    if (co_await ServiceStubs::Answer("dmm.login") != Outcome::Succeed)
        throw Error("the portal refused the login for the app {}", appId);
    *portal = {"open-id", Made("access")};
    co_return *portal;
}

Task<> DmmPortal::StartServices(std::string environment) {
    if (co_await ServiceStubs::Answer("dmm.services") != Outcome::Succeed)
        throw Error("the portal's services can't be started for the environment {}", environment);
}

void DmmPortal::OpenPage(Page page) {
    // The order must match the enum Page, whose value is the index: Charge is 1 and gives
    // "dmm.page charge". A new page needs a name here too, or the index would run past the end.
    static constexpr const char* names[] = {"store", "charge", "terms", "inquiry"};
    ServiceStubs::Note(fmt::format("dmm.page {}", names[size_t(page)]));
}

std::string DmmPortal::GamesId() { return portal->openId.empty() ? "" : "games-" + portal->openId; }
// Signs the result of GamesId(), so the two belong together. Both are empty before a login.
std::string DmmPortal::GamesIdSignature() {
    return portal->openId.empty() ? "" : ToHex(HmacSha256(GamesId(), "portal"));
}

Task<std::optional<SignIn::Account>> SignIn::Start(std::string platform) {
    Outcome outcome = co_await ServiceStubs::Answer("signin." + platform);
    if (outcome == Outcome::Cancel) co_return std::nullopt;
    if (outcome == Outcome::Fail) throw Error("the sign-in with {} failed", platform);
    // Cancel and Fail have left the function by now, so neither changes an earlier sign-in. For
    // "google", the account is "google-player" with the token "google-token".
    signedIn->insert(platform);
    co_return Account{platform + "-player", platform + "-token"};
}

bool SignIn::IsSignedIn(const std::string& platform) { return signedIn->contains(platform); }
void SignIn::SignOut(const std::string& platform) { signedIn->erase(platform); }

// The note is written before the answer, so it exists even if the result is false.
Task<bool> ReportAchievement(std::string id, double percent) {
    ServiceStubs::Note(fmt::format("achievement {} {}", id, percent));
    co_return co_await ServiceStubs::Answer("achievements") == Outcome::Succeed;
}

Task<bool> ShowAchievements() {
    ServiceStubs::Note("achievements shown");
    co_return co_await ServiceStubs::Answer("achievements.show") == Outcome::Succeed;
}

Task<bool> ShowLeaderboards() {
    ServiceStubs::Note("leaderboards shown");
    co_return co_await ServiceStubs::Answer("leaderboards.show") == Outcome::Succeed;
}

void StartAttribution(const AttributionConfig& config) {
    ServiceStubs::Note("attribution.start " + config.environment);
}

void TrackEvent(const std::string& token) { ServiceStubs::Note("attribution " + token); }

// The token "abc" with 9.5 and "USD" leaves the note "attribution abc 9.5 USD".
void TrackRevenue(const std::string& token, double amount, const std::string& currency) {
    ServiceStubs::Note(fmt::format("attribution {} {} {}", token, amount, currency));
}

Task<> RewardedAd::Load(std::string unit, double timeoutSeconds) {
    // A new load gives up the advertisement loaded before, so after a failure nothing is ready.
    // The object must outlive the task, which sets `ready_` again at the end.
    ready_ = false;
    Task<Outcome> answer = ServiceStubs::Answer("ad.load");
    double end = Time::UnscaledNow() + timeoutSeconds;
    co_await Until([answer, end] { return answer.IsDone() || Time::UnscaledNow() >= end; });
    // The wait ends with an answer or at the time limit. IsDone() is therefore checked first,
    // because after a timeout there is no result to ask for.
    if (!answer.IsDone() || answer.Result() != Outcome::Succeed)
        throw Error("no advertisement could be loaded for the unit {}", unit);
    ready_ = true;
}

Task<bool> RewardedAd::Show() {
    // Clears the flag before waiting, so each load allows one showing, whether or not the player
    // earns the reward. A second call without a new Load() throws.
    if (!std::exchange(ready_, false)) throw Error("the advertisement is not ready");
    co_return co_await ServiceStubs::Answer("ad.watch") == Outcome::Succeed;
}

}
