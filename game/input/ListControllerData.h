#pragma once

#include "game/input/ControllerBase.h"

namespace solvane {

// An element that the cursor can be on, and its neighbour in each direction. The setters ignore objects
// without a ControllerBase.
class ListControllerDataCell {
public:
    ListControllerDataCell() = default;
    ListControllerDataCell(Ref<ControllerBase> main, Ref<ControllerBase> up, Ref<ControllerBase> down,
                           Ref<ControllerBase> left, Ref<ControllerBase> right)
        : _object(std::move(main)), _up_object(std::move(up)), _down_object(std::move(down)),
          _right_object(std::move(right)), _left_object(std::move(left)) {}

    const Ref<ControllerBase>& Object() const { return _object; }
    const Ref<ControllerBase>& UpObject() const { return _up_object; }
    const Ref<ControllerBase>& DownObject() const { return _down_object; }
    const Ref<ControllerBase>& RightObject() const { return _right_object; }
    const Ref<ControllerBase>& LeftObject() const { return _left_object; }
    SceneObject* GetMainObject() const;

    void SetObject(const Ref<ControllerBase>& element) { Set(_object, element); }
    void SetUpObject(const Ref<ControllerBase>& element) { Set(_up_object, element); }
    void SetDownObject(const Ref<ControllerBase>& element) { Set(_down_object, element); }
    void SetRightObject(const Ref<ControllerBase>& element) { Set(_right_object, element); }
    void SetLeftObject(const Ref<ControllerBase>& element) { Set(_left_object, element); }
    void SetObject(const SceneObject* object) { Set(_object, Find(object)); }
    void SetUpObject(const SceneObject* object) { Set(_up_object, Find(object)); }
    void SetDownObject(const SceneObject* object) { Set(_down_object, Find(object)); }
    void SetRightObject(const SceneObject* object) { Set(_right_object, Find(object)); }
    void SetLeftObject(const SceneObject* object) { Set(_left_object, Find(object)); }

private:
    static Ref<ControllerBase> Find(const SceneObject* object) {
        return object ? object->Get<ControllerBase>() : nullptr;
    }
    static void Set(Ref<ControllerBase>& place, const Ref<ControllerBase>& element) {
        if (element) place = element;
    }

    Ref<ControllerBase> _object, _up_object, _down_object, _right_object, _left_object;
};

// The objects of each row, from the top row to the bottom one, and from left to right. Entries may be null.
using ObjectGrid = std::vector<std::vector<Ref<SceneObject>>>;

// The elements of a screen, one of which has the cursor.
class ListControllerData {
public:
    using Cells = std::vector<ListControllerDataCell>;

    ListControllerData() = default;
    explicit ListControllerData(Cells cells, int index = 0)
        : cellDatas(std::move(cells)), currentIndex(index) {}

    void SetCellDatas(Cells cells) { cellDatas = std::move(cells); }
    // Makes a cell for each active object that can have the cursor. With `isLoop` the cursor wraps around.
    void SetGrid(const ObjectGrid& objects, bool isLoop = false);
    // Makes a cell for each entry, even for inactive objects. Rows may have different lengths: up and down
    // skip rows that are too short to have an element in the cursor's column. The cursor always wraps around.
    void SetRows(const ObjectGrid& objects);
    int GetCurrentIndex() const { return currentIndex; }
    int GetCellCount() const { return int(cellDatas.size()); }
    const ListControllerDataCell* GetCell(int index) const;
    Ref<ControllerBase> GetCurrentBase() const;

    // Moves the cursor to a cell. Does nothing if there is no such cell.
    void OnSelecte(int index);
    void OnSelecte(const Ref<ControllerBase>& element);
    void SelectUp() { Move(&ListControllerDataCell::UpObject); }
    void SelectDown() { Move(&ListControllerDataCell::DownObject); }
    void SelectRight() { Move(&ListControllerDataCell::RightObject); }
    void SelectLeft() { Move(&ListControllerDataCell::LeftObject); }
    // Presses the element under the cursor.
    void Select();
    void OnController() { OnSelecte(currentIndex); }
    void OffController() { OffAllCursor(); }
    void OffAllCursor();
    void DeSelectListCells();

private:
    void Move(const Ref<ControllerBase>& (ListControllerDataCell::*neighbour)() const);

    Cells cellDatas;
    int currentIndex = 0;
};

}
