#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

enum class NotificationTopicType { System };

// Registers the device for push notifications, and chooses the topics that the device receives.
class PushNotificationManager final : public SingletonBehaviour<PushNotificationManager> {
public:
    // Whether the permission for notifications is settled, be it given or refused.
    bool is_permission_check = false;
    std::map<NotificationTopicType, std::string> topic_name_dic = {{NotificationTopicType::System, "system"}};

    // Registers the device. A failure is only logged, as the game works without push notifications. If a
    // registration is already running, waits for the end of that registration.
    Task<> Initilize();
    Task<> SetTopic(std::string topic);
    Task<> RemoveTopic(std::string topic);
    Task<> SetTopic(std::string language, NotificationTopicType type);
    Task<> RemoveTopic(std::string language, NotificationTopicType type);

private:
    // Returns a name such as "system_ja".
    std::string TopicName(const std::string& language, NotificationTopicType type) const {
        return topic_name_dic.at(type) + "_" + language;
    }
    Task<> Begin();
    Task<> Register();
    Task<> registration_;
};

}
