#include "game/platform/PushNotificationManager.h"

#include "engine/device/Phone.h"

namespace solvane {
namespace {

constexpr const char* notificationPermission = "notifications";

// "system_ja"
std::string TopicName(const std::string& language, NotificationTopicType) { return "system_" + language; }

}

Task<> PushNotificationManager::Initilize() {
    if (!Phone::HasNetwork()) {
        log::Warning(
            "機内モード等による端末側での制限がかかっているので進行不能にならないように何もせず抜ける");
        co_return;
    }
    try {
        co_await Register();
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        log::Warning("no push messages: {}", error.what());
    }
}

Task<> PushNotificationManager::Register() {
    co_await PushMessages::CheckDependencies();
    co_await PushMessages::DeleteToken();
    co_await PushMessages::FetchToken();
    if (!Phone::HasPermission(notificationPermission))
        co_await Phone::RequestPermission(notificationPermission);
    is_permission_check = true;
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
    co_await SetTopic(TopicName(language, type));
}

Task<> PushNotificationManager::RemoveTopic(std::string language, NotificationTopicType type) {
    co_await RemoveTopic(TopicName(language, type));
}

}
