#pragma once

#include "game/ui/CommonWindow.h"

namespace solvane {

// The large pop-up, whose text may be longer than its window: the gamepad and keyboard scroll it.
class CommonPopup_Large final : public CommonWindow {
public:
    static constexpr float _wait_time = 0.2f;
    // How far a step goes, in units of the canvas.
    float _scroll_speed = 180;
    Ref<ScrollView> scroll;
    // Gives the text as much height as it needs, as far as the window can grow.
    Ref<LayoutElement> room;

    void Open() override;
    // Up when y is positive.
    void OnScrollView(glm::vec2 direction);

protected:
    void OnController() override;
    void OnFrame() override;

private:
    float _count_time = 0;
};

}
