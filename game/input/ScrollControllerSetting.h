#pragma once

#include "game/input/ControllerData.h"
#include "game/ui/CustomScrollView.h"

namespace solvane {

// Moves a cursor through the items of a scrolling list, and shows a border around the current item while the
// list's screen gets the input of the gamepad or keyboard.
class ScrollControllerSetting final : public Object {
public:
    // If `data` is given, the inputs MoveUp and MoveDown of `data` move the cursor in `view`.
    explicit ScrollControllerSetting(Ref<CustomScrollView> view, ControllerData* data = nullptr);

    // Before the cursor moves forward, `check` gets the next item's cell, and returns whether the cursor may
    // move. The cell is null while it is scrolled out of the view.
    void SetNextMoveCheck(std::function<bool(CustomScrollViewCell*)> check) {
        nextMoveCheck = std::move(check);
    }
    // The action runs each time that the cursor has moved to an item.
    void SetSelectAction(Callback<> action) { selectAction = std::move(action); }
    // From now on, clicks each cell that the cursor reaches. For lists in which a tap selects a cell.
    void ClickEachCell();
    void SetIndex(int index) { currentIndex = index; }
    void OnScrollController();
    void OffSelectController();
    void SelectCell(int index, bool frame = true);
    void SelectBackCell();
    void SelectNextCell();
    // Shows the border around the item's cell. If the item is out of view, shows the border around the lowest
    // cell in view.
    void OnSelectFlame(int index);
    void ClearSelectFlame();
    // From now on, if the player scrolls the list by touch or mouse, the list returns to the cursor's item.
    void AddUpdateSelectEffect();

    CustomScrollViewCell* GetCell(int index) const;
    CustomScrollViewCell* GetCurrentCell() const { return GetCell(currentIndex); }
    Ref<CustomButton> GetCurrentCellButon() const;
    std::vector<CustomScrollViewCell*> GetAllCell() const;
    CustomScrollItem GetItemData(int index) const;
    int GetCurrentIndex() const { return currentIndex; }
    int GetLastIndex() const { return customScrollView ? customScrollView->GetItemLastIndex() : -1; }

private:
    Ref<CustomScrollView> customScrollView;
    int currentIndex = 0;
    bool isActiveController = false;
    std::function<bool(CustomScrollViewCell*)> nextMoveCheck;
    Callback<> selectAction;
};

// Functions that scroll a ScrollView until a child is at the bottom, top or centre of the visible part. They
// return the same value as ScrollToCore.
struct ScrollRectExtension {
    static float ScrollToBeBottom(ScrollView& area, const SceneObject& child) {
        return ScrollToCore(area, child, 0);
    }
    static float ScrollToBeTop(ScrollView& area, const SceneObject& child) {
        return ScrollToCore(area, child, 1);
    }
    static float ScrollToCentering(ScrollView& area, const SceneObject& child) {
        return ScrollToCore(area, child, 0.5f);
    }
    // Scrolls the view to the child. `align` is the child's place in the view: 1 is the top, 0 the bottom.
    // Returns the new scroll position, from 1 at the top of the content to 0 at its bottom; 0 if nothing can
    // be scrolled.
    static float ScrollToCore(ScrollView& area, const SceneObject& child, float align);
};

}
