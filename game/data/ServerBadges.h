#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"

namespace solvane {

class BadgeButton;

class MissionBadgeInfo {
public:
    // Whether a reward waits, and whether a mission of an event is still open.
    static std::pair<bool, bool> GetBadgeInfo();
    // Fetches the missions of a kind.
    static Task<> ConnectMissionListAPI(int challengeType);
};

class ShopBadgeInfo {
public:
    // Asks the server whether the player could buy something in an exchange shop.
    static Task<bool> CanExchange();
};

// Whether the news site has something new.
class InfoBadgeInfo {
public:
    static constexpr int UPDATE_TIME = 600;

    // Marks the button, once the site was asked if the last answer is too old.
    static void SetBadge(Ref<BadgeButton> badgeButton);
    static Task<bool> HasNews();
    // The next call asks in any case.
    static void SetCompulsion();
};

}
