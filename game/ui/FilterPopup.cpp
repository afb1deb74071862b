/*
 * Turns groups of filter options into rows of a recycling list and returns the player's choice as
 * bits. Initialize builds _cellDatas, from which GetCellView fills the visible cells. Toggles
 * change only the row data, since cells are reused for other rows; OnClickOk then copies the
 * states to _result, and FinishClose hands _result to the callback. The gamepad's cursor is kept
 * as a position in the row data, so it survives scrolling.
 */
#include "game/ui/FilterPopup.h"

#include "engine/ui/Label.h"
#include "game/input/ControllerData.h"
#include "game/platform/DisplayNames.h"

namespace solvane {

void FilterPopup::OnCreate() {
    _titleLabel->text = SystemUtility::GetMenuName("FILTER");
    _okButtonLabel->text = SystemUtility::GetMenuName("OK");
    _cancelButtonLabel->text = SystemUtility::GetMenuName("CANCEL");
    _okButton->AddClickEvent({this, &FilterPopup::OnClickOk});
    for (auto& button : {_cancelButton, _backgroundButton})
        button->AddClickEvent({this, &FilterPopup::ClickToClose});
}

template <class Row> Row& FilterPopup::AddRow(float size) {
    auto row = std::make_shared<Row>();
    row->cellSize = size;
    _cellDatas.push_back(row);
    return *row;
}

// Appends a title, a space and the rows of toggles. Initialize relies on this order: the first
// toggles of the first group are in row FIRST_FILTER_CELL_DATA_INDEX.
void FilterPopup::AddGroup(const FilterData& group) {
    if (!_cellDatas.empty()) AddRow<FilterCellViewBase::CellBaseData>(_filterSpaceSize);
    AddRow<FilterTitleCellView::CellData>(_titleCellSize).text = group._text;
    AddRow<FilterCellViewBase::CellBaseData>(_titleSpaceCellSize);
    // At least 1, or the loop below would never advance.
    size_t columns = size_t(std::max(group._columnCount, 1));
    auto& toggles = group._toggleDatas;
    // Each line of toggles is a list row of its own: 7 toggles in 3 columns give rows of 3, 3 and
    // 1, with a gap row between them.
    for (size_t first = 0; first < toggles.size(); first += columns) {
        if (first > 0) AddRow<FilterCellViewBase::CellBaseData>(group._gridCellSpace.y);
        Grid& grid = AddRow<Grid>(group._gridCellSize.y);
        grid.filterIndex = group._index;
        grid.gridCellSize = group._gridCellSize;
        grid.gridCellSpace = group._gridCellSpace;
        grid.gridOffset = group._gridOffset;
        grid.columnCount = int(columns);
        grid.textAnchor = group._textAnchor;
        for (size_t i = first; i < std::min(first + columns, toggles.size()); ++i) {
            ToggleData& toggle = grid.toggleDatas.emplace_back(toggles[i]);
            size_t bit = size_t(toggle._bitNum);
            // The bits are inverted: a set bit means off. An option beyond the end of the stored
            // choice starts switched on.
            toggle._isOn = bit >= _result.size() || !_result[bit];
        }
    }
}

void FilterPopup::Initialize(const FilterPopupInitData& data) {
    _onEndEvent = data._onEndEvent;
    _result = data._bitArray;
    _cursorPos = {0, FIRST_FILTER_CELL_DATA_INDEX};
    _cellDatas.clear();
    for (const FilterData& group : data._datas)
        AddGroup(group);
    _scroller->padding = data._scrollCellPadding;
    // Add the listener here and not in OnCreate, which runs when the window is first shown: by then, the list
    // has already created its cells.
    _scroller->cellInstantiated.Clear();
    // The callback is set once for each created cell. It stays right when the cell is reused,
    // because SetData updates the group index that the cell reports.
    _scroller->cellInstantiated.Add(this, [this](RecyclingList&, ListCell& cell) {
        if (auto* row = dynamic_cast<FilterCellView*>(&cell))
            row->Initialize({this, &FilterPopup::OnChangeValue});
    });
    _scroller->SetSource(this);
    _scroller->ReloadData();
}

ListCell& FilterPopup::GetCellView(RecyclingList& list, int row, int) {
    auto& data = *_cellDatas.at(size_t(row));
    FilterCellViewBase* cell = nullptr;
    if (GridAt(row))
        cell = &list.GetCell(_cellTemplate);
    else if (dynamic_cast<FilterTitleCellView::CellData*>(&data))
        cell = &list.GetCell(_titleCellTemplate);
    else
        cell = &list.GetCell(_spaceCellTemplate);
    // The cursor's column is passed to every row, but only the row that holds the cursor draws it.
    cell->SetData(data, _cursorPos.x, row == _cursorPos.y);
    return *cell;
}

// Accepts any row number, so callers can pass a position beyond either end and just test for null.
FilterPopup::Grid* FilterPopup::GridAt(int row) const {
    return row >= 0 && row < int(_cellDatas.size()) ? dynamic_cast<Grid*>(_cellDatas[size_t(row)].get())
                                                    : nullptr;
}

FilterCellView* FilterPopup::GetRowView(int row) const {
    return dynamic_cast<FilterCellView*>(_scroller->GetCellViewAt(row));
}

void FilterPopup::OnChangeValue(bool on, int group, int toggle) {
    // A group can span several rows, so search all of them. The toggle is matched by its _index,
    // not by its position in a row.
    for (int row = 0; row < int(_cellDatas.size()); ++row)
        if (Grid* grid = GridAt(row); grid && grid->filterIndex == group)
            for (ToggleData& data : grid->toggleDatas)
                if (data._index == toggle) data._isOn = on;
}

void FilterPopup::OnClickOk() {
    // Ignore a press while the pop-up is still opening.
    if (IsOpening()) return;
    for (int row = 0; row < int(_cellDatas.size()); ++row) {
        Grid* grid = GridAt(row);
        if (!grid) continue;
        for (const ToggleData& toggle : grid->toggleDatas) {
            // The stored choice may be older than this option, and have no bit for it.
            size_t bit = size_t(toggle._bitNum);
            // Bits added in between are 0, which means on: growing from 2 bits to 6 leaves bits 2
            // to 4 clear.
            if (bit >= _result.size()) _result.resize(bit + 1);
            _result[bit] = !toggle._isOn;
        }
    }
    Close();
}

void FilterPopup::FinishClose() {
    PopupTransition::FinishClose();
    // Take the callback and copy the result first, so that the callback can initialize this pop-up
    // again without changing what it is reading.
    auto ended = std::exchange(_onEndEvent, {});
    ended(std::vector(_result));
}

void FilterPopup::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::Filter, "Filter");
    _controllerData->SetUICommonButton(Type::Decide, _okButton, &_okButton->object());
    _controllerData->SetUICommonButton(Type::Cancel, _cancelButton, &_cancelButton->object());
    _controllerData->SetUICommonAction(Type::MoveUp, {this, [this] { MoveUpDown(-1); }});
    _controllerData->SetUICommonAction(Type::MoveDown, {this, [this] { MoveUpDown(1); }});
    _controllerData->SetUICommonAction(Type::MoveLeft, {this, [this] { MoveLeftRight(-1); }});
    _controllerData->SetUICommonAction(Type::MoveRight, {this, [this] { MoveLeftRight(1); }});
    _controllerData->SetUICommonAction(Type::West, {this, &FilterPopup::SwitchToggle});
    _controllerData->AddOnControllerEvent({this, [this] { ShowCursor(true); }});
    _controllerData->AddOffControllerEvent({this, [this] { ShowCursor(false); }});
    _controllerData->SetFinished();
}

