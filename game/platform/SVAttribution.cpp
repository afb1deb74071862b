/*
 * Loads the attribution settings, starts the service with them and reports events by token.
 * GetEvents finds a type's entries in the settings, GetToken takes the first one's token, and the
 * track functions send nothing if it is empty.
 */
#include "game/platform/SVAttribution.h"

#include "engine/core/Text.h"
#include "engine/device/PlatformServices.h"
#include "engine/files/Settings.h"

namespace solvane {

void SVAttribution::OnCreate() {
    SingletonBehaviour::OnCreate();
    // Must come before CreateConfig, which would otherwise pass on the default settings.
    settings = LoadSettings<SVAttributionSettings>("attribution");
    StartAttribution(CreateConfig());
}

AttributionConfig SVAttribution::CreateConfig() const {
    log::Info("SVAttribution environment:{} logLevel:{}", settings.environment, settings.logLevel);
    // Copies the settings field by field. Only allowSuppressLogLevel is derived: it's true exactly
    // when logLevel is "suppress".
    return {.appToken = app_token(),
            .environment = settings.environment,
            .allowSuppressLogLevel = settings.logLevel == "suppress",
            .logLevel = settings.logLevel,
            .sendInBackground = settings.sendInBackground,
            .eventBufferingEnabled = settings.eventBuffering,
            .defaultTracker = settings.defaultTracker,
            .launchDeferredDeeplink = settings.launchDeferredDeeplink,
            .urlStrategy = settings.urlStrategy,
            .appSecret = {settings.secretId, settings.info1, settings.info2, settings.info3, settings.info4},
            .delayStart = settings.startDelay,
            .needsCost = settings.needsCost,
            .preinstallTrackingEnabled = settings.preinstallTracking,
            .preinstallFilePath = settings.preinstallFilePath,
            .allowAdServicesInfoReading = settings.adServicesInfoReading,
            .allowIdfaReading = settings.idfaInfoReading,
            .coppaCompliantEnabled = settings.coppaCompliant,
            .playStoreKidsAppEnabled = settings.playStoreKidsApp,
            .linkMeEnabled = settings.linkMe,
            .skAdNetworkHandling = settings.skAdNetworkHandling};
}

// Keeps the order of the settings file, which decides the entry that GetToken uses. Without an
// event list the result is empty.
std::vector<SVAttributionEvent> SVAttribution::GetEvents(AttributionEvent in_event) const {
    std::vector<SVAttributionEvent> found;
    if (settings.event_list)
        std::ranges::copy_if(settings.event_list->events, std::back_inserter(found),
                             [&](auto& event) { return event.type == in_event; });
    return found;
}

std::string SVAttribution::GetToken(AttributionEvent in_event) const {
    auto events = GetEvents(in_event);
    return events.empty() ? "" : events.front().token;
}

void SVAttribution::trackEvent(const std::string& in_token) const {
    if (!in_token.empty()) TrackEvent(in_token);
}

void SVAttribution::trackBillingEvent(double in_amount, const std::string& in_currency) const {
    // Checks the token itself, because revenue goes to TrackRevenue and not through trackEvent.
    std::string token = GetToken(AttributionEvent::Billing);
    if (!token.empty()) TrackRevenue(token, in_amount, in_currency);
}

}
