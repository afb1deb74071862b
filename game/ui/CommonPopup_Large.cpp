/*
 * Scrolls a long text in fixed steps for gamepad and keyboard, with a short wait between steps.
 * OnFrame counts the wait down and keeps the requested height equal to that of the text.
 */
#include "game/ui/CommonPopup_Large.h"

#include "engine/core/Time.h"

namespace solvane {

void CommonPopup_Large::Open() {
    scroll->SetOffset({0, 0});
    // Clear any wait left from the last time, so that the first press after opening counts.
    _count_time = 0;
    CommonWindow::Open();
    // Arrange the layout now: OnFrame reads the text's height, which must be right in the first frame.
    Rect::Of(object())->Arrange();
}

void CommonPopup_Large::OnController() {
    CommonWindow::OnController();
    using Type = ControllerData::UICommonType;
    _controllerData->SetUICommonAction(Type::MoveUp, {this, [this] { OnScrollView({0, 1}); }});
    _controllerData->SetUICommonAction(Type::MoveDown, {this, [this] { OnScrollView({0, -1}); }});
}

void CommonPopup_Large::OnScrollView(glm::vec2 direction) {
    float from = scroll->Offset().y, lowest = scroll->MaxOffset().y;
    if (_count_time > 0 || direction.y == 0 || (direction.y < 0 && from >= lowest)) return;
    _count_time = _wait_time;
    // The offset grows downwards, so moving up subtracts. From 100 with a step of 180, up gives
    // -80, which is clamped to 0, and down gives 280 or the lowest offset if that is less.
    float to = from - std::copysign(_scroll_speed, direction.y);
    scroll->SetOffset({0, std::clamp(to, 0.0f, lowest)});
}

void CommonPopup_Large::OnFrame() {
    _count_time = std::max(_count_time - Time::Delta(), 0.0f);
    room->preferred.y = scroll->content->ActualSize().y;
    CommonWindow::OnFrame();
}

}
