/*
 * Fills a recycling list with a menu's items and tracks which item has the focus. InitScrollView
 * connects the view to the scroller's events and must come first. UpdateScrollView then stores the
 * items, the click callback and the focus, and reloads the list. After that the scroller drives
 * the view: a new cell gets its click handler, an active cell gets its item when its visibility
 * changes, and scrolling moves the focus. The handlers read the stored items and callback at the
 * time of the event.
 */
#include "game/ui/CustomScrollView.h"

namespace solvane {

void CustomScrollViewCell::UpdateData(const CustomScrollItem& item) {
    if (_cell_image && item && item->_texture) _cell_image->sprite = {.picture = item->_texture};
}

void CustomScrollViewCell::SetButtonEvent(Callback<int> event) {
    // The index is read at the time of the click, so a cell that is reused for another item
    // reports its current index.
    if (_cell_button && event) _cell_button->AddClickEvent({this, [this, event] { event(cellIndex); }});
}

void CustomScrollViewCell::RemoveData() {
    if (_cell_image) _cell_image->sprite = {};
}

void CustomScrollViewCell::ShowFlame(bool shown) {
    if (_selectFlame) _selectFlame->SetActive(shown);
}

void CustomScrollView::InitScrollView(Callback<> focusChanged) {
    scroller->cellInstantiated.Add(
        {this, [this](RecyclingList&, ListCell& cell) { CellInstantiatedEvent(cell); }});
    scroller->cellVisibilityChanged.Add({this, [this](ListCell& cell) { CellVisibilityChangeEvent(cell); }});
    scroller->tweeningChanged.Add(
        {this, [this](RecyclingList&, bool tweening) { ScrollerTweeingChangedEvent(tweening); }});
    scroller->scrolled.Add(
        {this, [this](RecyclingList&, glm::vec2, float position) { ScrollerScrolledEvent(position); }});
    scroller->SetSource(Ref<ListSource>(this, this));
    AddUpdateEvent(std::move(focusChanged));
    // The list reports this one size for all its cells. It is measured along the scroll direction,
    // and stays 0 until this has run.
    glm::vec2 size = Rect::Of(_cellTemplate->object())->size;
    _cell_size = scroller->object().GetRequired<ScrollView>().horizontal ? size.x : size.y;
}

void CustomScrollView::AddUpdateEvent(Callback<> focusChanged) {
    if (focusChanged) _update_focus_event.Add(std::move(focusChanged));
}

void CustomScrollView::UpdateScrollView(Items items, Callback<int> clicked, int focus) {
    // `items` is the function's own copy, so clearing the stored list does not empty it, even when
    // FillAnew passes that very list.
    RemoveItemData();
    _item_data_list = std::move(items);
    _cell_button_event = std::move(clicked);
    _focus_index = _pre_focus_index = focus;
    // The start position is a fraction of the way to the last item: with 5 items and focus 2, it
    // is 2 / 4 = 0.5. With one item the division would be by zero, so short lists start at 0.
    scroller->ReloadData(_item_data_list.size() < 2 ? 0 : float(focus) / float(GetItemLastIndex()));
    // Set the focus again: ReloadData has scrolled the list, which may have moved the focus to another item.
    _focus_index = _pre_focus_index = focus;
    _update_focus_event.Raise();
    ChangeFocusCell(_focus_index, true);
}

void CustomScrollView::RemoveItemData() {
    for (auto& cell : scroller->VisibleCells())
        if (auto own = cell.As<CustomScrollViewCell>()) own->RemoveData();
    scroller->ClearActive();
    _item_data_list.clear();
}

CustomScrollItem CustomScrollView::GetCellItemData(int index) const {
    // An empty list has the last index -1, so the range check rejects any index and the result is
    // null.
    return index < 0 || index > GetItemLastIndex() ? nullptr : _item_data_list[size_t(index)];
}

CustomScrollViewCell* CustomScrollView::GetCellView(int index) const {
    return dynamic_cast<CustomScrollViewCell*>(scroller->GetCellViewAt(index));
}

void CustomScrollView::ChangeFocusCell(int index, bool focused) {
    if (auto cell = GetCellView(index)) cell->ChangeFocusCellEvent(focused);
}

void CustomScrollView::UpdateFocusIndex(int index) {
    // Scrolling reports the same item many times in a row. Without this check, the listeners would
    // run at each of these steps.
    if (index == _focus_index) return;
    _pre_focus_index = std::exchange(_focus_index, index);
    // Listeners already see the new index here, but the cells have not been told yet. The old cell
    // may be out of view by now, in which case ChangeFocusCell skips it.
    _update_focus_event.Raise();
    ChangeFocusCell(_focus_index, true);
    ChangeFocusCell(_pre_focus_index, false);
}

void CustomScrollView::JumpScrollView(int index, Callback<> callback) {
    DetailJumpScrollView(index,
                         {.viewOffset = scroller->snapViewOffset,
                          .cellOffset = scroller->snapCellOffset,
                          .countsSpacing = scroller->snapCountsSpacing,
                          .seconds = scroller->snapSeconds},
                         std::move(callback));
}

void CustomScrollView::DetailJumpScrollView(int index, RecyclingList::Jump jump, Callback<> callback) {
    if (index < 0 || index > GetItemLastIndex()) return;
    // Added before the jump starts, so that it is in place even if the jump ends at once. An
    // invalid index has returned above, so its callback is not kept and never runs.
    if (callback) _finishd_tweening_event.Add(std::move(callback));
    scroller->JumpTo(index, std::move(jump));
}

void CustomScrollView::MoveScrollView(float fraction) {
    scroller->SetScrollPosition(scroller->ScrollPosition() + scroller->ScrollSize() * fraction);
}

void CustomScrollView::Play(std::string_view state, Callback<> callback) {
    if (_animationPlayer) _animationPlayer->Play(state, std::move(callback));
}

void CustomScrollView::CellInstantiatedEvent(ListCell& cell) {
    // Looks up `_cell_button_event` at the click instead of copying it: the handler is set when
    // the cell is created, while each UpdateScrollView can replace the callback.
    if (auto own = dynamic_cast<CustomScrollViewCell*>(&cell))
        own->SetButtonEvent({this, [this](int index) { _cell_button_event(index); }});
}

void CustomScrollView::CellVisibilityChangeEvent(ListCell& cell) {
    auto own = dynamic_cast<CustomScrollViewCell*>(&cell);
    if (own && cell.active) own->UpdateData(GetCellItemData(cell.dataIndex));
}

void CustomScrollView::ScrollerTweeingChangedEvent(bool tweening) {
    if (tweening) return;
    // Clear the callbacks before running them, as a callback may scroll the list again and add new ones.
    Event<> finished = std::exchange(_finishd_tweening_event, {});
    finished.Raise();
}

void CustomScrollView::ScrollerScrolledEvent(float position) {
    if (_item_data_list.empty()) return;
    // The focus point lies inside the view, not at its start. With a position of 300, a view size
    // of 800 and an offset of 0.5, it is 300 + 400 = 700.
    float focus = position + scroller->snapViewOffset * scroller->ViewSize();
    UpdateFocusIndex(scroller->DataIndexOf(scroller->GetCellIndexAt(focus)));
}

}
