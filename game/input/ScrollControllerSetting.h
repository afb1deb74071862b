#pragma once

#include "game/input/ControllerData.h"
#include "game/ui/CustomScrollView.h"

namespace solvane {

// Walks a scrolling list by its items, and frames the chosen one while its screen is driven.
class ScrollControllerSetting final : public Object {
public:
    // With a record, up and down are bound there.
    explicit ScrollControllerSetting(Ref<CustomScrollView> view, ControllerData* data = nullptr);

    // Asked before a step forward, with the next item's cell, which may be none.
    void SetNextMoveCheck(std::function<bool(CustomScrollViewCell*)> check) {
        nextMoveCheck = std::move(check);
    }
    // After every jump to an item.
    void SetSelectAction(Callback<> action) { selectAction = std::move(action); }
    // For lists in which the cursor chooses what it comes to, as a finger does.
    void ClickEachCell();
    void SetIndex(int index) { currentIndex = index; }
    void OnScrollController();
    void OffSelectController();
    void SelectCell(int index, bool frame = true);
    void SelectBackCell();
    void SelectNextCell();
    // An item out of view leaves its frame to the last one in view.
    void OnSelectFlame(int index);
    void ClearSelectFlame();
    // The frame follows when the list's focus changes.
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

// Scroll a plain area until a child is in view, and give the area's position: 1 at the top, 0 at the bottom.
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
    // 0 when everything is in view already.
    static float ScrollToCore(ScrollView& area, const SceneObject& child, float align);
};

}
