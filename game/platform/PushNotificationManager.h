#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

enum class NotificationTopicType { System };

// Registers the device for push messages and chooses the topics that reach it.
class PushNotificationManager final : public SingletonBehaviour<PushNotificationManager> {
public:
    // The notification permission has been settled, whatever the answer.
    bool is_permission_check = false;
    std::map<NotificationTopicType, std::string> topic_name_dic = {{NotificationTopicType::System, "system"}};

    // A failure is logged: the game runs without messages. Whoever asks meanwhile waits for the same answer.
    Task<> Initilize();
    Task<> SetTopic(std::string topic);
    Task<> RemoveTopic(std::string topic);
    Task<> SetTopic(std::string language, NotificationTopicType type);
    Task<> RemoveTopic(std::string language, NotificationTopicType type);

private:
    // "system_ja"
    std::string TopicName(const std::string& language, NotificationTopicType type) const {
        return topic_name_dic.at(type) + "_" + language;
    }
    Task<> Begin();
    Task<> Register();
    Task<> registration_;
};

}
