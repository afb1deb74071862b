/*
 * Moves a menu's cursor by gamepad or keyboard, in vertical lists, grids and scroll views. For
 * lists and grids, a direction is turned into an index, and MoveTo checks it, stores it in
 * `_select_item_index`, moves the visible cursor and selects the object. Scroll views don't use
 * that index: their position is the view's own focus index, and SlideTo moves it.
 */
#include "game/title/MenuCursor.h"

#include "game/input/ControllerBase.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/ui/CustomScrollView.h"

namespace solvane {

int MenuCursor::GetMenuIndex(int currentIndex, int menuCount, bool isNext, int step, bool isLoop) {
    if (menuCount < 1) return -1;
    if (step == 0) return currentIndex;
    // A step past an end lands on the first or last item, however far it overshoots. With 5 items,
    // a step of 3 from index 4 gives 7, which becomes 0 with `isLoop` and 4 without.
    int index = currentIndex + (isNext ? step : -step);
    if (index < 0) return isLoop ? menuCount - 1 : 0;
    if (index >= menuCount) return isLoop ? 0 : menuCount - 1;
    return index;
}

void MenuCursor::OnSelectChangeMenuItemUpDown(glm::ivec2 input_value, const Items& select_button_items) {
    // Accepts exactly one step up or down; diagonals and sideways input are ignored. Down has a
    // negative y and leads to the next item.
    if (input_value.x != 0 || std::abs(input_value.y) != 1) return;
    MoveTo(select_button_items,
           GetMenuIndex(_select_item_index, int(select_button_items.size()), input_value.y < 0));
}

void MenuCursor::OnSelectChangeMenuItemGrid(glm::ivec2 velocity, const Items& select_button_items) {
    int columns = _select_item_max_col, rows = 0;
    // Rounds up so that a partly filled last row counts: 7 items in 3 columns make 3 rows. Without
    // a column count, `rows` stays 0 and the input is ignored.
    if (columns >= 1) rows = (int(select_button_items.size()) + columns - 1) / columns;
    if (rows == 0 || std::abs(velocity.x) + std::abs(velocity.y) != 1) return;
    // Up has a positive y, so it is subtracted. Adding `rows` or `columns` keeps the left side of
    // % from being negative, since C++ would then return a negative remainder. With 7 items in 3
    // columns, up from index 0 leads to row 2, index 6.
    int row = (_select_item_index / columns - velocity.y + rows) % rows;
    int column = (_select_item_index % columns + velocity.x + columns) % columns;
    // The target can be a gap in the last row: up from index 1 of those 7 items gives index 7,
    // which MoveTo ignores, so the cursor stays.
    MoveTo(select_button_items, row * columns + column);
}

void MenuCursor::MoveTo(const Items& select_button_items, int index) {
    bool there = index >= 0 && index < int(select_button_items.size());
    // This also catches the -1 that GetMenuIndex returns for an empty menu.
    if (!there || index == _select_item_index || !SolvaneActionsAssessor::instance()->IsDriven()) return;
    SelectedPrevCursor(select_button_items, std::exchange(_select_item_index, index), index);
    Selection::Select(select_button_items[size_t(index)].Get());
}

void MenuCursor::InitEnableCursor(const Items& select_button_items) {
    int count = int(select_button_items.size());
    bool there = _select_item_index >= 0 && _select_item_index < count;
    // The stored index may not fit this list. Then nothing is selected, and the loop hides the
    // cursor on every item.
    Selection::Select(there ? select_button_items[size_t(_select_item_index)].Get() : nullptr);
    for (int i = 0; i < count; ++i)
        EnableCursor(select_button_items, i, i == _select_item_index);
}

void MenuCursor::SelectedPrevCursor(const Items& select_button_items, int before_index, int affter_index) {
    EnableCursor(select_button_items, before_index, false);
    EnableCursor(select_button_items, affter_index, true);
}

bool MenuCursor::EnableCursor(const Items& select_button_items, int index, bool is_enable) {
    if (index < 0 || index >= int(select_button_items.size())) return false;
    auto& item = select_button_items[size_t(index)];
    auto element = item ? item->Get<ControllerBase>() : nullptr;
    if (!element) return false;
    // Without gamepad or keyboard, a request to show the cursor hides it. The result is still
    // true, because it tells only whether the item has a cursor to set.
    element->CursorEnable(is_enable && SolvaneActionsAssessor::instance()->IsDriven());
    return true;
}

void MenuCursor::PrevSlideScroll(CustomScrollView& customScrollView, const Callback<int>& index_action,
                                 bool is_loop) {
    int focus = customScrollView.GetFocusIndex();
    // A negative focus index does nothing, even with `is_loop`. From index 0, looping leads to the
    // last item.
    if (focus > 0 || (focus == 0 && is_loop))
        SlideTo(customScrollView, index_action, focus > 0 ? focus - 1 : customScrollView.GetItemLastIndex());
}

void MenuCursor::NextSlideScroll(CustomScrollView& customScrollView, const Callback<int>& index_action,
                                 bool is_loop) {
    int focus = customScrollView.GetFocusIndex();
    bool atEnd = focus >= customScrollView.GetItemLastIndex();
    if (focus >= 0 && (!atEnd || is_loop)) SlideTo(customScrollView, index_action, atEnd ? 0 : focus + 1);
}

void MenuCursor::SlideTo(CustomScrollView& customScrollView, const Callback<int>& index_action, int index) {
    // An index outside the list causes neither a jump nor a call of `index_action`.
    if (index < 0 || index > customScrollView.GetItemLastIndex()) return;
    customScrollView.JumpScrollView(index);
    index_action(index);
    // Reads the focus again after the jump and the callback, so that the selection follows the
    // view's actual focus rather than the requested index.
    SelectCellIndexView(customScrollView, customScrollView.GetFocusIndex());
}

void MenuCursor::SelectCellIndexView(const CustomScrollView& customScrollView, int index) {
    auto* cell = customScrollView.GetCellView(index);
    Selection::Select(cell ? &cell->object() : nullptr);
}

}
