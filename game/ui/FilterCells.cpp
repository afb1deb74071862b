#include "game/ui/FilterCells.h"

#include "engine/ui/Label.h"
#include "game/input/SolvaneActionsAssessor.h"

namespace solvane {

// Arranges `count` cells in a grid, row by row, and returns the box of each.
static std::vector<Box> PlaceGrid(int count, const FilterCellView::CellData& data, glm::vec2 area) {
    int columns = std::max(std::min(data.columnCount, count), 1);
    int rows = (count + columns - 1) / columns;
    glm::vec2 step = data.gridCellSize + data.gridCellSpace;
    glm::vec2 whole = glm::vec2(columns, rows) * step - data.gridCellSpace;
    glm::vec2 anchor = glm::vec2(int(data.textAnchor) % 3, int(data.textAnchor) / 3) / 2.0f;
    const Margins& margins = data.gridOffset;
    glm::vec2 first = glm::vec2(margins.left, margins.top) + (area - margins.Sum() - whole) * anchor;
    std::vector<Box> places;
    for (int i = 0; i < count; ++i)
        places.push_back({first + step * glm::vec2(i % columns, i / columns), data.gridCellSize});
    return places;
}

void FilterCellView::SetData(const CellBaseData& row, int index, bool controllerSelect) {
    auto& data = dynamic_cast<const CellData&>(row);
    _filterIndex = data.filterIndex;
    _toggleParent->SetActualSize({_toggleParent->ActualSize().x, data.cellSize});
    ClearToggleItem();
    int count = int(data.toggleDatas.size());
    auto places = PlaceGrid(count, data, _toggleParent->ActualSize());
    for (int i = 0; i < count; ++i) {
        ToggleItem& item = CreateToggleItem(i);
        Rect::Of(item.object())->Place(places[size_t(i)]);
        item.SetData(&data.toggleDatas[size_t(i)]);
        // The toggle is smaller than a fingertip, so half of the gaps above and below the toggle react to
        // taps, too. So does most of the gap at the right, because long names reach into that gap.
        const glm::vec2 gap = data.gridCellSpace * glm::vec2(0.7f, 0.5f);
        Rect::Of(*item._container)->Fill(0, -gap.y, -gap.x, -gap.y);
    }
    const bool isFramed = controllerSelect && SolvaneActionsAssessor::ShowsKeys();
    // Show or hide the cursor of every toggle: a reused cell may still show the cursor of its previous row.
    for (int i = 0; i < int(_toggleItems.size()); ++i)
        SetCursor(i, isFramed && i == index);
}

void FilterCellView::ClearToggleItem() {
    for (auto& item : _toggleItems)
        item->object().SetActive(false);
}

ToggleItem& FilterCellView::CreateToggleItem(int index) {
    if (!IsMade(index)) {
        _toggleItems.push_back(&_rowCellTemplate.Instantiate(_toggleParent->object()));
        _toggleItems.back()->Initialize(nullptr, {this, &FilterCellView::OnChangeValue});
    }
    ToggleItem& item = *_toggleItems[size_t(index)];
    item.object().SetActive(true);
    return item;
}

void FilterCellView::OnControllerClick(int toggle) {
    if (IsMade(toggle)) _toggleItems[size_t(toggle)]->OnControllerClick();
}

void FilterCellView::SetCursor(int toggle, bool shown) {
    if (!IsMade(toggle)) return;
    auto& item = _toggleItems[size_t(toggle)];
    shown ? item->OnCursor() : item->OffCursor();
}

void FilterCellView::SetAllOffCursor() {
    for (auto& item : _toggleItems)
        item->OffCursor();
}

void FilterTitleCellView::SetData(const CellBaseData& row, int, bool) {
    if (auto* title = dynamic_cast<const CellData*>(&row)) _titleLabel->text = title->text;
}

}