void FilterPopup::ShowCursor(bool shown) {
    // The cursor's row has no view while it is scrolled out of sight. Nothing is lost then,
    // because GetCellView draws the cursor when the row returns.
    if (auto* row = GetRowView(_cursorPos.y)) row->SetCursor(_cursorPos.x, shown);
}

// Scrolls `row` into view. Also shows the row below, so that the cursor's frame isn't cut off, and the two
// rows above, which may contain the title of the group.
static void ShowRow(RecyclingList& list, int row) {
    // Both ends are clamped to the list, as the last row has none below it.
    list.KeepInView(std::min(row + 1, list.NumberOfCells() - 1));
    list.KeepInView(std::max(row - 2, 0));
}

// Switches the toggle at the cursor. The player may have scrolled it out of view, so it is shown first.
void FilterPopup::SwitchToggle() {
    if (!GridAt(_cursorPos.y)) return;
    ShowRow(*_scroller, _cursorPos.y);
    // The row may have been in view without its cursor, so draw it again.
    ShowCursor(true);
    if (auto* row = GetRowView(_cursorPos.y)) row->OnControllerClick(_cursorPos.x);
}

void FilterPopup::MoveUpDown(int step) {
    int row = _cursorPos.y + step;
    // Skip titles and gaps. If the loop runs off either end, GridAt returns null and the cursor
    // stays where it is.
    while (row >= FIRST_FILTER_CELL_DATA_INDEX && row < int(_cellDatas.size()) && !GridAt(row))
        row += step;
    Grid* grid = GridAt(row);
    if (!grid) return;
    // Hide the cursor before changing _cursorPos, because ShowCursor acts on the current position.
    ShowCursor(false);
    // A shorter row pulls the cursor to its last toggle: from column 2 to a row with one toggle, x
    // becomes 0.
    _cursorPos = {std::min(_cursorPos.x, int(grid->toggleDatas.size()) - 1), row};
    ShowRow(*_scroller, row);
    ShowCursor(true);
}

void FilterPopup::MoveLeftRight(int step) {
    Grid* grid = GridAt(_cursorPos.y);
    int column = _cursorPos.x + step;
    // The cursor stops at both ends of a row and doesn't wrap to the next one.
    if (!grid || column < 0 || column >= int(grid->toggleDatas.size())) return;
    // Scroll first, so that the row has a view in which the cursor can move.
    ShowRow(*_scroller, _cursorPos.y);
    ShowCursor(false);
    _cursorPos.x = column;
    ShowCursor(true);
}

}
