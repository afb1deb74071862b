#pragma once

#include "engine/core/Event.h"

namespace solvane {

enum class PermissionType { Camera, GarallyWrite, Notifications, AppTrackingTransparency };

// The results of CheckPermission. Denied: the player has refused once, and the game may ask again. ShouldAsk:
// the player was never asked, or has refused for good; the operating system doesn't tell which.
// The result of RequestPermission is Denied after every refusal.
enum class PermissionStatus { Denied, Granted, ShouldAsk };

// Permissions that the player must give to the game.
class PermissionUtility {
public:
    static PermissionStatus CheckPermission(PermissionType type);
    // Requests only the permissions for camera and gallery. For others the callback never runs.
    static void RequestPermission(PermissionType type, Callback<PermissionStatus> callback = {});
    // Opens the system's settings for this app, where the player can still give a refused permission.
    static void OpenSetting();
};

class CameraPermission {
public:
    static constexpr const char* permission = "android.permission.CAMERA";
    static PermissionStatus CheckPermission();
    static void RequestPermission(Callback<PermissionStatus> callback);
};

class NotificationsPermission {
public:
    static constexpr const char* permission = "android.permission.POST_NOTIFICATIONS";
    static PermissionStatus CheckPermission();
    static void RequestPermission(Callback<PermissionStatus> callback);
};

class ATTPermission {
public:
    static PermissionStatus CheckPermission() { return PermissionStatus::Granted; }
    static void RequestPermission() {}
};

class AndroidPermissionHelper {
public:
    static int GetVersion();
    // Whether to explain the permission before asking again: true after a refusal that isn't final.
    static bool ShouldShowRequestPermissionRationale(const std::string& permission);
};

}
