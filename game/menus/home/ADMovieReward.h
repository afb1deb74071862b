#pragma once

#include "engine/device/PlatformServices.h"

namespace solvane {

// Loads and plays video ads for which the player gets a reward.
class ADMovieReward final : public Behaviour {
public:
    // Both functions return whether they have succeeded. PlayMovie returns false if the player stops the
    // video early.
    Task<bool> LoadMovie();
    Task<bool> PlayMovie();

private:
    RewardedAd rewardUtility;
};

}
