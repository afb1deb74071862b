/*
 * Moves a cursor between UI elements along neighbour links stored in cells. SetGrid and SetRows
 * work the links out in advance; a move follows one link and ends in OnSelecte, which switches all
 * cursors off, switches one on and stores the index that Select uses. Refilling the cells keeps
 * `currentIndex` and shows no cursor, so OnSelecte or OnController has to be called afterwards.
 */
#include "game/input/ListControllerData.h"

namespace solvane {
namespace {

// Gives null for a null element or one that isn't a Behaviour, so IsShown counts both as hidden.
SceneObject* ObjectOf(const Ref<ControllerBase>& element) {
    auto* behaviour = dynamic_cast<Behaviour*>(element.Get());
    return behaviour ? &behaviour->object() : nullptr;
}

bool IsShown(const Ref<ControllerBase>& element) {
    SceneObject* object = ObjectOf(element);
    return object && object->IsActive();
}

}

SceneObject* ListControllerDataCell::GetMainObject() const { return ObjectOf(_object); }

void ListControllerData::SetGrid(const ObjectGrid& objects, bool isLoop) {
    int rows = int(objects.size());
    auto at = [&](int row, int column) -> SceneObject* {
        if (isLoop) row = (row + rows) % rows;
        if (row < 0 || row >= rows) return nullptr;
        int columns = int(objects[size_t(row)].size());
        // The wrap uses the length of the target row: with `isLoop`, moving down from column 3
        // into a row of 2 leads to column 0.
        if (isLoop && columns > 0) column = column < 0 ? columns - 1 : column >= columns ? 0 : column;
        if (column < 0 || column >= columns) return nullptr;
        return objects[size_t(row)][size_t(column)].Get();
    };
    cellDatas.clear();
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < int(objects[size_t(row)].size()); ++column) {
            SceneObject* object = at(row, column);
            // Neighbours aren't checked like this: an inactive one is still linked, and Move
            // refuses it while it is hidden. An object skipped here has no cell, so Move can't
            // reach it even if it is activated later.
            if (!object || !object->IsActive() || !object->Get<ControllerBase>()) continue;
            ListControllerDataCell& cell = cellDatas.emplace_back();
            cell.SetObject(object);
            cell.SetUpObject(at(row - 1, column));
            cell.SetDownObject(at(row + 1, column));
            cell.SetRightObject(at(row, column + 1));
            cell.SetLeftObject(at(row, column - 1));
        }
}

void ListControllerData::SetRows(const ObjectGrid& objects) {
    const size_t rows = objects.size();
    cellDatas.clear();
    for (size_t row = 0; row < rows; ++row)
        for (size_t column = 0; column < objects[row].size(); ++column) {
            // `step` is 1 for down and `rows - 1` for up, which goes one row back without a
            // negative index. With rows of 3, 1 and 3 elements, down from column 2 of row 0 skips
            // row 1 and gives row 2. The loop ends at the starting row at the latest, because that
            // row has the column.
            const auto next = [&](size_t step) {
                size_t at = (row + step) % rows;
                while (column >= objects[at].size())
                    at = (at + step) % rows;
                return objects[at][column].Get();
            };
            const size_t columns = objects[row].size();
            ListControllerDataCell& cell = cellDatas.emplace_back();
            cell.SetObject(objects[row][column].Get());
            cell.SetUpObject(next(rows - 1));
            cell.SetDownObject(next(1));
            cell.SetLeftObject(objects[row][(column + columns - 1) % columns].Get());
            cell.SetRightObject(objects[row][(column + 1) % columns].Get());
        }
}

const ListControllerDataCell* ListControllerData::GetCell(int index) const {
    return index >= 0 && index < GetCellCount() ? &cellDatas[size_t(index)] : nullptr;
}

Ref<ControllerBase> ListControllerData::GetCurrentBase() const {
    auto cell = GetCell(currentIndex);
    return cell ? cell->Object() : nullptr;
}

void ListControllerData::OnSelecte(int index) {
    auto cell = GetCell(index);
    if (!cell) return;
    OffAllCursor();
    if (cell->Object()) cell->Object()->CursorEnable(true);
    currentIndex = index;
}

void ListControllerData::OnSelecte(const Ref<ControllerBase>& element) {
    // A null element would otherwise match a cell whose object is null.
    if (!element) return;
    auto found = std::ranges::find(cellDatas, element, &ListControllerDataCell::Object);
    if (found != cellDatas.end()) OnSelecte(int(found - cellDatas.begin()));
}

// A hidden neighbour stops the cursor; the elements beyond it aren't tried.
void ListControllerData::Move(const Ref<ControllerBase>& (ListControllerDataCell::*neighbour)() const) {
    auto cell = GetCell(currentIndex);
    if (cell && IsShown((cell->*neighbour)())) OnSelecte(Ref((cell->*neighbour)()));
}

void ListControllerData::Select() {
    if (auto element = GetCurrentBase()) element->SelectController();
}

void ListControllerData::OffAllCursor() {
    for (const ListControllerDataCell& cell : cellDatas)
        if (cell.Object()) cell.Object()->CursorEnable(false);
}

void ListControllerData::DeSelectListCells() {
    OffAllCursor();
    // No cell has index -1, so Select, Move and OnController do nothing until OnSelecte picks a
    // cell. OffController keeps the index instead.
    currentIndex = -1;
}

}
