/*
 * Arranges items in rows of one or more cells and moves a cursor over them. Reload works out the
 * number of columns and reloads the scroller, which gets its rows from GetCellView; there
 * MakeCells adjusts the cells and FillRow fills them. Taps on a cell's button end in Press, as do
 * cursor moves if `_choosesOnFocus` is set. Row and column follow from dividing an index by
 * `columns_`, so that number must be up to date before the scroller asks for rows.
 */
#include "game/ui/ItemList.h"

#include "engine/ui/Canvas.h"
#include "game/input/PageCursor.h"

namespace solvane {

ItemListBase::ItemListBase()
    : rowTemplate_("ItemListRow", [](SceneObject& root) {
          root.Add<Rect>();
          root.Add<Row>();
      }) {
    tints.fill(Color(1));
}

// Cells

ListCell& ItemListBase::GetCellView(RecyclingList& scroller, int at, int) {
    Row& row = scroller.GetCell(rowTemplate_);
    row.dataIndex = at;
    // The scroller may hand back a row that was built for another number of columns.
    if (int(row.cells.size()) != columns_) MakeCells(row);
    FillRow(row);
    return row;
}

int ItemListBase::FittingColumns() const {
    if (_columns == 1) return 1;
    const float room = Rect::Of(object())->ActualSize().x - _scroller->padding.Sum().x;
    // n cells need n widths but only n - 1 gaps, so one gap is added to the room. With room 500,
    // width 90 and spacing 12, 512 / 102 gives 5 columns, which take up 498.
    return std::max(_columns, int((room + _columnSpacing) / (CellSize().x + _columnSpacing)));
}

// Adds or removes cells until the row has one for each column.
void ItemListBase::MakeCells(Row& row) {
    row.list = this;
    for (; int(row.cells.size()) > columns_; row.cells.pop_back())
        SceneObject::Remove(&row.cells.back()->object());
    while (int(row.cells.size()) < columns_) {
        auto& cell = _cellTemplate->Instantiate(row.object()).GetRequired<ItemCellBase>();
        row.cells.emplace_back(&cell);
        if (!cell._button) continue;
        // The handlers read `index_` when the press happens, not now, because a reused cell shows
        // different items over time.
        cell._button->AddClickEvent({this, [this, &cell] { Press(cell.index_); }});
        cell._button->AddLongTapEvent({this, [this, &cell] { Hold(cell.index_); }});
    }
    // Place the old cells too: unless the row begins at the left, their positions depend on the
    // number of columns.
    for (int column = 0; column < columns_; ++column)
        PlaceCell(row.cells[size_t(column)]->object().GetRequired<Rect>(), column);
}

void ItemListBase::PlaceCell(Rect& cell, int column) const {
    const glm::vec2 size = CellSize();
    const float step = size.x + _columnSpacing;
    if (columns_ == 1) {
        cell.Fill();
    } else if (_fillsRow) {
        // Half the spacing on either side leaves one full spacing between neighbours.
        cell.Fill(_columnSpacing / 2, 0, _columnSpacing / 2, 0);
        cell.anchorMin.x = float(column) / float(columns_);
        cell.anchorMax.x = float(column + 1) / float(columns_);
    } else if (_fromLeft) {
        cell.AnchorAt({0, 0.5f}, {0, 0.5f}, {float(column) * step, 0}).size = size;
    } else {
        // Centres the row around its middle: three columns sit at -1, 0 and 1 steps, four at -1.5,
        // -0.5, 0.5 and 1.5.
        cell.AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {(float(column) - float(columns_ - 1) / 2) * step, 0})
            .size = size;
    }
}

void ItemListBase::FillRow(Row& row) const {
    for (size_t column = 0; column < row.cells.size(); ++column) {
        ItemCellBase& cell = *row.cells[column];
        // The last row may have cells to spare. With 7 items in 3 columns, row 2 holds indices 6
        // to 8, and the cells for 7 and 8 are hidden.
        cell.index_ = row.dataIndex * columns_ + int(column);
        const bool is_there = cell.index_ < Count();
        cell.object().SetActive(is_there);
        if (!is_there) continue;
        Fill(cell, cell.index_);
        ShowPlace(cell);
    }
}

void ItemListBase::ShowPlace(ItemCellBase& cell) const {
    const bool is_current = cell.index_ == cursor_;
    if (cell._chosenMark) cell._chosenMark->SetActive(is_current);
    // Unlike the chosen mark, the frame falls back to item 0 when there is no cursor.
    const bool is_framed = framed_ && cell.index_ == FramedIndex();
    if (cell._button) Frame(cell._button->object(), cell._button->_cursorParent, is_framed && !is_aside_);
    if (cell._sideButton)
        Frame(cell._sideButton->object(), cell._sideButton->_cursorParent, is_framed && is_aside_);
    // If the cell has no visible button, draw the cursor around the whole cell. The player can't press such a
    // cell, but moves the cursor to the cell in order to scroll the list.
    const bool is_read = !cell._button || !cell._button->object().ActiveSelf();
    Frame(cell.object(), cell.frame_, is_framed && is_read);
}

