/*
 * Listens for successful replies of the server and reports the missions listed in them as cleared.
 * Each mission ID is looked up in the master table for the current platform, which gives the
 * achievement's ID and percentage. The report then runs in the background, and its result is only
 * logged, so a failed report isn't repeated here.
 */
#include "game/platform/SystemAchievements.h"

#include "engine/device/LocalDevice.h"
#include "engine/device/PlatformServices.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/PlayLogger.h"

namespace solvane {

// Takes the ID by value, because the coroutine may still be running after its caller has returned.
static Task<> ReportClear(std::string achievement, int percent) {
    if (co_await ReportAchievement(achievement, percent))
        log::Info("実績が解除されました:{}", achievement);
    else
        log::Info("実績の解除に失敗しました:{}", achievement);
}

bool PlatformAchivements::IsSignedIn() {
    return SignIn::IsSignedIn(LocalDevice::CurrentPlatform() == LocalDevice::Platform::IPhone ? "gamecenter"
                                                                                              : "google");
}

void PlatformAchivements::ClearMission(int missionId) {
    if (LocalDevice::CurrentPlatform() == LocalDevice::Platform::Android && IsSignedIn())
        ClearMissionAndroid(missionId);
    if (LocalDevice::CurrentPlatform() == LocalDevice::Platform::IPhone) ClearMissionIPhonePlayer(missionId);
}

void PlatformAchivements::ClearMissionAndroid(int missionId) {
    // Not every mission needs an achievement. One without a row is logged and skipped.
    if (auto row = MasterDataAccessor::instance()->GetAchievementMasterData(missionId))
        ReportClear(row->achievement_id, row->percent).Forget();
    else
        log::Info("ミッションIDに対応するアチーブメントが登録されていません.");
}

void PlatformAchivements::ClearMissionIPhonePlayer(int missionId) {
    // On iPhones, the ID and percentage come from the leaderboard table, but are reported in the
    // same way as on Android.
    if (auto row = MasterDataAccessor::instance()->GetLeaderboardMasterData(missionId))
        ReportClear(row->achievement_id, row->percent).Forget();
    else
        log::Info("ミッションIDに対応するリーダーボードIDが登録されていません.");
}

void SystemAchievements::OnStart() {
    auto logger = PlayLogger::instance();
    // Logs changes of these three counters. The callbacks capture only a pointer to a string
    // literal, which stays valid after the loop.
    for (const char* name : {"Home", "Click", "Damage"})
        logger->SetChangedCallBack(name,
                                   {this, [name](int count) { log::Info("Callback{}:{}", name, count); }});
    ClientAPI::ClientAPIManager::instance()->apiSuccessAvtion.Add(this, &SystemAchievements::ClearMissions);
}

void SystemAchievements::ClearMissions(const ClientAPI::ApiResponseStructBase& reply) {
    for (int missionId : reply.challengeList)
        platform_achivements.ClearMission(missionId);
}

}
