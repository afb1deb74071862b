#pragma once

#include "engine/core/Event.h"

namespace solvane {

enum class PermissionType { Camera, GarallyWrite, Notifications, AppTrackingTransparency };

// Denied: refused once, so explain why and ask again. ShouldAsk: never asked, or the system no longer asks.
enum class PermissionStatus { Denied, Granted, ShouldAsk };

// What the player must allow the game to do.
class PermissionUtility {
public:
    static PermissionStatus CheckPermission(PermissionType type);
    // Only the camera and the gallery are asked for here; for the others the callback never runs.
    static void RequestPermission(PermissionType type, Callback<PermissionStatus> callback = {});
    // The system's page of this app, where a refused permission can still be given.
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
    // The system advises so after one refusal.
    static bool ShouldShowRequestPermissionRationale(const std::string& permission);
};

}
