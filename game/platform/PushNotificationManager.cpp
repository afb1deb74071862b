/*
 * Runs the device's registration as one shared task, and subscribes to topics or leaves them. The
 * topic functions first wait for Initilize while the permission is unsettled.
 */
#include "game/platform/PushNotificationManager.h"

#include "engine/device/LocalDevice.h"
#include "game/platform/PermissionUtility.h"

namespace solvane {

Task<> PushNotificationManager::Initilize() {
    // Callers during a running registration share its task. After it has ended, a new call starts
    // over.
    if (!registration_ || registration_.IsDone()) registration_ = Begin();
    return registration_;
}

Task<> PushNotificationManager::Begin() {
    if (!LocalDevice::HasNetwork()) {
        log::Warning(
            "機内モード等による端末側での制限がかかっているので進行不能にならないように何もせず抜ける");
        // is_permission_check stays false, so the next topic call tries to register again.
        co_return;
    }
    try {
        co_await Register();
    } catch (const Cancelled&) {
        // Passes a cancellation on to the caller instead of logging it as a failed registration.
        throw;
    } catch (const std::exception& error) {
        log::Warning("the device can't be registered for push notifications: {}", error.what());
    }
}

Task<> PushNotificationManager::Register() {
    co_await PushMessages::CheckDependencies();
    // Must come before the fetch, or the new token would be deleted.
    co_await PushMessages::DeleteToken();
    co_await PushMessages::FetchToken();
    if (NotificationsPermission::CheckPermission() == PermissionStatus::Granted)
        is_permission_check = true;
    else
        NotificationsPermission::RequestPermission(
            {this, [this](PermissionStatus) { is_permission_check = true; }});
    // Waits for the player's answer; a refusal ends the wait too.
    co_await Until([this] { return is_permission_check; });
}

Task<> PushNotificationManager::SetTopic(std::string topic) {
    if (!is_permission_check) co_await Initilize();
    co_await PushMessages::Subscribe(topic);
}

Task<> PushNotificationManager::RemoveTopic(std::string topic) {
    if (!is_permission_check) co_await Initilize();
    co_await PushMessages::Unsubscribe(topic);
}

Task<> PushNotificationManager::SetTopic(std::string language, NotificationTopicType type) {
    std::string topic = TopicName(language, type);
    log::Info("SetTopic start -> {}", topic);
    co_await SetTopic(topic);
    log::Info("SetTopic end -> {}", topic);
}

Task<> PushNotificationManager::RemoveTopic(std::string language, NotificationTopicType type) {
    std::string topic = TopicName(language, type);
    co_await RemoveTopic(topic);
    log::Info("RemoveTopic -> {}", topic);
}

}
