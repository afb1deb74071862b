/*
 * Moves the focus to an item when it is clicked, and renews the focus state of cells as they come
 * into view.
 */
#include "game/ui/ChoiceScrollView.h"

namespace solvane {

void ChoiceScrollView::UpdateScrollView(Items items, Callback<int> clicked, int focus) {
    CustomScrollView::UpdateScrollView(std::move(items),
                                       {this,
                                        [this, clicked](int index) {
                                            clicked(index);
                                            CellButtonEvent(index);
                                        }},
                                       focus);
}

void ChoiceScrollView::CellVisibilityChangeEvent(ListCell& cell) {
    CustomScrollView::CellVisibilityChangeEvent(cell);
    // Unfocused cells are set too, because a recycled cell may still look focused from its
    // previous item.
    if (cell.active) ChangeFocusCell(cell.dataIndex, cell.dataIndex == GetFocusIndex());
}

}
