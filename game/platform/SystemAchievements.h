#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

namespace ClientAPI {
struct ApiResponseStructBase;
}

// Tells the platform's achievement service of cleared missions.
class PlatformAchivements {
public:
    // Whether the player could look at his achievements there.
    static bool IsSignedIn();
    // On phones only; on Android only for players who are signed in there.
    void ClearMission(int missionId);
    void ClearMissionAndroid(int missionId);
    void ClearMissionIPhonePlayer(int missionId);
};

// Reports the missions that the server's replies name as cleared.
class SystemAchievements final : public Behaviour {
public:
    PlatformAchivements platform_achivements;

protected:
    void OnStart() override;

private:
    void ClearMissions(const ClientAPI::ApiResponseStructBase& reply);
};

}
