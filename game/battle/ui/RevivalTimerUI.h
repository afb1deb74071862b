#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// Counts down until a dead member is revived.
class RevivalTimerUI final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<Label> title, timer_text;
    Ref<Image> gauge;
    Ref<CanvasGroup> canvas_group;
    // Plays "RevivalTime" when the timer disappears. May be null.
    Ref<UISimpleAnimationPlayer> anim;
    float max_time = 1;

    void SetTitle(std::string in_title);
    void SetTime(float in_seconds);
    void Hide(bool is_anim);

protected:
    void OnCreate() override { Hide(false); }
};

}
