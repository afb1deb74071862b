/*
 * Saves pictures to the device's gallery and translates the device's permission answers into
 * PermissionStatus. A Picture is first encoded as PNG and then takes the same path as ready bytes:
 * the callback is parked in `gallerySaved`, the device writes the file, and MediaSaveCallback
 * takes the callback out and runs it. Save doesn't ask for the permission itself.
 */
#include "game/platform/GallerySaveUtility.h"

#include "engine/core/RunLocal.h"
#include "engine/device/LocalDevice.h"
#include "engine/render/Picture.h"
#include "game/platform/PermissionUtility.h"

namespace solvane {

static constexpr const char* galleryPermission = "gallery";
static RunLocal<Callback<bool>> gallerySaved;

PermissionStatus GallerySaveUtility::CheckPermission() {
    if (LocalDevice::HasPermission(galleryPermission)) return PermissionStatus::Granted;
    // Only reached without the permission. Denied is reported if the device wants the request
    // explained, otherwise ShouldAsk.
    return LocalDevice::ShouldExplainPermission(galleryPermission) ? PermissionStatus::Denied
                                                                   : PermissionStatus::ShouldAsk;
}

PermissionStatus GallerySaveUtility::RequestPermission() {
    // Every answer other than Granted counts as Denied, so this never returns ShouldAsk.
    return LocalDevice::RequestPermissionNow(galleryPermission) == LocalDevice::Answer::Granted
               ? PermissionStatus::Granted
               : PermissionStatus::Denied;
}

void GallerySaveUtility::MediaSaveCallback(bool success, const std::string& path) {
    if (success) log::Info("saved {}", path);
    // Clear `gallerySaved` before the callback runs: the callback may save another image, which sets
    // `gallerySaved` again.
    std::exchange(*gallerySaved, {})(success);
}

void GallerySaveUtility::Save(const Picture& picture, const std::string& album, const std::string& fileName,
                              Callback<bool> callback) {
    std::string png;
    try {
        png = picture.Read().ToPng();
    } catch (const std::exception& error) {
        log::Error("{} can't be saved: {}", fileName, error.what());
        // The callback isn't in `gallerySaved` yet, so it is called directly.
        return callback(false);
    }
    Save(png, album, fileName, std::move(callback));
}

void GallerySaveUtility::Save(std::string_view bytes, const std::string& album, const std::string& fileName,
                              Callback<bool> callback) {
    *gallerySaved = std::move(callback);
    // Stays empty if SavePicture throws, which is how MediaSaveCallback below learns of the
    // failure.
    std::string path;
    try {
        path = LocalDevice::SavePicture(std::string(bytes), album, fileName).string();
    } catch (const std::exception& error) {
        log::Error("{} can't be saved: {}", fileName, error.what());
    }
    MediaSaveCallback(!path.empty(), path);
}

}
