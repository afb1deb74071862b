/*
 * Steps a cursor through a list or a grid by index, and binds those steps to the common UI inputs.
 * Whether `gridCells` is empty decides which of the two is in use, so each setter clears the other
 * container. The setters only store the cells: OnListController has to run afterwards to bind the
 * inputs and show the cursor. The indices survive a change of cells.
 */
#include "game/input/ListControllerSetting.h"

#include "engine/ui/Layout.h"
#include "game/ui/CustomButton.h"

namespace solvane {

void ListControllerSetting::SetListController(Cells cells, bool isLoop) {
    listCells = std::move(cells);
    gridCells.clear();
    isLoop_ = isLoop;
    bound_ = true;
}

void ListControllerSetting::SetGridController(Grid cells, bool isLoop) {
    gridCells = std::move(cells);
    listCells.clear();
    isLoop_ = isLoop;
    bound_ = true;
}

void ListControllerSetting::SetGridController(const ObjectGrid& objects, bool isLoop) {
    Grid grid;
    for (auto& row : objects) {
        grid.emplace_back();
        for (auto& object : row)
            if (auto button = object ? object->Get<CustomButton>() : nullptr) grid.back().push_back(button);
    }
    SetGridController(std::move(grid), isLoop);
}

// Without `bound_` the inputs stay as they are, but the cursor is still shown. `selectListType` is
// read here, so a later change takes effect at the next call.
void ListControllerSetting::OnListController(ControllerData& data) {
    using enum ControllerData::UICommonType;
    if (bound_) {
        data.SetUICommonAction(MoveUp, {this, [this] { Move(0, -1); }});
        data.SetUICommonAction(MoveDown, {this, [this] { Move(0, 1); }});
        data.SetUICommonAction(MoveRight, {this, [this] { Move(1, 0); }});
        data.SetUICommonAction(MoveLeft, {this, [this] { Move(-1, 0); }});
        data.SetUICommonAction(selectListType, {this, [this] { Select(); }});
    }
    // Looping brings an index left over from longer content back to 0. `initNum` is added to the
    // current index, so with 1 each call moves one further.
    gridCells.empty() ? ChangeSelect(initNum, true) : ChangeSelect(0, 0, true);
}

Ref<ControllerBase> ListControllerSetting::GetCell(int index) const {
    return index >= 0 && index < int(listCells.size()) ? listCells[size_t(index)] : nullptr;
}

// Only the upper bounds need a check, because ChangeSelect never stores a negative index.
Ref<ControllerBase> ListControllerSetting::GetCurrentGridCell() const {
    if (currentIndexY >= int(gridCells.size())) return nullptr;
    const Cells& row = gridCells[size_t(currentIndexY)];
    return currentIndexX < int(row.size()) ? row[size_t(currentIndexX)] : nullptr;
}

void ListControllerSetting::Move(int columnStep, int rowStep) {
    // One of the steps is 0, so in a list the sum is 1 for right and down, and -1 for left and up.
    gridCells.empty() ? ChangeSelect(columnStep + rowStep, isLoop_)
                      : ChangeSelect(columnStep, rowStep, isLoop_);
}

void ListControllerSetting::ChangeSelect(int step, bool isLoop) {
    int count = int(listCells.size()), target = currentIndex + step;
    if (count == 0 || (!isLoop && (target < 0 || target >= count))) return;
    // An overshoot goes to the end, not on by the remainder: in a list of 5, a step of 3 from
    // index 4 gives 0, not 2.
    currentIndex = target < 0 ? count - 1 : target >= count ? 0 : target;
    OffAllCursor();
    if (auto cell = GetCurrentListCell()) cell->CursorEnable(true);
}

void ListControllerSetting::ChangeSelect(int columnStep, int rowStep, bool isLoop) {
    auto within = [&](int place, size_t size) {
        int last = int(size) - 1;
        return isLoop ? (place < 0 ? last : place > last ? 0 : place) : std::clamp(place, 0, last);
    };
    // The widest row sets the range, so in a shorter row a step right past its last element finds
    // no cell and is undone below, even with `isLoop`.
    size_t columns = 0;
    for (const Cells& row : gridCells)
        columns = std::max(columns, row.size());
    if (columns == 0) return;
    // GetCurrentGridCell reads the stored indices, so the new place is stored first and restored
    // if its cell is missing or can't be selected.
    int beforeX = std::exchange(currentIndexX, within(currentIndexX + columnStep, columns));
    int beforeY = std::exchange(currentIndexY, within(currentIndexY + rowStep, gridCells.size()));
    auto cell = GetCurrentGridCell();
    if (!cell || !cell->CanSelect()) {
        currentIndexX = beforeX;
        currentIndexY = beforeY;
        return;
    }
    OffAllCursor();
    cell->CursorEnable(true);
}

void ListControllerSetting::Select() {
    if (auto cell = gridCells.empty() ? GetCurrentListCell() : GetCurrentGridCell()) cell->SelectController();
}

void ListControllerSetting::OffAllCursor() {
    for (auto& cell : listCells)
        if (cell) cell->CursorEnable(false);
    for (const Cells& row : gridCells)
        for (auto& cell : row)
            if (cell) cell->CursorEnable(false);
}

ObjectGrid GridLayoutExtensions::GetUIElementsAsArray(const LayoutGroup& layout) {
    // A row of n cells has n - 1 gaps, so one extra `spacing` makes the division exact: width 340,
    // padding 20, cells of 100 and spacing 10 give 330 / 110 = 3 columns. The 0.001 keeps rounding
    // errors from losing a column, and the minimum of 1 covers a layout narrower than a cell.
    float room = Rect::Of(layout.object())->Area().x - layout.padding.Sum().x + layout.spacing;
    auto columns = size_t(std::max(room / (layout.cellSize.x + layout.spacing) + 0.001f, 1.0f));
    ObjectGrid grid;
    for (auto& child : layout.object().Children()) {
        if (!child->ActiveSelf()) continue;
        if (grid.empty() || grid.back().size() == columns) grid.emplace_back();
        grid.back().push_back(child);
    }
    return grid;
}

}
