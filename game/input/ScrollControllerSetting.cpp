/*
 * Moves a cursor through a scrolling list by index, and scrolls a view to one of its children.
 * Each step of the cursor changes currentIndex and then goes through SelectCell, which scrolls the
 * list, runs the select action and draws the border, in this order. The border needs
 * OnScrollController first and stays off after OffSelectController, while steps still move the
 * cursor.
 */
#include "game/input/ScrollControllerSetting.h"

namespace solvane {

ScrollControllerSetting::ScrollControllerSetting(Ref<CustomScrollView> view, ControllerData* data)
    : customScrollView(std::move(view)) {
    if (!customScrollView || !data) return;
    data->SetUICommonAction(ControllerData::UICommonType::MoveUp,
                            {this, &ScrollControllerSetting::SelectBackCell});
    data->SetUICommonAction(ControllerData::UICommonType::MoveDown,
                            {this, &ScrollControllerSetting::SelectNextCell});
}

void ScrollControllerSetting::ClickEachCell() {
    SetSelectAction({this, [this] {
                         if (const auto cell = GetCurrentCellButon()) cell->ClickEventController();
                     }});
}

void ScrollControllerSetting::OnScrollController() {
    isActiveController = true;
    SelectCell(currentIndex);
}

void ScrollControllerSetting::OffSelectController() {
    isActiveController = false;
    ClearSelectFlame();
}

void ScrollControllerSetting::SelectCell(int index, bool frame) {
    if (!customScrollView) return;
    customScrollView->JumpScrollView(index);
    selectAction();
    if (frame) OnSelectFlame(currentIndex);
}

void ScrollControllerSetting::SelectBackCell() {
    // The index changes before the call, because the border and the action of ClickEachCell look
    // up currentIndex, not the argument of SelectCell.
    if (currentIndex > 0) SelectCell(--currentIndex);
}

void ScrollControllerSetting::SelectNextCell() {
    if (currentIndex >= GetLastIndex()) return;
    // The increment comes after the check, so a refused step leaves the cursor where it was.
    if (!nextMoveCheck || nextMoveCheck(GetCell(currentIndex + 1))) SelectCell(++currentIndex);
}

void ScrollControllerSetting::OnSelectFlame(int index) {
    if (!isActiveController) return;
    ClearSelectFlame();
    auto cell = GetCell(index);
    auto all = GetAllCell();
    if (!cell && !all.empty()) cell = all.back();
    if (cell) cell->OnFlame();
}

void ScrollControllerSetting::ClearSelectFlame() {
    for (CustomScrollViewCell* cell : GetAllCell())
        cell->OffFlame();
}

void ScrollControllerSetting::AddUpdateSelectEffect() {
    if (customScrollView) customScrollView->AddUpdateEvent({this, [this] { SelectCell(currentIndex); }});
}

CustomScrollViewCell* ScrollControllerSetting::GetCell(int index) const {
    return customScrollView ? customScrollView->GetCellView(index) : nullptr;
}

Ref<CustomButton> ScrollControllerSetting::GetCurrentCellButon() const {
    auto cell = GetCurrentCell();
    return cell ? cell->_cell_button : nullptr;
}

std::vector<CustomScrollViewCell*> ScrollControllerSetting::GetAllCell() const {
    std::vector<CustomScrollViewCell*> cells;
    if (!customScrollView) return cells;
    for (auto& cell : customScrollView->scroller->VisibleCells())
        if (auto own = cell.As<CustomScrollViewCell>()) cells.push_back(own.Get());
    // OnSelectFlame relies on this order: it takes the last element as the lowest cell in view.
    std::ranges::sort(cells, {}, &CustomScrollViewCell::dataIndex);
    return cells;
}

CustomScrollItem ScrollControllerSetting::GetItemData(int index) const {
    return customScrollView ? customScrollView->GetCellItemData(index) : nullptr;
}

float ScrollRectExtension::ScrollToCore(ScrollView& area, const SceneObject& child, float align) {
    Rect& content = *area.content;
    const Rect& rect = child.GetRequired<Rect>();
    float room = Rect::Of(area.object())->ActualSize().y, rest = area.MaxOffset().y;
    // Also keeps the division at the end from dividing by zero.
    if (rest <= 0) return 0;
    float top = content.FromScreen(rect.ToScreen() * glm::vec3(0, 0, 1)).y, height = rect.ActualSize().y;
    // With a child 100 high at 800 and a view 500 high, `align` 1 gives 800, 0 gives 400 and 0.5
    // gives 600. The clamp keeps a child near either end from scrolling the view past the content.
    float offset = std::clamp(top + (height - room) * (1 - align), 0.0f, rest);
    area.SetOffset({area.Offset().x, offset});
    return 1 - offset / rest;
}

}
