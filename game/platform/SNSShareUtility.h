#pragma once

#include "engine/core/Event.h"

namespace engine {
class Picture;
struct Pixels;
}

namespace solvane {

// Hands a picture, a text or a link to another app of the player's choice.
class SNSShareUtility {
public:
    // Without a file name no picture is shared. The callback gets whether something was shared, and with
    // which app.
    static void Share(std::shared_ptr<const Picture> picture, const std::string& fileName,
                      const std::string& subject, const std::string& text, const std::string& url,
                      Callback<bool, std::string> callback = {});
    static void Share(const Pixels& picture, const std::string& fileName, const std::string& subject,
                      const std::string& text, const std::string& url,
                      Callback<bool, std::string> callback = {});

private:
    static Task<> OpenSheet(std::string file, std::string subject, std::string text, std::string url);
    static void ShareCallback(bool shared, const std::string& target);
};

}
