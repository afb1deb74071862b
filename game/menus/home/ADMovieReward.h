#pragma once

#include "engine/device/PlatformServices.h"

namespace solvane {

// Loads and plays advertising films, for which the player gets a reward.
class ADMovieReward final : public Behaviour {
public:
    // Both return whether they have succeeded. PlayMovie returns false if the player stops the film early.
    Task<bool> LoadMovie();
    Task<bool> PlayMovie();

private:
    RewardedAd rewardUtility;
};

}
