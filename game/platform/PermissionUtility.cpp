/*
 * Checks and requests the player's permissions, one class for each kind, with PermissionUtility
 * choosing the class by type. Checks answer at once. Requests for the camera and for notifications
 * wait for the player in AskFor and report through a callback.
 */
#include "game/platform/PermissionUtility.h"

#include "engine/device/LocalDevice.h"
#include "game/platform/GallerySaveUtility.h"

namespace solvane {
namespace {

// Below API level 23 the second question is always answered with false, so a permission that isn't
// granted gives ShouldAsk there.
PermissionStatus StatusOf(const char* permission) {
    if (LocalDevice::HasPermission(permission)) return PermissionStatus::Granted;
    return AndroidPermissionHelper::ShouldShowRequestPermissionRationale(permission)
               ? PermissionStatus::Denied
               : PermissionStatus::ShouldAsk;
}

// Takes the text by value, because the coroutine goes on after its caller has returned. An answer
// other than Granted is reported as Denied, never as ShouldAsk.
Task<> AskFor(std::string permission, Callback<PermissionStatus> callback) {
    LocalDevice::Answer answer = co_await LocalDevice::RequestPermission(std::move(permission));
    callback(answer == LocalDevice::Answer::Granted ? PermissionStatus::Granted : PermissionStatus::Denied);
}

}

PermissionStatus PermissionUtility::CheckPermission(PermissionType type) {
    switch (type) {
    case PermissionType::Camera:
        return CameraPermission::CheckPermission();
    case PermissionType::GarallyWrite:
        return GallerySaveUtility::CheckPermission();
    case PermissionType::Notifications:
        return NotificationsPermission::CheckPermission();
    case PermissionType::AppTrackingTransparency:
        return ATTPermission::CheckPermission();
    }
    return PermissionStatus::Denied;
}

void PermissionUtility::RequestPermission(PermissionType type, Callback<PermissionStatus> callback) {
    // The gallery's request returns its status directly, so the callback runs before this function
    // returns. For the camera it runs when the player's answer is there.
    if (type == PermissionType::GarallyWrite) callback(GallerySaveUtility::RequestPermission());
    if (type == PermissionType::Camera) CameraPermission::RequestPermission(std::move(callback));
}

void PermissionUtility::OpenSetting() { LocalDevice::OpenSettings(); }

PermissionStatus CameraPermission::CheckPermission() { return StatusOf(permission); }
void CameraPermission::RequestPermission(Callback<PermissionStatus> callback) {
    AskFor(permission, std::move(callback)).Forget();
}

PermissionStatus NotificationsPermission::CheckPermission() { return StatusOf(permission); }
// PermissionUtility::RequestPermission doesn't lead here, so notifications must be requested
// through this class.
void NotificationsPermission::RequestPermission(Callback<PermissionStatus> callback) {
    AskFor(permission, std::move(callback)).Forget();
}

int AndroidPermissionHelper::GetVersion() { return LocalDevice::ApiLevel(); }
bool AndroidPermissionHelper::ShouldShowRequestPermissionRationale(const std::string& permission) {
    // Android has this function only from API level 23 on.
    return GetVersion() >= 23 && LocalDevice::ShouldExplainPermission(permission);
}

}
