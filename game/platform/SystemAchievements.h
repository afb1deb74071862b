#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

namespace ClientAPI {
struct ApiResponseStructBase;
}

// Reports cleared missions to the platform's achievement service.
class PlatformAchivements {
public:
    // Whether the player is signed in to the achievement service, and so can look at achievements.
    static bool IsSignedIn();
    // Reports a cleared mission to the achievement service. Works on phones only. On Android, does nothing if
    // the player isn't signed in to that service.
    void ClearMission(int missionId);
    void ClearMissionAndroid(int missionId);
    void ClearMissionIPhonePlayer(int missionId);
};

// When a reply of the server says that missions are cleared, reports them to the platform's achievements.
class SystemAchievements final : public Behaviour {
public:
    PlatformAchivements platform_achivements;

protected:
    void OnStart() override;

private:
    void ClearMissions(const ClientAPI::ApiResponseStructBase& reply);
};

}
