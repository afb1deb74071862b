#pragma once

#include "engine/ui/Label.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class HomeScene;

// On the button that offers advertisements: tells how many the player may still watch today.
class HomeAdReward final : public Behaviour {
public:
    Ref<Label> count_text;
    Ref<SceneObject> count_text_base_obj;
    // "Loop" draws the eye to it.
    Ref<UISimpleAnimationPlayer> animation_player;
    int max_ad_reward = 10;

    void SetOwner(Ref<HomeScene> owner) { home_scene = std::move(owner); }
    void pushEvent();
    // Below 0 there are none at all.
    void SetAdRewardCount(int count);

private:
    Ref<HomeScene> home_scene;
    int _count = 0;
};

}
