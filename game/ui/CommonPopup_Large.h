#pragma once

#include "game/ui/CommonWindow.h"

namespace solvane {

// The large pop-up. Its text may be longer than the window, and is scrolled with gamepad and keyboard as
// well.
class CommonPopup_Large final : public CommonWindow {
public:
    static constexpr float _wait_time = 0.2f;
    // How far one press scrolls, in units of the canvas.
    float _scroll_speed = 180;
    Ref<ScrollView> scroll;
    // The layout element that gives the text its height, as far as the window can grow.
    Ref<LayoutElement> room;

    void Open() override;
    // Scrolls one step: up if y is positive, down if it is negative.
    void OnScrollView(glm::vec2 direction);

protected:
    void OnController() override;
    void OnFrame() override;

private:
    float _count_time = 0;
};

}
