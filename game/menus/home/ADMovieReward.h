#pragma once

#include "engine/device/Vendors.h"

namespace solvane {

// The advertisements that the player can watch for a reward.
class ADMovieReward final : public Behaviour {
public:
    // Each gives whether it has worked: a film that is broken off counts as not watched.
    Task<bool> LoadMovie();
    Task<bool> PlayMovie();

private:
    RewardedAd rewardUtility;
};

}
