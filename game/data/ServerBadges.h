#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"

namespace solvane {

class BadgeButton;

class MissionBadgeInfo {
public:
    // Returns whether the player can receive the reward of any mission, and whether any event mission isn't
    // cleared yet.
    static std::pair<bool, bool> GetBadgeInfo();
    // Requests the missions of one type.
    static Task<> ConnectMissionListAPI(int challengeType);
};

class ShopBadgeInfo {
public:
    // Asks the server whether the player could buy something in an exchange shop.
    static Task<bool> CanExchange();
};

// Finds out whether the website with the game's news has something that the player hasn't read.
class InfoBadgeInfo {
public:
    static constexpr int UPDATE_TIME = 600;

    // Shows a badge on the button if HasNews returns true.
    static void SetBadge(Ref<BadgeButton> badgeButton);
    static Task<bool> HasNews();
    // Makes the next call of HasNews send a request, even if the last one was sent only recently.
    static void SetCompulsion();
};

}
