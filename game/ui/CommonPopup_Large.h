#pragma once

#include "game/ui/CommonWindow.h"

namespace solvane {

// The large pop-up. Its text may be longer than the window, and can also be scrolled with gamepad and
// keyboard.
class CommonPopup_Large final : public CommonWindow {
public:
    static constexpr float _wait_time = 0.2f;
    // How far one press scrolls, in units of the canvas.
    float _scroll_speed = 180;
    Ref<ScrollView> scroll;
    // The layout element that requests room for the whole text. The window grows for it as far as possible.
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
