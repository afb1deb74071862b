/*
 * Shares through the device's share sheet. The overload for a Picture reads its pixels and calls
 * the one for Pixels, which stores the callback, writes the picture to a file and opens the sheet.
 * Each later outcome goes through ShareCallback.
 */
#include "game/platform/SNSShareUtility.h"

#include "engine/core/RunLocal.h"
#include "engine/device/LocalDevice.h"
#include "engine/files/DataFolder.h"
#include "engine/render/Picture.h"

namespace solvane {

static RunLocal<Callback<bool, std::string>> shareEnded;

// Saves the picture to a file, so that other apps can read the picture. Returns the file's path.
static std::string SaveForSharing(const Pixels& picture, const std::string& fileName) {
    // Keeps only the last part of the name, so "a/b/pic.png" is written to "share/pic.png".
    std::string file = "share/" + std::filesystem::path(fileName).filename().string();
    DataFolder::CreateFolder("share");
    DataFolder::Write(file, picture.ToPng());
    return DataFolder::Path(file).string();
}

void SNSShareUtility::ShareCallback(bool shared, const std::string& target) {
    // Empties the slot before the call, so the callback runs once and can start another share
    // without losing the new callback.
    std::exchange(*shareEnded, {})(shared, target);
}

// Takes its strings by value, as the coroutine can outlive the caller's.
Task<> SNSShareUtility::OpenSheet(std::string file, std::string subject, std::string text, std::string url) {
    LocalDevice::ShareResult result =
        co_await LocalDevice::Share(std::move(file), std::move(subject), std::move(text), std::move(url));
    ShareCallback(result.done, result.target);
}

void SNSShareUtility::Share(std::shared_ptr<const Picture> picture, const std::string& fileName,
                            const std::string& subject, const std::string& text, const std::string& url,
                            Callback<bool, std::string> callback) {
    Pixels pixels;
    try {
        if (picture && !fileName.empty()) pixels = picture->Read();
    } catch (const std::exception& error) {
        log::Error("{} can't be shared: {}", fileName, error.what());
        // Calls the callback directly, because it isn't in shareEnded yet.
        return callback(false, "");
    }
    Share(pixels, fileName, subject, text, url, std::move(callback));
}

void SNSShareUtility::Share(const Pixels& picture, const std::string& fileName, const std::string& subject,
                            const std::string& text, const std::string& url,
                            Callback<bool, std::string> callback) {
    *shareEnded = std::move(callback);
    std::error_code ignored;
    bool exists = !fileName.empty() && std::filesystem::exists(fileName, ignored);
    if (!exists && subject.empty() && text.empty() && url.empty()) {
        log::Warning("Share Error: attempting to share nothing!");
        return ShareCallback(false, "");
    }
    std::string file;
    try {
        if (!picture.bytes.empty()) file = SaveForSharing(picture, fileName);
    } catch (const std::exception& error) {
        log::Error("{} can't be shared: {}", fileName, error.what());
        return ShareCallback(false, "");
    }
    // Doesn't wait for the sheet; the result arrives through ShareCallback.
    OpenSheet(file, subject, text, url).Forget();
}

}
