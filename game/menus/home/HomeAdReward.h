#pragma once

#include "engine/ui/Label.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class HomeScene;

// Shows on the advertisement button how many advertisements the player may still watch today.
class HomeAdReward final : public Behaviour {
public:
    Ref<Label> count_text;
    Ref<SceneObject> count_text_base_obj;
    // Plays "Loop" to draw attention to the button.
    Ref<UISimpleAnimationPlayer> animation_player;
    int max_ad_reward = 10;

    void SetOwner(Ref<HomeScene> owner) { home_scene = std::move(owner); }
    void pushEvent();
    // A count below 0 hides the button.
    void SetAdRewardCount(int count);

private:
    Ref<HomeScene> home_scene;
    int _count = 0;
};

}
