#pragma once

#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"

namespace engine {
class LayoutGroup;
}

namespace solvane {

// Walks a list or grid of elements by their places in it. Slots may be empty.
class ListControllerSetting final : public Object {
public:
    using Cells = std::vector<Ref<ControllerBase>>;
    using Grid = std::vector<Cells>;

    // Where the cursor begins in a list, counted from where it last was.
    int initNum = 0;

    // Up and left lead to the element before, down and right to the next; with `isLoop` the ends meet.
    void SetListController(Cells cells, bool isLoop = true);
    void SetGridController(Grid cells, bool isLoop = true);
    // Of the objects that are buttons; those of a row close up to the left.
    void SetGridController(const ObjectGrid& objects, bool isLoop = true);
    // The input that uses the element under the cursor: Decide, unless told otherwise.
    void SetSelectListType(ControllerData::UICommonType type) { selectListType = type; }
    void ClearMoveSelectFunc() { bound_ = false; }

    // The record's part.
    void OnListController(ControllerData& data);
    void OffListController() { OffAllCursor(); }

    int GetCurrentIndex() const { return currentIndex; }
    Ref<ControllerBase> GetCurrentListCell() const { return GetCell(currentIndex); }
    Ref<ControllerBase> GetCell(int index) const;
    Ref<ControllerBase> GetCurrentGridCell() const;

private:
    void ChangeSelect(int step, bool isLoop);
    void ChangeSelect(int columnStep, int rowStep, bool isLoop);
    void Move(int columnStep, int rowStep);
    void Select();
    void OffAllCursor();

    ControllerData::UICommonType selectListType = ControllerData::UICommonType::Decide;
    Cells listCells;
    Grid gridCells;
    int currentIndex = 0, currentIndexX = 0, currentIndexY = 0;
    bool isLoop_ = true;
    bool bound_ = false;
};

struct GridLayoutExtensions {
    // The layout's active children as they stand in it.
    static ObjectGrid GetUIElementsAsArray(const LayoutGroup& layout);
};

}
