#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"

namespace solvane {

class BadgeButton;

class MissionBadgeInfo {
public:
    // Whether a reward can be received, and whether a mission of an event is still open.
    static std::pair<bool, bool> GetBadgeInfo();
    // Requests the missions of one type.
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

    // Shows the badge on the button. If the last answer is too old, the site is asked first.
    static void SetBadge(Ref<BadgeButton> badgeButton);
    static Task<bool> HasNews();
    // Makes the next call ask the site in any case.
    static void SetCompulsion();
};

}
