#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"

namespace solvane {

class MissionBadgeInfo {
public:
    // Whether a reward waits, and whether a mission of an event is still open.
    static std::pair<bool, bool> GetBadgeInfo();
    // Fetches the missions of a kind; calls back in every case.
    static void ConnectMissionListAPI(int challengeType, Callback<> callback);
};

class ShopBadgeInfo {
public:
    // Asks the server whether the player could buy something in an exchange shop.
    static void CanExchange(Callback<bool> callback);
};

// Whether the news site has something new.
class InfoBadgeInfo {
public:
    static constexpr int UPDATE_TIME = 600;

    // Asks the site when the last answer is too old.
    static Task<bool> HasNews();
    // The next call asks in any case.
    static void SetCompulsion();
};

}