void ItemListBase::Frame(SceneObject& place, Ref<SceneObject>& frame, bool is_framed) const {
    // The frame is created when first needed, and afterwards only shown or hidden.
    if (is_framed && !frame) {
        frame = &AuthoredTemplate::Find("UI/CursorFrame")->Instantiate(place);
        // A list without padding would cut off the parts of the cursor that lie outside the cell. Make the
        // cursor as large as the cell.
        if (_scroller->padding.Sum() == glm::vec2(0)) {
            Rect& area = frame->GetRequired<Rect>();
            frame->GetRequired<Image>().radius -= area.size.x / 2;
            area.Fill();
        }
    }
    if (frame) frame->SetActive(is_framed);
}

bool ItemListBase::MoveAside(bool is_aside) {
    const auto cell = CellAt(cursor_);
    // False means that nothing changed, so MoveInside can go on to the page buttons. Right on the
    // side button therefore leads to the next page.
    if (!cell || is_aside == is_aside_ || !cell->_sideButton || !cell->_sideButton->IsActiveAndInteractable())
        return false;
    is_aside_ = is_aside;
    ShowPlace(*cell);
    return true;
}

ItemCellBase* ItemListBase::CellAt(int index) const {
    const auto row = index < 0 ? nullptr : dynamic_cast<Row*>(_scroller->GetCellViewAt(index / columns_));
    return row ? row->cells.at(size_t(index % columns_)).Get() : nullptr;
}

void ItemListBase::Reload(int cursor) {
    // Read this before the cursor, the columns and the rows change, as CellAt depends on all
    // three.
    const bool is_new = _scroller->NumberOfCells() == 0, is_in_view = is_new || CellAt(cursor_);
    const float position = _scroller->ScrollPosition();
    cursor_ = std::min(cursor, Count() - 1);
    if (_empty) _empty->SetActive(Count() == 0);
    // When the list gets its first items, it asks for the focus, which it couldn't use while
    // empty.
    if (Count() > 0 && !interactable)
        if (const auto cursor = object().GetInParents<PageCursor>()) cursor->FocusWhenUsable(this);
    interactable = Count() > 0;
    columns_ = FittingColumns();
    _scroller->SetSource(Ref<ListSource>(this, this));
    _scroller->ReloadData();
    if (!is_new) _scroller->SetScrollPosition(position);
    // If the player had scrolled away from the cursor, the list doesn't jump back to it.
    if (cursor_ >= 0 && is_in_view) KeepInView(cursor_);
}

void ItemListBase::OnViewResized(RecyclingList&) {
    if (columns_ != FittingColumns())
        Reload(cursor_);
    else if (CellAt(cursor_))
        KeepInView(cursor_);
}

void ItemListBase::Refresh() { _scroller->RefreshActiveCellViews(); }

// Cursor

void ItemListBase::MoveCursor(int index) {
    if (index >= Count()) return;
    is_aside_ = false;
    const int before = std::exchange(cursor_, std::max(index, -1));
    if (index >= 0) KeepInView(index);
    // Redraw the cell that loses the frame and the one that gets it. Without a cursor the frame
    // was on item 0, so a move from -1 to 4 redraws cells 0 and 4.
    for (int place : {std::max(before, 0), FramedIndex()})
        if (const auto cell = CellAt(place)) ShowPlace(*cell);
}

void ItemListBase::ShowCursor(bool shown) {
    framed_ = shown;
    if (const auto cell = CellAt(FramedIndex())) ShowPlace(*cell);
}

bool ItemListBase::MoveInside(glm::vec2 direction) {
    if (columns_ == 1 && direction.x != 0) {
        if (MoveAside(direction.x > 0)) return true;
        const auto& page = direction.x > 0 ? _nextPage : _previousPage;
        if (page && page->IsActiveAndInteractable()) {
            page->ClickEventController();
            return true;
        }
    }
    const int column = cursor_ % columns_, to_side = int(direction.x), last = Count() - 1;
    // An upward direction has a positive y and lowers the index by one row.
    int index = cursor_ + to_side - int(direction.y) * columns_;
    // With 5 items in one column, Down from 4 gives 5 % 5 = 0, and Up from 0 gives 4 % 5 = 4.
    if (_wrapsAround && direction.y != 0 && last > 0) index = (index + Count()) % Count();
    if (cursor_ < 0)
        index = 0;
    else if (column + to_side < 0 || column + to_side >= columns_)
        return false;
    // If the last row has no item in this column, go to the list's last item.
    if (index > last && cursor_ / columns_ < last / columns_) index = last;
    // False tells the caller that the list had no use for the move.
    if (index < 0 || index > last) return false;
    // Press already chooses the item, so OnCursorMoved is called only for moves that don't choose.
    if (_choosesOnFocus) {
        Press(index);
    } else {
        MoveCursor(index);
        OnCursorMoved(index);
    }
    return true;
}

void ItemListBase::OnSubmit() {
    if (_choosesOnFocus && _decideButton && _decideButton->IsActiveAndInteractable() && cursor_ >= 0)
        return _decideButton->ClickEventController();
    const auto cell = CellAt(FramedIndex());
    if (const auto button = !cell ? nullptr : is_aside_ ? cell->_sideButton : cell->_button)
        button->ClickEventController();
}

void ItemListBase::Press(int index) {
    // Move first, so that the callback finds the cursor on the chosen item. Choose comes last
    // because the callback may replace the items.
    MoveCursor(index);
    Choose(index);
}

}
