#pragma once

#include "engine/core/Reflection.h"
#include "game/core/SingletonBehaviour.h"

namespace engine {
struct AttributionConfig;
}

namespace solvane {

NAMED_ENUM(AttributionEvent, Billing, NameInput, Download, Mission)

struct SVAttributionEvent {
    // A note for the people who edit the settings file.
    std::string free_message;
    AttributionEvent type{};
    std::string token;
    // For Mission events: the main quest whose start is reported.
    int param = 0;
    FIELDS(SVAttributionEvent, free_message, type, token, param)
};

struct SVAttributionEventList {
    std::vector<SVAttributionEvent> events;
    FIELDS(SVAttributionEventList, events)
};

// Settings of the install-attribution service, from content/settings/attribution.json.
struct SVAttributionSettings {
    std::string android_appToken, ios_appToken;
    std::string environment = "production";
    std::string logLevel = "suppress";
    bool eventBuffering = false, sendInBackground = false, launchDeferredDeeplink = true;
    bool needsCost = false, coppaCompliant = false, linkMe = false;
    std::string defaultTracker, urlStrategy = "default";
    double startDelay = 0;
    int64_t secretId = 0, info1 = 0, info2 = 0, info3 = 0, info4 = 0;
    bool preinstallTracking = false;
    std::string preinstallFilePath;
    bool playStoreKidsApp = false;
    bool adServicesInfoReading = true, idfaInfoReading = true, skAdNetworkHandling = true;
    std::optional<SVAttributionEventList> event_list;
    FIELDS(SVAttributionSettings, android_appToken, ios_appToken, environment, logLevel, eventBuffering,
           sendInBackground, launchDeferredDeeplink, needsCost, coppaCompliant, linkMe, defaultTracker,
           urlStrategy, startDelay, secretId, info1, info2, info3, info4, preinstallTracking,
           preinstallFilePath, playStoreKidsApp, adServicesInfoReading, idfaInfoReading, skAdNetworkHandling,
           event_list)
};

// Reports the player's milestones to the install-attribution service. Milestones for which the settings have
// no token aren't reported.
class SVAttribution final : public SingletonBehaviour<SVAttribution> {
public:
    SVAttributionSettings settings;

    static constexpr bool IsEditor() { return false; }
    const std::string& app_token() const { return settings.android_appToken; }
    engine::AttributionConfig CreateConfig() const;
    // The token of the first event of this type; empty if there is none.
    std::string GetToken(AttributionEvent in_event) const;
    std::vector<SVAttributionEvent> GetEvents(AttributionEvent in_event) const;
    void trackEvent(AttributionEvent in_event) const { trackEvent(GetToken(in_event)); }
    void trackEvent(const std::string& in_token) const;
    void trackBillingEvent(double in_amount, const std::string& in_currency) const;

protected:
    void OnCreate() override;
};

}
