#pragma once

#include "engine/device/PlatformServices.h"

namespace solvane {

// The advertisements that the player can watch for a reward.
class ADMovieReward final : public Behaviour {
public:
    // Both return whether they have succeeded. A film that the player breaks off counts as not watched.
    Task<bool> LoadMovie();
    Task<bool> PlayMovie();

private:
    RewardedAd rewardUtility;
};

}
